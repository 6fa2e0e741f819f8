/*
 * Picks options from the list of a gap by clicking on the stage, then compares what the gap shows
 * with what is expected after checks, solutions, a restore or a reset. open() has to come before
 * choose() and look(), since both reach for the gap of the current activity. The last two tests
 * build their own gap to see how long texts are shown.
 */
#include "engine/exercises/activity/ActivityTest.h"
#include "engine/exercises/dropdown/DropdownActivity.h"

using namespace engine;

namespace {

// A gap with the options a to d, of which b and c are right.
class Dropdown : public ActivityTest<DropdownActivity> {
protected:
    void open(ItemOptions options = {})
    {
        GenericObject gap{ { .id = "gap", .styleOptions = { .x = 20, .y = 20 } } };
        for (const auto* id : { "a", "b", "c", "d" })
            gap.children.push_back({ id, QString("option ") + id });
        gap.solution = { "b", "c" };
        gap.options = options;
        show(DropdownContent{ .items = { gap } });
    }
    // Options count from 0. The list starts at the lower edge of the gap with rows as high as
    // Touch, and half a row is added to hit the middle: option 2 is clicked 2.5 rows down, which
    // is c. The updates between the clicks let the list appear before it is used.
    void choose(int option)
    {
        stage->click(gap());
        stage->update();
        stage->click(gap()); // once more leaves the list open
        stage->update();
        const auto corner = gap().toStage({ 0, gap().height() });
        stage->click(corner + QPointF(30, (option + 0.5) * runtime::theme::Touch));
        stage->update();
    }
    DropdownDisplay& gap() { return *activity->display("gap"); }
    // What is shown, with its marks.
    QString look()
    {
        const auto& selection = gap().item().selection;
        return (selection ? selection->id : "-") + marks(gap());
    }
};

} // namespace

TEST_F(Dropdown, ShowsWhatWasRight)
{
    struct Case {
        ItemOptions options;
        int chosen;
        QString checked, solution, answer;
    };
    // A right choice stays when solutions are shown, even though b is named first. For the wrong
    // d, the gap shows b, the first solution, and d comes back with the answers. A proposed gap
    // gets P instead of W, and one that is not correctable gets no letter for d.
    const Case cases[] = {
        { {}, 2, "cC!", "cC!", "cC!" },
        { {}, 3, "dW", "bS!", "dW!" },
        { { .proposed = true }, 3, "dP", "bS!", "dP!" },
        { { .correctable = false }, 3, "d", "bS!", "d!" },
    };
    for (const auto& [options, chosen, checked, solution, answer] : cases) {
        open(options);
        choose(chosen);
        check();
        EXPECT_EQ(look(), checked);
        activity->check();
        activity->showSolutions();
        EXPECT_EQ(look(), solution);
        activity->showAnswers();
        EXPECT_EQ(look(), answer);
    }
}

TEST_F(Dropdown, IsFoundAsItWasLeft)
{
    open();
    choose(1);
    check();
    const auto saved = activity->records();
    open();
    EXPECT_EQ(look(), "-");
    // The gap is empty at this point, so the choice below can only come from the records.
    EXPECT_TRUE(activity->restore(saved));
    check(false);
    // The choice is right, but after check(false) it carries no C.
    EXPECT_EQ(look(), "b!");
    EXPECT_TRUE(activity->records().isDeepEqual(saved));
    EXPECT_TRUE(activity->isAnswered());
    activity->reset();
    EXPECT_EQ(look(), "-");
    EXPECT_FALSE(activity->isAnswered());
}

TEST_F(Dropdown, TellsOnlyOfOtherChoices)
{
    open();
    int told = 0;
    // Choosing b twice tells once, and c afterwards tells again, which makes two.
    stage->content().listen(ExerciseEvent::ANSWER_CHANGED, activity.get(), [&] { ++told; });
    choose(1);
    choose(1);
    choose(2);
    EXPECT_EQ(told, 2);
}

TEST_F(Dropdown, ShowsAllOfAChoiceInASmallBox)
{
    // The texts differ in their last letter only. If the small box cut them off, both pictures
    // would be the same.
    GenericObject gap{ { .id = "gap", .styleOptions = { .x = 20, .y = 20, .width = 100, .height = 24 } } };
    gap.children = { { "a", "photosynthèse" }, { "b", "photosynthèsa" } }; // which "photos…" doesn't say
    show(DropdownContent{ .items = { gap } });
    // Sets the choice directly, without the list, so refresh() has to bring it into the view
    // before the picture is taken.
    const auto lookOf = [&](const DropdownOption& option) {
        this->gap().item().selection = option;
        this->gap().refresh();
        stage->update();
        return stage->snapshot();
    };
    EXPECT_NE(lookOf(gap.children[0]), lookOf(gap.children[1]));
}

TEST_F(Dropdown, ShowsLongOptionsInFull)
{
    GenericObject gap{ { .id = "gap", .styleOptions = { .x = 20, .y = 20 } } };
    gap.children = { { "long", QString("une phrase entière ").repeated(12) }, { "short", "non" } };
    show(DropdownContent{ .items = { gap } });
    stage->setStageSize({ 600, 500 });
    stage->click({ 30, 30 });
    stage->update();
    // The options can be found only while the list is open. The test stops here if it isn't, as
    // the lines below use what was found.
    ASSERT_TRUE(stage->find("long"));
    // The text is far too long for one line of a stage 600 wide. It has to stay within the stage
    // and take several lines, which makes it higher than the short option.
    EXPECT_LT(stage->find("long")->stageBox().right(), 600);
    EXPECT_GT(stage->find("long")->height(), stage->find("short")->height());
}
