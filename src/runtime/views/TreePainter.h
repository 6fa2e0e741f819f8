#pragma once

#include <QRectF>

class QPainter;

namespace runtime {

class View;

// Draws a view and all below it for a picture, on a stage or off. The window is painted by the scene, with
// the same effects.
class TreePainter {
public:
    explicit TreePainter(QPainter& painter)
        : _painter(painter)
    {
    }
    void draw(View& view); // in the view's own units
    static QRectF areaOf(const View& view); // all that is seen of it and below it

private:
    void drawPlain(View& view);

    QPainter& _painter;
};

} // namespace runtime
