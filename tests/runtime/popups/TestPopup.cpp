/*
 * Tests how popups and callouts open over a view, where they stand, which presses they let through
 * and how they close. The fixture has a stage of 800 by 600, a host that fills it and a button on
 * that host; make() builds a popup with one entry of 200 by 100 and notes what its close events
 * bring. Presses are sent through stage->click(), at a view or at a free spot. Just one test opens
 * a window, and it holds the frame clock so that time moves by steps.
 */
#include "runtime/components/Button.h"
#include "runtime/components/TextInput.h"
#include "runtime/events/FrameClock.h"
#include "runtime/popups/Callout.h"
#include "runtime/popups/PopupLayer.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace runtime;

namespace {

class PopupTest : public testing::Test {
protected:
    std::vector<Value> closed; // what each close event brought; outlives the stage, which closes popups too
    std::shared_ptr<Stage> stage = Stage::create({ 800, 600 });
    std::shared_ptr<View> host = stage->content().make<View>();
    std::shared_ptr<Button> button = host->make<Button>("Menu");

    void SetUp() override
    {
        host->fillParent();
        button->resizeTo(100, 44);
        button->moveTo(600, 100);
        stage->update();
    }
    template <class P, class... Arguments>
    std::shared_ptr<P> make(Arguments... arguments)
    {
        auto popup = std::make_shared<P>(arguments...);
        popup->content().template make<Button>("Entry")->resizeTo(200, 100);
        popup->listen(popup::Close, host.get(), [this](Event& event) { closed.push_back(event.info()); });
        return popup;
    }
    // Relies on make() having put a button first; anything else there makes the cast throw.
    Button& entry(Popup& popup) { return dynamic_cast<Button&>(*popup.content().children().front()); }
    // Near the lower left corner, away from the button and from a popup in the middle.
    const QPointF beside{ 10, 590 };
};

} // namespace

TEST_F(PopupTest, standsInTheMiddleBeforeItIsSeenAndWhenTheWindowTurns)
{
    auto popup = make<Popup>();
    QRectF atOpening;
    // Measured inside the event, since the popup has to have its size and place before it is seen
    // for the first time.
    popup->listen(popup::Open, popup.get(), [&] { atOpening = popup->stageBox(); });
    popup->open(*host);
    EXPECT_EQ(atOpening.center(), QPointF(400, 300));
    EXPECT_GE(atOpening.width(), 200);

    stage->setStageSize({ 600, 800 });
    stage->update();
    EXPECT_EQ(popup->stageBox().center(), QPointF(300, 400));

    stage->setStageSize({ 600, 100 }); // as an on-screen keyboard leaves it
    stage->update();
    EXPECT_EQ(popup->stageBox().top(), 0);
    // The entry alone is 100 high, so the popup is held to the height of the stage and starts at
    // its top edge.
    EXPECT_EQ(popup->height(), 100);
}

TEST_F(PopupTest, closesOnceForEachOpening)
{
    auto popup = make<Popup>();
    // Closing what is not open reports nothing.
    popup->close(true);
    EXPECT_TRUE(closed.empty());

    popup->open(*host, true);
    popup->close(true, "adminBtn");
    // The popup is closed already, so this second answer is dropped and the first one stands.
    popup->close(false);
    ASSERT_EQ(closed.size(), 1u);
    EXPECT_TRUE(closed[0]["commit"].toBool());
    EXPECT_EQ(closed[0]["data"].toText(), "adminBtn");
    EXPECT_EQ(popup->stage(), nullptr);

    popup->open(*host);
    EXPECT_EQ(popup->stage(), stage.get());
    host->removeFromParent(); // takes its popups along
    // The second event belongs to the second opening, closed this time by its host leaving the
    // stage.
    EXPECT_EQ(closed.size(), 2u);
    EXPECT_FALSE(popup->isOpen());
}

