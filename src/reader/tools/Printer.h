#pragma once

#include "runtime/views/View.h"

namespace reader::printer {

// Asks for a printer, and then prints the view as it is, whole, on one page. Returns while the dialog is
// open; a user who cancels it prints nothing.
void ask(runtime::View& view);

// As large as the paper allows, in its middle. The resolution is that of the painter's device, per inch.
void draw(runtime::View& view, QPainter& painter, QSizeF paper, int resolution);

} // namespace reader::printer
