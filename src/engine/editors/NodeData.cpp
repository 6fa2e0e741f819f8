#include "engine/editors/NodeData.h"

#include <QDateTime>

#include <algorithm>
#include <cmath>

namespace engine::editors {
namespace {

constexpr double FarthestPlace = 20000; // a single number beyond it would shrink the whole paper to a dot

double shown(double length, double least)
{
    return std::isfinite(length) ? std::clamp(length, least, FarthestPlace) : 0;
}

} // namespace

QRectF NodeData::area() const
{
    return { shown(x, -FarthestPlace), shown(y, -FarthestPlace), shown(width, 0), shown(height, 0) };
}

QString newId()
{
    static qint64 last = 0;
    last = std::max(last + 1, QDateTime::currentMSecsSinceEpoch());
    return QString::number(last);
}

} // namespace engine::editors
