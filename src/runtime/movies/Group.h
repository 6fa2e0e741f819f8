/*
 * Combines figures into one: each part keeps its own placement and colour change, while a single
 * mask, blend and filter list belong to the group as a whole. It is filled through add() and the
 * setters and then handed on as const.
 */
#pragma once

#include "runtime/movies/DisplayList.h"
#include "runtime/movies/Figure.h"

#include <vector>

namespace runtime::movies {

// Figures at their places, the later ones on top, and how all of them together meet what lies below.
class Group : public Figure {
public:
    void add(FigurePtr figure, const QTransform& toGroup, const ColorChange& change);

    // The mask is shared and const, so one group can mask several others.
    void setMask(std::shared_ptr<const Group> mask) { _mask = std::move(mask); }
    void setBlend(Blend blend) { _blend = blend; }
    void setFilters(MovieFilters filters) { _filters = std::move(filters); }

    // Looks at the parts alone: a group with only a mask or filters counts as empty, and the
    // search for a first frame passes over it.
    bool isEmpty() const { return _parts.empty(); }
    QRectF bounds() const override;
    QPainterPath outline() const override;
    double effort(double scale) const override;
    void draw(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const override;

private:
    struct Part {
        FigurePtr figure;
        QTransform toGroup;
        ColorChange change;
        QRectF bounds;
    };

    void drawParts(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const;
    bool drawClipped(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const;
    void drawApart(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const;

    std::vector<Part> _parts;
    std::shared_ptr<const Group> _mask;
    Blend _blend = Blend::Normal;
    MovieFilters _filters;
    QRectF _bounds;
};

} // namespace runtime::movies
