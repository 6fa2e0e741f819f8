/*
 * Covers the tree of views, the passes that update it and the input that a stage hands on. Tests
 * call update() to run the passes at once instead of waiting for a frame, and play input with
 * calls such as press() and keyDown(). Sheet is a view with a natural size that tells of its
 * passes through hooks, and record() writes events into heard, so that a whole sequence can be
 * compared as one list. The three names for the fixture only sort the tests into groups.
 */
#include "runtime/events/Guard.h"
#include "runtime/views/Stage.h"
#include "runtime/views/StageScene.h"

#include <QApplication>
#include <QPainter>
#include <QWidget>

#include <gtest/gtest.h>

using namespace runtime;

namespace {

// Can be hit anywhere in its box even when it is transparent, unlike a plain View that draws
// nothing. Without a size it measures as large as its content asks for.
class Sheet : public View {
public:
    explicit Sheet(QColor color = Qt::transparent, QSizeF size = { 0, 0 })
        : _color(color)
        , _natural(size)
    {
    }
    bool hits(QPointF point) const override { return box().contains(point); }
    std::function<void()> committed;
    // Called with the name of each pass. An exception thrown in it leaves the pass itself, which
    // one test uses to break them.
    std::function<void(const char* pass)> passed;

protected:
    void commitProperties() override
    {
        if (committed)
            committed();
        note("properties");
    }
    QSizeF measure() override
    {
        note("measure");
        // Takes the larger of both in each direction, so children can make a sheet larger than its
        // natural size but not smaller.
        return View::measure().expandedTo(_natural);
    }
    void layOut(QSizeF size) override
    {
        note("layout");
        View::layOut(size);
    }
    void created() override { note("created"); }
    void draw(QPainter& painter) override { painter.fillRect(box(), _color); }

private:
    void note(const char* pass) const
    {
        if (passed)
            passed(pass);
    }

    QColor _color;
    QSizeF _natural;
};

class OnStage : public testing::Test {
protected:
    QStringList heard; // before the views that write into it
    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
    View& content = stage->content();
};

// The listeners hold heard by reference, so it has to outlive the view; name and type are copied
// into them.
void record(View& view, QStringList& heard, const QString& name, std::initializer_list<EventType> types)
{
    for (const auto type : types)
        view.listen(type, &view, [&heard, name, type] { heard << name + " " + type.text(); });
}

} // namespace

using ViewTree = OnStage;
using ViewUpdate = OnStage;
using StageInput = OnStage;

TEST_F(ViewTree, joinsAndLeavesTheStageWithAllBelow)
{
    auto group = std::make_shared<View>();
    // Put in before the group is shown, so what the leaf hears comes from the group joining and
    // leaving.
    auto leaf = group->make<View>();
    record(*leaf, heard, "leaf", { view::AddedToStage, view::RemovedFromStage });

    content.add(group);
    EXPECT_EQ(leaf->stage(), stage.get());
    group->removeFromParent();
    EXPECT_EQ(leaf->stage(), nullptr);
    content.add(group); // may be shown again
    EXPECT_EQ(heard, QStringList({ "leaf addedToStage", "leaf removedFromStage", "leaf addedToStage" }));
}

TEST_F(ViewTree, insertsWithinTheSameParentWhereAsked)
{
    auto a = content.make<View>(), b = content.make<View>(), c = content.make<View>();
    // The place is counted with a still in the list: 2 means in front of c, which gives b, a, c
    // and not b, c, a.
    content.insert(2, a);
    EXPECT_EQ(content.children(), (std::vector<std::shared_ptr<View>>{ b, a, c }));
    b->bringToFront();
    EXPECT_EQ(content.children().back(), b);
    // A view cannot become its own child; the call changes nothing.
    a->insert(0, a);
    EXPECT_EQ(a->parent(), &content);
}

