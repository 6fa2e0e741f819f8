#pragma once

#include "engine/board/DrawArea.h"

namespace engine {

// An element that the user draws, moves or changes. It lies above all others, until their picture holds it.
class InkInHand : public runtime::View {
public:
    InkInHand(const DrawArea& area, int number)
        : _area(area)
        , _number(number)
    {
    }
    int number() const { return _number; }
    void setInk(const Ink::Ptr& ink);

protected:
    void draw(QPainter& painter) override;
    void drawStill(QPainter& painter) override;
    QRectF drawnArea() const override { return _ink ? _ink->area() : QRectF(); }

private:
    void paint(QPainter& painter) const;

    const DrawArea& _area;
    int _number;
    Ink::Ptr _ink;
};

// A stroke while it is being drawn. Its segments gather in a picture of their own, so that they don't darken
// each other where they meet, and each of them costs no more than its own area.
class RunningStroke : public runtime::View {
public:
    RunningStroke(const Ink& ink, QPointF start);
    void leadTo(QPointF point);

protected:
    void draw(QPainter& painter) override;

private:
    void makePicture();

    QPen _pen;
    double _alpha;
    QPainter::CompositionMode _mode;
    QPointF _last;
    QImage _picture; // in the pixels of the screen
    QTransform _toPicture;
};

} // namespace engine
