/*
 * Draws a picture once into an image of device pixels, so that showing it again is a copy. plan()
 * says which pixels are wanted, the constructor fills them, and paint() undoes the plan's
 * transform to lay them back in the picture's units. isSharp() compares a plan with what a device
 * shows now and tells whether the pixels still fit.
 */
#include "runtime/pictures/Drawing.h"

#include "runtime/views/Blending.h"
#include "runtime/views/ReusedImage.h"

#include <QPainter>

#include <algorithm>
#include <cmath>

namespace runtime {
namespace {

// Copying what has no transparent pixel is much faster.
void markOpaque(QImage& image)
{
    for (int y = 0; y < image.height(); ++y) {
        const auto* line = reinterpret_cast<const QRgb*>(image.constScanLine(y));
        if (std::any_of(line, line + image.width(), [](QRgb pixel) { return qAlpha(pixel) != 255; }))
            return;
    }
    // With each alpha at 255, premultiplied pixels have the same bits as RGB32, so a new label is
    // enough.
    image.reinterpretAsFormat(QImage::Format_RGB32);
}

QImage draw(const Drawing::Plan& plan, QImage::Format format, Qt::GlobalColor ground)
{
    auto image = reusedImage(plan.size, format);
    if (image.isNull())
        return image;
    image.fill(ground);
    QPainter painter(&image);
    painter.setRenderHints(
        QPainter::Antialiasing | QPainter::TextAntialiasing | QPainter::SmoothPixmapTransform);
    painter.setTransform(plan.toImage);
    plan.picture->draw(painter);
    return image;
}

} // namespace

Drawing::Plan Drawing::plan(const Picture::Ptr& picture, const QTransform& toDevice, const QRectF& part)
{
    // Rounded outwards to whole pixels: a part of 100 by 50 at (10.4, 20.7) becomes 101 by 51 at
    // (10, 20), and the picture is shifted by (-10, -20).
    const auto pixels = part.toAlignedRect();
    return { picture, toDevice * QTransform::fromTranslate(-pixels.x(), -pixels.y()), pixels.size() };
}

bool Drawing::Plan::isSharp(const Sight& sight) const
{
    if (!picture)
        return false;
    const auto& to = sight.toDevice;
    // How far the far corner would be off.
    const auto [width, height] = picture->size();
    // For a picture 1000 units wide, a scale that differs by 0.001 puts the far corner one pixel
    // off, which is too much; 0.0004 passes.
    const auto dx = (to.m11() - toImage.m11()) * width + (to.m21() - toImage.m21()) * height;
    const auto dy = (to.m12() - toImage.m12()) * width + (to.m22() - toImage.m22()) * height;
    if (std::hypot(dx, dy) > 0.5)
        return false;
    // The shift between both transforms is where the image's corner lies on the device. One pixel
    // of slack makes up for rounding.
    const QPointF corner(to.dx() - toImage.dx(), to.dy() - toImage.dy());
    return QRectF(corner, QSizeF(size)).adjusted(-1, -1, 1, 1).contains(sight.seen);
}

Drawing::Drawing(const Plan& plan)
    : _plan(plan)
{
    if (plan.picture->blends()) {
        // How blending colours come out depends on the ground, which isn't known yet, so both
        // extremes are drawn and paint() mixes from the two.
        _image = runtime::draw(plan, QImage::Format_RGB32, Qt::black);
        _onWhite = runtime::draw(plan, QImage::Format_RGB32, Qt::white);
    } else {
        _image = runtime::draw(plan, QImage::Format_ARGB32_Premultiplied, Qt::transparent);
        markOpaque(_image);
    }
}

void Drawing::paint(QPainter& painter) const
{
    if (isEmpty())
        return;
    painter.save();
    // At the planned scale, the inverse and the painter's own transform leave nothing but a shift.
    painter.setTransform(_plan.toImage.inverted(), true);
    if (!_onWhite.isNull()) {
        paintBetween(painter, _image, _onWhite);
        painter.restore();
        return;
    }
    // Pixel for pixel it is copied; smoothing would blur it wherever it was moved by a part of one.
    const auto change = painter.deviceTransform().type();
    painter.setRenderHint(QPainter::SmoothPixmapTransform, change > QTransform::TxTranslate);
    // Of a picture only the border would be smoothed, at three times the price.
    painter.setRenderHint(QPainter::Antialiasing, change > QTransform::TxScale);
    painter.drawImage(0, 0, _image);
    painter.restore();
}

QPolygonF Drawing::outline() const
{
    return _plan.toImage.inverted().map(QPolygonF(QRectF(_image.rect())));
}

} // namespace runtime
