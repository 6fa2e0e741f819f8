/*
 * Lays the settings found directly in an element over those passed in and returns the result. The
 * tables tie each element's name to the member it fills, and the function walks through them.
 * Since the settings come in and go out by value, calls can be chained from general to particular,
 * each result being the base of the next.
 */
#include "engine/exercises/format/ExerciseSettings.h"

#include <algorithm>
#include <string>

namespace engine {
namespace {

using Settings = ExerciseSettings;

// A new flag needs a member and a line here; the loop below then reads it.
constexpr std::pair<QStringView, bool Settings::*> Flags[] = {
    { u"enableCheckButton", &Settings::enableCheckButton },
    { u"enableSolutionsButton", &Settings::enableSolutionsButton },
    { u"showCheckAndSolutionButtons", &Settings::showCheckAndSolutionButtons },
    { u"enableSolutionWithCheckButtonWhenLimitedAttemps",
        &Settings::enableSolutionWithCheckButtonWhenLimitedAttemps },
};

constexpr std::pair<QStringView, QString Settings::*> Messages[] = {
    { u"attemptsMessage", &Settings::attemptsMessage },
    { u"singleAttemptMessage", &Settings::singleAttemptMessage },
    { u"noMoreAttemptsMessage", &Settings::noMoreAttemptsMessage },
    { u"unlimitedAttemptsMessage", &Settings::unlimitedAttemptsMessage },
    { u"attemptsMessageWithSolutions", &Settings::attemptsMessageWithSolutions },
    { u"singleAttemptMessageWithSolutions", &Settings::singleAttemptMessageWithSolutions },
    { u"noMoreAttemptsMessageWithSolutions", &Settings::noMoreAttemptsMessageWithSolutions },
    { u"unlimitedAttemptsMessageWithSolutions", &Settings::unlimitedAttemptsMessageWithSolutions },
    { u"solutionsMessage", &Settings::solutionsMessage },
    { u"uncorrectableItemsMessage", &Settings::uncorrectableItemsMessage },
    { u"freeAnswerMessage", &Settings::freeAnswerMessage },
};

} // namespace

ExerciseSettings getExerciseSettings(const reading::Xml& element, ExerciseSettings settings)
{
    for (const auto& [name, flag] : Flags)
        reading::take(element.childText(name), settings.*flag);

    // Without this test a missing number would overwrite the one passed in. A negative one becomes
    // 0, which means without end: "-1" lifts the limit.
    if (const auto attempts = element.childText(u"attempts"); !attempts.isEmpty())
        settings.attempts = std::max(0, int(reading::number(attempts)));

    for (const auto& [name, message] : Messages) {
        // The element itself is asked for, not its text, because a missing message must leave the
        // old one in place.
        if (const auto text = element.child(name)) // an empty one takes the message away
            settings.*message = text->text();
    }
    return settings;
}

} // namespace engine
