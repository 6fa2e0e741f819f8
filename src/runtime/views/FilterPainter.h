#pragma once

#include "runtime/views/Filter.h"

#include <QImage>
#include <QMarginsF>
#include <QTransform>

namespace runtime {

// How far the filters reach beyond what they are applied to.
QMarginsF filterMargins(const Filters& filters);

// How far away from a place something may lie that changes the looks of it.
double filterReach(const Filters& filters);

// The filters as they are in other units. Their shadows turn with what casts them.
Filters transformed(Filters filters, const QTransform& transform);

// Draws shadows and glows beneath the picture and bevels on it. One unit of a filter is `scale` pixels.
void applyFilters(QImage& picture, const Filters& filters, double scale);

// The shadows and glows alone, as if the picture itself were taken away.
QImage shadowsOf(const QImage& picture, const Filters& filters, double scale);

// The mean of a box around each pixel. Three times over comes within 3 % of a Gaussian blur.
QImage blurred(QImage picture, QSizeF box, int times = 3);

} // namespace runtime
