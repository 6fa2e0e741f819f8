/*
 * Tries a page that can be zoomed, drawn on and pressed, through the same stage that a reader's
 * fingers would reach. The fixture puts one mark on the page and gathers the names of chosen
 * marks; the tests then move the page or arm the marker and see whether a click still finds the
 * mark.
 */
#include "PageDesk.h"

#include "runtime/components/Button.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace runtime;

namespace {

// As large as the stage, so that before a zoom the page's units are the stage's pixels.
class Paper : public Picture {
public:
    QSizeF size() const override { return { 400, 300 }; }
    void draw(QPainter& painter) const override { painter.fillRect(QRectF({}, size()), theme::Paper); }
    qsizetype bytes() const override { return 0; }
};

class PageDeskTest : public testing::Test {
protected:
    PageDeskTest()
    {
        desk->fillParent();
        desk->addMark("Film", { 200, 100 });
        desk->listen(
            PageDesk::MarkChosen, stage.get(), [this](Event& event) { chosen << event.info().toText(); });
        stage->update();
    }

    void drag(QPointF from, QPointF to)
    {
        stage->drag(from, to);
        stage->update();
    }

    QStringList chosen;
    // Must stay before the desk, which is made in its content: members are built in the order of
    // their declaration.
    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
    std::shared_ptr<PageDesk> desk = stage->content().make<PageDesk>(std::make_shared<Paper>());
};

} // namespace

TEST_F(PageDeskTest, twoFingersZoomAndTheMarksStayOnThePage)
{
    // The mark lies at the centre of the pinch, so only the shift moves it: from 200, 100 to 150,
    // 120. The click lands 10 pixels beside that in both directions.
    stage->pinch({ 200, 100 }, 2, { -50, 20 });
    stage->update();
    stage->click({ 160, 130 });
    EXPECT_EQ(chosen, QStringList("Film"));
}

TEST_F(PageDeskTest, theMarkerDrawsOverMarksAndNothingElseAnswers)
{
    desk->setMarker(true);
    // Begins on the mark and moves by a single pixel, which would be as good as a click if the
    // marker weren't armed.
    drag({ 210, 110 }, { 210, 111 });
    drag({ 40, 200 }, { 120, 200 });
    const auto picture = stage->snapshot(1, Qt::white);
    EXPECT_EQ(picture.pixelColor(80, 200), theme::rgb(0xFFE97A));
    EXPECT_EQ(picture.pixelColor(80, 250), QColor(Qt::white));
    EXPECT_TRUE(chosen.isEmpty());

    stage->press({ 40, 200 });
    EXPECT_FALSE(stage->beginPinch({ 60, 200 })); // the other hand rests on the page
    stage->release({ 40, 200 });
    desk->setMarker(false);
    stage->click({ 210, 110 });
    EXPECT_EQ(chosen, QStringList("Film"));
}
