/*
 * Checks how a view follows a finger from press to lift. Pads begin a drag in their press
 * listener, and the drag then hands over moves and one lift, wherever the finger goes. The fixture
 * writes these into a list of words that the tests compare. The later tests let a drag carry its
 * view within bounds, or use a move handle that changes the place the view wishes for.
 */
#include "runtime/components/MoveHandle.h"
#include "runtime/events/FrameClock.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace runtime;

namespace {

// A square whose drag tells what it hears.
class Pad : public View {
public:
    Pad() { resizeTo(100, 100); }
    bool hits(QPointF point) const override { return box().contains(point); }

    PointerDrag drag{ *this };
};

class PointerDragTest : public testing::Test {
protected:
    PointerDragTest() { stage->update(); }

    // Has to be called during a press or a drag, as the listeners do. Moves are noted by their x.
    // For the lift, a takeover is told before the keys, so "lifted" stands for a plain one.
    void follow()
    {
        pad->drag.begin([this](PointerEvent& move) { heard << QString::number(move.stagePoint().x()); },
            [this](PointerEvent& lift) {
                heard << (lift.isTakenOver ? "taken" : lift.modifiers() ? "lifted with keys" : "lifted");
            });
    }
    QPointF corner() const { return { pad->x(), pad->y() }; }

    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
    std::shared_ptr<Pad> pad = stage->content().make<Pad>();
    QStringList heard;
};

} // namespace

TEST_F(PointerDragTest, endsWithTheLiftAndTellsWhichKeysAreHeld)
{
    pad->listen(pointer::Press, stage.get(), [this] { follow(); });
    stage->press({ 10, 10 });
    // Far outside the pad, which ends at x = 100: the drag hears the finger beyond its view.
    stage->move({ 300, 10 }); // anywhere
    stage->release({ 300, 10 }, Qt::ControlModifier);
    // Comes after the lift and must add nothing to what was heard.
    stage->move({ 20, 10 });
    EXPECT_EQ(heard.join(' '), "300 lifted with keys");
    EXPECT_FALSE(pad->drag.isActive());
}

TEST_F(PointerDragTest, endsWhenItsViewLeavesTheStage)
{
    pad->listen(pointer::Press, stage.get(), [this] { follow(); });
    stage->press({ 10, 10 });
    pad->removeFromParent();
    EXPECT_FALSE(pad->drag.isActive());
    stage->content().add(pad);
    // stage->drag() moves in two halves, hence 25 and 30. The drag that ended with the removal
    // adds neither a move nor a lift, even with the same pad back on the stage.
    stage->drag({ 20, 10 }, { 30, 10 });
    EXPECT_EQ(heard.join(' '), "25 30 lifted") << "only the new one";
}

TEST_F(PointerDragTest, takesThePressOverAndHearsTheLiftOnce)
{
    auto other = stage->content().make<Pad>(); // hears the same finger
    int othersLifts = 0;
    other->listen(pointer::Press, stage.get(), [&] {
        // Counts a takeover as 1 and a common lift as 100, so the expected sum of 1 means one
        // takeover and no other lift.
        other->drag.begin({}, [&](PointerEvent& lift) { othersLifts += lift.isTakenOver ? 1 : 100; });
        follow();
    });
    stage->press({ 10, 10 });
    pad->drag.takeOver();
    // The second call finds no rival left and must not tell the other drag again.
    pad->drag.takeOver();
    EXPECT_TRUE(heard.isEmpty());
    EXPECT_EQ(othersLifts, 1);
    stage->move({ 50, 10 });
    stage->release({ 50, 10 });
    EXPECT_EQ(heard.join(' '), "50 lifted");

    heard.clear();
    stage->press({ 10, 10 });
    pad->drag.takeOver();
    stage->cancelPress(); // two fingers begin a pinch
    EXPECT_EQ(heard.join(' '), "taken");
}

