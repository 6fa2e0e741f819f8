#pragma once

#include "engine/events/Answerable.h"
#include "engine/events/BookApplicationEvent.h"
#include "runtime/views/View.h"

namespace tests {

// Asks as the engine's requests do, from a place in the display tree, and keeps what is set for it.
class Asker : public runtime::View, public engine::Answerable {
public:
    void setAnswer(const QString& property, const runtime::Value& answer) override
    {
        answers.set(property, answer);
    }

    // Its data when the question has been sent; undefined: nobody has set it.
    runtime::Value ask(const runtime::EventType& question, runtime::Value info = nullptr)
    {
        answers = runtime::Value::object();
        dispatch(engine::BookApplicationEvent(question, std::move(info), true));
        return answers["data"];
    }

    runtime::Value answers = runtime::Value::object();
};

} // namespace tests
