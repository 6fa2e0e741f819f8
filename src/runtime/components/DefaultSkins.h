#pragma once

#include "runtime/components/StyleSheet.h"

namespace runtime {

// What the runtime's own components wear unless the application says otherwise.
StyleSheet defaultStyleSheet();

} // namespace runtime
