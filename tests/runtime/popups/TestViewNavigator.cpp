/*
 * Drives a ViewNavigator on a Stage and checks which screen is active, when screens come and go,
 * and who answers the back key. TestScreen appends its title and life cycle events to the shared
 * list heard, so a test can compare their order. The fixture's push() adds a screen and then
 * updates the stage, so that comparisons see the outcome of an update.
 */
#include "runtime/popups/ViewNavigator.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace runtime;

namespace {

// Outlives the single test, so SetUp() empties it; otherwise one test would see the events of the
// one before.
QStringList heard;

class TestScreen : public Screen {
public:
    explicit TestScreen(QString title)
        : title(std::move(title))
    {
        listen(view::CreationComplete, this, [this] { note("created"); });
        listen(screen::Activate, this, [this] { note("activated"); });
        listen(screen::Deactivate, this, [this] { note("deactivated"); });
    }
    void note(const char* what) { heard << title + ' ' + what; }
    // Answers true once and clears the flag, so a busy screen holds back one press and lets the
    // next one through.
    bool back() override { return std::exchange(isBusy, false); }

    QString title;
    bool isBusy = false;
};

class ViewNavigatorTest : public testing::Test {
protected:
    std::shared_ptr<Stage> stage = Stage::create();
    std::shared_ptr<ViewNavigator> navigator = stage->content().make<ViewNavigator>();

    void SetUp() override
    {
        navigator->fillParent();
        heard.clear();
    }
    TestScreen& active() { return dynamic_cast<TestScreen&>(*navigator->active()); }
    void push(const char* title)
    {
        navigator->push<TestScreen>(QString(title));
        stage->update();
    }
};

} // namespace

TEST_F(ViewNavigatorTest, theOldScreenIsGoneBeforeTheNewOneIsCreated)
{
    push("library");
    EXPECT_EQ(active().size(), stage->size());
    push("book");
    EXPECT_EQ(heard,
        QStringList({ "library created", "library activated", "library deactivated", "book created",
            "book activated" }));
    EXPECT_EQ(navigator->children().size(), 1u);
}

TEST_F(ViewNavigatorTest, aCoveredScreenIsDroppedAndMadeAnewWithItsValue)
{
    push("library");
    // A weak pointer keeps nothing alive, so its expiry shows that covering the screen destroyed
    // it. The library found after pop() is another object, made with the same title.
    const std::weak_ptr<Owner> first = active().weak_from_this();
    push("about");
    EXPECT_TRUE(first.expired());
    navigator->pop();
    stage->update();
    EXPECT_EQ(active().title, "library");
    EXPECT_EQ(heard.last(), "library activated");

    navigator->replace<TestScreen>(QString("login"));
    EXPECT_EQ(navigator->depth(), 1u);
    navigator->popAll();
    EXPECT_EQ(navigator->active(), nullptr);
    EXPECT_EQ(heard.last(), "login deactivated");
}

TEST_F(ViewNavigatorTest, theBackKeyAsksTheScreenFirst)
{
    push("library");
    push("help");
    // The first press is used up by help itself, the second pops it, and the third finds library
    // alone, which stays while back() returns false.
    active().isBusy = true;
    EXPECT_TRUE(navigator->back());
    EXPECT_EQ(active().title, "help");
    EXPECT_TRUE(navigator->back());
    EXPECT_EQ(active().title, "library");
    EXPECT_FALSE(navigator->back());
    EXPECT_NE(navigator->active(), nullptr);
}

TEST_F(ViewNavigatorTest, aScreenMayLeaveInItsOwnClick)
{
    push("library");
    push("about");
    auto& about = active();
    // The handler pops its own screen and goes on using it, so the screen has to live until the
    // handler returns.
    about.listen("close", &about, [&] {
        about.navigator()->pop();
        about.note("still here");
    });
    about.dispatch("close");
    EXPECT_EQ(heard.last(), "about still here");
    EXPECT_EQ(active().title, "library");
}
