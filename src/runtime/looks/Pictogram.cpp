/*
 * Turns the stroke texts of the drawings into outlines that can be filled at any size. The first
 * request makes all() read every drawing with a Pen; the paths then stay for the rest of the run,
 * and find(), exists() and draw() look them up there. names() reads the table itself and so keeps
 * its order.
 */
#include "runtime/looks/Pictogram.h"

#include "runtime/looks/PictogramDrawings.h"

#include <QHash>
#include <QPainter>

#include <array>
#include <cmath>
#include <sstream>

namespace runtime::pictogram {
namespace {

constexpr double PenWidth = 2;

// Reads the letters and numbers of one drawing.
class Pen {
public:
    explicit Pen(const char* strokes)
        : _source(strokes)
    {
    }

    // Strokes and filled parts are gathered apart. The strokes are then widened into an outline,
    // so that one fillPath() draws both.
    QPainterPath draw()
    {
        char letter;
        // Skips white space. A number that can't be read fails the stream, which ends the loop and
        // cuts the drawing short.
        while (_source >> letter)
            follow(letter);

        QPainterPathStroker stroker(QPen(Qt::black, PenWidth, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
        auto outline = stroker.createStroke(_strokes);
        outline.addPath(_fills);
        // Parts may overlap; by the odd-even rule the overlap could become a hole.
        outline.setFillRule(Qt::WindingFill);
        return outline;
    }

private:
    template <std::size_t Count>
    std::array<double, Count> read()
    {
        // Starts with zeros, which stay in place of numbers that the text no longer has.
        std::array<double, Count> numbers{};
        for (auto& number : numbers)
            _source >> number;
        return numbers;
    }

    void follow(char letter)
    {
        auto& path = _isFilling ? _fills : _strokes;
        // Each of the two paths has its own current point: after an F, H and V go on from the last
        // filled part and not from the last stroke.
        const auto here = path.currentPosition();
        switch (letter) {
        case 'M': {
            const auto [x, y] = read<2>();
            return path.moveTo(x, y);
        }
        case 'L': {
            const auto [x, y] = read<2>();
            return path.lineTo(x, y);
        }
        case 'H':
            return path.lineTo(read<1>()[0], here.y());
        case 'V':
            return path.lineTo(here.x(), read<1>()[0]);
        case 'C': {
            const auto [x1, y1, x2, y2, x, y] = read<6>();
            return path.cubicTo(x1, y1, x2, y2, x, y);
        }
        case 'Q': {
            const auto [x1, y1, x, y] = read<4>();
            return path.quadTo(x1, y1, x, y);
        }
        case 'Z':
            return path.closeSubpath();
        case 'O': {
            const auto [x, y, r] = read<3>();
            return path.addEllipse(QPointF(x, y), r, r);
        }
        case 'R': {
            const auto [x, y, width, height, r] = read<5>();
            return path.addRoundedRect(x, y, width, height, r, r);
        }
        case 'A': {
            const auto [x, y, r, start, sweep] = read<5>();
            const QRectF circle(x - r, y - r, 2 * r, 2 * r);
            // Moves first, or arcTo() would draw a line to the start of the arc. A start of 90
            // with a sweep of 90 runs from the bottom to the left.
            path.arcMoveTo(circle, -start); // Qt counts the other way round
            return path.arcTo(circle, -start, -sweep);
        }
        case 'F':
            _isFilling = true;
            return;
        case 'S':
            _isFilling = false;
            return;
        default:
            // The numbers after it aren't skipped: their digits are read as letters and warn as
            // well.
            qWarning("A pictogram has an unknown stroke '%c'", letter);
        }
    }

    std::istringstream _source;
    QPainterPath _strokes;
    QPainterPath _fills;
    bool _isFilling = false;
};

const QHash<QString, QPainterPath>& all()
{
    static const auto paths = [] {
        QHash<QString, QPainterPath> paths;
        for (int i = 0; i < drawingCount; ++i)
            paths.insert(QString::fromLatin1(drawings[i].name), Pen(drawings[i].strokes).draw());
        return paths;
    }();
    return paths;
}

} // namespace

// The reference stays good until the program ends, as neither the table nor the empty path changes
// once made.
const QPainterPath& find(const QString& name)
{
    static const QPainterPath none;
    const auto place = all().constFind(name);
    if (place != all().constEnd())
        return *place;
    qWarning("There is no pictogram \"%s\"", qUtf8Printable(name));
    return none;
}

bool exists(const QString& name)
{
    return all().contains(name);
}

QStringList names()
{
    QStringList names;
    for (int i = 0; i < drawingCount; ++i)
        names.append(QString::fromLatin1(drawings[i].name));
    return names;
}

void draw(QPainter& painter, const QString& name, const QRectF& area, QColor color)
{
    // The shorter side decides: an area of 48 by 30 gives 1.25, a sign of 30 by 30 in the middle.
    const auto scale = std::min(area.width(), area.height()) / Grid;
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(area.center());
    painter.scale(scale, scale);
    painter.translate(-Grid / 2, -Grid / 2);
    painter.fillPath(find(name), color);
    painter.restore();
}

} // namespace runtime::pictogram
