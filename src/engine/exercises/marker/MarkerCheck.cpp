/*
 * Judges marked words in three passes over runs of neighbours, after a first verdict by colour
 * alone. The order matters: a stroke that goes too far spoils one word, that word spoils its
 * solution, and at last each stroke takes the verdict of its first word that isn't blank. If a and
 * b are a solution and one stroke covers a, b and c, then a fails for c, b fails with a, and all
 * three end up wrong.
 */
#include "engine/exercises/marker/MarkerCheck.h"

#include <algorithm>
#include <span>

namespace engine {
namespace {

using Words = std::vector<MarkerObject*>;
using Stretch = std::span<MarkerObject* const>;

bool isBlank(const MarkerObject* word)
{
    return word->token == MarkerObject::Token::Blank;
}

void judge(MarkerObject& word, bool isRight)
{
    word.correct = isRight;
    // An unmarked word that is judged false is neither correct nor wrong.
    word.wrong = word.isMarked() && !isRight;
}

// The longest stretches of words that have the same value.
template <class Value>
void forEachStretch(const Words& words, Value MarkerObject::*value, auto visit)
{
    for (auto first = words.begin(); first != words.end();) {
        // The run holds at least its first word, so the loop moves on. Words left out of the list
        // beforehand don't split a run.
        const auto end = std::find_if(
            first, words.end(), [&](const auto* word) { return word->*value != (*first)->*value; });
        visit(Stretch(first, end));
        first = end;
    }
}

// A blank counts for nothing: nobody sees whether a stroke began on one.
void checkStroke(Stretch stroke)
{
    const auto first = std::ranges::find_if(stroke, &MarkerObject::correct);
    const auto isAside = [](const auto* word) {
        return word->wrong && !isBlank(word);
    };
    // Without a correct word the range is empty and nothing is dereferenced.
    if (std::any_of(first, stroke.end(), isAside))
        judge(**first, false);
}

void checkSolution(Stretch solution)
{
    const auto right = std::ranges::count_if(solution, &MarkerObject::correct);
    if (right == std::ssize(solution))
        return;
    for (auto* word : solution)
        judge(*word, false);
}

void takeFirst(Stretch stroke)
{
    const auto found = std::ranges::find_if_not(stroke, isBlank);
    // A stroke over blanks alone is wrong.
    const bool isRight = found != stroke.end() && (*found)->correct;
    for (auto* word : stroke)
        judge(*word, isRight);
}

} // namespace

void checkMarks(const Words& text)
{
    Words strokes, solutions;
    for (auto* word : text) {
        judge(*word, word->isMarked() && word->hilight == word->solution);
        if (word->selectGroup >= 0)
            strokes.push_back(word);
        if (!word->selectId.isEmpty())
            solutions.push_back(word);
    }
    forEachStretch(strokes, &MarkerObject::selectGroup, checkStroke);
    forEachStretch(solutions, &MarkerObject::selectId, checkSolution);
    forEachStretch(strokes, &MarkerObject::selectGroup, takeFirst);
}

} // namespace engine
