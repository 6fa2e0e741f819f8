#pragma once

#include <QLineF>

#include <algorithm>

namespace runtime {

// To the nearest point of the line between its two ends.
inline double distanceToLine(QPointF point, const QLineF& line)
{
    const auto way = line.p2() - line.p1();
    const auto length = QPointF::dotProduct(way, way);
    const auto along = length > 0 ? QPointF::dotProduct(point - line.p1(), way) / length : 0;
    return QLineF(line.pointAt(std::clamp(along, 0.0, 1.0)), point).length();
}

} // namespace runtime
