/*
 * Writes fills and lines in the form that StyleReader reads for a plain shape. Brushes and pens
 * come in pixels and leave in twips, while the matrix of a picture must be in twips already. A
 * gradient becomes a matrix, which lays the fixed square of the format over it, followed by its
 * stops. Lines have the rich form, which StyleReader expects only from generation 4 on.
 */
#include "StyleWriter.h"

#include "StyleCodes.h"
#include "Twips.h"

#include <QLineF>

#include <cmath>

namespace runtime::movies {
namespace {
constexpr int MostStops = 15;

// The square of a gradient laid so that its middle falls on `middle` and its right edge on `edge`.
QTransform squareTo(QPointF middle, QPointF edge)
{
    // One unit of the square, turned and scaled alike both ways. With the middle at (50, 0) and
    // the edge at (100, 0), the square's (16384, 0) lands on 16384 * 50 / 16384 + 50 = 100.
    QPointF arm = (edge - middle) / GradientReach;
    return QTransform(arm.x(), arm.y(), -arm.y(), arm.x(), middle.x(), middle.y());
}

void writeStops(BitWriter& writer, const QGradient& gradient)
{
    auto stops = gradient.stops();
    // The count has four bits, so stops beyond the fifteenth are dropped.
    if (stops.size() > MostStops)
        stops.resize(MostStops);
    writer.align();
    writer.bits(quint32(gradient.spread()), 2); // numbered alike: pad, reflect, repeat
    writer.bits(0, 2); // mixed as plain RGB
    writer.bits(quint32(stops.size()), 4);
    for (const auto& [place, color] : stops) {
        writer.u8(int(std::lround(place * 255)));
        writer.color(color);
    }
}

void writeLinear(BitWriter& writer, const QLinearGradient& gradient, const QTransform& toTwips)
{
    // With the middle halfway and the right edge on the final stop, the left edge falls on the
    // start.
    QPointF middle = (gradient.start() + gradient.finalStop()) / 2;
    writer.u8(LinearFill);
    writer.matrix(squareTo(middle, gradient.finalStop()) * toTwips);
    writeStops(writer, gradient);
}

void writeRadial(BitWriter& writer, const QRadialGradient& gradient, const QTransform& toTwips)
{
    // The focal point lies on the line from the middle to the right.
    QLineF toFocus(gradient.center(), gradient.focalPoint());
    qreal focus = toFocus.length() / gradient.radius();
    // Without a focus of its own the line has no direction, and setLength can't stretch it; any
    // direction will do for a circle.
    QLineF arm = toFocus.isNull() ? QLineF(gradient.center(), gradient.center() + QPointF(1, 0)) : toFocus;
    arm.setLength(gradient.radius());

    writer.u8(focus > 0 ? FocalRadialFill : RadialFill);
    writer.matrix(squareTo(arm.p1(), arm.p2()) * toTwips);
    writeStops(writer, gradient);
    // The same test as for the kind above: a reader looks for this number only behind a focal
    // gradient. A focus of 0.5 is written as 128.
    if (focus > 0)
        writer.u16(int(std::lround(focus * 256)));
}

int lineEnd(Qt::PenCapStyle style)
{
    return style == Qt::RoundCap ? 0 : style == Qt::FlatCap ? 1 : 2;
}

int lineJoin(Qt::PenJoinStyle style)
{
    return style == Qt::RoundJoin ? 0 : style == Qt::BevelJoin ? 1 : 2;
}
} // namespace

void writeFill(BitWriter& writer, const QBrush& brush)
{
    // The brush's own transform comes first, in pixels, and then the scale to twips.
    auto toTwips = brush.transform() * QTransform::fromScale(TwipsPerPixel, TwipsPerPixel);
    if (brush.style() == Qt::LinearGradientPattern) {
        writeLinear(writer, *static_cast<const QLinearGradient*>(brush.gradient()), toTwips);
    } else if (brush.style() == Qt::RadialGradientPattern) {
        writeRadial(writer, *static_cast<const QRadialGradient*>(brush.gradient()), toTwips);
    } else {
        // Whatever is no linear or radial gradient ends here, a hatched or conical brush too, and
        // keeps only its colour.
        writer.u8(SolidFill);
        writer.color(brush.color());
    }
}

void writeFill(BitWriter& writer, int picture, const QTransform& pictureToTwips)
{
    // 0x41, a picture that is clipped and smooth.
    writer.u8(TiledPicture | ClippedPicture);
    writer.u16(picture);
    writer.matrix(pictureToTwips);
}

void writeLine(BitWriter& writer, const QPen& pen)
{
    const int join = lineJoin(pen.joinStyle());
    const bool isGradient = pen.brush().gradient() != nullptr;

    // 1.5 pixels are 30 twips. The flags below fill 16 bits, in the order of
    // StyleReader::richLine.
    writer.u16(int(std::lround(pen.widthF() * TwipsPerPixel)));
    writer.bits(quint32(lineEnd(pen.capStyle())), 2);
    writer.bits(quint32(join), 2);
    writer.flag(isGradient);
    writer.bits(0, 8); // scaled with the page, not bent to whole pixels, closed where it ends at its start
    writer.flag(false);
    writer.bits(quint32(lineEnd(pen.capStyle())), 2);
    // Must agree with the join written above, as a reader expects the limit only behind a miter.
    if (join == 2)
        writer.u16(int(std::lround(pen.miterLimit() * 256)));
    if (isGradient)
        writeFill(writer, pen.brush());
    else
        writer.color(pen.color());
}

} // namespace runtime::movies
