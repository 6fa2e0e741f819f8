#pragma once

#include "runtime/movies/EdgeReader.h"
#include "runtime/movies/Shape.h"

namespace runtime::movies {

// Makes areas out of edges. The format says of each edge what lies to its left and to its right, so the
// edges of an area come in any order and either direction.
class ShapeBuilder {
public:
    struct Styles {
        std::vector<Paint> fills;
        std::vector<Shape::Line> lines; // without their paths
    };

    explicit ShapeBuilder(Qt::FillRule rule);

    void setStyles(Styles styles); // what follows covers what came before
    void add(const EdgeReader::Step& step);

    std::shared_ptr<const Shape> finish();

private:
    struct Edge {
        QPoint control;
        QPoint to;
    };
    struct Run { // edges with the same styles
        QPoint start;
        size_t first, end;
        int fill0, fill1, line;
    };
    struct Piece { // of an outline
        const Run* run;
        bool isReversed;
        QPoint from, to;
    };

    QPoint endOf(const Run& run) const { return _edges[run.end - 1].to; }
    void finishLayer();
    void addAreas();
    void addLines();
    QPainterPath joined(std::vector<Piece>& pieces) const;
    void append(QPainterPath& path, const Run& run) const;
    void appendReversed(QPainterPath& path, const Run& run) const;

    Qt::FillRule _rule;
    Styles _styles;
    std::vector<Edge> _edges;
    std::vector<Run> _runs;
    int _fill0 = 0, _fill1 = 0, _line = 0;
    QPoint _place;
    bool _isNewRun = true;
    std::shared_ptr<Shape> _shape = std::make_shared<Shape>();
};

} // namespace runtime::movies
