#pragma once

namespace engine {

// The looks of the favourite button and of the panel of annotation sets.
void addSetsLooks();

} // namespace engine
