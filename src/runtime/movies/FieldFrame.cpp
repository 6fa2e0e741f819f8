/*
 * Draws the paper and border of a text field in device pixels, so the border stays one pixel wide
 * at any scale.
 */
#include "FieldFrame.h"

#include "Twips.h"

namespace runtime::movies {
namespace {

// Through the middle of the pixels.
QRectF onPixels(const QRectF& box)
{
    const auto middle = [](QPointF point) {
        // A line one pixel wide around 10.5 covers exactly the pixel from 10 to 11, where one
        // around 10 would blur over two.
        return QPointF(std::floor(point.x()) + 0.5, std::floor(point.y()) + 0.5);
    };
    return { middle(box.topLeft()), middle(box.bottomRight()) };
}

} // namespace

QRectF FieldFrame::bounds() const
{
    return _paper.adjusted(-TwipsPerPixel, -TwipsPerPixel, TwipsPerPixel, TwipsPerPixel);
}

void FieldFrame::draw(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const
{
    // A turned field is no longer a rectangle along the pixels, so its corners are mapped as they
    // are.
    const bool isUpright = toDevice.type() <= QTransform::TxScale;
    QPainterPath edge;
    edge.addPolygon(isUpright && canvas.hasPixels() ? onPixels(toDevice.mapRect(_paper))
                                                    : toDevice.map(QPolygonF(_paper)));
    edge.closeSubpath();
    canvas.fill(edge, {}, change(QColor(Qt::white)));
    canvas.stroke(edge, {}, QPen(change(QColor(Qt::black)), 1, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin));
}

} // namespace runtime::movies
