#include "engine/exercises/match/MatchLine.h"

#include "runtime/looks/Theme.h"

#include <QPainter>

namespace engine {

using namespace runtime;

MatchLine::MatchLine(Feedback status)
    : _status(status)
{
    wish({ .inLayout = false });
}

void MatchLine::setStatus(Feedback status)
{
    _status = status;
    redraw();
}

void MatchLine::setLine(const QLineF& line)
{
    constexpr double Margin = 4;

    const auto area = QRectF(line.p1(), line.p2()).normalized().adjusted(-Margin, -Margin, Margin, Margin);
    _line = line.translated(-area.topLeft());
    moveTo(area.x(), area.y());
    resizeTo(area.width(), area.height());
    redraw();
}

void MatchLine::draw(QPainter& painter)
{
    const auto color = _status == Feedback::None ? theme::rgb(0x0000FF) : feedbackColor(_status);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(color, 3, Qt::SolidLine, Qt::RoundCap));
    painter.drawLine(_line);
}

} // namespace engine
