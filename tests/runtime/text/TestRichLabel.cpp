/*
 * Checks the layout, links and inline boxes of RichLabel on a stage of fixed size. Most tests call
 * show(), which builds a label from markup and updates the stage, so that sizes can be read at
 * once. After a later change of width, line count or box the tests update the stage again before
 * measuring. Looks are compared through snapshots.
 */
#include "runtime/components/Label.h"
#include "runtime/text/RichLabel.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace runtime;

namespace {

class RichLabelTest : public testing::Test {
protected:
    // With Unset the label takes the width of its text; a number makes it break lines there.
    std::shared_ptr<RichLabel> show(const QString& markup, double width = Unset)
    {
        auto label = stage->content().make<RichLabel>(RichText::fromMarkup(markup));
        label->setWidth(width);
        stage->update();
        return label;
    }

    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
};

} // namespace

TEST_F(RichLabelTest, standsWhereAPlainLabelWould)
{
    const QString text = "Élève, page 12";
    auto plain = stage->content().make<Label>(text);
    auto rich = show(text);
    // The width may differ by 2, but the height and the compared part of the picture must be the
    // same.
    EXPECT_NEAR(rich->width(), plain->width(), 2);
    EXPECT_EQ(rich->height(), plain->height());
    auto picture = [](View& view) {
        return view.snapshot(1, Qt::white).copy(0, 0, 90, 20);
    };
    EXPECT_EQ(picture(*rich), picture(*plain));
}

TEST_F(RichLabelTest, breaksIntoLinesAndCutsWhatIsTooLong)
{
    auto label = show("Une <b>phrase</b> bien trop longue pour une seule ligne");
    // The height of one line serves as the measure: at a width of 120 the text needs more than
    // two, and setMaxLines(1) cuts it back to one.
    const auto line = label->height();
    label->setWidth(120);
    stage->update();
    EXPECT_GT(label->height(), 2 * line);
    label->setMaxLines(1);
    stage->update();
    EXPECT_EQ(label->height(), line);
    label->setWidth(Unset);
    stage->update();
    EXPECT_EQ(label->height(), line);
    EXPECT_GT(label->width(), 300); // whole again
}

TEST_F(RichLabelTest, onlyItsLinksArePressed)
{
    auto label = show("Un <a href=\"un\">premier</a> et un <a href=\"deux\">second</a> lien", 100);
    const auto second = label->toStage(label->linkBox("deux").center());
    // Until someone listens for links, the label lets presses through even on a link.
    EXPECT_EQ(stage->viewAt(second), nullptr);
    QStringList heard;
    label->listen(text::Link, label.get(), [&](Event& event) { heard << event.info().toText(); });
    stage->click(second);
    // This point lies on the plain "Un", so it must add nothing to heard.
    stage->click(label->toStage({ 3, 5 }));
    EXPECT_EQ(heard, QStringList("deux"));
}

TEST_F(RichLabelTest, aLinkTakesAnotherLook)
{
    auto label = show("Un <a href=\"un\">lien</a>");
    const auto before = label->snapshot();
    label->setLinkLook("un", { .isUnderlined = true, .color = QColor(Qt::red) });
    const auto marked = label->snapshot();
    EXPECT_NE(marked, before);
    // The first 15 pixels show the text before the link, which must not change with it.
    EXPECT_EQ(marked.copy(0, 0, 15, 20), before.copy(0, 0, 15, 20));
    // An empty look takes the special one away, and the picture is the same as before.
    label->setLinkLook("un", {});
    EXPECT_EQ(label->snapshot(), before);
}

TEST_F(RichLabelTest, aLinkTakesAnotherLookInAllOfItsStyles)
{
    auto label = show("<a href=\"un\">Le <b>MM</b><i>MM</i><font color=\"#00FF00\">MM</font> dort</a>");
    label->setLinkLook("un", { .color = QColor(Qt::red) });
    const auto picture = label->snapshot(1, Qt::white);
    for (int x = 0; x < picture.width(); ++x) {
        // White and red both have full red, and so have their blends. A letter left black or green
        // would fall below 200, so this covers every style in the link.
        for (int y = 0; y < picture.height(); ++y)
            ASSERT_GT(picture.pixelColor(x, y).red(), 200) << x << ", " << y;
    }
}

TEST_F(RichLabelTest, keepsRoomForBoxes)
{
    // The box stands between two stretches of text as a piece of its own.
    RichText text{ { { { { "Le " }, { .box = InlineBox{ "chat", { 60, 30 } } }, { " dort." } } } } };
    auto label = stage->content().make<RichLabel>(text);
    stage->update();
    const auto boxes = label->inlineBoxes();
    ASSERT_EQ(boxes.size(), 1);
    EXPECT_EQ(boxes[0].id, "chat");
    EXPECT_EQ(boxes[0].place.size(), QSizeF(60, 30));
    // "Le " comes first, so the box cannot start at the left edge.
    EXPECT_GT(boxes[0].place.x(), 15);
    EXPECT_GE(boxes[0].place.y(), 0);
    const auto width = label->width();
    label->resizeBox("chat", { 100, 30 });
    stage->update();
    // The box grows from 60 to 100, and the label by just those 40.
    EXPECT_EQ(label->width(), width + 40);
}
