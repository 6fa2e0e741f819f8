/*
 * Paints a board dark except for one spot, and a light shape for a spot that is still being
 * chosen. The record keeps the spot in the document's units and _scale turns it into pixels
 * whenever it's asked for, so a new scale needs no more than a redraw.
 */
#include "engine/board/SpotArea.h"

#include "runtime/looks/Theme.h"

#include <QPainter>
#include <QPainterPath>

using namespace runtime;

namespace engine {
namespace {

constexpr QColor Dark = theme::rgb(0x000000, 217);
constexpr QColor Preview = theme::rgb(0x333333, 77);

QPainterPath shape(const QString& type, const QRectF& spot)
{
    QPainterPath path;
    // A spot dragged to the left or upwards has a negative size, hence the normalizing.
    type == DrawRecord::Round ? path.addEllipse(spot.normalized()) : path.addRect(spot.normalized());
    return path;
}

} // namespace

void SpotArea::setScale(const BoardScale& scale)
{
    _scale = scale;
    redraw();
}

void SpotArea::setRecord(std::optional<SpotRecord> record)
{
    _record = std::move(record);
    // Whatever is set or removed, the preview has served its turn.
    _preview.reset();
    redraw();
}

QRectF SpotArea::spot() const
{
    const auto spot = _record ? readBox(_record->drawData) : std::nullopt;
    return spot ? _scale.toPixels(*spot) : QRectF();
}

void SpotArea::setSpot(const QString& type, const QRectF& spot)
{
    setRecord(SpotRecord{ type, boxText(_scale.toDocument(spot)) });
}

void SpotArea::preview(const QString& type, const QRectF& spot)
{
    _preview = shape(type, spot);
    redraw();
}

void SpotArea::draw(QPainter& painter)
{
    if (_record) {
        QPainterPath dark;
        dark.addRect(box());
        // If the record's box can't be read, spot() is empty, nothing is cut out and the whole
        // board is dark.
        painter.fillPath(dark - shape(_record->type, spot()), Dark);
    }
    if (_preview)
        painter.fillPath(*_preview, Preview);
}

} // namespace engine
