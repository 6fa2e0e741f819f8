#include "runtime/components/Skin.h"
#include "runtime/components/ToggleButton.h"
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
    toggle->moveTo(200, 0);
    stage->update();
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
    toggle->listen(toggle::Change, toggle.get(), [&](Event&) { note("change"); });
    stage->listen(pointer::Release, stage.get(), [&](Event&) { note("stage"); });
    toggle->listen(pointer::Click, toggle.get(), [&](Event&) {
        note("click");
        toggle->setSelected(false);
    });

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
    EXPECT_TRUE(toggle->isSelected());
    stage->release(center);
    stage->click(center);
    EXPECT_TRUE(toggle->isSelected());
}

TEST_F(ButtonTest, aPressThatAScrollerTookOverFlipsNothing)
{
    auto toggle = content.make<ToggleButton>("Index");
    stage->update();
    stage->press({ 10, 10 });
    stage->takeOverPress();
    EXPECT_FALSE(toggle->isSelected());
    EXPECT_NE(toggle->state(), ButtonState::Down);
}

TEST_F(ButtonTest, aDisabledApplicationBlocksPressesAndLeavesTheLooks)
{
    auto button = content.make<Button>("OK");
    stage->update();
    int clicks = 0;
    button->listen(pointer::Click, button.get(), [&](Event&) { ++clicks; });
    content.setEnabled(false);
    stage->click(*button);
    EXPECT_EQ(clicks, 0);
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
    EXPECT_EQ(tinted.pixelColor(plate), QColor(0xFF, 0x33, 0x33));

    auto darkest = [](const QImage& picture) {
        int darkest = 255;
        for (int x = 12; x < picture.width() - 12; ++x)
            darkest = std::min(darkest, picture.pixelColor(x, picture.height() / 2).red());
        return darkest;
    };
    EXPECT_EQ(darkest(tinted), darkest(plain));
    content.add(std::make_shared<View>())->add(button); // still below the tint
    EXPECT_EQ(button->snapshot().pixelColor(plate), tinted.pixelColor(plate));
}
