#pragma once

#include "runtime/components/Plate.h"

namespace reader {

// Lies over the whole host and keeps moving while something takes its time.
class LoadingProgressView : public runtime::Plate {
public:
    LoadingProgressView();
};

} // namespace reader
