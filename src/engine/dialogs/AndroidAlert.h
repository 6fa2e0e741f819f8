#pragma once

#include "runtime/components/Plate.h"

namespace engine {

// Says over everything that animations can't be shown on this device. A click takes it away.
class AndroidAlert : public runtime::Plate {
public:
    AndroidAlert();
};

} // namespace engine
