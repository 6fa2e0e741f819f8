#pragma once

#include "runtime/views/View.h"

namespace reader::printer {

// Asks for a printer and prints the view as it then is, whole, on one page. Returns while the dialog is open;
// a user who cancels it prints nothing.
void print(runtime::View& view);

} // namespace reader::printer
