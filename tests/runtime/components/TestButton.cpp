/*
 * Plays pointer events on a stage without a window and checks what buttons, toggles, groups and
 * tool tips make of them. The events pass through the stage to the view at that point, which
 * changes its state and informs its listeners. A view must have been laid out by an update before
 * a point can hit it, so the tests update after adding views and before pointing.
 */
#include "runtime/components/Skin.h"
#include "runtime/components/ToggleGroup.h"
#include "runtime/components/ToolTip.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace runtime;

namespace {

class ButtonTest : public testing::Test {
protected:
    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
    View& content = stage->content();
};

} // namespace

TEST_F(ButtonTest, showsWhatThePointerDoes)
{
    auto button = content.make<Button>("OK");
    auto toggle = content.make<ToggleButton>("Index");
    // Out of the button's way, so that the pointer meets one of them at a time.
    toggle->moveTo(200, 0);
    stage->update();
    // Updates first, so that the skin is read after it had the chance to follow the last event.
    auto state = [&](const Button& of) {
        stage->update();
        return of.skin()->state();
    };
    const QPointF onButton(10, 10), beside(100, 200);

    EXPECT_EQ(state(*button), "up");
    stage->move(onButton);
    EXPECT_EQ(state(*button), "over");
    stage->press(onButton);
    EXPECT_EQ(state(*button), "down");
    stage->move(beside);
    EXPECT_EQ(state(*button), "up");
    stage->move(onButton);
    EXPECT_EQ(state(*button), "down"); // a finger that slips and comes back
    stage->move(beside);
    // Released outside, the press is over: coming back gives "over", whereas before the release it
    // gave "down".
    stage->release(beside);
    stage->move(onButton);
    EXPECT_EQ(state(*button), "over");
    button->setEnabled(false);
    EXPECT_EQ(state(*button), "disabled");

    toggle->setSelected(true);
    EXPECT_EQ(state(*toggle), "upAndSelected");
}

TEST_F(ButtonTest, aToggleFlipsBeforeTheStageHearsTheReleaseAndTheClickMaySetItBack)
{
    auto toggle = content.make<ToggleButton>("Index");
    stage->update();
    QStringList heard;
    auto note = [&](const char* what) {
        heard << QString("%1 %2").arg(what).arg(toggle->isSelected());
    };
    toggle->listen(toggle::Change, toggle.get(), [&] { note("change"); });
    stage->listen(pointer::Release, stage.get(), [&] { note("stage"); });
    toggle->listen(pointer::Click, toggle.get(), [&] {
        note("click");
        // Setting the state by code is silent, so no second "change" appears in the list. The same
        // is checked again at the end.
        toggle->setSelected(false);
    });

    // The order is the point: the toggle has flipped when the stage hears the release, and the
    // click comes last, so its listener has the final word.
    stage->click(*toggle);
    EXPECT_EQ(heard, QStringList({ "change 1", "stage 1", "click 1" }));
    EXPECT_FALSE(toggle->isSelected());

    heard.clear();
    toggle->setSelected(true);
    EXPECT_TRUE(heard.isEmpty());
}

TEST_F(ButtonTest, aTogglesOptions)
{
    auto toggle = content.make<ToggleButton>("Index");
    stage->update();
    toggle->setActsOnPress(true);
    toggle->setStaysOn(true);
    const auto center = toggle->toStage(toggle->box().center());
    stage->press(center);
    // On already, though the finger has not been lifted.
    EXPECT_TRUE(toggle->isSelected());
    stage->release(center);
    // A further click would switch an ordinary toggle off; this one stays on.
    stage->click(center);
    EXPECT_TRUE(toggle->isSelected());
}

TEST_F(ButtonTest, ofAGroupOneToggleIsOn)
{
    ToggleGroup group;
    std::vector<std::shared_ptr<ToggleButton>> toggles;
    QStringList heard;
    for (const auto* name : { "fin", "moyen", "large" }) {
        auto toggle = content.make<ToggleButton>(name);
        // Stacked 60 apart, so that a click meets one toggle.
        toggle->moveTo(0, 60.0 * double(toggles.size()));
        // Heard when the others are off already.
        toggle->listen(toggle::Change, toggle.get(), [&] { heard << group.selected()->label(); });
        group.add(*toggle);
        toggles.push_back(toggle);
    }
    stage->update();
    group.select(toggles[2].get());
    stage->click(*toggles[0]);
    stage->click(*toggles[0]);
    stage->click(*toggles[1]);
    // "large" was chosen by code and is not heard, and the second click on "fin" changes nothing.
    EXPECT_EQ(heard, QStringList({ "fin", "moyen" }));
    EXPECT_FALSE(toggles[0]->isSelected() || toggles[2]->isSelected());
    // Set after the toggle joined the group, this lets a click switch off the one that is on.
    toggles[1]->setStaysOn(false);
    // Runs ahead of the listener above, which would ask for the label of a selected toggle when
    // there is none. The group must notice the change even though the event is stopped.
    toggles[1]->listen(
        toggle::Change, &content, [](Event& event) { event.stopImmediatePropagation(); }, { .priority = 1 });
    stage->click(*toggles[1]);
    EXPECT_EQ(group.selected(), nullptr);
}

