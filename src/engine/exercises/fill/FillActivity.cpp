/*
 * Runs an exercise of gaps to type in, from the making of its displays to checks, solutions and
 * saved answers. Each display holds its FillObject, and the correct and wrong flags there decide
 * what the later steps show. The methods share the pools, from which a right answer takes its
 * solution, and the focused gap, to which the keypad and Tab refer. Checking, resetting and both
 * ways of showing drop that focus first. On tablets an EditingBox does the typing and hands its
 * text back to the gap.
 */
#include "engine/exercises/fill/FillActivity.h"

#include "runtime/system/PlatformInfo.h"
#include "runtime/views/InputEvents.h"

using runtime::Value;

namespace engine {
namespace {

// The solution that was typed.
QString inItsOwnLetters(const FillObject& gap)
{
    // Case is overlooked: for "paris" typed and "Paris" as a solution, the result is "Paris". If
    // nothing matches, the typed text comes back as it is.
    const auto isTyped = [&](const QString& solution) {
        return solution.compare(gap.userText, Qt::CaseInsensitive) == 0;
    };
    const auto found = std::ranges::find_if(gap.solution, isTyped);
    return found == gap.solution.end() ? gap.userText : *found;
}

int longestSolution(const FillContent& content)
{
    qsizetype longest = 0;
    for (const auto& gap : content.items) {
        for (const auto& solution : gap.solution)
            longest = std::max(longest, solution.size());
    }
    return int(longest);
}

} // namespace

FillActivity::FillActivity(FillContent content)
    : ActivityOf("fillActivity", content.linked)
    , _pools(content)
    , _showAlwaysFirstSolution(content.showAlwaysFirstSolution)
{
    // Measured before the loop, which moves each gap out of content into its display. _pools has
    // read the content earlier still, in the initializer list.
    const auto longest = longestSolution(content);
    for (auto& gap : content.items) {
        auto display = makeFillDisplay(std::move(gap), longest);
        // A raw pointer, since a shared one kept by the display's own listener would hold the
        // display for good.
        display->listen(runtime::focus::In, this, [this, display = display.get()] { onFocus(display); });
        display->listen(runtime::key::Down, this, &FillActivity::onKey);
        addDisplay(std::move(display));
    }
}

void FillActivity::renderContent(runtime::View& container)
{
    ActivityOf::renderContent(container);
    if (runtime::PlatformInfo::current().isTablet())
        _editingBox = container.make<EditingBox>();
}

// ---- Checks

void FillActivity::check()
{
    focus(nullptr);
    for (const auto& display : displays()) {
        auto& gap = display->item();
        // A gap found right earlier keeps its mark and its lock, and doesn't go to the pools a
        // second time.
        if (gap.correct)
            continue;
        if (gap.options.correctable) {
            gap.correct = judge(gap);
            gap.wrong = !gap.correct;
            if (gap.correct)
                display->setAnswerable(false);
        }
        display->showFeedback(feedbackOf(gap));
    }
}

bool FillActivity::judge(FillObject& gap)
{
    return _pools.holds(gap.id) ? _pools.take(gap) : isAnswer(gap.userText, gap.solution, gap.options);
}

Feedback FillActivity::feedbackOf(const FillObject& gap) const
{
    return gap.options.correctable ? feedbackFor(gap.options, gap.correct) : Feedback::Proposed;
}

void FillActivity::showSolutions()
{
    focus(nullptr);
    for (const auto& display : displays()) {
        const auto& gap = display->item();
        const auto first = gap.solution.value(0);
        if (_showAlwaysFirstSolution)
            display->setText(first);
        else if (!gap.correct)
            display->setText(solutionOf(gap));
        else if (!checkClicked())
            display->setText(inItsOwnLetters(gap));
        display->setAnswerable(false);
        // A right answer shown without a check before is marked as a solution, unless the first
        // solutions are asked for, where it stays Correct.
        const bool staysCorrect = gap.correct && (checkClicked() || _showAlwaysFirstSolution);
        display->showFeedback(staysCorrect ? Feedback::Correct : Feedback::Solution);
    }
}

QString FillActivity::solutionOf(const FillObject& gap)
{
    const auto solution = _pools.solutionFor(gap);
    // Neither judged nor proposed: the text for free answers stands in place of a solution.
    const bool isFree = !gap.options.correctable && !gap.options.proposed;
    return isFree ? gap.options.freeAnswerText : solution;
}

void FillActivity::showAnswers()
{
    focus(nullptr);
    for (const auto& display : displays()) {
        const auto& gap = display->item();
        display->setText(gap.userText);
        display->setAnswerable(false);
        display->showFeedback(checkClicked() ? feedbackOf(gap) : Feedback::None);
    }
}

bool FillActivity::hasWrongItems() const
{
    return std::ranges::any_of(displays(), [](const auto& display) {
        const auto& gap = display->item();
        return gap.wrong && !gap.options.proposed;
    });
}

// ---- Typing

void FillActivity::focus(IFillDisplay* display)
{
    // Only the mark moves here, and with it the target of insertText(); the keyboard's focus is
    // left to takeFocus().
    if (const auto before = _focused.lock())
        before->setFocused(false);
    _focused = display ? display->self<IFillDisplay>() : nullptr;
    if (display)
        display->setFocused(true);
}

void FillActivity::onFocus(IFillDisplay* display)
{
    if (!display->isAnswerable())
        return;
    if (_editingBox)
        _editingBox->edit(display->self<IFillDisplay>());
    focus(display);
}

// Tab leads from gap to gap.
void FillActivity::onKey(runtime::KeyEvent& key)
{
    const bool isBack = key.key == Qt::Key_Backtab;
    const auto left = _focused.lock();
    if (!left || (key.key != Qt::Key_Tab && !isBack))
        return;
    key.preventDefault();
    std::vector<IFillDisplay*> open;
    for (const auto& display : displays()) {
        if (display->isAnswerable())
            open.push_back(display.get());
    }
    const auto at = std::size_t(std::ranges::find(open, left.get()) - open.begin());
    // Adding size - 1 is a step back that can't fall below zero. Of three open gaps, Backtab at 0
    // gives (0 + 2) % 3 = 2, and Tab at 2 gives (2 + 1) % 3 = 0.
    open[(at + (isBack ? open.size() - 1 : 1)) % open.size()]->takeFocus();
}

void FillActivity::insertText(const QString& text)
{
    if (const auto display = _focused.lock())
        display->insertText(text);
}

void FillActivity::finishInput()
{
    if (const auto display = _focused.lock())
        display->finishInput();
    if (_editingBox)
        _editingBox->finishComposition();
}

// ---- Saved answers

void FillActivity::reset()
{
    focus(nullptr);
    _pools.release();
    ActivityOf::reset();
}

bool FillActivity::restore(const Value& records)
{
    if (!ActivityOf::restore(records))
        return false;
    // What is right stays so, and has its solution before others are judged.
    for (const auto& display : displays()) {
        auto& gap = display->item();
        if (!gap.correct)
            continue;
        // The result of take() isn't needed, as the gap is already known to be right.
        if (_pools.holds(gap.id))
            _pools.take(gap);
        display->setAnswerable(false);
        display->showFeedback(feedbackOf(gap));
    }
    return true;
}

void FillActivity::writeAnswer(const FillObject& gap, Value& record) const
{
    record.set("userText", gap.userText);
}

void FillActivity::readAnswer(FillObject& gap, const Value& record)
{
    // The default is the fallback, so that a gap without a saved text counts as unanswered in
    // hasAnswer().
    gap.userText = record["userText"].toText(gap.defaultText);
}

} // namespace engine
