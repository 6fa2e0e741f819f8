/*
 * Paints ink that the board's picture doesn't hold yet. One view shows a whole element and asks
 * the board's area, by its number, whether the picture has it already, so that it isn't painted
 * twice. The other gathers a stroke, segment by segment, in an image with the pixels of the
 * screen, and paints that image with the stroke's opacity and mode.
 */
#include "engine/board/InkInHand.h"

#include "runtime/views/Blending.h"
#include "runtime/views/ReusedImage.h"
#include "runtime/views/Stage.h"

#include <QWidget>

using namespace runtime;

namespace engine {

void InkInHand::setInk(const Ink::Ptr& ink)
{
    // Comes before the new ink is stored, because drawnArea() reads _ink and must still tell the
    // old extent here.
    drawnAreaChanges();
    _ink = ink;
    redraw();
}

void InkInHand::draw(QPainter& painter)
{
    if (!_area.shows(_number))
        paint(painter);
}

void InkInHand::drawStill(QPainter& painter)
{
    if (!_area.willShow(_number))
        paint(painter);
}

void InkInHand::paint(QPainter& painter) const
{
    if (!_ink)
        return;
    if (_ink->mode() == QPainter::CompositionMode_SourceOver)
        _ink->paint(painter);
    else
        paintAsOne(
            painter, _ink->area(), { .mode = _ink->mode() }, [this](QPainter& inner) { _ink->paint(inner); });
}

// ---- A stroke

RunningStroke::RunningStroke(const Ink& ink, QPointF start)
    : _pen(ink.pen())
    , _alpha(_pen.color().alphaF())
    , _mode(ink.mode())
    , _last(start)
{
    // The segments are drawn opaque; _alpha, taken from the pen beforehand, is applied once to the
    // whole picture in draw().
    auto color = _pen.color();
    color.setAlpha(255);
    _pen.setColor(color);
}

void RunningStroke::makePicture()
{
    const auto* window = stage()->window();
    const auto ratio = window ? window->devicePixelRatioF() : 1.0;
    // From the view's units to the stage's, then to device pixels: a zoom of 2 at a ratio of 1.5
    // gives 3 pixels per unit.
    const auto toPixels = stageTransform() * QTransform::fromScale(ratio, ratio);
    // Cut to the stage, so that a zoomed page doesn't ask for an image larger than the window
    // shows.
    const auto seen = toPixels.mapRect(box()) & QRectF({}, stage()->size() * ratio);
    const auto pixels = seen.toAlignedRect();
    _picture = reusedImage(pixels.size());
    _picture.fill(Qt::transparent);
    _toPicture = toPixels * QTransform::fromTranslate(-pixels.x(), -pixels.y());
}

void RunningStroke::leadTo(QPointF point)
{
    // Waits for the first segment, because the picture's size depends on the stage.
    if (_picture.isNull())
        makePicture();
    QPainter painter(&_picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setTransform(_toPicture);
    painter.setPen(_pen);
    painter.drawLine(_last, point);
    // Half the pen plus 2 for soft edges: a pen 6 wide reaches 5.
    const auto reach = _pen.widthF() / 2 + 2;
    // A line to the left or upwards gives a negative size, which has to be normalized before it's
    // widened.
    redraw(QRectF(_last, point).normalized().adjusted(-reach, -reach, reach, reach));
    _last = point;
}

void RunningStroke::draw(QPainter& painter)
{
    if (_picture.isNull())
        return;
    paintAsOne(painter, box(), { .alpha = _alpha, .mode = _mode }, [this](QPainter& inner) {
        // Undoes _toPicture on top of the painter's own transform, so the pixels land where the
        // segments were drawn.
        inner.setTransform(_toPicture.inverted(), true);
        inner.drawImage(0, 0, _picture);
    });
}

} // namespace engine