TEST_F(ViewTree, anEventKeepsItsWayWhenItsViewMoves)
{
    auto from = content.make<View>(), to = content.make<View>();
    auto leaf = from->make<View>();
    record(*from, heard, "from", { "close" });
    record(*to, heard, "to", { "close" });
    // The way of the event is settled when it is sent. It goes on to the old parent, although the
    // leaf already lies in the new one by then.
    leaf->listen("close", leaf.get(), [&] { to->add(leaf); });
    leaf->dispatchBubbling("close");
    EXPECT_EQ(heard, QStringList({ "from close" }));
    EXPECT_EQ(leaf->stage(), stage.get());

    // One that a listener puts elsewhere while it is being moved stays there.
    leaf->listen(view::RemovedFromStage, from.get(), [&] { content.add(leaf); });
    // The listener puts the leaf into content in the middle of this call, which must notice that
    // and not pull it into from afterwards.
    from->add(leaf);
    // from served only as the key under which the listener was added; it has to go before the leaf
    // is moved again.
    leaf->unlistenAll(from.get());
    EXPECT_EQ(leaf->parent(), &content);
    EXPECT_TRUE(from->children().empty() && to->children().empty());

    // Nor does it join a view that a listener has put into it.
    leaf->listen(view::RemovedFromStage, from.get(), [&] { leaf->add(to); });
    // By the time the leaf could join, this view has become its child. Going on would close a
    // circle, so the leaf ends up without a parent.
    to->add(leaf);
    EXPECT_EQ(to->parent(), leaf.get());
    EXPECT_EQ(leaf->parent(), nullptr);
}

TEST_F(ViewTree, outlivesItsStage)
{
    auto view = content.make<Sheet>(Qt::red, QSizeF(10, 10));
    stage->update();
    // The test still holds the view, so it survives. It has to forget the stage, and can still
    // paint itself without one.
    stage.reset();
    EXPECT_EQ(view->stage(), nullptr);
    EXPECT_EQ(view->snapshot().pixelColor(5, 5), QColor(Qt::red));
}

TEST_F(ViewUpdate, laysOutByWishes)
{
    auto box = content.make<Sheet>();
    // On a stage of 400 by 300 this leaves 400 - 10 - 20 = 370 for the width, and (300 - 50) / 2 =
    // 125 above.
    box->wish({ .left = 10, .right = 20, .verticalCenter = 0, .height = 50 });
    auto natural = content.make<Sheet>(Qt::red, QSizeF(30, 20));
    // Without a wish for its size the sheet keeps 30 by 20, so it begins at 400 - 5 - 30 = 365 and
    // 300 - 5 - 20 = 275.
    natural->wish({ .right = 5, .bottom = 5 });
    stage->update();
    EXPECT_EQ(box->stageBox(), QRectF(10, 125, 370, 50));
    EXPECT_EQ(natural->stageBox(), QRectF(365, 275, 30, 20));

    // Unset takes a wish back, while fields that are not named stay. With only the right edge left
    // the width falls back to the measured 0, and the box begins at 380.
    box->wish({ .left = Unset, .height = 60 }); // the rest stays as it was
    stage->update();
    EXPECT_EQ(box->stageBox(), QRectF(380, 120, 0, 60));
}

TEST_F(ViewUpdate, laysOutWhatIsScaledOrTurnedByTheBoxThatItCovers)
{
    auto line = content.make<View>();
    line->setLayout(row({ .gap = 10, .across = Align::Stretch }));
    line->wish({ .left = 0, .bottom = 0 });
    auto scaled = line->make<Sheet>(Qt::red, QSizeF(30, 20));
    auto turned = line->make<Sheet>(Qt::red, QSizeF(30, 20));
    auto third = line->make<Sheet>(Qt::red, QSizeF(30, 40));
    auto last = line->make<Sheet>(Qt::red, QSizeF(30, 20));
    stage->update();

    scaled->setScale(2, 4);
    turned->setRotation(90);
    third->setScale(-1, 1);
    stage->update();
    // The scaled sheet is the tallest with 20 * 4 = 80, so the row is 80 high and begins at 220,
    // and the others are stretched to that. From the left the boxes follow at 0, 60 + 10 = 70, 70
    // + 20 + 10 = 100 and 100 + 30 + 10 = 140.
    EXPECT_EQ(scaled->stageBox(), QRectF(0, 220, 60, 80));
    EXPECT_EQ(turned->stageBox(), QRectF(70, 220, 20, 80));
    EXPECT_EQ(third->stageBox(), QRectF(100, 220, 30, 80));
    EXPECT_EQ(last->stageBox(), QRectF(140, 220, 30, 80));

    third->setScale(1);
    // The angle has cosine 0.8 and sine 0.6, so 30 by 40 covers 30 * 0.8 + 40 * 0.6 = 48 across.
    // The next sheet therefore begins at 100 + 48 + 10 = 158.
    third->setRotation(std::atan2(3, 4) * 180 / M_PI); // askew: keeps its size and covers 48 by 50
    stage->update();
    EXPECT_NEAR(third->stageBox().left(), 100, 1e-9);
    EXPECT_NEAR(last->x(), 158, 1e-9);
    EXPECT_EQ(third->height(), 40);
}

