#pragma once

#include "runtime/views/Filter.h"

#include <QImage>
#include <QMarginsF>

namespace runtime {

// How far the filters reach beyond what they are applied to.
QMarginsF filterMargins(const Filters& filters);

// Draws shadows and glows beneath the picture and bevels on it. One unit of a filter is `scale` pixels.
void applyFilters(QImage& picture, const Filters& filters, double scale);

} // namespace runtime
