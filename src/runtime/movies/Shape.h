#pragma once

#include "runtime/movies/Figure.h"
#include "runtime/movies/Paint.h"

#include <vector>

namespace runtime::movies {

// Areas and lines, the later ones on top.
class Shape : public Figure {
public:
    struct Area {
        QPainterPath path;
        QPainterPath seams; // edges with areas on top of it
        Paint paint;
    };
    struct Line {
        QPainterPath path;
        QPen pen; // a brushless one
        Paint paint;
        bool growsAcross = true; // with the shape
        bool growsDown = true;
        bool closes = true; // when it ends where it began
    };

    void add(Area area);
    void add(Line line);

    QRectF bounds() const override { return _bounds; }
    QPainterPath outline() const override; // of its areas
    double effort(double scale) const override;
    void draw(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const override;

private:
    struct Part {
        std::variant<Area, Line> what;
        QRectF bounds;
        double edges, height, area; // which tell how long it takes
    };

    void add(Part part);

    std::vector<Part> _parts;
    QRectF _bounds;
};

} // namespace runtime::movies
