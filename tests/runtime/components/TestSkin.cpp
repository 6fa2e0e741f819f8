/*
 * Checks how a component gets its look from a skin. Player declares the parts it needs and notes
 * when they come and go; PlayerSkin offers them and has one part that exists in a single state.
 * The style sheet picks the skin by style class as the component reaches the stage. Changes of
 * mode take effect with the next stage update, which is why the tests update before they look.
 */
#include "runtime/components/Label.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/components/ToggleButton.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

#include <stdexcept>

using namespace runtime;

namespace {

class Player : public Component {
public:
    // The one part a skin can't leave out; without it setSkin() throws. The others may stay empty,
    // so they have to be tested before use.
    SkinPart<Button> playButton{ *this, "playButton", Need::Required };
    SkinPart<Label> message{ *this, "message" };
    SkinPart<SharedFill> barFill{ *this, "barFill" };
    SkinPart<ViewFactory> mark{ *this, "mark" };

    QStringList styleClasses() const override { return { "TestPlayer" }; }
    void setMode(const QString& mode)
    {
        _mode = mode;
        // Merely marks the state as outdated. skinState() is asked again at the next update, and
        // parts of the new state are missing until then.
        invalidateSkinState();
    }
    QStringList log;

protected:
    QString skinState() const override { return _mode; }
    void partAdded(const PartSlot& part) override
    {
        log << "+" + part.name();
        // Runs for each part, so the slot is compared before the button is used. Listeners belong
        // here because a new skin brings a new button.
        if (part == playButton)
            playButton->listen(pointer::Click, this, &Player::play);
    }
    void partRemoved(const PartSlot& part) override { log << "-" + part.name(); }
    void play() { log << "play"; }

private:
    QString _mode = "small";
};

class PlayerSkin : public Skin {
public:
    std::shared_ptr<View> column;

protected:
    void build() override
    {
        stateGroup("quiet", { "small", "paused" });
        column = make<View>();
        // Qualified because the member of the same name hides the layout function.
        column->setLayout(runtime::column({ .gap = 0 }));
        auto first = column->make<Plate>(theme::Accent);
        first->resizeTo(10, 10);
        // Declared between the plate and the button, and put there whenever the state is "full":
        // the plate takes y 0 to 10, the label 10 to 20, and the button moves from 10 to 20.
        partIn<Label>(
            { "full" }, "message", [](Label& label) { label.resizeTo(10, 10); }, column.get());
        auto button = column->make<Button>("Lire");
        offer("playButton", button);
        offer("barFill", std::make_shared<SharedFill>(Fill(theme::Accent)));
        // Offers a factory and not a view, so that each make() gives the component another plate.
        offer("mark", std::make_shared<ViewFactory>([] { return std::make_shared<Plate>(); }));
    }
};

class BareSkin : public Skin { };
// Has the required name but the wrong type, a Label where the player wants a Button.
class WrongSkin : public Skin {
    void build() override { part<Label>("playButton"); }
};

class SkinTest : public testing::Test {
protected:
    SkinTest()
    {
        // The constructor runs for each test, while the skins' names need to be registered a
        // single time.
        once([] {
            skins::add<PlayerSkin>("TestPlayerSkin");
            skins::add<BareSkin>("TestBareSkin");
        });
        StyleSheet::shared().add(
            { { "TestPlayer", "TestPlayerSkin" }, { "TestPlayer.bare", "TestBareSkin" } });
    }
    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
};

} // namespace

// Components add their own look when the first of them is made.
TEST_F(SkinTest, isTheOneChosenForTheApplicationWhoeverCameFirst)
{
    // Defaults don't replace what add() has chosen, even if they come later.
    StyleSheet::shared().addDefaults({ { "TestPlayer", "TestBareSkin" } });
    EXPECT_EQ(StyleSheet::shared().skinName(Player()), "TestPlayerSkin");
}

TEST_F(SkinTest, arrivesWithTheStageAndMakesStatePartsOnce)
{
    auto player = std::make_shared<Player>();
    EXPECT_FALSE(player->playButton);
    stage->content().add(player);
    EXPECT_EQ(player->log, QStringList({ "+playButton", "+barFill", "+mark" }));
    // Both plates live until the comparison is done, so different addresses mean different views.
    EXPECT_NE(player->mark->make(), player->mark->make());
    player->log.clear();

    player->setMode("full");
    stage->update();
    EXPECT_EQ(player->log, QStringList({ "+message" }));
    // A plain pointer, still read after the label has left the stage. This holds because the skin
    // keeps a state's part and uses it again, without another "+message".
    auto* label = player->message.get();
    EXPECT_EQ(label->stage(), stage.get());
    EXPECT_EQ(label->y(), 10); // between those it was declared between
    EXPECT_EQ(player->playButton->y(), 20);

    player->setMode("small");
    stage->update();
    EXPECT_EQ(label->stage(), nullptr);
    EXPECT_EQ(player->playButton->y(), 10);
    player->setMode("full");
    stage->update();
    EXPECT_EQ(player->message.get(), label);
    EXPECT_EQ(label->y(), 10);
}

TEST_F(SkinTest, saysOnceAStateIsApplied)
{
    auto player = stage->content().make<Player>();
    stage->update();
    bool hadPart = false;
    // The listener looks at the part itself: the event must come after the new state's parts are
    // in their slots.
    player->listen(states::Changed, player.get(), [&] { hadPart = bool(player->message); });
    player->setMode("full");
    stage->update();
    EXPECT_TRUE(hadPart);
}

TEST_F(SkinTest, refusesASkinWithoutARequiredPart)
{
    Player player;
    EXPECT_THROW(player.setSkin(std::make_shared<BareSkin>()), std::logic_error);
    EXPECT_THROW(player.setSkin(std::make_shared<WrongSkin>()), std::logic_error);
    // A refused skin leaves nothing behind, so the player is as it was before the call.
    EXPECT_EQ(player.skin(), nullptr);
}

TEST_F(SkinTest, anotherSkinTakesItsPartsAlong)
{
    auto player = stage->content().make<Player>();
    // Keeps the old button alive after its skin is gone. Its address can't be given to the new
    // one, and it can still be clicked below.
    const auto oldButton = player->playButton->self<Button>();
    player->log.clear();
    player->setSkin(std::make_shared<PlayerSkin>());
    // Parts leave in reverse order: "mark" was added last and goes first.
    EXPECT_TRUE(player->log.startsWith("-mark"));
    EXPECT_NE(player->playButton.get(), oldButton.get());
    player->log.clear();
    // The player listened to this button and never stopped by itself, so the change of skin has to
    // end the listening.
    oldButton->dispatch(pointer::Click);
    EXPECT_TRUE(player->log.isEmpty());
}

TEST_F(SkinTest, everyViewKnowsTheComponentThatItWasDeclaredFor)
{
    auto player = stage->content().make<Player>();
    EXPECT_EQ(Component::declaring(*player->playButton), player.get());
    // Goes up by one step only: the button's skin belongs to the button, not to the player around
    // it.
    EXPECT_EQ(Component::declaring(*player->playButton->skin()), player->playButton.get());
    EXPECT_EQ(Component::declaring(*player), nullptr);

    auto box = stage->content().make<Container>();
    auto inside = box->content().make<Label>("Texte");
    EXPECT_TRUE(inside->stage());
    // The label was put into the box from outside and so was declared for no component, whereas
    // contentGroup comes with the box itself.
    EXPECT_EQ(Component::declaring(*inside), nullptr);
    EXPECT_EQ(Component::declaring(*box->contentGroup), box.get());
}
