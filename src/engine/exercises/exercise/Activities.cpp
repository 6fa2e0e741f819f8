/*
 * Passes requests for an exercise on to its activities in order, and gathers what they return.
 * Linked activities are rendered and show solutions and answers like the others, but are left out
 * of check, typing and saving. data and restore belong together: entries carry no position, so
 * they are matched by name and order. A class report replaces the single answers, until clear or
 * restore drops it.
 */
#include "engine/exercises/exercise/Activities.h"

#include <algorithm>

namespace engine {

using runtime::Value;

void Activities::clear()
{
    // The report goes first, while the activities whose items it was given are still there.
    _report.reset();
    _all.clear();
}

void Activities::renderContent(runtime::View& container)
{
    for (const auto& activity : _all)
        activity->renderContent(container);
}

void Activities::arrangeBelow(QPointF corner)
{
    for (const auto& activity : _all)
        activity->arrangeBelow(corner);
}

ItemDisplay* Activities::display(const QString& itemId) const
{
    for (const auto& activity : _all) {
        if (auto* display = activity->display(itemId))
            return display;
    }
    return nullptr;
}

// Calls act with the same activity twice, as a typing target and as an activity; those that take
// no typing, are linked or have no items are skipped.
void Activities::forEachTarget(auto act) const
{
    for (const auto& activity : _all) {
        auto* target = dynamic_cast<TypingTarget*>(activity.get());
        if (target && !activity->linked() && activity->hasItems())
            act(*target, *activity);
    }
}

bool Activities::hasGaps() const
{
    bool hasGaps = false;
    forEachTarget([&](auto&, auto&) { hasGaps = true; });
    return hasGaps;
}

void Activities::insertText(const QString& text)
{
    forEachTarget([&](TypingTarget& target, auto&) { target.insertText(text); });
}

void Activities::focusChanges(const ItemDisplay* next)
{
    forEachTarget([&](TypingTarget& target, const IActivity& activity) {
        // Compares the display itself, since another activity may have an item with the same id.
        // Without a next display, all targets are cleaned.
        if (!next || activity.display(next->item().id) != next)
            target.cleanFocusedDisplay();
    });
}

bool Activities::any(Question question) const
{
    return std::ranges::any_of(_all, [&](const auto& activity) { return (activity.get()->*question)(); });
}

bool Activities::anyOwn(Question question) const
{
    return std::ranges::any_of(
        _all, [&](const auto& activity) { return !activity->linked() && (activity.get()->*question)(); });
}

void Activities::finishInput()
{
    for (const auto& activity : _all)
        activity->finishInput();
}

void Activities::check(bool isClicked)
{
    finishInput();
    for (const auto& activity : _all) {
        if (activity->linked())
            continue;
        activity->setCheckClicked(isClicked);
        activity->check();
    }
}

void Activities::showSolutions()
{
    finishInput();
    for (const auto& activity : _all) {
        // showSolutions builds on the result of the check: a dropdown gap found right keeps its
        // answer. Here linked activities are checked too, unlike in check.
        activity->check();
        activity->showSolutions();
    }
}

void Activities::showAnswers()
{
    for (const auto& activity : _all)
        activity->showAnswers();
}

void Activities::disable()
{
    for (const auto& activity : _all)
        activity->disable();
}

void Activities::setReportData(const Value& data, runtime::View& container)
{
    _report = std::make_unique<ClassReport>(data, container);
    const auto isKnown = [&](const ItemDisplay* item) {
        return _report->knows(*item);
    };
    for (const auto& activity : _all) {
        activity->reset(); // the answers of one aren't those of a class
        activity->disable();
        // An activity with no item in the report stays emptied and disabled, without solutions.
        if (!activity->showsReport() || std::ranges::none_of(activity->itemDisplays(), isKnown))
            continue;
        activity->showSolutions();
        for (auto* item : activity->itemDisplays()) {
            const bool hasBadge = isKnown(item);
            // Once one item of an activity is known, the others are told too, with no room for a
            // badge.
            item->showReport(hasBadge ? ClassReport::BadgeRoom : 0);
            if (hasBadge)
                _report->addBadge(*item);
        }
    }
}

Value Activities::data() const
{
    auto entries = Value::list();
    for (const auto& activity : _all) {
        if (!activity->linked())
            entries.append(
                Value::object({ { "activity", activity->name() }, { "data", activity->records() } }));
    }
    return entries;
}

void Activities::restore(const Value& entries)
{
    _report.reset();
    QHash<QString, int> seen; // activities of each kind so far
    for (const auto& activity : _all) {
        activity->reset();
        activity->setCheckClicked(false);
        if (activity->linked()) {
            activity->disable();
            continue;
        }

        // Items of two activities may have the same ids: then the order tells whose answers are whose.
        std::vector<Value> ofKind;
        for (const auto& entry : entries.items()) {
            if (entry["activity"].toText() == activity->name())
                ofKind.push_back(entry);
        }
        const auto place = std::size_t(seen[activity->name()]++);
        // Puts the entry at the same position first and keeps the others as a fallback: for the
        // second activity of a kind, A, B, C becomes B, A, C.
        if (place < ofKind.size())
            std::swap(ofKind.front(), ofKind[place]);
        // Called for its effect, not its result: entries are tried in turn until one is restored.
        // An entry without records also ends the search, and the activity stays empty.
        std::ranges::find_if(ofKind, [&](const Value& entry) {
            const auto records = entry["data"];
            return records.size() == 0 || activity->restore(records); // nothing may be all there was
        });
    }
}

} // namespace engine
