/*
 * Draws a list of figures as one, with an optional mask, blend and filters. Drawing picks the
 * cheapest way that gives the right picture: the parts directly, the parts under a clip when the
 * mask is a simple outline, or an image of its own that is masked, filtered, recoloured and then
 * mixed with what lies below. The parts' bounds are worked out when they are added and decide both
 * what can be passed over and how large that image is.
 */
#include "Group.h"

#include "Twips.h"
#include <cmath>

namespace runtime::movies {
namespace {

constexpr double PerMixedPixel = 15; // nanoseconds

using Modes = std::vector<QPainter::CompositionMode>;

// Some need to be drawn twice: taking the smaller colour away from the larger one leaves their difference,
// which is never less than nothing.
Modes modesOf(Blend blend, Canvas::Kind below)
{
    // Holes are for layers: what lies below the movie isn't its own.
    if (below == Canvas::Kind::Page && (blend == Blend::Alpha || blend == Blend::Erase))
        return {};
    switch (blend) {
    case Blend::Multiply:
        return { QPainter::CompositionMode_Multiply };
    case Blend::Screen:
        return { QPainter::CompositionMode_Screen };
    case Blend::Lighten:
        return { QPainter::CompositionMode_Lighten };
    case Blend::Darken:
        return { QPainter::CompositionMode_Darken };
    case Blend::Difference:
    case Blend::Invert:
        return { QPainter::CompositionMode_Difference };
    case Blend::Add:
        return { QPainter::CompositionMode_Plus };
    case Blend::Subtract:
        // With 200 below and 50 above, the larger is 200 and the difference 150. With 50 below and
        // 200 above, it is 200 and then 0.
        return { QPainter::CompositionMode_Lighten, QPainter::CompositionMode_Difference };
    case Blend::Alpha:
        return { QPainter::CompositionMode_DestinationIn };
    case Blend::Erase:
        return { QPainter::CompositionMode_DestinationOut };
    case Blend::Overlay:
        return { QPainter::CompositionMode_Overlay };
    case Blend::HardLight:
        return { QPainter::CompositionMode_HardLight };
    default:
        return { QPainter::CompositionMode_SourceOver };
    }
}

qreal scaleOf(const QTransform& toDevice)
{
    // The root of the determinant is the mean scale of both directions, whatever the rotation or
    // mirroring. A matrix of 0.1 gives 0.1 * 20 = 2 device pixels for each pixel of the movie.
    return std::sqrt(std::abs(toDevice.determinant())) * TwipsPerPixel;
}

QRectF grown(const QRectF& box, const QMarginsF& margins, qreal scale)
{
    return box.marginsAdded(margins * scale);
}

} // namespace

void Group::add(FigurePtr figure, const QTransform& toGroup, const ColorChange& change)
{
    // Stored once and not updated, so a group must have its parts and filters before it is added
    // to another.
    const auto bounds = toGroup.mapRect(figure->bounds());
    _bounds |= bounds;
    _parts.push_back({ std::move(figure), toGroup, change, bounds });
}

QRectF Group::bounds() const
{
    // Filters measure in pixels, the group in twips. A mask doesn't make the bounds smaller.
    return grown(_bounds, marginsOf(_filters), TwipsPerPixel);
}

QPainterPath Group::outline() const
{
    // Only a single part can hand on its outline. With none or several the result is empty, and a
    // mask made of them is drawn as a picture.
    return _parts.size() == 1 ? _parts[0].toGroup.map(_parts[0].figure->outline()) : QPainterPath();
}

double Group::effort(double scale) const
{
    double sum = 0;
    for (const auto& part : _parts)
        sum += part.figure->effort(scale * std::sqrt(std::abs(part.toGroup.determinant())));
    if (_mask)
        sum += _mask->effort(scale);
    // Mixing costs extra only where draw() needs an image for the blend or the mask; filters are
    // counted by themselves below.
    const bool isApart = _blend > Blend::Normal || (_mask && _mask->outline().isEmpty());
    return sum + effort::area(_bounds, scale, isApart ? PerMixedPixel : 0)
        + effort::area(bounds(), scale, effortOf(_filters));
}

void Group::draw(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const
{
    const bool isPlain = _blend <= Blend::Normal && _filters.empty();
    // A mask can be a clip only when there is neither blend nor filter, as those need the finished
    // picture. When clipping isn't possible, nothing has been drawn yet, so drawApart() can still
    // do it all.
    if (isPlain && !_mask)
        drawParts(canvas, toDevice, change);
    else if (!isPlain || !drawClipped(canvas, toDevice, change))
        drawApart(canvas, toDevice, change);
}

void Group::drawParts(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const
{
    for (const auto& part : _parts) {
        if (canvas.sees(toDevice.mapRect(part.bounds)))
            part.figure->draw(canvas, part.toGroup * toDevice, part.change * change);
    }
}

// False when the mask is no simple outline.
bool Group::drawClipped(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const
{
    const auto outline = _mask->outline();
    if (outline.isEmpty())
        return false;
    auto& painter = canvas.painter();
    painter.save();
    const bool isClipped = canvas.clip(outline, toDevice);
    if (isClipped) {
        // The visible area shrinks to the mask, so that drawParts() leaves out what the clip would
        // hide anyway.
        Canvas inside(painter, canvas.seen() & toDevice.mapRect(_mask->bounds()), canvas.kind());
        drawParts(inside, toDevice, change);
    }
    painter.restore();
    return isClipped;
}

void Group::drawApart(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const
{
    const qreal scale = scaleOf(toDevice);
    // Things just outside the canvas may still throw a shadow or blur into it, so the area grows
    // by the filters' margins before it is cut to the group's bounds.
    const auto seen = grown(canvas.seen(), marginsOf(_filters), scale) & toDevice.mapRect(bounds());
    const auto ratio = canvas.painter().device()->devicePixelRatioF();
    // Widened to whole pixels, so that the image is put back at a whole position.
    const auto box = seen.toAlignedRect();
    if (box.isEmpty())
        return;
    auto drawn = [&](auto draw) {
        // On a screen with a ratio of 2, a box of 100 by 50 needs 200 by 100 pixels. The content
        // and the mask both use this box, so they lie exactly over each other.
        QImage image(box.size() * ratio, QImage::Format_ARGB32_Premultiplied);
        image.setDevicePixelRatio(ratio);
        image.fill(Qt::transparent);
        QPainter painter(&image);
        painter.setRenderHints(canvas.painter().renderHints());
        // In a layer, the parts may use the blends that cut holes, which have no effect on the
        // page.
        Canvas inside(painter, QRectF(QPointF(), box.size()), Canvas::Kind::Layer);
        draw(inside, toDevice * QTransform::fromTranslate(-box.x(), -box.y()));
        return image;
    };

    auto image = drawn([&](Canvas& inside, const QTransform& toImage) { drawParts(inside, toImage, {}); });
    if (_mask) {
        const auto mask = drawn([&](Canvas& inside, const QTransform& toImage) {
            _mask->draw(inside, toImage, ColorChange::opaque());
        });
        QPainter painter(&image);
        // Keeps the picture only as far as the mask is opaque, and clears it where the mask has
        // nothing.
        painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
        painter.drawImage(0, 0, mask);
    }
    // After the mask, so that a shadow follows the masked shape, and before the colour change,
    // which therefore applies to the shadow too.
    apply(_filters, image, scale * ratio);
    // The difference to white is the inverse: 200 below becomes 55.
    if (_blend == Blend::Invert)
        image = ColorChange::white()(image);
    if (!change.isNone())
        image = change(image);

    auto& painter = canvas.painter();
    painter.save();
    // A blend without modes leaves the canvas as it is.
    for (auto mode : modesOf(_blend, canvas.kind())) {
        painter.setCompositionMode(mode);
        painter.drawImage(box.topLeft(), image);
    }
    painter.restore();
}

} // namespace runtime::movies
