#pragma once

#include "runtime/movies/Figure.h"

#include <vector>

namespace runtime::movies {

// An outline from the baseline's start, in the units of its font.
struct Glyph {
    Glyph(const QPainterPath& path, qreal emSize);

    QPainterPath outline;
    QList<QPolygonF> lines; // the same, exact enough for small letters
    QRectF bounds; // of what is drawn of it
    double height; // of all its edges
    bool isCut; // since it leads too far to be a letter
};

using GlyphPtr = std::shared_ptr<const Glyph>;

// Glyphs at their places.
class Text : public Figure {
public:
    struct Run {
        struct Place {
            GlyphPtr glyph;
            QPointF point;
        };

        QColor color;
        qreal scale; // from the units of the font
        std::vector<Place> places;
    };

    explicit Text(const QTransform& toFigure);

    void add(Run run);

    QRectF bounds() const override { return _bounds; }
    double effort(double scale) const override;
    void draw(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const override;

private:
    struct Part {
        Run run;
        QRectF bounds;
    };

    QTransform _toFigure;
    std::vector<Part> _parts;
    QRectF _bounds;
};

} // namespace runtime::movies
