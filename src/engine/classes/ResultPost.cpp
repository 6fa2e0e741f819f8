/*
 * Keeps a queue of codes and has at most one post under way, which _sent marks. Calls that change
 * the queue end in next, which starts a post, and the reply to that calls next again. The results
 * themselves stay in ClassWork and are read when their turn comes.
 */
#include "engine/classes/ResultPost.h"

#include "runtime/values/Json.h"

using namespace runtime;

namespace engine {

void ResultPost::dropOthers()
{
    std::erase_if(_letters, [](const Letter& letter) { return !letter.answer; });
}

void ResultPost::sendAll()
{
    dropOthers();
    for (const auto& code : _work.unsent())
        _letters.push_back({ code, {} });
    next();
}

void ResultPost::send(const QString& code, Answer answer)
{
    if (answer && _work.unsentResult(code).isEmpty())
        return answer(false); // whatever else is on its way
    _letters.push_front({ code, std::move(answer) });
    next();
}

void ResultPost::finish(Done done)
{
    dropOthers();
    _finished = std::move(done);
    next();
}

bool ResultPost::isAwaited() const
{
    return (_sent && _sent->answer)
        || std::ranges::any_of(_letters, [](const Letter& letter) { return letter.answer != nullptr; });
}

void ResultPost::next()
{
    while (!_sent && !_letters.empty()) {
        const auto letter = _letters.front();
        // Taken out before its answer is called, so an answer that calls send finds the queue in
        // order.
        _letters.pop_front();
        if (!post(letter) && letter.answer)
            letter.answer(false);
    }
    if (const auto finished = _sent ? Done() : std::exchange(_finished, {}))
        finished();
}

bool ResultPost::post(const Letter& letter)
{
    // Kept for the reply: confirm gets the text that was posted, even if the pupil's result has
    // changed meanwhile.
    const auto text = _work.unsentResult(letter.code);
    const auto result = json::parse(text);
    if (!result || !result->isObject())
        return false;
    _sent = letter;
    const auto record = Value::object(
        { { "resource_id", letter.code }, { "mark", (*result)["mark"] }, { "result", *result } });
    _server.postUserData(record, [this, text](bool hasArrived) {
        // Emptied before the answer, which may itself start the next post.
        const auto letter = *std::exchange(_sent, {});
        if (hasArrived)
            _work.confirm(letter.code, text);
        if (letter.answer)
            letter.answer(!hasArrived);
        next();
    });
    return true;
}

} // namespace engine
