#pragma once

#include "runtime/values/Value.h"

namespace engine {

// Whoever sends a question and is given the answer. The answer comes as "data" unless the question named
// another property, such as the "source" of a picture.
class Answerable {
public:
    virtual ~Answerable() = default;
    virtual void setAnswer(const QString& property, const runtime::Value& answer) = 0;
};

} // namespace engine
