/*
 * Writes paths as a stream of bit-packed records: moves to a place, and straight or curved edges
 * that count from the point before. add() takes a path element by element, and cubicTo() breaks
 * cubic curves into quadratic ones for curveTo(). _place holds the last point as it was written,
 * already rounded, so rounding errors don't pile up. The constructor writes the widths of the
 * style numbers first, and end() must come after the last path.
 */
#include "OutlineWriter.h"

#include <cmath>

namespace runtime::movies {
namespace {
constexpr qreal Tolerance = 0.5;
constexpr int LongestStep = (1 << 16) - 1; // an edge counts its way in 17 bits

qreal length(QPointF vector)
{
    return std::hypot(vector.x(), vector.y());
}

bool isTooLong(QPoint step)
{
    return std::max(std::abs(step.x()), std::abs(step.y())) > LongestStep;
}

// An edge stores its width less 2 in four bits, so the width can't be below 2. The widest, 17, is
// stored as 15 and just fits.
int edgeWidth(std::initializer_list<qint32> values)
{
    return std::max(2, BitWriter::signedWidth(values));
}
} // namespace

OutlineWriter::OutlineWriter(BitWriter& writer, int fill, int line)
    : _writer(writer)
    , _fill(fill)
    , _line(line)
{
    _writer.align();
    _writer.bits(quint32(BitWriter::width(quint32(fill))), 4);
    _writer.bits(quint32(BitWriter::width(quint32(line))), 4);
}

void OutlineWriter::add(const QPainterPath& path)
{
    for (int i = 0; i < path.elementCount(); ++i) {
        QPointF point = path.elementAt(i);
        switch (path.elementAt(i).type) {
        case QPainterPath::MoveToElement:
            moveTo(point.toPoint());
            break;
        case QPainterPath::LineToElement:
            lineTo(point.toPoint());
            break;
        case QPainterPath::CurveToElement:
            // A cubic curve takes three elements: this one and the two data elements after it,
            // which are skipped here.
            cubicTo(point, path.elementAt(i + 1), path.elementAt(i + 2));
            i += 2;
            break;
        case QPainterPath::CurveToDataElement:
            break;
        }
    }
}

void OutlineWriter::end()
{
    // No edge, and none of the five flags of moveTo(): that ends the outline.
    _writer.bits(0, 6);
    _writer.align();
}

// Moves count from the origin, unlike edges. Styles are chosen with the first move only and stay
// in force for the later ones.
void OutlineWriter::moveTo(QPoint point)
{
    _writer.flag(false); // no edge
    _writer.flag(false); // no new styles
    // The flags name the line before the fill, while the values further down come fill first.
    _writer.flag(!_hasStyle && _line);
    _writer.flag(!_hasStyle && _fill);
    _writer.flag(false);
    _writer.flag(true);

    int count = BitWriter::signedWidth({ point.x(), point.y() });
    _writer.bits(quint32(count), 5);
    _writer.bits(quint32(point.x()), count);
    _writer.bits(quint32(point.y()), count);
    if (!_hasStyle) {
        _writer.bits(quint32(_fill), BitWriter::width(quint32(_fill)));
        _writer.bits(quint32(_line), BitWriter::width(quint32(_line)));
    }
    _hasStyle = true;
    _place = point;
}

void OutlineWriter::lineTo(QPoint point)
{
    QPoint step = point - _place;
    if (step.isNull())
        return;
    // Halves the step until its parts fit: 100,000 units across become two edges of 50,000.
    if (isTooLong(step)) {
        lineTo(_place + step / 2);
        lineTo(point);
        return;
    }

    int count = edgeWidth({ step.x(), step.y() });
    _writer.flag(true);
    _writer.flag(true); // straight
    _writer.bits(quint32(count - 2), 4);
    _writer.flag(true); // both ways
    _writer.bits(quint32(step.x()), count);
    _writer.bits(quint32(step.y()), count);
    _place = point;
}

void OutlineWriter::curveTo(QPoint control, QPoint point)
{
    // The control point counts from the start, and the end counts from the control point. If
    // either step is nothing, the curve is a straight line.
    QPoint first = control - _place, second = point - control;
    if (first.isNull() || second.isNull()) {
        lineTo(point);
        return;
    }

    int count = edgeWidth({ first.x(), first.y(), second.x(), second.y() });
    _writer.flag(true);
    _writer.flag(false); // curved
    _writer.bits(quint32(count - 2), 4);
    for (int value : { first.x(), first.y(), second.x(), second.y() })
        _writer.bits(quint32(value), count);
    _place = point;
}

void OutlineWriter::cubicTo(QPointF first, QPointF second, QPointF point)
{
    // One quadratic curve strays from a cubic one by this much, n pieces by its n³th part.
    QPointF start = _place;
    qreal stray = std::sqrt(3.0) / 36 * length(point - 3 * second + 3 * first - start);
    qreal reach = std::max({ length(first - start), length(second - first), length(point - second) });
    // Enough pieces to bring the stray down to the tolerance: a stray of 4 is 8 times too much,
    // and the cube root of 8 makes two pieces. The last term adds pieces to very long curves,
    // because curveTo(), unlike lineTo(), splits nothing itself.
    int pieces = int(std::ceil(std::max({ 1.0, std::cbrt(stray / Tolerance), 3 * reach / LongestStep })));

    auto at = [&](qreal t) {
        qreal u = 1 - t;
        return u * u * u * start + 3 * u * u * t * first + 3 * u * t * t * second + t * t * t * point;
    };
    auto slope = [&](qreal t) {
        qreal u = 1 - t;
        return 3 * (u * u * (first - start) + 2 * u * t * (second - first) + t * t * (point - second));
    };
    for (int i = 0; i < pieces; ++i) {
        qreal from = qreal(i) / pieces, to = qreal(i + 1) / pieces;
        // The mean of where the two ends' tangents put the control point.
        QPointF control = (at(from) + at(to)) / 2 + (slope(from) - slope(to)) * (to - from) / 4;
        // Each piece ends on the cubic curve itself, and the last one, at t = 1, at its end point.
        curveTo(control.toPoint(), at(to).toPoint());
    }
}

} // namespace runtime::movies
