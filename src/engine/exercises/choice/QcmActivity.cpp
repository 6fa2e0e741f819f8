#include "engine/exercises/choice/QcmActivity.h"

using runtime::Value;

namespace engine {

QcmActivity::QcmActivity(QcmContent content)
    : ActivityOf("qcmActivity", content.linked)
{
    for (auto& read : content.items) {
        const auto group = std::make_shared<Group>(Group{ read.multiple });
        for (auto& option : read.fields) {
            auto display = std::make_shared<QcmDisplay>(std::move(option));
            group->options.push_back(display.get());
            display->listen(ExerciseEvent::ANSWER_CHANGED, this,
                [group, option = display.get()] { choose(*group, *option); });
            addDisplay(std::move(display));
        }
        _groups.push_back(group);
    }
}

void QcmActivity::choose(const Group& group, const QcmDisplay& chosen)
{
    if (group.multiple || !chosen.item().selected)
        return;
    for (auto* option : group.options) {
        if (option == &chosen)
            continue;
        option->item().selected = false;
        option->refresh();
        option->showFeedback(Feedback::None);
    }
}

void QcmActivity::check()
{
    for (const auto& group : _groups) {
        for (auto* display : group->options) {
            auto& option = display->item();
            option.correct = option.selected && option.solution;
            option.wrong = option.selected && !option.solution;
            if (!option.selected) {
                display->showFeedback(Feedback::None);
                continue;
            }
            if (!option.options.correctable) {
                display->showFeedback(Feedback::Proposed);
                continue;
            }
            display->showFeedback(feedbackFor(option.options, option.correct));
            if (!option.correct)
                continue;
            display->setAnswerable(false);
            if (!group->multiple) {
                for (auto* other : group->options)
                    other->setAnswerable(false);
            }
        }
    }
}

void QcmActivity::showSolutions()
{
    for (const auto& display : displays()) {
        display->setAnswerable(false);
        if (checkClicked()) {
            showSolution(*display);
            continue;
        }
        const bool isSolution = display->item().solution;
        display->setSelected(isSolution);
        display->showFeedback(isSolution ? Feedback::Solution : Feedback::None);
    }
}

// After a check the user's right choices stay as they were judged, and what was missed is shown beside them.
void QcmActivity::showSolution(QcmDisplay& display)
{
    const auto& option = display.item();
    const auto [correctable, proposed] = option.options;
    if (correctable && option.correct)
        display.showFeedback(Feedback::Correct);
    else if (option.solution && (correctable || proposed))
        display.showFeedback(Feedback::Solution);
    else if (!correctable && !proposed && option.selected)
        display.showFeedback(Feedback::Proposed);
    else {
        display.showFeedback(Feedback::None);
        display.setSelected(false);
    }
}

void QcmActivity::showAnswers()
{
    for (const auto& display : displays()) {
        auto& option = display->item();
        display->setAnswerable(false);
        display->refresh();
        if (!checkClicked())
            option.correct = option.wrong = false;
        if (!checkClicked() || !option.selected)
            display->showFeedback(Feedback::None);
        else
            display->showFeedback(option.options.correctable ? feedbackFor(option.options, option.correct)
                                                             : Feedback::Proposed);
    }
}

void QcmActivity::writeAnswer(const QcmObject& option, Value& record) const
{
    record.set("selected", option.selected);
}

void QcmActivity::readAnswer(QcmObject& option, const Value& record)
{
    option.selected = record["selected"].toBool();
}

} // namespace engine
