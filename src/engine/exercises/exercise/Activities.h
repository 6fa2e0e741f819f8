#pragma once

#include "engine/exercises/activity/IActivity.h"

namespace engine {

// All activities of an exercise, as one. Those of a linked exercise are only looked at.
class Activities {
public:
    void add(std::shared_ptr<IActivity> activity) { _all.push_back(std::move(activity)); }
    void clear() { _all.clear(); }
    bool isEmpty() const { return _all.empty(); }

    void renderContent(runtime::View& container);
    void arrangeBelow(QPointF corner);
    ItemDisplay* display(const QString& itemId) const;
    TypingTarget* typingTarget() const; // the last one, or null

    using Question = bool (IActivity::*)() const;
    bool any(Question question) const;
    bool anyOwn(Question question) const; // linked ones aside

    void finishInput();
    void check(bool isClicked);
    void showSolutions();
    void showAnswers();
    void disable();
    void setReportData(const runtime::Value& report);

    // One { activity, data } for each activity of the exercise's own.
    runtime::Value data() const;
    // Every activity forgets its answers and takes those that are its own, or none.
    void restore(const runtime::Value& entries);

private:
    std::vector<std::shared_ptr<IActivity>> _all; // in the order in which they are saved
};

} // namespace engine
