/*
 * Plays drags by pressing, moving and releasing on a stage, and checks which views hear of them. A
 * drag begins when a listener answers drag::Start with begin(), handing over data and a picture
 * that then follows the pointer. Views that accept drag::Enter hear Exit or Drop later, and
 * drag::End tells the side where the drag began whether anybody took it. The list heard collects
 * each event with the dragged value as it was at that moment.
 */
#include "runtime/views/DragDrop.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace runtime;

namespace {

class Box : public View {
public:
    explicit Box(QRectF area)
    {
        moveTo(area.topLeft());
        resizeTo(area.size());
    }
    // Draws nothing, so it has to say itself that its whole area can be hit.
    bool hits(QPointF point) const override { return box().contains(point); }
};

// A drawer with one row on the left, a page with a mark on the right.
class DragDropTest : public testing::Test {
protected:
    DragDropTest()
    {
        stage->update();
        icon->listen(drag::Start, row.get(), [this](Event& event) {
            // The last argument of begin() is the point of the picture that stays under the
            // pointer, which the tests check with toStage({ 7, 7 }).
            DragData data;
            // The data holds a function instead of the number, so a reader gets the id of the
            // moment at which it asks.
            data.set("resource_id", [this] { return id; });
            dynamic_cast<DragStartEvent&>(event).begin(data, picture, { 7, 7 });
        });
    }
    void take(View& view, const QString& name)
    {
        view.listen(drag::Enter, &view, [](Event& event) { dynamic_cast<DragEvent&>(event).accept(); });
        for (const auto type : { drag::Enter, drag::Exit, drag::Drop })
            view.listen(type, &view, [this, name, type](Event& event) {
                const auto& drag = dynamic_cast<DragEvent&>(event);
                heard
                    << QString("%1 %2 %3").arg(name, type.text(), drag.data().value("resource_id").toText());
            });
    }

    QStringList heard;
    int id = 42;
    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
    std::shared_ptr<View> drawer = stage->content().make<Box>(QRectF(0, 0, 100, 300));
    std::shared_ptr<View> row = drawer->make<Box>(QRectF(0, 0, 100, 50));
    std::shared_ptr<View> icon = row->make<Box>(QRectF(0, 0, 50, 50));
    std::shared_ptr<View> page = stage->content().make<Box>(QRectF(200, 0, 200, 300));
    std::shared_ptr<View> mark = page->make<Box>(QRectF(0, 0, 50, 50));
    std::shared_ptr<View> picture = std::make_shared<Box>(QRectF(0, 0, 20, 20));
};

} // namespace

TEST_F(DragDropTest, beginsBeyondSixPixelsWithoutAClick)
{
    int clicks = 0, asked = 0;
    row->listen(pointer::Click, row.get(), [&] { ++clicks; });
    drawer->listen(drag::Start, drawer.get(), [&] { ++asked; });
    stage->press({ 20, 20 });
    // Six pixels off along both axes is not enough, though the straight distance is about 8.5:
    // each axis counts by itself. One pixel more, 27 instead of 26, begins the drag.
    stage->move({ 26, 14 });
    EXPECT_EQ(picture->stage(), nullptr);
    stage->move({ 27, 14 });
    EXPECT_EQ(picture->toStage({ 7, 7 }), QPointF(27, 14));
    stage->move({ 40, 40 });
    EXPECT_EQ(picture->toStage({ 7, 7 }), QPointF(40, 40));
    stage->release({ 40, 40 });
    EXPECT_EQ(picture->stage(), nullptr);
    EXPECT_EQ(clicks, 0);
    EXPECT_EQ(asked, 0); // the icon has answered

    stage->press({ 80, 20 }); // beside the icon there is nothing to drag, and it is asked for once
    stage->move({ 80, 40 });
    stage->move({ 80, 45 });
    stage->release({ 80, 45 });
    // No drag came about in this second round, so its release still counts as a click.
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(asked, 1);
}

TEST_F(DragDropTest, theTopmostViewThatWantsItGetsIt)
{
    take(*page, "page");
    take(*mark, "mark");
    QStringList ends;
    drawer->listen(drag::End, drawer.get(), [&](Event& event) {
        ends << (dynamic_cast<DragEvent&>(event).isAccepted() ? "dropped" : "nowhere");
    });
    stage->press({ 20, 20 });
    stage->move({ 150, 20 }); // over nobody
    stage->move({ 300, 100 });
    // Moving on within the same target announces nothing new.
    stage->move({ 300, 110 });
    // The mark covers 200 to 250 by 0 to 50. The new target hears Enter before the old one hears
    // Exit, on the way in as on the way back.
    stage->move({ 220, 20 }); // the mark on the page
    stage->move({ 300, 100 });
    id = 43; // values are live
    stage->release({ 310, 100 });
    EXPECT_EQ(heard,
        QStringList({ "page dragEnter 42", "mark dragEnter 42", "page dragExit 42", "page dragEnter 42",
            "mark dragExit 42", "page dragDrop 43" }));
    // Released over nobody, so End reports it as not accepted.
    stage->drag({ 20, 20 }, { 150, 20 });
    EXPECT_EQ(ends, QStringList({ "dropped", "nowhere" }));
}

TEST_F(DragDropTest, aSecondFingerLeavesItAloneAndALostOneDropsNothing)
{
    take(*page, "page");
    stage->press({ 20, 20 });
    stage->move({ 300, 100 });
    // A pinch would otherwise end the press that carries the drag.
    EXPECT_FALSE(stage->beginPinch({ 300, 200 }));
    EXPECT_EQ(picture->stage(), stage.get());
    // The target hears Exit and no Drop, and the picture leaves the stage.
    stage->cancelPress();
    EXPECT_EQ(picture->stage(), nullptr);
    EXPECT_EQ(heard, QStringList({ "page dragEnter 42", "page dragExit 42" }));
}

TEST_F(DragDropTest, aStartThatIsSentOnMayBeAnsweredElsewhere)
{
    // Fills the half of the row beside the icon, so the icon's listener does not answer this
    // press.
    auto sender = row->make<Box>(QRectF(50, 0, 50, 50));
    drawer->listen(drag::Start, drawer.get(), [this](Event& event) {
        event.stopPropagation();
        // The event itself ends at the drawer and only its clone reaches the page. begin() on the
        // clone must still start the drag of the press that is under way.
        page->dispatch(*event.clone());
    });
    page->listen(drag::Start, page.get(),
        [this](Event& event) { dynamic_cast<DragStartEvent&>(event).begin({}, picture); });
    stage->press({ 80, 20 });
    stage->move({ 80, 60 });
    EXPECT_EQ(picture->stage(), stage.get());
    stage->release({ 80, 60 });
}