TEST_F(ButtonTest, aToolTipWaitsUntilTheMouseRests)
{
    using namespace std::chrono_literals;
    auto& clock = FrameClock::instance();
    // From here time passes by step alone, so the test does not depend on the speed of the
    // machine. The clock is shared and must be released at the end.
    clock.hold();
    ToolTip::setDelay(100ms);
    auto panel = content.make<Container>();
    panel->resizeTo(400, 300);
    panel->setToolTip("Outils");
    auto button = panel->content().make<Button>("OK");
    button->setToolTip("Valider");
    stage->update();
    // Lets 120 ms pass, more than the delay of 100, and gives the text of the visible tip, or an
    // empty one.
    auto shown = [&] {
        clock.step(120ms);
        for (const auto& view : stage->overlay().children()) {
            if (view->isVisible() && dynamic_cast<ToolTip*>(view.get()))
                return dynamic_cast<Label&>(*view->children().front()).text();
        }
        return QString();
    };
    stage->move({ 10, 10 });
    clock.step(80ms);
    stage->move({ 12, 12 }); // still on the button
    EXPECT_EQ(shown(), "Valider");
    // A click takes the tip away, and it stays away until the mouse has left and come back.
    stage->click({ 12, 12 });
    EXPECT_EQ(shown(), "");
    stage->leave();
    stage->move({ 10, 10 });
    EXPECT_EQ(shown(), "Valider");
    // The tip goes with its button. The panel beneath has one of its own, but it does not appear
    // while the mouse has not moved.
    button->removeFromParent();
    EXPECT_EQ(shown(), "");
    panel->setToolTip("Autres outils"); // everybody looks again at what the mouse is on
    EXPECT_EQ(shown(), "");
    stage->move({ 300, 200 });
    ToolTip::setEnabled(false);
    stage->leave();
    stage->move({ 10, 10 });
    EXPECT_EQ(shown(), "");
    // The switch is static, so it has to be on again for whatever runs next.
    ToolTip::setEnabled(true);
    clock.release();
}

TEST_F(ButtonTest, aPressThatAScrollerTookOverFlipsNothing)
{
    auto toggle = content.make<ToggleButton>("Index");
    stage->update();
    stage->press({ 10, 10 });
    // The press ends without a release, and the toggle must neither flip nor keep looking pressed.
    stage->takeOverPress();
    EXPECT_FALSE(toggle->isSelected());
    EXPECT_NE(toggle->state(), ButtonState::Down);
}

TEST_F(ButtonTest, aDisabledApplicationBlocksPressesAndLeavesTheLooks)
{
    auto button = content.make<Button>("OK");
    stage->update();
    int clicks = 0;
    button->listen(pointer::Click, button.get(), [&] { ++clicks; });
    content.setEnabled(false);
    stage->click(*button);
    EXPECT_EQ(clicks, 0);
    // The button is blocked through its parent and keeps its normal look; it would be "disabled"
    // if it had been switched off itself.
    EXPECT_EQ(button->state(), ButtonState::Up);
    content.setEnabled(true);
    stage->click(*button);
    EXPECT_EQ(clicks, 1);
}

TEST_F(ButtonTest, takesTheTintOfWhatItLiesInButNotOnItsLabel)
{
    auto button = content.make<Button>("OK");
    stage->update();
    const QPoint plate(8, 10);
    const auto plain = button->snapshot();
    EXPECT_EQ(plain.pixelColor(plate), theme::Paper);
    content.setStyle("chromeColor", 0xCC0000);
    const auto tinted = button->snapshot();
    // Each channel is 0x33 above the tint: 0xCC becomes 0xFF, and 0x00 becomes 0x33.
    EXPECT_EQ(tinted.pixelColor(plate), QColor(0xFF, 0x33, 0x33));

    // Finds the darkest red along the middle row, which is that of the label's letters; 12 pixels
    // at each end are left out to avoid the border. An equal result with and without tint shows
    // that the label kept its colour.
    auto darkest = [](const QImage& picture) {
        int darkest = 255;
        for (int x = 12; x < picture.width() - 12; ++x)
            darkest = std::min(darkest, picture.pixelColor(x, picture.height() / 2).red());
        return darkest;
    };
    EXPECT_EQ(darkest(tinted), darkest(plain));
    // One more view now lies between the button and the tinted content, so the tint must reach
    // through several levels.
    content.add(std::make_shared<View>())->add(button); // still below the tint
    EXPECT_EQ(button->snapshot().pixelColor(plate), tinted.pixelColor(plate));
}
