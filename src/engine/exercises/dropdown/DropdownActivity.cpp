/*
 * Judges gaps with lists, reveals their solutions, and saves and restores the choices. The user's
 * choice is kept in userSelection, apart from the option on show in selection. So showSolutions
 * can replace what is shown without losing the answer, and showAnswers can bring it back.
 */
#include "engine/exercises/dropdown/DropdownActivity.h"

using runtime::Value;

namespace engine {
namespace {

// Points into the gap's own children; null when no option has this id.
const DropdownOption* optionOf(const GenericObject& gap, const QString& id)
{
    const auto found = std::ranges::find(gap.children, id, &DropdownOption::id);
    return found == gap.children.end() ? nullptr : &*found;
}

} // namespace

DropdownActivity::DropdownActivity(DropdownContent content)
    : ActivityOf("dropdownActivity", content.linked)
{
    for (auto& gap : content.items)
        addDisplay(std::make_shared<DropdownDisplay>(std::move(gap)));
}

void DropdownActivity::check()
{
    for (const auto& display : displays()) {
        if (display->item().userSelection)
            judge(*display);
        // A check that wasn't clicked still sets correct and wrong and locks right gaps, but
        // leaves no feedback.
        if (!checkClicked())
            display->showFeedback(Feedback::None);
    }
}

void DropdownActivity::judge(DropdownDisplay& display)
{
    auto& gap = display.item();
    if (gap.options.correctable) {
        gap.correct = gap.solution.contains(gap.userSelection->id);
        gap.wrong = !gap.correct;
        if (gap.correct)
            display.setAnswerable(false);
    }
    const bool isShown = gap.options.correctable || gap.options.proposed;
    display.showFeedback(isShown ? feedbackFor(gap.options, gap.correct) : Feedback::None);
}

void DropdownActivity::showSolutions()
{
    for (const auto& display : displays()) {
        auto& gap = display->item();
        const auto* solution = optionOf(gap, gap.solution.value(0));
        // Relies on the result of an earlier check: a right answer stays as it is. Otherwise the
        // first solution is shown, if it is among the options.
        if (!gap.correct && solution) {
            gap.selection = *solution;
            display->refresh();
            display->showFeedback(Feedback::Solution);
        }
        if (!checkClicked())
            display->showFeedback(Feedback::Solution);
        display->setAnswerable(false);
    }
}

void DropdownActivity::showAnswers()
{
    for (const auto& display : displays()) {
        auto& gap = display->item();
        gap.selection = gap.userSelection;
        display->refresh();
        const bool isJudged = gap.correct || gap.wrong || gap.options.proposed;
        display->showFeedback(
            checkClicked() && isJudged ? feedbackFor(gap.options, gap.correct) : Feedback::None);
        display->setAnswerable(false);
    }
}

// The whole option is saved, since others show it from there.
void DropdownActivity::writeAnswer(const GenericObject& gap, Value& record) const
{
    if (!gap.userSelection)
        return record.set("userSelection", nullptr);
    const auto& [id, text, style] = *gap.userSelection;
    record.set("userSelection",
        Value::object({ { "text", text }, { "id", id }, { "align", style.align },
            { "fontColor", style.fontColor }, { "fontSize", style.fontSize },
            { "fontStyle", style.fontStyle }, { "fontWeight", style.fontWeight } }));
}

void DropdownActivity::readAnswer(GenericObject& gap, const Value& record)
{
    // Emptied first, so that a record without a saved option leaves the gap empty.
    gap.userSelection.reset();
    if (const auto saved = record["userSelection"]; saved.isObject()) {
        const auto id = saved["id"].toText();
        const auto* option = optionOf(gap, id);
        // An option that is still in the list is taken from there, with its present text and
        // style. One that isn't keeps its saved id and text, in the style of the gap.
        gap.userSelection = option ? *option : DropdownOption{ id, saved["text"].toText(), gap.styleOptions };
    }
    gap.selection = gap.userSelection;
}

} // namespace engine