TEST_F(ViewUpdate, zoomingWhatStandsByHandLaysOutNothing)
{
    auto viewer = content.make<Sheet>();
    viewer->fillParent();
    auto page = viewer->make<Sheet>();
    page->fillParent();
    stage->update();
    // The hooks are set after the first update, so only passes caused by the zoom would be heard.
    for (auto* view : { viewer.get(), page.get() })
        view->passed = [&](const char* pass) {
            heard << pass;
        };

    page->setScale(3);
    page->moveTo(-200, -100);
    stage->update();
    EXPECT_EQ(heard, QStringList());
    viewer->invalidateLayout(); // for another reason
    stage->update();
    // The later layout gives the page its 400 by 300 again but keeps the scale and the place set
    // by hand, hence 1200 by 900 at -200, -100.
    EXPECT_EQ(page->stageBox(), QRectF(-200, -100, 1200, 900));
}

TEST_F(ViewUpdate, aRowSharesWhatIsLeftAndFollowsItsChildren)
{
    auto line = content.make<View>();
    line->setLayout(row({ .gap = 10, .padding = { 5, 5, 5, 5 } }));
    line->wish({ .width = 200 });
    auto fixed = line->make<Sheet>(Qt::red, QSizeF(40, 20));
    auto wide = line->make<Sheet>(), wider = line->make<Sheet>();
    wide->wish({ .percentWidth = 50, .percentHeight = 100 });
    wider->wish({ .percentWidth = 50, .percentHeight = 100, .maxHeight = 15 });
    // Of 200 the padding takes 10, the two gaps 20 and the fixed sheet 40, so 130 are left and
    // each half gets 65. The last sheet begins at 5 + 40 + 10 + 65 + 10 = 130. The height is 20 +
    // 10 = 30, of which the children get the inner 20, or 15 where maxHeight stops them.
    stage->update();
    EXPECT_EQ(line->height(), 30);
    EXPECT_EQ(wide->width(), 65);
    EXPECT_EQ(wide->height(), 20);
    EXPECT_EQ(wider->x(), 130);
    EXPECT_EQ(wider->height(), 15);

    fixed->setHeight(60);
    // The new height goes up to the row, which has no wish for its own: 60 + 10 = 70.
    stage->update();
    EXPECT_EQ(line->height(), 70);
}

TEST_F(ViewUpdate, runsItsPassesInOrderAndReportsCreationOnce)
{
    auto group = std::make_shared<Sheet>();
    auto leaf = group->make<Sheet>(Qt::red, QSizeF(30, 20));
    for (auto& [view, name] : { std::pair{ group, "group " }, { leaf, "leaf " } }) {
        view->passed = [this, name = name](const char* pass) {
            heard << QString(name) + pass;
        };
        record(*view, heard, QString(name).trimmed(), { view::CreationComplete, view::UpdateComplete });
    }
    content.add(group);
    stage->update();
    // Properties run from the parent down, so that a parent can still set its children up.
    // Measuring runs upwards, because a parent's size depends on its children, and layout goes
    // down again with the sizes settled. Completion is reported from the leaf upwards, so a group
    // hears of its own when its content is ready.
    EXPECT_EQ(heard,
        QStringList({ "group properties", "leaf properties", "leaf measure", "group measure", "group layout",
            "leaf layout", "leaf created", "leaf creationComplete", "leaf updateComplete", "group created",
            "group creationComplete", "group updateComplete" }));
    heard.clear();

    leaf->setWidth(50);
    stage->update();
    EXPECT_EQ(group->width(), 50);
    // A new width is a matter of measuring and layout: the leaf does not commit its properties
    // again, and nothing is created twice.
    EXPECT_FALSE(heard.contains("group created") || heard.contains("leaf properties"));
    heard.clear();
    // Setting what is already set must ask for no pass at all.
    leaf->setWidth(50); // an equal value
    leaf->setVisible(true);
    stage->update();
    EXPECT_EQ(heard, QStringList());
}

