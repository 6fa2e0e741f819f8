/*
 * Finds who sent a question and hands the answer back by the way that the question names.
 */
#include "engine/events/Answerable.h"

#include "runtime/events/EventDispatcher.h"

namespace engine {

using runtime::Value;

Answerable& Answerable::askerOf(const runtime::Event& question)
{
    struct Nobody : Answerable {
        void setAnswer(const QString&, const Value&) override { }
    };
    // One object shared by all senders that aren't Answerable. It keeps nothing, so callers can
    // set an answer without testing for null.
    static Nobody nobody;
    auto* asker = question.targetAs<Answerable>();
    return asker ? *asker : nobody;
}

void Answerable::take(const Value& question, const Value& answer)
{
    if (question.has("property"))
        setAnswer(question["property"].toText(), answer);
    else if (question.has("callback"))
        question["callback"].call({ answer });
    else
        setAnswer("data", answer);
}

} // namespace engine
