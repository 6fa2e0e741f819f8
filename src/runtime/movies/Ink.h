#pragma once

#include <QPainter>

#include <vector>

namespace runtime::movies {

// Fills small outlines with one colour, many times as fast as a painter would: a page has thousands of
// letters. Those that lie side by side become one picture.
class Ink {
public:
    static constexpr qreal MostPixels = 64; // on the longer side of an outline

    Ink(QPainter& painter, QColor color);
    ~Ink() { draw(); }

    // Closed lines within a box of the device, which have to last as long as the ink.
    void add(const QList<QPolygonF>& outline, const QTransform& toDevice, const QRectF& box);

private:
    struct Outline {
        const QList<QPolygonF>* lines;
        QTransform toDevice;
    };

    void draw();
    void addEdges(const QPolygonF& line, const QTransform& toPixels);
    void addEdge(float fromX, float fromY, float toX, float toY);

    QPainter& _painter;
    QRgb _shades[256]; // of the colour, by how much of a pixel it covers
    std::vector<Outline> _outlines;
    QRectF _box;
    qreal _area = 0; // of the boxes that the outlines need by themselves

    int _width = 0;
    std::vector<float> _changes; // of the covered part of each pixel, to the one on its left
    std::vector<QRgb> _pixels;
};

} // namespace runtime::movies
