#pragma once

#include "engine/board/AnnotationsVO.h"
#include "runtime/views/View.h"

namespace engine {

// Where a view lies, in the units of its parent.
inline QRectF boxOf(const runtime::View& view)
{
    return { QPointF(view.x(), view.y()), view.size() };
}

// Where a view lies in the document. Its place is exactly the one that was read, on boards of any size, until
// somebody moves the view.
class Placed {
public:
    void put(runtime::View& view, const QRectF& place, const BoardScale& scale)
    {
        const auto box = scale.toPixels(place);
        view.moveTo(box.topLeft());
        view.resizeTo(box.size());
        keep(view, place);
    }
    void keep(const runtime::View& view, const QRectF& place) // it lies there already
    {
        _place = place;
        _pixels = boxOf(view);
    }
    QRectF in(const runtime::View& view, const BoardScale& scale) const
    {
        const auto pixels = boxOf(view);
        return pixels == _pixels ? _place : scale.toDocument(pixels);
    }

private:
    QRectF _place;
    QRectF _pixels;
};

// The page that a view lies on, as far as it is shown, in the view's own units. Zooming it changes nothing.
QRectF pageAround(const runtime::View& view);

// How far an area has to move to lie within the bounds; one that is larger begins where they begin.
QPointF wayInside(const QRectF& area, const QRectF& bounds);

} // namespace engine
