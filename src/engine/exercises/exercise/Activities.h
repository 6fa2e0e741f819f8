#pragma once

#include "engine/exercises/activity/IActivity.h"
#include "engine/exercises/report/ClassReport.h"

namespace engine {

// All activities of an exercise, as one. Those of a linked exercise are only looked at.
class Activities {
public:
    void add(std::shared_ptr<IActivity> activity) { _all.push_back(std::move(activity)); }
    void clear();
    bool isEmpty() const { return _all.empty(); }

    void renderContent(runtime::View& container);
    void arrangeBelow(QPointF corner);
    ItemDisplay* display(const QString& itemId) const;
    // Gaps into which a keypad types. It goes on where the user typed last, until the focus is elsewhere.
    bool hasGaps() const;
    void insertText(const QString& text);
    void focusChanges(const ItemDisplay* next); // null: to no item

    using Question = bool (IActivity::*)() const;
    bool any(Question question) const;
    bool anyOwn(Question question) const; // linked ones aside

    void finishInput();
    void check(bool isClicked);
    void showSolutions();
    void showAnswers();
    void disable();
    // How a class did, by badges in the container, beside the solutions. Restored answers take their place.
    void setReportData(const runtime::Value& report, runtime::View& container);
    bool hasBadges() const { return _report && _report->hasBadges(); }

    // One { activity, data } for each activity of the exercise's own.
    runtime::Value data() const;
    // Every activity forgets its answers and takes those that are its own, or none.
    void restore(const runtime::Value& entries);

private:
    void forEachTarget(auto act) const;

    std::vector<std::shared_ptr<IActivity>> _all; // in the order in which they are saved
    std::unique_ptr<ClassReport> _report; // null: none was given
};

} // namespace engine
