#include "StyleWriter.h"

#include "Twips.h"

#include <QLineF>

#include <cmath>

namespace runtime::movies {
namespace {
enum FillCode { Solid = 0x00, Linear = 0x10, Radial = 0x12, FocalRadial = 0x13, ClippedPicture = 0x41 };

constexpr qreal GradientReach = 16384; // a gradient fills a square that reaches so far from its middle
constexpr int MostStops = 15;

// The square of a gradient laid so that its middle falls on `middle` and its right edge on `edge`.
QTransform squareTo(QPointF middle, QPointF edge)
{
    QPointF arm = (edge - middle) / GradientReach;
    return QTransform(arm.x(), arm.y(), -arm.y(), arm.x(), middle.x(), middle.y());
}

void writeStops(BitWriter& writer, const QGradient& gradient)
{
    auto stops = gradient.stops();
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
    QPointF middle = (gradient.start() + gradient.finalStop()) / 2;
    writer.u8(Linear);
    writer.matrix(squareTo(middle, gradient.finalStop()) * toTwips);
    writeStops(writer, gradient);
}

void writeRadial(BitWriter& writer, const QRadialGradient& gradient, const QTransform& toTwips)
{
    // The focal point lies on the line from the middle to the right.
    QLineF toFocus(gradient.center(), gradient.focalPoint());
    qreal focus = toFocus.length() / gradient.radius();
    QLineF arm = toFocus.isNull() ? QLineF(gradient.center(), gradient.center() + QPointF(1, 0)) : toFocus;
    arm.setLength(gradient.radius());

    writer.u8(focus > 0 ? FocalRadial : Radial);
    writer.matrix(squareTo(arm.p1(), arm.p2()) * toTwips);
    writeStops(writer, gradient);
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
    auto toTwips = brush.transform() * QTransform::fromScale(TwipsPerPixel, TwipsPerPixel);
    if (brush.style() == Qt::LinearGradientPattern) {
        writeLinear(writer, *static_cast<const QLinearGradient*>(brush.gradient()), toTwips);
    } else if (brush.style() == Qt::RadialGradientPattern) {
        writeRadial(writer, *static_cast<const QRadialGradient*>(brush.gradient()), toTwips);
    } else {
        writer.u8(Solid);
        writer.color(brush.color());
    }
}

void writeFill(BitWriter& writer, int picture, const QTransform& pictureToTwips)
{
    writer.u8(ClippedPicture);
    writer.u16(picture);
    writer.matrix(pictureToTwips);
}

void writeLine(BitWriter& writer, const QPen& pen)
{
    const int join = lineJoin(pen.joinStyle());
    const bool isGradient = pen.brush().gradient() != nullptr;

    writer.u16(int(std::lround(pen.widthF() * TwipsPerPixel)));
    writer.bits(quint32(lineEnd(pen.capStyle())), 2);
    writer.bits(quint32(join), 2);
    writer.flag(isGradient);
    writer.bits(0, 8); // scaled with the page, not bent to whole pixels, closed where it ends at its start
    writer.flag(false);
    writer.bits(quint32(lineEnd(pen.capStyle())), 2);
    if (join == 2)
        writer.u16(int(std::lround(pen.miterLimit() * 256)));
    if (isGradient)
        writeFill(writer, pen.brush());
    else
        writer.color(pen.color());
}

} // namespace runtime::movies
