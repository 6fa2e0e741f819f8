/*
 * Checks the size and the painting of labels, and the corners of plates. Layout tests change a
 * label on a stage and read its height after an update, since setters alone do not lay anything
 * out. Painting tests compare pixels of snapshots, and views without a stage are validated or
 * sized by hand.
 */
#include "runtime/components/Label.h"
#include "runtime/components/Plate.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace runtime;

namespace {

const QString Long = "Une phrase bien trop longue pour une seule ligne de cette boîte étroite";

class LabelTest : public testing::Test {
protected:
    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
    View& content = stage->content();
};

} // namespace

TEST_F(LabelTest, itsHeightFollowsTheWidthThatTheLayoutGives)
{
    auto column = content.make<View>();
    column->setWidth(150);
    // Stretching gives the label the column's 150, and this width decides where its lines break.
    column->setLayout(runtime::column({ .gap = 0, .across = Align::Stretch }));
    auto label = column->make<Label>(Long);
    auto below = column->make<Plate>();
    stage->update();
    // The height of a single line, the default, serves as the measure for all that follows.
    const auto line = label->height();

    // Zero means as many lines as the text needs. With no gap, the plate below begins exactly
    // where the label ends.
    label->setMaxLines(0);
    stage->update();
    EXPECT_GE(label->height(), 3 * line);
    EXPECT_EQ(below->y(), label->height());
    label->setMaxLines(2);
    stage->update();
    EXPECT_NEAR(label->height(), 2 * line, 1);
    column->setWidth(1000);
    stage->update();
    EXPECT_EQ(label->height(), line);
    column->setWidth(150);
    // Narrow again but short: the height must come from the new text and not from the earlier
    // broken one.
    label->setText("Court");
    stage->update();
    EXPECT_EQ(label->height(), line);
}

TEST_F(LabelTest, anEqualValueMarksNothing)
{
    auto label = content.make<Label>("Texte", 16, theme::Text);
    stage->update();
    int updates = 0;
    // Counts finished updates of the label. The first call of set repeats the values it was made
    // with and must cause none; the second changes size and weight, and both share one update.
    label->listen(view::UpdateComplete, label.get(), [&] { ++updates; });
    auto set = [&](double size, QFont::Weight weight, int lines, const QString& text) {
        label->setTextSize(size);
        label->setWeight(weight);
        label->setMaxLines(lines);
        label->setText(text);
        stage->update();
    };
    set(16, QFont::Normal, 1, "Texte");
    EXPECT_EQ(updates, 0);
    set(20, QFont::Bold, 1, "Texte");
    EXPECT_EQ(updates, 1);
}

TEST_F(LabelTest, whatDoesNotFitIsNotDrawnOutside)
{
    for (const int lines : { 1, 2 }) {
        auto label = content.make<Label>(Long);
        label->setMaxLines(lines);
        label->resizeTo(80, 40);
        // The frame is larger than the label, so anything drawn past the label would show in the
        // picture.
        auto frame = std::make_shared<View>();
        frame->resizeTo(400, 100);
        frame->add(label);
        const auto picture = frame->snapshot(1, Qt::white);
        auto isBlank = [&](QRect area) {
            const auto part = picture.copy(area);
            // Same size and format, as images must agree in both to be equal.
            QImage white(part.size(), part.format());
            white.fill(Qt::white);
            return part == white;
        };
        // Something must be drawn inside, or the blank areas would prove nothing. Those begin 4
        // pixels beyond the label's 80 by 40.
        EXPECT_FALSE(isBlank({ 0, 0, 80, 40 }));
        EXPECT_TRUE(isBlank({ 84, 0, 300, 100 })) << lines;
        EXPECT_TRUE(isBlank({ 0, 44, 400, 50 })) << lines;
    }
}

TEST_F(LabelTest, aTextIsNotBrokenInItsOwnWidth)
{
    const QString text = "Te Ty"; // with kerning it asks for more room than it takes
    // Both take their natural width. If the first broke at the space, its picture would be higher
    // and the two would differ.
    Label inLines(text), inOneLine(text);
    inLines.setMaxLines(0);
    inLines.validateNow();
    inOneLine.validateNow();
    EXPECT_EQ(inLines.snapshot(), inOneLine.snapshot());
}

TEST_F(LabelTest, markupIsTextLikeAnyOther)
{
    Label plain("a"), markup("<b>a</b>");
    plain.validateNow();
    markup.validateNow();
    // Read as markup, this would be about as wide as one letter; shown as text, it has eight
    // characters.
    EXPECT_GT(markup.width(), 3 * plain.width());
}

TEST_F(LabelTest, platesFillTheirBoxWithAnyCorners)
{
    struct Case {
        Corners corners;
        bool isTopLeftFilled, isBottomRightFilled;
    };
    // Square corners fill both end pixels, a radius of 10 leaves both white, and a radius at the
    // top left alone leaves the bottom right filled.
    for (const auto& [corners, topLeft, bottomRight] :
        { Case{ 0, true, true }, Case{ 10, false, false }, Case{ { 10, 0, 0, 0 }, false, true } }) {
        Plate plate(Qt::red, corners);
        plate.resizeTo(40, 40);
        const auto picture = plate.snapshot(1, Qt::white);
        EXPECT_EQ(picture.pixelColor(20, 20), QColor(Qt::red));
        EXPECT_EQ(picture.pixelColor(0, 0) == QColor(Qt::red), topLeft);
        // In a plate of 40 by 40, this is the last pixel at the bottom right.
        EXPECT_EQ(picture.pixelColor(39, 39) == QColor(Qt::red), bottomRight);
    }
}
