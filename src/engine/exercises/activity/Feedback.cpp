/*
 * Translates an item's state between its forms: the two flags in the item, a Feedback value, a
 * colour, a saved record and a status name. The flags are what is stored; the rest is derived from
 * them or written back into them.
 */
#include "engine/exercises/activity/Feedback.h"

#include "runtime/looks/Theme.h"

#include <algorithm>

namespace engine {

using runtime::Value;

QColor feedbackColor(Feedback feedback)
{
    using runtime::theme::rgb;
    switch (feedback) {
    case Feedback::Correct:
        return rgb(0x9BFF9B);
    case Feedback::Wrong:
        return rgb(0xFF7D7D);
    case Feedback::Solution:
        return rgb(0xB6B4A7);
    case Feedback::Proposed:
        return rgb(0xFFFFFF);
    case Feedback::None:
        break;
    }
    // No feedback gives an invalid QColor, which callers can tell from a real one with isValid.
    return {};
}

Feedback statusOf(const ExerciseItem& item)
{
    // Correct wins if both flags are set, as they could be in a record that was read.
    return item.correct ? Feedback::Correct : item.wrong ? Feedback::Wrong : Feedback::None;
}

void setStatus(ExerciseItem& item, Feedback status)
{
    // Both flags are written, so an old mark can't remain beside a new one. Solution and Proposed
    // clear both, and statusOf then gives None.
    item.correct = status == Feedback::Correct;
    item.wrong = status == Feedback::Wrong;
}

Value recordOf(const ExerciseItem& item)
{
    return Value::object({ { "id", item.id }, { "correct", item.correct }, { "wrong", item.wrong } });
}

void readStatus(ExerciseItem& item, const Value& record)
{
    item.correct = record["correct"].toBool();
    item.wrong = record["wrong"].toBool();
}

// ---- Names

namespace {

// The first entry doubles as the fallback in statusName, so None must stay at the top. Proposed
// has no entry and is therefore named IN_PROGRESS.
constexpr std::pair<Feedback, const char*> Statuses[] = {
    { Feedback::None, "IN_PROGRESS" },
    { Feedback::Correct, "CORRECT" },
    { Feedback::Wrong, "INCORRECT" },
    { Feedback::Solution, "IS_SOLUTION" },
};

} // namespace

QString statusName(Feedback status)
{
    const auto* found = std::ranges::find(Statuses, status, [](const auto& status) { return status.first; });
    return found == std::end(Statuses) ? Statuses[0].second : found->second;
}

Feedback statusNamed(const QString& name)
{
    const auto* found
        = std::ranges::find(Statuses, name, [](const auto& status) { return QString(status.second); });
    // Names must match exactly, with their capitals; an unknown or empty one counts as None.
    return found == std::end(Statuses) ? Feedback::None : found->first;
}

} // namespace engine
