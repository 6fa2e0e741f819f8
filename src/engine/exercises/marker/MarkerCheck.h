#pragma once

#include "engine/exercises/format/ExerciseItems.h"

namespace engine {

// Says of each word that is marked whether it is right. All words of a stroke are as its first one, which is
// right when it has its colour, the other words of its solution have it too, and the stroke went over nothing
// else.
void checkMarks(const std::vector<MarkerObject*>& text);

} // namespace engine
