/*
 * Checks that saved answers return to the activity they came from, and that a gap keeps its
 * feedback when it is placed anew.
 */
#include "Gaps.h"

#include "engine/exercises/exercise/Activities.h"

#include <gtest/gtest.h>

using namespace engine;
using runtime::Value;
using tests::Gaps;

namespace {

Value entry(const QString& id, const QString& text)
{
    const auto record = Value::object({ { "id", id }, { "userText", text } });
    return Value::object({ { "activity", "fillActivity" }, { "data", Value::list({ record }) } });
}

} // namespace

TEST(Activities, giveEachActivityItsOwnAnswersBack)
{
    struct Case {
        QStringList first, second;
        Value saved;
        QString answers;
    };
    // The ids decide first, so records in reverse order still give 1|2; with equal ids the place
    // does. An activity without a record of its own ends up empty, and foreign ids or values that
    // aren't records are passed over.
    const Case cases[] = {
        { { "a" }, { "b" }, Value::list({ entry("a", "1"), entry("b", "2") }), "1|2" },
        { { "a" }, { "a" }, Value::list({ entry("a", "1"), entry("a", "2") }), "1|2" }, // told apart by place
        { { "a" }, { "b" }, Value::list({ entry("b", "2"), entry("a", "1") }), "1|2" },
        { { "a" }, { "b" }, Value::list({ entry("b", "2") }), "|2" },
        { { "a" }, { "b" }, Value::list({ entry("c", "3"), "text", Value() }), "|" },
        { { "a" }, { "b" }, "text", "|" },
    };
    for (const auto& [first, second, saved, answers] : cases) {
        const auto one = std::make_shared<Gaps>(first), two = std::make_shared<Gaps>(second);
        const auto linked = std::make_shared<Gaps>(first, true);
        Activities all;
        all.add(linked);
        all.add(one);
        all.add(two);
        // Left over from before, this text must go even where no record fits.
        one->answer(first[0], "of somebody else");
        all.restore(saved);
        EXPECT_EQ(one->answers() + '|' + two->answers(), answers);
        // The linked activity has the same ids as the first, yet it gets no answer, is disabled
        // and isn't saved: three were added, two are in the data.
        EXPECT_EQ(linked->answers(), "");
        EXPECT_FALSE(linked->display(first[0])->isEnabled());
        EXPECT_EQ(all.data().size(), 2);

        const auto again = all.data().deepCopy();
        all.restore(again);
        EXPECT_TRUE(all.data().isDeepEqual(again));
    }
}

TEST(ItemDisplay, keepsItsFeedbackWhereverItStands)
{
    Gaps gaps({ "a" });
    gaps.answer("a", "ja");
    gaps.check();
    auto& gap = *gaps.display("a");
    gap.placeInText({ 10, 20, 60, 25 });
    gap.refresh();
    EXPECT_EQ(gap.feedback(), Feedback::Correct);
    // Near the middle of the 60 by 25 box. Clearly more green than red means that the feedback is
    // still painted.
    const auto middle = gap.snapshot(1, Qt::white).pixelColor(30, 12);
    EXPECT_GT(middle.green(), middle.red() + 30);
}
