#pragma once

#include "runtime/views/View.h"

namespace engine {

// Says that something new of the user's couldn't be stored. What a pupil has recorded may exist nowhere else,
// so it can be tried again; without `retry` it is lost. Still there when the book has gone.
void sayNotAdded(const runtime::View& place, const QString& title, std::function<void()> retry);

} // namespace engine
