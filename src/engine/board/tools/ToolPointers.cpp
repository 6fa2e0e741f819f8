/*
 * Draws the mouse pointers of the tools from pictograms. A sign is shifted until its working point
 * lies on the hot spot, outlined, filled and made into a cursor; the functions at the end choose
 * only the sign, the two points and whether it is flipped.
 */
#include "engine/board/tools/ToolPointers.h"

#include "runtime/looks/Pictogram.h"
#include "runtime/looks/Theme.h"

#include <QPainter>
#include <QPixmap>

using namespace runtime;

namespace engine {
namespace {

constexpr double Sharpness = 2; // pixels in one unit, for dense screens
constexpr QPointF Middle{ pictogram::Grid / 2, pictogram::Grid / 2 };

// The point of the sign that works lies at the hot spot.
QCursor pointer(
    const QString& sign, QPointF working = Middle, QPoint hotSpot = { 13, 13 }, bool isFlipped = false)
{
    // From the hot spot a sign reaches at most one Grid further. The 2 is for the outline, which
    // sticks out by half its width, 1.5.
    const auto side = int(std::ceil(std::max(hotSpot.x(), hotSpot.y()) + pictogram::Grid + 2));
    QPixmap picture(QSize(side, side) * Sharpness);
    picture.setDevicePixelRatio(Sharpness);
    picture.fill(Qt::transparent);

    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(hotSpot);
    if (isFlipped)
        painter.scale(1, -1);
    // The painter applies these steps last to first: the working point goes to the origin, is
    // mirrored there without moving, and then lands on the hot spot.
    painter.translate(-working);
    const auto& path = pictogram::find(sign);
    painter.strokePath(
        path, QPen(theme::Paper, 3, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin)); // seen on dark pages
    painter.fillPath(path, theme::Graphite);
    painter.end();
    return QCursor(picture, hotSpot.x(), hotSpot.y());
}

} // namespace

QCursor toolPointers::pencilCursor()
{
    return pointer("pen", { 3.5, 20.5 }, { 13, 13 }, true);
}

QCursor toolPointers::highlighterCursor()
{
    return pointer("marker", { 3.5, 20.5 }, { 13, 13 }, true);
}

QCursor toolPointers::shapeCursor()
{
    return pointer("plus");
}

QCursor toolPointers::textCursor()
{
    return pointer("text");
}

QCursor toolPointers::eraseCursor()
{
    return pointer("eraser", { 6, 18 }, { 10, 5 }, true);
}

} // namespace engine
