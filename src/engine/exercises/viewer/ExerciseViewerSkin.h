#pragma once

namespace engine {

void addExerciseViewerSkin();

} // namespace engine
