/*
 * Holds the views of an activity's items and answers questions about the whole activity by testing
 * the items one by one. A kind of activity fills it through addDisplay; from then on the views are
 * the only place where items, and so answers and marks, are kept. The second template adds saving
 * and restoring: records reads each item out, while restore and reset both go through take, which
 * writes the item and then brings its view up to date. A kind supplies only how its own answer is
 * tested, written and read.
 */
#pragma once

#include "engine/exercises/activity/IActivity.h"

#include <QHash>

#include <algorithm>

namespace engine {

// What all kinds of activities have in common: one view an item, found by the item's id, and its marks.
template <std::derived_from<ItemDisplay> Display>
class DisplaysOf : public IActivity {
public:
    using IActivity::IActivity;

    void renderContent(runtime::View& container) override
    {
        // Views are added in the order of addDisplay, and each is placed after it has been given
        // its parent.
        for (const auto& display : _displays) {
            container.add(display);
            display->placeByStyle();
        }
    }
    // Gives null for an id that no item has, so callers must test the result.
    Display* display(const QString& itemId) const override { return _byId.value(itemId); }
    std::vector<ItemDisplay*> itemDisplays() const override
    {
        std::vector<ItemDisplay*> views;
        for (const auto& display : _displays)
            views.push_back(display.get());
        return views;
    }

    void disable() override
    {
        for (const auto& display : _displays)
            display->setAnswerable(false);
    }

    bool hasItems() const override { return !_displays.empty(); }
    bool hasCorrectableItems() const override
    {
        return some([](const auto& item) { return item.options.correctable; });
    }
    bool hasSolutions() const override
    {
        // A proposed item has a solution to show even when it can't be corrected.
        return some([](const auto& item) { return item.options.correctable || item.options.proposed; });
    }
    bool hasCorrectItems() const override
    {
        return some([](const auto& item) { return item.correct; });
    }
    bool hasWrongItems() const override
    {
        return some([](const auto& item) { return item.wrong; });
    }
    bool hasProposedItems() const override
    {
        // Proposed items that aren't marked correct, whether they are marked wrong or not marked
        // at all.
        return some([](const auto& item) { return item.options.proposed && !item.correct; });
    }
    bool hasUncorrectedItems() const override
    {
        return some([](const auto& item) { return !item.options.correctable; });
    }

protected:
    using Item = std::remove_cvref_t<decltype(std::declval<Display&>().item())>;

    // Without items this is false whatever is asked, so an empty activity has neither correct nor
    // uncorrected items.
    bool some(auto matches) const
    {
        return std::ranges::any_of(_displays, [&](const auto& display) { return matches(display->item()); });
    }

    void addDisplay(std::shared_ptr<Display> display)
    {
        const auto& id = display->item().id;
        display->setName(id);
        // The first view with an id keeps it. Of two items "a", display("a") finds the first,
        // while both are shown, counted and recorded.
        if (!_byId.contains(id))
            _byId.insert(id, display.get());
        _displays.push_back(std::move(display));
    }
    const std::vector<std::shared_ptr<Display>>& displays() const { return _displays; }

    // After a check, of an item that can be corrected.
    static Feedback feedbackFor(const ItemOptions& options, bool isRight)
    {
        // Right comes before proposed: a proposed item gets Proposed only when its answer isn't
        // right, and Wrong is left for the others.
        return isRight ? Feedback::Correct : options.proposed ? Feedback::Proposed : Feedback::Wrong;
    }

private:
    std::vector<std::shared_ptr<Display>> _displays;
    // These pointers own nothing; the views live through _displays, so whatever leaves that list
    // must leave here too.
    QHash<QString, Display*> _byId;
};

// Those whose answers are saved item by item: { id, correct, wrong } with what the kind adds.
template <std::derived_from<ItemDisplay> Display>
class ActivityOf : public DisplaysOf<Display> {
public:
    using DisplaysOf<Display>::DisplaysOf;

    bool isAnswered() const override
    {
        return this->some([this](const auto& item) { return hasAnswer(item); });
    }
    runtime::Value records() const override
    {
        // One record for each item, answered or not, in the order of the views. The common fields
        // are written first, then the kind adds its answer to the same record.
        auto records = runtime::Value::list();
        for (const auto& display : this->displays()) {
            auto record = recordOf(display->item());
            writeAnswer(display->item(), record);
            records.append(record);
        }
        return records;
    }
    bool restore(const runtime::Value& records) override
    {
        // True as soon as one record belongs to an item here. Records with unknown ids are passed
        // over, and items without a record stay as they are.
        bool isOurs = false;
        for (const auto& record : records.items()) {
            if (auto* display = this->display(record["id"].toText())) {
                take(*display, record);
                isOurs = true;
            }
        }
        return isOurs;
    }
    void reset() override
    {
        // An empty record takes the same path as a saved one, so readAnswer must clear the answer
        // when it finds none.
        for (const auto& display : this->displays())
            take(*display, {});
    }

protected:
    using typename DisplaysOf<Display>::Item;

    virtual bool hasAnswer(const Item& item) const = 0;
    // The answer in a saved record, and back. A record without one: as if nobody had answered.
    virtual void writeAnswer(const Item& item, runtime::Value& record) const = 0;
    // Called after the marks have been read and before the view is refreshed, so it need only
    // change the item.
    virtual void readAnswer(Item& item, const runtime::Value& record) = 0;

private:
    void take(Display& display, const runtime::Value& record)
    {
        auto& item = display.item();
        readStatus(item, record);
        readAnswer(item, record);
        // The marks are back in the item, but the view shows no feedback and can be answered
        // again, even after disable. The refresh comes last, so that it finds the restored answer.
        display.showFeedback(Feedback::None);
        display.setAnswerable(true);
        display.refresh();
    }
};

} // namespace engine
