#pragma once

#include <QRectF>

class QPainter;

namespace runtime {

class View;

// Draws a view and all below it for a picture, on a stage or off. The window is painted by the scene.
class TreePainter {
public:
    explicit TreePainter(QPainter& painter)
        : _painter(painter)
    {
    }
    void draw(View& view); // in the view's own units

private:
    void drawPlain(View& view);
    void drawAsPicture(View& view); // what fades, multiplies or has filters
    static QRectF areaOf(const View& view); // all that is seen of it and below it

    QPainter& _painter;
};

} // namespace runtime
