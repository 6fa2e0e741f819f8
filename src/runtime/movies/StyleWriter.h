#pragma once

#include "runtime/movies/BitWriter.h"

#include <QBrush>
#include <QPen>

namespace runtime::movies {

// A colour, or a linear or radial gradient in pixels, as a fill of a shape.
void writeFill(BitWriter& writer, const QBrush& brush);
void writeFill(BitWriter& writer, int picture, const QTransform& pictureToTwips);

// The width, ends, joins and colours of a pen. Dashes are not among what a line can have.
void writeLine(BitWriter& writer, const QPen& pen);

} // namespace runtime::movies
