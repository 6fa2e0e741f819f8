#pragma once

#include <QPainter>

#include <vector>

namespace runtime::movies {

// Fills outlines whose time painters waste: thousands of small ones, such as letters, and intricate ones,
// such as a page of text in one piece. Small ones that lie side by side become one picture.
class Ink {
public:
    using Lines = QList<QPolygonF>; // closed ones

    // Curves as lines that stray from them by so much.
    static Lines linesOf(const QPainterPath& path, qreal tolerance);

    // The outlines are brought into the pixels of the painter, and seen within a part of them.
    Ink(QPainter& painter, const QRectF& seen, const QBrush& brush, Qt::FillRule rule = Qt::WindingFill);
    ~Ink() { draw(); }

    // The lines have to last as long as the ink.
    void add(const Lines& lines, const QTransform& toPixels, const QRectF& box);

private:
    struct Outline {
        const Lines* lines;
        QTransform toPixels;
    };

    void draw();
    void addEdges(const QPolygonF& line, const QTransform& toImage);
    void addEdge(float fromX, float fromY, float toX, float toY);
    QImage picture(const QRect& box) const;
    void cover(std::vector<uchar>& covered, const float* changes) const;

    QPainter& _painter;
    QRectF _seen;
    QBrush _brush;
    Qt::FillRule _rule;
    std::vector<Outline> _outlines;
    QRectF _box;
    qreal _area = 0; // of the boxes that the outlines need by themselves

    int _width = 0, _height = 0;
    std::vector<float> _changes; // of the covered part of each pixel, to the one on its left
};

} // namespace runtime::movies