TEST_F(PopupTest, itsEventsReachTheHostButNotWhatThePointerDoes)
{
    QStringList heard;
    for (const auto& type : { pointer::Press, pointer::Release, pointer::Click, EventType("save") }) {
        host->listen(type, host.get(), [&](Event& event) { heard << "host " + event.type().text(); });
        stage->listen(type, stage.get(), [&](Event& event) { heard << "stage " + event.type().text(); });
    }
    auto popup = make<Popup>();
    popup->open(*button);

    entry(*popup).dispatchBubbling("save");
    // What the entry sends runs on through the view the popup was opened on, here the button, and
    // so reaches the host and the stage.
    EXPECT_EQ(heard, QStringList({ "host save", "stage save" }));
    heard.clear();
    stage->click(entry(*popup));
    // The host hears nothing of the pointer, though the popup belongs to its button. The stage
    // hears the release and the click, but not the press.
    EXPECT_EQ(heard, QStringList({ "stage release", "stage click" }));
}

TEST_F(PopupTest, mayTakeInWhatItWasOpenedOver)
{
    auto popup = make<Popup>();
    popup->open(*button);
    // The popup belongs to the button, and the button now sits inside the popup, which could make
    // a circle.
    popup->content().add(button); // leaves the stage, which closes the popup
    EXPECT_EQ(closed.size(), 1u);

    int heard = 0;
    popup->listen("asked", host.get(), [&] { ++heard; });
    button->dispatchBubbling("asked");
    // The event has to pass the popup once and come to an end, not run in that circle.
    EXPECT_EQ(heard, 1);

    popup->open(*host);
    // Opened on the host instead, the popup brings the button back onto the stage as part of its
    // content.
    EXPECT_EQ(button->stage(), stage.get());
}

TEST_F(PopupTest, aModalOneEndsTheEditBeneathAndKeepsPressesFromTheScreen)
{
    auto field = host->make<TextInput>();
    stage->update();
    field->takeFocus();
    int clicks = 0;
    button->listen(pointer::Click, button.get(), [&] { ++clicks; });

    auto popup = make<Popup>();
    popup->open(*host, true);
    // Opening as modal takes the focus from the field.
    EXPECT_EQ(stage->focus(), nullptr);
    stage->click(*button);
    EXPECT_EQ(clicks, 0);
    popup->close();
    stage->click(*button);
    popup->open(*host);
    stage->click(*button);
    // The press under the modal popup was lost. The one after closing and the one beside a popup
    // that is not modal both arrive.
    EXPECT_EQ(clicks, 2);
}

TEST_F(PopupTest, tellsOfAPressOutsideAndClosesIfItsOwnerSaysSo)
{
    auto popup = make<Popup>();
    int outside = 0;
    bool isKept = true;
    popup->listen(popup::PressOutside, popup.get(), [&](Event& event) {
        ++outside;
        if (isKept)
            event.preventDefault();
    });
    popup->open(*host);
    stage->click(beside);
    stage->click(entry(*popup));
    // The press on the entry lies inside, so just the one beside it is counted.
    EXPECT_EQ(outside, 1);
    EXPECT_TRUE(popup->isOpen());

    popup->setClosesOutside(true);
    stage->click(beside);
    // The popup may now close on such a press, but its listener still prevents it.
    EXPECT_TRUE(popup->isOpen());
    isKept = false;

    // What was opened from a popup belongs to it.
    auto above = make<Popup>();
    above->open(entry(*popup));
    stage->click(entry(*above));
    EXPECT_TRUE(popup->isOpen());
    above->close();

    stage->click(beside);
    EXPECT_FALSE(popup->isOpen());
}