TEST_F(ViewUpdate, anErrorInOneViewStopsNeitherTheUpdateNorTheDrawingOfOthers)
{
    auto broken = content.make<Sheet>();
    // Throws in each pass that the sheet reports, including created().
    broken->passed = [](const char* pass) {
        throw std::runtime_error(pass);
    };
    class Unpaintable : public View {
        void draw(QPainter&) override { throw std::runtime_error("no ink"); }
    };
    auto unpaintable = content.make<Unpaintable>();
    unpaintable->resizeTo(50, 50);
    auto sound = content.make<Sheet>(Qt::red, QSizeF(50, 50));

    QStringList errors;
    // The exceptions are caught for each view and arrive here as events, whose info holds the
    // text.
    uncaughtErrors().listen(
        "uncaughtError", stage.get(), [&](Event& event) { errors << event.info()["text"].toText(); });
    stage->update();
    EXPECT_EQ(sound->size(), QSizeF(50, 50));
    EXPECT_EQ(stage->snapshot().pixelColor(25, 25), QColor(Qt::red));
    // The first four come from update(). Drawing happens only in the snapshot, so its error is the
    // last.
    EXPECT_EQ(errors, QStringList({ "properties", "measure", "layout", "created", "no ink" }));
}

TEST_F(ViewUpdate, runsOnTheNextFrameOnlyForWhatChanged)
{
    auto& clock = FrameClock::instance();
    int commits = 0;
    auto view = content.make<Sheet>();
    auto other = content.make<Sheet>();
    stage->update();
    // Counts in hundreds, so a commit of the view that did not change would stand out in the sum.
    other->committed = [&] {
        commits += 100;
    };
    view->committed = [&] {
        ++commits;
    };
    // Holds back the frames that would come by themselves, so that step() alone decides when one
    // runs.
    clock.hold();
    view->invalidateProperties();
    view->invalidateProperties();
    EXPECT_EQ(commits, 0);
    clock.step();
    // The two requests share one commit in the first frame, and the second frame finds nothing to
    // do.
    clock.step();
    clock.release();
    EXPECT_EQ(commits, 1);
}

TEST_F(ViewUpdate, aViewThatNeverRestsDoesNotStopTheApplication)
{
    auto view = content.make<Sheet>();
    view->committed = [&] {
        // Asks for the next commit from within the current one, so the passes never come to an end
        // by themselves. update() has to give up at some point; returning from it is all that this
        // test checks.
        view->invalidateProperties();
    };
    stage->update();
    SUCCEED();
}

TEST_F(StageInput, pressesTheTopmostDrawnView)
{
    auto below = content.make<Sheet>(Qt::red, QSizeF(100, 100));
    // Lies above the red sheet but draws nothing, so a press goes through it.
    auto empty = content.make<View>();
    empty->resizeTo(100, 100);
    auto turned = content.make<Sheet>(Qt::blue, QSizeF(50, 50));
    turned->moveTo(200, 100);
    // Turns about the top left corner, so the place where the sheet stood before, such as 220,
    // 110, is empty afterwards.
    turned->setRotation(90); // now from 150 to 200
    stage->update();
    EXPECT_EQ(stage->viewAt({ 50, 50 }), below.get());
    EXPECT_EQ(stage->viewAt({ 160, 110 }), turned.get());
    EXPECT_EQ(stage->viewAt({ 220, 110 }), nullptr);

    auto cover = content.make<Sheet>(Qt::transparent, QSizeF(100, 100));
    stage->update();
    EXPECT_EQ(stage->viewAt({ 50, 50 }), cover.get());
    // A disabled view still covers what lies below it, and nobody gets the press. One that is not
    // pressable lets it through.
    cover->setEnabled(false);
    EXPECT_EQ(stage->viewAt({ 50, 50 }), nullptr);
    cover->setPressable(false);
    cover->setEnabled(true);
    EXPECT_EQ(stage->viewAt({ 50, 50 }), below.get());
}

