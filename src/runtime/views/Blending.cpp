/*
 * Paints by way of pictures instead of straight onto the painter. Each function works out which
 * pixels will be seen and gives up if there are none or the transform can't be inverted. The
 * content goes into a picture whose corner is moved to the origin, and the painter's world
 * transform is replaced so that the picture lands on its place. paintBetween() gets finished
 * pictures and resamples them only if they are more than shifted.
 */
#include "runtime/views/Blending.h"

#include "runtime/views/FilterPainter.h"
#include "runtime/views/Multiply.h"
#include "runtime/views/ReusedImage.h"

#include <QPaintEngine>

namespace runtime {
namespace {

// What the painter will show, in the pixels of its device. Of a window these may be few.
QRectF seenPixels(const QPainter& painter)
{
    const auto* engine = painter.paintEngine();
    const auto* device = engine->paintDevice();
    QRectF seen(0, 0, device->width(), device->height());
    // An empty clip stands for no limit here, not for nothing to paint.
    if (const auto changed = engine->systemClip(); !changed.isEmpty())
        seen &= changed.boundingRect();
    if (painter.hasClipping())
        seen &= painter.deviceTransform().mapRect(painter.clipBoundingRect());
    return seen;
}

} // namespace

void paintAsOne(QPainter& painter, const QRectF& area, const Blending& blending,
    const std::function<void(QPainter& inner)>& paint)
{
    const auto toDevice = painter.deviceTransform();
    // Distances and blurs become device pixels here, which is why applyFilters() gets 1 as its
    // scale below.
    const auto filters = transformed(blending.filters, toDevice);
    const auto seen = toDevice.mapRect(area) & seenPixels(painter);
    if (seen.isEmpty() || !toDevice.isInvertible())
        return;

    // With a blur of 4 and a distance of 3 in pixels, reach is 4 * 1.5 + 1 + 3 = 10, so 100 by 50
    // seen pixels need a picture of 120 by 70.
    const auto reach = filterReach(filters); // what lies beside has its shadow here
    const auto pixels = seen.marginsAdded({ reach, reach, reach, reach }).toAlignedRect();
    auto picture = reusedImage(pixels.size());
    picture.fill(Qt::transparent);
    {
        // This painter has to be gone before applyFilters() opens another one on the same picture.
        QPainter inner(&picture);
        inner.setRenderHints(painter.renderHints());
        inner.setTransform(toDevice * QTransform::fromTranslate(-pixels.x(), -pixels.y()));
        paint(inner);
    }
    applyFilters(picture, filters, 1);

    painter.save();
    // The painter still applies whatever follows its world transform, so the inverse of the whole
    // goes in front; together they come to no transform at all.
    painter.setWorldTransform(toDevice.inverted() * painter.worldTransform()); // pixel on pixel
    painter.setOpacity(painter.opacity() * blending.alpha);
    painter.setCompositionMode(blending.mode);
    if (blending.mode == QPainter::CompositionMode_Multiply)
        drawMultiplied(painter, pixels.topLeft(), picture);
    else
        painter.drawImage(pixels.topLeft(), picture);
    painter.restore();
}

void paintInPixels(QPainter& painter, const QRectF& area, double pixelsPerInch,
    const std::function<void(QPainter& inner)>& paint)
{
    // For 300 pixels per inch on a device with 1200, share is 0.25: one pixel of the picture
    // covers 4 by 4 of the device.
    const auto share = pixelsPerInch / painter.device()->logicalDpiX();
    const auto toPixels = painter.deviceTransform() * QTransform::fromScale(share, share);
    const auto seen = QTransform::fromScale(share, share).mapRect(seenPixels(painter));
    const auto pixels = (toPixels.mapRect(area) & seen).toAlignedRect();
    if (pixels.isEmpty() || !toPixels.isInvertible())
        return;
    QImage picture(pixels.size(), QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    {
        QPainter inner(&picture);
        inner.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
        inner.setTransform(toPixels * QTransform::fromTranslate(-pixels.x(), -pixels.y()));
        paint(inner);
    }
    painter.save();
    painter.setWorldTransform(toPixels.inverted() * painter.worldTransform());
    painter.drawImage(pixels.topLeft(), picture);
    painter.restore();
}

void paintBetween(QPainter& painter, const QImage& onBlack, const QImage& onWhite)
{
    const auto toDevice = painter.deviceTransform();
    const auto seen = (toDevice.mapRect(QRectF(onWhite.rect())) & seenPixels(painter)).toAlignedRect();
    if (seen.isEmpty() || !toDevice.isInvertible())
        return;
    // The grounds differ so that what lies outside the picture is black on black and white on
    // white, like a spot that leaves its ground unchanged.
    const auto stretched = [&](const QImage& picture, Qt::GlobalColor ground) {
        auto result = reusedImage(seen.size(), QImage::Format_RGB32);
        result.fill(ground);
        QPainter inner(&result);
        inner.setRenderHint(QPainter::SmoothPixmapTransform);
        inner.setTransform(toDevice * QTransform::fromTranslate(-seen.x(), -seen.y()));
        inner.drawImage(0, 0, picture);
        return result;
    };
    painter.save();
    painter.setWorldTransform(toDevice.inverted() * painter.worldTransform()); // pixel on pixel
    // A mere shift needs no resampling: the pictures go in as they are, at the nearest whole
    // pixel.
    if (toDevice.type() <= QTransform::TxTranslate)
        drawBetween(painter, seen, QPointF(toDevice.dx(), toDevice.dy()).toPoint(), onBlack, onWhite);
    else
        drawBetween(
            painter, seen, seen.topLeft(), stretched(onBlack, Qt::black), stretched(onWhite, Qt::white));
    painter.restore();
}

} // namespace runtime
