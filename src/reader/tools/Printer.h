#pragma once

#include "runtime/views/View.h"

class QPrinter;

namespace reader::printer {

// Asks for a printer, and then prints the view as it is, whole, on one page. Returns while the dialog is
// open; a user who cancels it prints nothing.
void ask(runtime::View& view);

void print(runtime::View& view, QPrinter& printer);

} // namespace reader::printer