TEST_F(StageInput, sendsThePressReleaseAndClickInOrder)
{
    auto button = content.make<Sheet>(Qt::red, QSizeF(100, 100));
    auto icon = button->make<Sheet>(Qt::blue, QSizeF(20, 20));
    stage->update();
    record(*button, heard, "button",
        { pointer::Press, pointer::Release, pointer::Click, pointer::DoubleClick, pointer::RollOver,
            pointer::RollOut });
    record(*stage, heard, "stage", { pointer::Release });

    stage->press({ 10, 10 }); // on the icon
    // Press and release hit different views, and the click goes to the button, which holds both
    // places.
    stage->release({ 50, 50 }); // beside it
    EXPECT_EQ(heard,
        QStringList(
            { "button rollOver", "button press", "button release", "stage release", "button click" }));
    heard.clear();
    stage->click({ 50, 50 });
    // The second click follows the first at the same place, so a double click comes on top.
    EXPECT_EQ(heard.last(), "button doubleClick");
    heard.clear();

    record(*stage, heard, "stage", { pointer::Move });
    stage->press({ 50, 50 });
    // A move to the same point is not passed on, which is why the list below has only one.
    stage->move({ 50, 50 }); // nowhere
    stage->move({ 200, 200 });
    // Released outside, so the button hears neither the release nor a click.
    stage->release({ 200, 200 });
    EXPECT_EQ(heard, QStringList({ "button press", "button rollOut", "stage move", "stage release" }));
    heard.clear();

    stage->press({ 50, 50 });
    // Whoever takes the press over, for instance to scroll, gets the rest of it, and the release
    // no longer makes a click.
    stage->takeOverPress();
    stage->release({ 50, 50 });
    EXPECT_FALSE(heard.contains("button click"));
}

TEST_F(StageInput, aFingerTapsWhatItPressedWhateverComesAboveThatMeanwhile)
{
    auto button = content.make<Sheet>(Qt::red, QSizeF(100, 100));
    record(*button, heard, "button", { pointer::Release, pointer::Click });
    stage->update();
    // Four pixels off still counts as a tap on the pressed button, even with the veil on top by
    // then. Ten pixels off does not, and the button hears nothing.
    const std::pair<QPointF, QStringList> cases[]
        = { { { 54, 46 }, { "button release", "button click" } }, { { 60, 50 }, {} } };
    for (const auto& [end, expected] : cases) {
        heard.clear();
        stage->press({ 50, 50 });
        auto veil = content.make<Sheet>(Qt::white, QSizeF(400, 300));
        stage->update();
        stage->move(end);
        stage->release(end);
        EXPECT_EQ(heard, expected);
        veil->removeFromParent();
    }
}

TEST_F(StageInput, whoFollowsAFingerHearsItsEndOnce)
{
    auto button = content.make<Sheet>(Qt::red, QSizeF(100, 100));
    stage->update();
    record(*button, heard, "button", { pointer::Click });
    stage->listen(pointer::Lift, button.get(), [this](Event& event) {
        heard << (dynamic_cast<PointerEvent&>(event).isTakenOver ? "taken" : "lift");
    });
    // Stops the release before it reaches the stage, so a follower there has only Lift to tell it
    // that the finger is gone.
    button->listen(pointer::Release, stage.get(), [](Event& event) { event.stopImmediatePropagation(); });
    // A takeover is told at once, and the finger's real end still follows. After a cancel or a
    // pinch the press is over, so the release adds nothing. In the last case a new press finds the
    // old one still open and has to end it as taken first.
    const std::pair<std::function<void()>, QStringList> cases[] = {
        { [&] {
             stage->release({ 50, 50 });
         },
            { "lift", "button click" } },
        { [&] {
             stage->takeOverPress(), stage->release({ 50, 50 });
         },
            { "taken", "lift" } },
        { [&] {
             stage->cancelPress(), stage->release({ 50, 50 });
         },
            { "taken" } },
        { [&] {
             stage->pinch({ 50, 50 }, 2), stage->release({ 50, 50 });
         },
            { "taken" } },
        { [&] {
             stage->click({ 50, 50 });
         },
            { "taken", "lift", "button click" } }, // its release got lost
    };
    for (const auto& [end, expected] : cases) {
        heard.clear();
        stage->press({ 50, 50 });
        end();
        EXPECT_EQ(heard, expected);
    }
}

