#pragma once

#include "runtime/events/Event.h"

namespace engine {

// Whoever sends a question and is given the answer. The answer comes as "data" unless the question named
// another property, such as the "source" of a picture.
class Answerable {
public:
    virtual ~Answerable() = default;
    virtual void setAnswer(const QString& property, const runtime::Value& answer) = 0;

    // Who sent a question. Some only listen to their callback: what is set for them is forgotten.
    static Answerable& askerOf(const runtime::Event& question);
    // To the property that the question names, else to its callback, else as data.
    void take(const runtime::Value& question, const runtime::Value& answer);
};

} // namespace engine
