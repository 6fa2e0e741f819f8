/*
 * Paints the visible layers of a look into pictures, keeps those in a cache and puts them onto the
 * caller's painter. draw() picks a scale, builds a key and asks the cache; on a miss paint() walks
 * the layers, and Job draws each one, either straight or by way of an image of its own. All images
 * of a job cover the same area(), so they lie on each other at 0, 0 without offsets. The key holds
 * the address of the look, not its contents: one changed in place would still show its old
 * pictures.
 */
#include "runtime/looks/ButtonPainter.h"

#include "runtime/looks/Pictogram.h"
#include "runtime/looks/PlatePainter.h"
#include "runtime/views/FilterPainter.h"

#include <QImage>
#include <QPainter>
#include <QPainterPath>

#include <algorithm>
#include <cmath>

namespace runtime {
namespace {

// 32 MiB, the limit for shared(). At 4 bytes a pixel that is about 8.4 million pixels.
constexpr qsizetype SharedBytes = 32 << 20;

void drawPictogram(QPainter& painter, const Layer& layer, const QRectF& box, const ButtonColors& colors)
{
    // Units of the box for one of the grid: a box of 48 by 36 gives 36 / 24 = 1.5, so the sign is
    // 36 wide and high, in the middle.
    const auto side = std::min(box.width(), box.height()) / pictogram::Grid;
    painter.translate(box.center());
    painter.scale(side, side);
    painter.translate(-pictogram::Grid / 2, -pictogram::Grid / 2);
    // The painter now counts in grid units, so a gradient has to span the grid and not the box.
    const QRectF grid(0, 0, pictogram::Grid, pictogram::Grid);
    painter.fillPath(pictogram::find(layer.pictogram), brush(layer.fill, grid, colors));
}

void drawCaption(QPainter& painter, const Layer& layer, const QRectF& box, const ButtonColors& colors)
{
    painter.setFont(theme::font(layer.textSize));
    painter.setPen(QPen(brush(layer.fill, box, colors), 1));
    painter.drawText(box, int(layer.place.align) | Qt::TextSingleLine, layer.caption);
}

// A pictogram goes before a caption, and a layer with neither is a plate. The helpers move the
// painter, hence save() and restore().
void drawPlain(QPainter& painter, const Layer& layer, QSizeF size, const ButtonColors& colors)
{
    const auto box = layer.place.in(size);
    painter.save();
    if (layer.rotation != 0) {
        // Turns about the middle of the box; without the two shifts it would swing about the
        // button's corner.
        painter.translate(box.center());
        painter.rotate(layer.rotation);
        painter.translate(-box.center());
    }
    if (!layer.pictogram.isEmpty())
        drawPictogram(painter, layer, box, colors);
    else if (!layer.caption.isEmpty())
        drawCaption(painter, layer, box, colors);
    else
        drawPlate(painter, box, layer.fill, layer.corners, layer.border, colors);
    painter.restore();
}

// Turned by any angle, a box stays within a square as wide as its diagonal: 30 by 40 gives 50 by
// 50. The margins come last, since filters work on the layer after it is turned.
QRectF reachOf(const Layer& layer, QSizeF size)
{
    auto box = layer.place.in(size);
    if (layer.rotation != 0) {
        const auto turned = std::hypot(box.width(), box.height());
        box = QRectF(box.center() - QPointF(turned, turned) / 2, QSizeF(turned, turned));
    }
    return box.marginsAdded(filterMargins(layer.filters));
}

} // namespace

// One picture to paint: a state of a look, in the pixels of the device.
struct ButtonPainter::Job {
    const ButtonLook& look;
    ButtonState state;
    QSizeF size;
    double scale;
    ButtonColors colors;