TEST_F(StageInput, aPinchBelongsToTheViewWhereItBegan)
{
    auto page = content.make<Sheet>(Qt::red, QSizeF(100, 100));
    auto mark = page->make<Sheet>(Qt::red, QSizeF(50, 50));
    auto other = content.make<Sheet>(Qt::red, QSizeF(100, 100));
    other->moveTo(200, 0);
    stage->update();
    const auto types = { gesture::PinchBegin, gesture::Pinch, gesture::PinchEnd };
    record(*page, heard, "page", types);
    record(*other, heard, "other", types);
    const QStringList whole{ "page pinchBegin", "page pinch", "page pinchEnd" };
    stage->pinch({ 10, 10 }, 2, { 200, 0 });
    // Each event goes to the page, where the pinch began, and the other view hears none.
    EXPECT_EQ(heard, whole);

    heard.clear();
    stage->beginPinch({ 10, 10 });
    // The view under the fingers goes away in the middle. The page has to hear the rest all the
    // same, and the second endPinch() must send nothing.
    mark->removeFromParent(); // what lies on the page is made anew
    stage->stepPinch({ 10, 10 }, 2);
    stage->endPinch();
    stage->endPinch();
    EXPECT_EQ(heard, whole);

    heard.clear();
    // While such a view is pressed no pinch begins on it; after the release it does again.
    page->setKeepsPress(true);
    stage->press({ 10, 10 });
    stage->pinch({ 10, 10 }, 2);
    EXPECT_TRUE(heard.isEmpty());
    stage->release({ 10, 10 });
    stage->pinch({ 10, 10 }, 2);
    EXPECT_EQ(heard, whole);
}

TEST_F(StageInput, thePointersPictureIsThatOfTheNearestViewThatHasOne)
{
    auto board = content.make<Sheet>(Qt::red, QSizeF(100, 100));
    auto note = board->make<Sheet>(Qt::red, QSizeF(50, 50));
    stage->update();
    auto shape = [this] {
        return stage->pointerPicture().shape();
    };
    board->setPointerPicture(Qt::CrossCursor);
    stage->move({ 10, 10 });
    EXPECT_EQ(shape(), Qt::CrossCursor);
    note->setPointerPicture(Qt::PointingHandCursor);
    // The note's own picture wins at once, without another move of the pointer. Where the view
    // under the pointer has none, its parents are asked, and the arrow is left when nobody has
    // one.
    EXPECT_EQ(shape(), Qt::PointingHandCursor);
    stage->move({ 70, 70 });
    EXPECT_EQ(shape(), Qt::CrossCursor);
    stage->move({ 200, 70 });
    EXPECT_EQ(shape(), Qt::ArrowCursor);
}

TEST_F(StageInput, aViewMayDropItselfInItsOwnHandler)
{
    auto button = content.make<Sheet>(Qt::red, QSizeF(100, 100));
    stage->update();
    for (const auto type : { pointer::RollOver, pointer::Press, pointer::Release, pointer::Click }) {
        auto victim = content.make<Sheet>(Qt::red, QSizeF(100, 100));
        stage->update();
        // Captures a plain pointer, because a shared one in its own listener would keep the view
        // alive for good.
        victim->listen(type, victim.get(), [raw = victim.get()] { raw->removeFromParent(); });
        std::weak_ptr<View> gone = victim;
        // From here on only the tree owns the view, and the handler removes it there. The stage
        // has to hold it for the rest of the event, and let go of it in every place where it
        // remembers views, or it would not have expired after the click.
        victim.reset();
        stage->click({ 50, 50 });
        EXPECT_TRUE(gone.expired());
    }
}

