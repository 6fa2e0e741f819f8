#pragma once

#include <QPainterPath>
#include <QStringList>

// One family of signs, drawn for this project: 24 by 24 units, strokes of 2 with round ends.
namespace runtime::pictogram {

inline constexpr double Grid = 24;

// The outline to fill with any colour; empty, with a warning, for an unknown name.
const QPainterPath& find(const QString& name);
bool exists(const QString& name);
QStringList names();

// Fitted into an area, in one colour.
void draw(QPainter& painter, const QString& name, const QRectF& area, QColor color);

} // namespace runtime::pictogram
