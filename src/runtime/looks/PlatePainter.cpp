/*
 * Paints plates and makes the brushes for whatever has a Fill. drawPlate() moves the box in by
 * half the border, and fills and strokes one and the same path from roundedBox(). brush() gives
 * nothing, one colour or a gradient, with every stop shifted by tinted(); the button's own colour
 * is taken without a tint.
 */
#include "runtime/looks/PlatePainter.h"

#include <QLinearGradient>
#include <QPainter>
#include <QPainterPath>

#include <algorithm>
#include <cmath>

namespace runtime {
namespace {

QPainterPath roundedBox(const QRectF& box, const Corners& corners)
{
    // A radius is at most half the shorter side: 50 on a box of 100 by 20 becomes 10. The 0 is for
    // a box that its border has turned inside out, since clamp() needs a limit that isn't below
    // its lower one.
    const auto most = std::max(0.0, std::min(box.width(), box.height()) / 2);
    QPainterPath path;
    // Clockwise from the left side. An arc without a radius would leave out its line as well.
    auto turn = [&](QPointF corner, double radius, QPointF inward, double angle) {
        radius = std::clamp(radius, 0.0, most);
        const auto center = corner + inward * radius;
        const QRectF circle(center - QPointF(radius, radius), QSizeF(2 * radius, 2 * radius));
        // Only the first corner finds the path empty. It starts at the left end of its arc; the
        // straight sides come from arcTo(), which draws a line to where each arc begins.
        if (path.elementCount() == 0)
            path.moveTo(radius > 0 ? QPointF(corner.x(), center.y()) : corner);
        if (radius > 0)
            path.arcTo(circle, angle, -90);
        else
            path.lineTo(corner);
    };
    turn(box.topLeft(), corners.topLeft, { 1, 1 }, 180);
    turn(box.topRight(), corners.topRight, { -1, 1 }, 90);
    turn(box.bottomRight(), corners.bottomRight, { -1, -1 }, 0);
    turn(box.bottomLeft(), corners.bottomLeft, { 1, -1 }, 270);
    path.closeSubpath();
    return path;
}

bool isSquare(const Corners& corners)
{
    return corners.topLeft <= 0 && corners.topRight <= 0 && corners.bottomRight <= 0
        && corners.bottomLeft <= 0;
}

// The path runs along the middle of the border: a radius of 6 with a border of 2 becomes 5, and
// the outer edge is round by 6 again.
Corners shrunk(const Corners& corners, double by)
{
    auto less = [by](double radius) {
        return std::max(0.0, radius - by);
    };
    return { less(corners.topLeft), less(corners.topRight), less(corners.bottomRight),
        less(corners.bottomLeft) };
}

// Every channel moves by as much as the tint differs from the theme's own colour, so that the contrasts
// within the drawing stay.
QColor tinted(QColor color, QColor tint)
{
    if (!tint.isValid())
        return color;
    auto moved = [](int channel, int tint, int usual) {
        // With a tint of 187 against the usual 204, a channel of 51 becomes 34. At 0 and 255 it
        // stops.
        return std::clamp(channel + tint - usual, 0, 255);
    };
    return { moved(color.red(), tint.red(), theme::Chrome.red()),
        moved(color.green(), tint.green(), theme::Chrome.green()),
        moved(color.blue(), tint.blue(), theme::Chrome.blue()), color.alpha() };
}

} // namespace

QBrush brush(const Fill& fill, const QRectF& box, const ButtonColors& colors)
{
    if (fill.isOfButton)
        return colors.own.isValid() ? QBrush(colors.own) : QBrush();
    if (fill.stops.empty())
        return {};
    if (fill.stops.size() == 1)
        return tinted(fill.stops.front().color, colors.tint);

    const auto angle = fill.angle * M_PI / 180;
    const QPointF direction(std::cos(angle), std::sin(angle));
    // Half of the box's extent along the direction, so the first and last stop meet its edges or
    // corners. A box of 100 by 40 at 90 degrees gives 20, from the top edge to the bottom one.
    const auto reach = (std::abs(direction.x()) * box.width() + std::abs(direction.y()) * box.height()) / 2;
    QLinearGradient gradient(box.center() - direction * reach, box.center() + direction * reach);
    for (const auto& stop : fill.stops)
        gradient.setColorAt(stop.at, tinted(stop.color, colors.tint));
    return gradient;
}

void drawPlate(QPainter& painter, const QRectF& box, const Fill& fill, const Corners& corners,
    const Border& border, const ButtonColors& colors)
{
    // A border that can't be seen takes no room. Otherwise the stroke lies half to each side of
    // the path, and the inset keeps its outer half within the box.
    const auto inset = border.color.alpha() > 0 ? border.width / 2 : 0;
    if (inset == 0 && isSquare(corners)) // much faster, and whole screens have such a ground
        return painter.fillRect(box, brush(fill, box, colors));
    const auto path = roundedBox(box.adjusted(inset, inset, -inset, -inset), shrunk(corners, inset));
    painter.fillPath(path, brush(fill, box, colors));
    if (inset > 0)
        painter.strokePath(path, QPen(tinted(border.color, colors.tint), border.width));
}

} // namespace runtime
