#include "runtime/views/ViewEffect.h"

#include "runtime/views/FilterPainter.h"
#include "runtime/views/View.h"

#include <QPaintDevice>
#include <QPainter>
#include <QWidget>

namespace runtime {
namespace {

QRectF areaOf(const QPaintDevice& device)
{
    // A widget counts in units, a picture in pixels.
    const auto ratio = dynamic_cast<const QWidget*>(&device) ? 1 : device.devicePixelRatioF();
    return { 0, 0, device.width() / ratio, device.height() / ratio };
}

} // namespace

bool ViewEffect::isNeeded(const View& view)
{
    return view.alpha() < 1 || view.isMultiplied() || !view.filters().empty();
}

QRectF ViewEffect::boundingRectFor(const QRectF& area) const
{
    return area.marginsAdded(filterMargins(_view.filters()));
}

void ViewEffect::draw(QPainter* painter)
{
    // A picture of the view's own in the resolution of the device, no larger than what is seen of it.
    const auto* device = painter->device();
    const auto ratio = device->devicePixelRatioF();
    const auto toDevice = painter->worldTransform();
    const auto scale = std::hypot(toDevice.m11(), toDevice.m12());
    const auto margins = filterMargins(_view.filters()) * scale;

    const auto window = areaOf(*device).marginsAdded(margins);
    const auto seen = toDevice.mapRect(boundingRect()).intersected(window).toAlignedRect();
    if (seen.isEmpty())
        return;

    QImage picture(seen.size() * ratio, QImage::Format_ARGB32_Premultiplied);
    picture.setDevicePixelRatio(ratio);
    picture.fill(Qt::transparent);
    {
        QPainter inner(&picture);
        inner.setRenderHints(painter->renderHints());
        inner.translate(-seen.topLeft());
        inner.setWorldTransform(toDevice * inner.worldTransform());
        drawSource(&inner);
    }
    applyFilters(picture, _view.filters(), scale * ratio);

    painter->save();
    painter->resetTransform();
    painter->setOpacity(painter->opacity() * _view.alpha());
    if (_view.isMultiplied())
        painter->setCompositionMode(QPainter::CompositionMode_Multiply);
    painter->drawImage(seen.topLeft(), picture);
    painter->restore();
}

} // namespace runtime
