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

// The view has no size: a line that grew would have all around it laid out anew.
void MatchLine::setLine(const QLineF& line)
{
    drawnAreaChanges();
    _line = line;
    redraw();
}

QRectF MatchLine::drawnArea() const
{
    constexpr double Margin = 4;
    return QRectF(_line.p1(), _line.p2()).normalized().adjusted(-Margin, -Margin, Margin, Margin);
}

void MatchLine::draw(QPainter& painter)
{
    const auto color = _status == Feedback::None ? theme::rgb(0x0000FF) : feedbackColor(_status);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(color, 3, Qt::SolidLine, Qt::RoundCap));
    painter.drawLine(_line);
}

} // namespace engine