TEST_F(StageInput, announcesTheFocusBeforeItMoves)
{
    auto first = content.make<Sheet>(Qt::red, QSizeF(50, 50));
    auto second = content.make<Sheet>(Qt::red, QSizeF(50, 50));
    second->moveTo(100, 0);
    stage->update();
    for (auto& [view, name] : { std::pair{ first, "first" }, { second, "second" } }) {
        view->setFocusable(true);
        record(*view, heard, name, { focus::Changing, focus::In, focus::Out });
    }
    stage->click({ 10, 10 });
    stage->click({ 110, 10 });
    // The view that has the focus is told of the change before it loses it. At the first click
    // nobody has it, so the newcomer hears the announcement.
    EXPECT_EQ(heard,
        QStringList({ "first focusChanging", "first focusIn", "first focusChanging", "first focusOut",
            "second focusIn" }));
    second->removeFromParent();
    EXPECT_EQ(stage->focus(), nullptr);

    // Who loses the focus may send it elsewhere, as a field does that refuses what was typed.
    content.add(second);
    auto* picky = first.get();
    picky->listen(focus::Out, picky, [this, picky] { stage->setFocus(picky); });
    stage->setFocus(first.get());
    heard.clear();
    // The first view takes the focus back from within its own Out. This call has to notice that
    // when the listener returns, or the second would be told that it has the focus.
    stage->setFocus(second.get());
    EXPECT_EQ(stage->focus(), first.get());
    EXPECT_FALSE(heard.contains("second focusIn"));
}

TEST_F(StageInput, toolsAndKeypadsLeaveTheFocusWhereItIs)
{
    auto text = content.make<Sheet>(Qt::red, QSizeF(50, 50));
    auto bar = content.make<Sheet>(Qt::red, QSizeF(200, 50));
    bar->moveTo(100, 0);
    // A press on the bar or on a tool in it leaves the focus alone, enabled or not. A focusable
    // field inside still gets it.
    bar->setKeepsFocus(true);
    auto tool = bar->make<Sheet>(Qt::red, QSizeF(50, 50));
    auto size = bar->make<Sheet>(Qt::red, QSizeF(50, 50)); // a field in the bar
    size->moveTo(50, 0);
    for (const auto& field : { text, size })
        field->setFocusable(true);
    stage->update();
    std::vector<std::shared_ptr<View>> next;
    // The info names the view that is to get the focus, or nothing when a press on the empty stage
    // takes it away. With three entries in the end, the tools have announced nothing.
    content.listen(focus::Changing, &content, [&](Event& event) { next.push_back(event.info().to<View>()); });

    stage->click(*text);
    stage->click(*tool);
    EXPECT_EQ(stage->focus(), text.get());
    tool->setEnabled(false);
    stage->click(*tool);
    EXPECT_EQ(stage->focus(), text.get());
    stage->click(*size);
    stage->click({ 10, 200 });
    EXPECT_EQ(next, (std::vector<std::shared_ptr<View>>{ text, size, nullptr }));
    EXPECT_EQ(stage->focus(), nullptr);
}

TEST_F(StageInput, whatIsHiddenWhileTheFocusMovesDoesNotGetIt)
{
    auto first = content.make<Sheet>(), second = content.make<Sheet>();
    record(*second, heard, "second", { focus::In });
    for (const auto type : { focus::Changing, focus::Out }) {
        second->setVisible(true);
        stage->setFocus(first.get());
        // Hides the second view once at the announcement and once when the first loses the focus.
        // Whether the target may still have it must be asked anew after both.
        first->listen(type, stage.get(), [&] { second->setVisible(false); });
        stage->setFocus(second.get());
        first->unlistenAll(stage.get());
        EXPECT_NE(stage->focus(), second.get()) << type.text().toStdString();
    }
    EXPECT_TRUE(heard.isEmpty());

    auto away = std::make_shared<Sheet>();
    record(*away, heard, "away", { focus::Changing });
    stage->setFocus(first.get());
    // A view that is on no stage cannot get the focus, and the one that has it is not even asked.
    stage->setFocus(away.get());
    EXPECT_EQ(stage->focus(), first.get());
    EXPECT_TRUE(heard.isEmpty());
}

