#include "runtime/components/Spinner.h"

#include "runtime/events/FrameClock.h"

#include <QPainter>

namespace runtime {
namespace {

constexpr int TurnTime = 1100; // milliseconds
constexpr double Arc = 100; // degrees
constexpr double Thickness = 1.0 / 12; // of the size

} // namespace

void Spinner::draw(QPainter& painter)
{
    const auto pen = width() * Thickness;
    const auto ring = box().adjusted(pen, pen, -pen, -pen);
    const auto turned = 360.0 * double(FrameClock::instance().now().count() % TurnTime) / TurnTime;
    auto ground = _color;
    ground.setAlphaF(0.2F);
    painter.setPen(QPen(ground, pen));
    painter.drawEllipse(ring);
    painter.setPen(QPen(_color, pen, Qt::SolidLine, Qt::RoundCap));
    painter.drawArc(ring, int((90 - turned) * 16), int(-Arc * 16));

    // Nobody draws what is hidden, so this stops by itself and goes on once it is seen again.
    callLater([this] { redraw(); });
}

} // namespace runtime