TEST_F(PopupTest, theMenusButtonOpensAndClosesIt)
{
    auto menu = make<Callout>();
    // The listener does nothing but open; that a second click closes the menu has to come from the
    // popup itself.
    button->listen(pointer::Click, button.get(), [&] { menu->open(*button); });
    for (const bool isOpen : { true, false, true, false }) {
        // With the menu open, the press on the button counts as one outside: it closes the menu
        // and goes no further, or the click would open it again at once.
        stage->click(*button);
        EXPECT_EQ(menu->isOpen(), isOpen);
        // A press that was used up must not leave the button looking held down.
        EXPECT_NE(button->state(), ButtonState::Down);
    }

    stage->click(*button);
    stage->click(beside);
    EXPECT_FALSE(menu->isOpen());
    stage->click(*button);
    EXPECT_TRUE(menu->isOpen()); // only the press that closed it was used up
}

TEST_F(PopupTest, aCalloutStandsAtItsViewInsideTheWindow)
{
    using enum Callout::Side;
    struct Case {
        QPointF button;
        Callout::Side horizontal, vertical;
        QPointF corner; // of a callout of 216 by 116 at a button of 100 by 44
    };
    // The gap to the view is 4. Start and After at (300, 200) give x = 300 and y = 200 + 44 + 4 =
    // 248; End and Before give x = 300 + 100 - 216 = 184 and y = 200 - 4 - 116 = 80. In the last
    // case neither side has room, so both flip: 690 - 4 - 216 = 470 and 550 - 4 - 116 = 430.
    const Case cases[] = {
        { { 300, 200 }, Start, After, { 300, 248 } },
        { { 300, 200 }, End, Before, { 184, 80 } },
        { { 300, 200 }, Middle, Middle, { 242, 164 } },
        { { 300, 200 }, After, Start, { 404, 200 } },
        { { 300, 10 }, Start, Before, { 300, 58 } }, // no room above
        { { 690, 200 }, Start, After, { 584, 248 } }, // pushed back into the window
        { { 690, 550 }, After, After, { 470, 430 } },
    };
    for (const auto& [at, horizontal, vertical, corner] : cases) {
        button->moveTo(at);
        auto callout = make<Callout>(horizontal, vertical);
        callout->open(*button);
        // The entry of 200 by 100 with 8 on each side.
        EXPECT_EQ(callout->size(), QSizeF(216, 116));
        EXPECT_EQ(callout->stageBox().topLeft(), corner);
        callout->close();
    }
}

TEST_F(PopupTest, aCalloutGrowsWithItsViewAndNeverShrinks)
{
    button->moveTo(600, 200);
    auto callout = make<Callout>(Callout::Side::End);
    // At 1.5 the callout grows to 216 * 1.5 = 324 by 116 * 1.5 = 174 and keeps its right edge on
    // the button's, while the gap stays 4. At 0.5 the button shrinks to 50 by 22, but the callout
    // keeps its plain size.
    for (const auto& [scale, box] : { std::pair(1.5, QRectF(600 + 150 - 324, 200 + 66 + 4, 324, 174)),
             std::pair(0.5, QRectF(600 + 50 - 216, 200 + 22 + 4, 216, 116)) }) {
        button->setScale(scale);
        callout->open(*button);
        EXPECT_EQ(callout->stageBox(), box);
        callout->close();
    }

    button->setScale(2);
    entry(*callout).resizeTo(200, 1000);
    callout->open(*button);
    // At scale 2 the entry alone would take 2000, so the stage's height of 600 is the limit.
    EXPECT_EQ(callout->stageBox().height(), 600);
}

TEST_F(PopupTest, aToggleIsOnAsLongAsItsCalloutIsOpen)
{
    auto toggle = host->make<ToggleButton>("Filtres");
    toggle->resizeTo(100, 44);
    stage->update();
    auto callout = make<Callout>();
    callout->setToggle(*toggle);
    // Each look also checks that the toggle agrees with the callout, whichever way it was opened
    // or closed.
    const auto isOpen = [&] {
        EXPECT_EQ(callout->isOpen(), toggle->isSelected());
        return callout->isOpen();
    };
    for (const bool opens : { true, false, true }) {
        stage->click(*toggle);
        EXPECT_EQ(isOpen(), opens);
    }
    stage->click(beside);
    EXPECT_FALSE(isOpen());
    // Opened from code and not by a press, it still has to switch the toggle on.
    callout->open(*toggle);
    EXPECT_TRUE(isOpen());
    stage->back();
    EXPECT_FALSE(isOpen());
}