TEST_F(PointerDragTest, handlersMayBeginAnewOrDropTheView)
{
    pad->listen(pointer::Press, stage.get(), [this] {
        // The first move, at x = 30, reaches this handler, which replaces itself while it runs.
        // The second, at 50, is the first that follow()'s handlers hear.
        pad->drag.begin([this](PointerEvent&) { follow(); }); // from the first move on
    });
    stage->drag({ 10, 10 }, { 50, 10 });
    EXPECT_EQ(heard.join(' '), "50 lifted");

    for (const bool isTaken : { false, true }) {
        auto dropped = stage->content().make<Pad>();
        const auto life = dropped->life();
        dropped->listen(pointer::Press, stage.get(), [&] {
            dropped->drag.begin({}, [&](PointerEvent&) {
                dropped->removeFromParent();
                // Lets go of the last reference inside the view's own handler. The drag must not
                // touch itself or the view once this returns.
                dropped.reset();
            });
        });
        stage->press({ 10, 10 });
        // A lift and a cancelled press both call the lift handler, so the view has to survive
        // being dropped on either way.
        isTaken ? stage->cancelPress() : stage->release({ 10, 10 });
        EXPECT_TRUE(life.expired());
    }
}

TEST_F(PointerDragTest, carriesItsViewWithinBounds)
{
    QRectF bounds;
    pad->listen(pointer::Press, stage.get(),
        [&](Event& press) { pad->drag.carry(static_cast<PointerEvent&>(press), bounds); });
    pad->setScale(0.5);
    stage->drag({ 10, 10 }, { -40, 300 });
    EXPECT_EQ(corner(), QPointF(-50, 290)) << "anywhere";

    pad->moveTo(10, 10);
    bounds = { 0, 0, 400, 300 };
    // At half scale the pad is 50 wide and high. The finger would bring it to (-50, 590); the
    // bounds hold it at x = 0 and y = 300 - 50.
    stage->drag({ 20, 20 }, { -40, 600 });
    EXPECT_EQ(corner(), QPointF(0, 250));

    // Now 500 by 500 in a room of 400 by 300, so x may go from -100 to 0 and y from -200 to 0. The
    // first drag asks for (-50, -400), the second for (150, -100).
    pad->setScale(5); // larger than the room: it covers it, and all of it can be seen
    pad->moveTo(0, 0);
    stage->drag({ 100, 100 }, { 50, -300 });
    EXPECT_EQ(corner(), QPointF(-50, -200));
    stage->drag({ 100, 100 }, { 300, 200 });
    EXPECT_EQ(corner(), QPointF(0, -100));
}

TEST_F(PointerDragTest, aHandleMovesThePlaceThatItsViewWishes)
{
    const MoveHandle handle(*pad);
    pad->wish({ .right = 100, .verticalCenter = 0 });
    stage->update();
    // x = 400 - 100 - 100, and y is the middle of the 200 units left over.
    EXPECT_EQ(corner(), QPointF(200, 100));
    stage->drag({ 210, 110 }, { 180, 60 });
    stage->update();
    // The drag by (-30, -50) turns the distance to the right edge into 130. In a stage of 500 this
    // gives 500 - 130 - 100 = 270.
    EXPECT_EQ(corner(), QPointF(170, 50));
    stage->setStageSize({ 500, 300 });
    stage->update();
    EXPECT_EQ(corner(), QPointF(270, 50)) << "it still stands at the right";
}

TEST_F(PointerDragTest, aViewThatWasMovedIsBackInSightWhenTheScreenIsTurned)
{
    const MoveHandle handle(*pad);
    auto& clock = FrameClock::instance();
    clock.hold();
    stage->drag({ 10, 10 }, { 310, 110 });
    stage->setStageSize({ 300, 400 });
    // Frames alone bring the view back; no update is asked for here. At x = 300 it would lie
    // outside a stage 300 wide, so it moves to 300 - 100 while y stays.
    clock.step(std::chrono::milliseconds(20));
    clock.step(std::chrono::milliseconds(20));
    clock.release();
    EXPECT_EQ(corner(), QPointF(200, 100));
}