    QRect area() const // in pixels, from the button's corner
    {
        // Rounds outwards, so that no part of a pixel is cut off; the corner is negative where a
        // layer reaches beyond the button's left or top.
        const auto area = drawnArea(look, size);
        return QRectF(area.topLeft() * scale, area.size() * scale).toAlignedRect();
    }
    QImage blank() const
    {
        QImage image(area().size(), QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::transparent);
        return image;
    }
    void prepare(QPainter& painter) const
    {
        painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
        // The shift is in pixels and so has to come before the scale: a point p lands at p * scale
        // - area().topLeft().
        painter.translate(-area().topLeft());
        painter.scale(scale, scale);
    }
    void drawLayer(QImage& onto, const Layer& layer) const
    {
        QPainter painter(&onto);
        const auto alpha = layer.alphaIn(state);
        // The short way, without a second image. A faded layer can't take it: fill and border
        // overlap, and each faded by itself would show the other through.
        if (layer.filters.empty() && alpha >= 1) {
            prepare(painter);
            drawPlain(painter, layer, size, colors);
            return;
        }
        auto alone = blank();
        {
            // In a block of its own, so that this painter has ended before the filters change the
            // pixels.
            QPainter inner(&alone);
            prepare(inner);
            drawPlain(inner, layer, size, colors);
        }
        applyFilters(alone, layer.filters, scale);
        painter.setOpacity(alpha);
        painter.drawImage(0, 0, alone);
    }
};

ButtonPainter& ButtonPainter::shared()
{
    static ButtonPainter painter(SharedBytes);
    return painter;
}

ButtonPainter::ButtonPainter(qsizetype maxBytes)
    : _pictures(maxBytes)
{
}

// Counts the layers of every state, so the area stays the same when the state changes. It is never
// smaller than the button.
QRectF ButtonPainter::drawnArea(const ButtonLook& look, QSizeF size)
{
    QRectF area({ 0, 0 }, size);
    for (const auto& layer : look.layers)
        area |= reachOf(layer, size);
    return area;
}

// Neighbouring layers that blend alike share a sheet: plain, plain, multiplied, plain gives three.
// Their order is kept, as each sheet is drawn over the ones before.
ButtonPainter::Sheets ButtonPainter::paint(const Job& job)
{
    Sheets sheets;
    QImage picture;
    bool isMultiplied = false;
    auto finish = [&] {
        if (picture.isNull())
            return;
        // Has to be set before the pixmap is made, which takes it over and so is drawn at its size
        // in units. The exchange leaves the picture null, the sign to start a new one.
        picture.setDevicePixelRatio(job.scale);
        sheets.push_back({ isMultiplied, QPointF(job.area().topLeft()) / job.scale,
            QPixmap::fromImage(std::exchange(picture, {})) });
    };

    for (const auto& layer : job.look.layers) {
        // Skipped before the blending is compared, or a hidden layer would split a sheet.
        if (!layer.states.testFlag(job.state))
            continue;
        // Before isMultiplied changes, since finish() files the old picture under the old value.
        if (layer.isMultiplied != isMultiplied)
            finish();
        isMultiplied = layer.isMultiplied;
        if (picture.isNull())
            picture = job.blank();
        job.drawLayer(picture, layer);
    }
    finish();
    return sheets;
}

void ButtonPainter::draw(
    QPainter& painter, const ButtonLook& look, ButtonState state, QSizeF size, ButtonColors colors)
{
    if (size.isEmpty())
        return;

    // The device's own pixels; while something zooms, the steps keep the pictures few.
    const auto world = painter.worldTransform();
    // The length of a unit across after the transform, so a rotation doesn't count as zoom.
    const auto zoom = std::hypot(world.m11(), world.m12());
    const auto ratio = painter.device()->devicePixelRatioF();
    // Rounds up to quarters, so pictures are rather shrunk than enlarged: a zoom of 1.1 gives
    // ceil(4.39) / 4 = 1.25. The 0.01 keeps a zoom a hair above 1 from becoming 1.25.
    const auto scale = ratio * std::clamp(std::ceil(zoom * 4 - 0.01) / 4, 0.25, 4.0);
    const auto pixels = (size * scale).toSize().expandedTo({ 1, 1 });

    const Key key{ &look, state, pixels, int(std::lround(scale * 1000)),
        colors.tint.isValid() ? colors.tint.rgba() : 0, colors.own.isValid() ? colors.own.rgba() : 0 };
    Sheets sheets;
    if (const auto* known = _pictures.object(key)) {
        sheets = *known;
    } else {
        // Painted for the rounded size and not for the one asked for, since all sizes that round
        // to these pixels share the key.
        sheets = paint({ look, state, QSizeF(pixels) / scale, scale, colors });
        qsizetype bytes = sizeof(Sheets);
        for (const auto& sheet : sheets)
            bytes += qsizetype(sheet.picture.width()) * sheet.picture.height() * 4;
        // The cache gets a copy: it may delete what it is given at once, if that alone is over the
        // limit.
        _pictures.insert(key, new Sheets(sheets), bytes);
    }

    painter.save();
    // On whole pixels, or thin lines blur.
    if (world.type() <= QTransform::TxScale && world.m11() > 0 && world.m22() > 0) {
        // Finds where the corner falls in device pixels and moves it to the nearest one. The shift
        // goes back into the painter's units: 0.4 pixels at ratio 2 and zoom 1 are 0.2 units.
        // Turned or mirrored painters are left as they are.
        const auto corner = painter.deviceTransform().map(QPointF());
        const auto moved = QPointF(corner.toPoint()) - corner;
        painter.translate(moved.x() / (ratio * world.m11()), moved.y() / (ratio * world.m22()));
    }
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    const auto mode = painter.compositionMode();
    for (const auto& sheet : sheets) {
        // Plain sheets go back to the caller's own mode, also after a multiplied one.
        painter.setCompositionMode(sheet.isMultiplied ? QPainter::CompositionMode_Multiply : mode);
        painter.drawPixmap(sheet.corner, sheet.picture);
    }
    painter.restore();
}

} // namespace runtime