TEST_F(StageInput, nothingHiddenOrDisabledHearsKeys)
{
    auto group = content.make<View>();
    auto field = group->make<Sheet>();
    record(*field, heard, "field", { key::Down });
    // Switches the group and not the field, since the state of the views above counts as well.
    const std::pair<const char*, std::function<void(bool)>> cases[] = {
        { "enabled",
            [&](bool is) {
                group->setEnabled(is);
            } },
        { "visible",
            [&](bool is) {
                group->setVisible(is);
            } },
    };
    for (const auto& [name, set] : cases) {
        stage->setFocus(field.get());
        stage->keyDown(Qt::Key_A);
        EXPECT_EQ(heard.size(), 1) << name;
        set(false);
        stage->keyDown(Qt::Key_A);
        // The key before this line tests a focus from earlier times, the one after it a focus
        // asked for while the group is off. Neither may be heard, so the count stays at 1.
        stage->setFocus(field.get());
        stage->keyDown(Qt::Key_A);
        EXPECT_EQ(heard.size(), 1) << name;
        set(true);
        heard.clear();
    }
}

TEST_F(StageInput, theCloseButtonEndsWhatTheBackKeyOnlyLeaves)
{
    // Without this Qt would end the application when the test closes its only window.
    QApplication::setQuitOnLastWindowClosed(false);
    stage->listen(key::Back, &content, [](Event& event) { event.preventDefault(); });
    EXPECT_TRUE(stage->back());
    stage->openWindow("Tessaro");
    // Preventing key::Back has no say here, so the window closes. Only a listener that prevents
    // window::Close keeps it open.
    EXPECT_TRUE(stage->window()->close());

    stage->openWindow("Tessaro");
    stage->listen(window::Close, &content, [](Event& event) { event.preventDefault(); }); // asks first
    EXPECT_FALSE(stage->window()->close());
    EXPECT_TRUE(stage->window()->isVisible());
}

TEST_F(ViewTree, paintsAGroupThatFadesAsOnePicture)
{
    auto paper = content.make<Sheet>(Qt::white, QSizeF(100, 100));
    auto group = paper->make<Sheet>(Qt::black, QSizeF(100, 100));
    // Lies black on black within the group. Faded one by one, the two would leave 255 * 0.5 * 0.5,
    // about 64, on the white paper; as one picture they leave 127.
    group->make<Sheet>(Qt::black, QSizeF(50, 50));
    group->make<Sheet>(Qt::black, QSizeF(20, 20))->moveTo(130, 0); // outside its box
    group->setAlpha(0.5);
    auto marker = paper->make<Sheet>(QColor(255, 255, 0), QSizeF(10, 10));
    marker->moveTo(80, 80);
    // Multiplying by yellow leaves no blue, whatever lies below, which the last check relies on.
    marker->setMultiplied(true);
    stage->update();

    // The picture of the tree and what the scene paints are the same.
    QImage seen(400, 300, QImage::Format_ARGB32_Premultiplied);
    // The same background as the snapshot below, so the point that no view covers agrees too.
    seen.fill(Qt::white);
    QPainter painter(&seen);
    stage->scene().render(&painter);
    // The painter has to be done with the image before its pixels are read.
    painter.end();
    const auto picture = stage->snapshot(1, Qt::white);
    for (const auto point :
        { QPoint(25, 25), QPoint(75, 75), QPoint(85, 85), QPoint(140, 10), QPoint(200, 200) })
        EXPECT_NEAR(seen.pixelColor(point).red(), picture.pixelColor(point).red(), 1);
    EXPECT_NEAR(picture.pixelColor(25, 25).red(), 127, 1);
    EXPECT_NEAR(picture.pixelColor(75, 75).red(), 127, 1);
    EXPECT_EQ(picture.pixelColor(85, 85).blue(), 0);
}
