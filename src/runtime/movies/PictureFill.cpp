/*
 * Paints areas with a bitmap, as a brush or drawn directly. Both ways ask the bitmap for a level
 * that suits the whole transform, along with the matrix from that level to the picture's full
 * size. draw() goes from the quickest way to the slowest: the whole picture upright, the whole
 * picture transformed, a clipped picture with stretched edges, and a brush where clipping won't
 * do.
 */
#include "PictureFill.h"

#include "Twips.h"

namespace runtime::movies {
namespace {

// The parts overlap, and the whole picture comes last, so that no seam shows.
void drawBeyond(QPainter& painter, const QImage& image, const QRectF& area)
{
    struct Strip {
        qreal from, to; // in the area
        qreal source, size; // in the picture
    };
    auto strips = [](qreal start, qreal end, qreal size) {
        // For a picture 10 wide and an area from -5 to 12, the first pixel is stretched over -5 to
        // 1, the last over 9 to 12, and the whole picture covers 0 to 10.
        return std::array{ Strip{ start, 1, 0, 1 }, Strip{ size - 1, end, size - 1, 1 },
            Strip{ 0, size, 0, size } };
    };
    for (const auto& row : strips(area.top(), area.bottom(), image.height())) {
        for (const auto& column : strips(area.left(), area.right(), image.width())) {
            const QRectF target(QPointF(column.from, row.from), QPointF(column.to, row.to));
            // Where the area doesn't reach beyond the picture, a strip may end before it starts,
            // and is left out.
            if (target.width() > 0 && target.height() > 0)
                painter.drawImage(target, image, QRectF(column.source, row.source, column.size, row.size));
        }
    }
}

} // namespace

QBrush PictureFill::brush(const QTransform& toDevice, const ColorChange& change) const
{
    const auto [image, toSize] = bitmap->level(toShape * toDevice);
    QBrush brush(change.isNone() ? image : change(image));
    brush.setTransform(toSize * toShape * toDevice);
    return brush;
}

void PictureFill::draw(
    Canvas& canvas, const QPainterPath& area, const QTransform& toDevice, const ColorChange& change) const
{
    const auto [level, toSize] = bitmap->level(toShape * toDevice);
    const auto toArea = toSize * toShape;
    // A change of opacity alone is left to the painter, which saves making a changed copy of the
    // image.
    const auto image = change.isOpacityOnly() ? level : change(level);
    auto& painter = canvas.painter();
    painter.save();
    if (change.isOpacityOnly())
        painter.setOpacity(painter.opacity() * change.opacity());
    const auto total = toArea * toDevice;
    // Neither turned, sheared nor mirrored, so a plain rectangle on the device is enough.
    const bool isUpright = total.type() <= QTransform::TxScale && total.m11() > 0 && total.m22() > 0;
    if (isFilling(area) && isUpright) {
        painter.drawImage(toDevice.mapRect(area.boundingRect()), image);
    } else if (isFilling(area)) {
        painter.setTransform(total, true);
        painter.drawImage(0, 0, image);
    } else if (!toArea.isInvertible() || !canvas.clip(area, toDevice)) {
        // The painter already has the opacity, so the brush must not apply it a second time.
        canvas.fill(area, toDevice, brush(toDevice, change.isOpacityOnly() ? ColorChange() : change));
    } else {
        painter.setTransform(total, true);
        // The area is brought back into the pixels of the level, where the strips are measured.
        drawBeyond(painter, image, toArea.inverted().map(area).boundingRect());
    }
    painter.restore();
}

// Mostly pictures fill exactly their own rectangle, and painters are fast at that.
bool PictureFill::isFilling(const QPainterPath& area) const
{
    // A closed rectangle is one move and four lines.
    if (area.elementCount() != 5)
        return false;
    const auto own = toShape.map(QPolygonF(QRectF(QPointF(), bitmap->size())));
    for (int i = 0; i < 4; ++i) {
        const QPointF corner = area.elementAt(i);
        // Each corner needs one of the picture's corners within half a pixel; which one it meets
        // doesn't matter, so the path may start anywhere and run either way.
        if (std::none_of(own.begin(), own.end(),
                [&](QPointF point) { return (point - corner).manhattanLength() < TwipsPerPixel / 2; }))
            return false;
    }
    return true;
}

} // namespace runtime::movies