TEST_F(PopupTest, aCalloutFollowsItsViewWhenTheWindowTurns)
{
    auto column = host->make<View>();
    column->fillParent();
    column->setLayout(runtime::column());
    // At a width of 300 this text breaks into more lines than at 800, which pushes the button
    // below it down.
    auto text = column->make<Label>(QString("Un texte qui se brise. ").repeated(10));
    text->setMaxLines(0);
    text->wish({ .percentWidth = 100 });
    auto anchor = column->make<Button>("Menu");
    stage->update();

    auto menu = make<Callout>();
    menu->open(*anchor);
    const auto before = anchor->stageBox();
    for (const auto size : { QSizeF(300, 800), QSizeF(800, 600) }) {
        stage->setStageSize(size);
        stage->update();
        // The menu has to follow after the column is laid out again, and keep its gap of 4 to the
        // button's new place.
        EXPECT_EQ(menu->stageBox().top(), anchor->stageBox().bottom() + 4);
    }
    // Back at 800 by 600, the button stands where it began, so the changes between did move it and
    // left nothing behind.
    EXPECT_EQ(anchor->stageBox(), before);
}

TEST_F(PopupTest, theBackKeyLeavesTheTopmostMenuOrDialogFirst)
{
    auto dialog = make<Popup>();
    auto menu = make<Callout>();
    dialog->open(*host, true);
    menu->open(entry(*dialog));
    // Each call closes one popup, the latest first, and returns true for it. With none left it
    // returns false.
    EXPECT_TRUE(stage->back());
    EXPECT_FALSE(menu->isOpen());
    EXPECT_TRUE(dialog->isOpen());
    EXPECT_TRUE(stage->back());
    EXPECT_FALSE(dialog->isOpen());
    EXPECT_FALSE(stage->back());
}

TEST_F(PopupTest, comesAndGoesSoftlyInAWindow)
{
    auto& clock = FrameClock::instance();
    // From here on, time passes only through step(), so the alpha values do not depend on how fast
    // the test runs.
    clock.hold();
    stage->openWindow("Test");
    auto popup = make<Popup>();
    const auto& layer = stage->overlay();
    popup->open(*host, true);
    EXPECT_LT(popup->alpha(), 0.1);
    clock.step(std::chrono::milliseconds(300));
    EXPECT_EQ(popup->alpha(), 1);

    popup->close();
    // The popup itself leaves the stage at once; what still fades is something that the layer
    // keeps.
    EXPECT_EQ(popup->stage(), nullptr);
    stage->click(*button); // what is still seen of it catches no press
    EXPECT_EQ(button->state(), ButtonState::Over);
    // Shows that the fading part was there while the click went through to the button.
    EXPECT_FALSE(layer.children().front()->children().empty());
    clock.step(std::chrono::milliseconds(300));
    EXPECT_TRUE(layer.children().front()->children().empty());
    // The clock is shared, so it would stay held for the tests that follow.
    clock.release();
}

// Such as a notice over a web page when the application ends.
TEST_F(PopupTest, whatItCoversMayAskForItUntilTheStageGoes)
{
    bool isCovered = false;
    // The host may have lost its stage by the time this is called, so that is checked before the
    // layer is asked for.
    PopupLayer::of(*stage).listen(PopupLayer::CoverChange, host.get(),
        [&] { isCovered = host->stage() && PopupLayer::of(*host->stage()).covers(*host); });
    auto popup = make<Popup>();
    popup->open(*stage, true);
    EXPECT_TRUE(isCovered);
    stage.reset();
    // Closing the popup along with the stage reports a change of cover once more, and the listener
    // must get through it.
    EXPECT_FALSE(isCovered);
}
