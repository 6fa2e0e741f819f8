#pragma once

#include "runtime/views/View.h"

namespace engine {

// Covers the stage with the notice that animations can't be shown on this device. A click takes it away.
class AndroidAlert : public runtime::View {
public:
    AndroidAlert();
};

} // namespace engine
