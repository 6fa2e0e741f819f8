#pragma once

#include "runtime/components/PointerDrag.h"
#include "runtime/views/View.h"

namespace engine {

// Lies over the whole reader screen while a part of the page is captured: whatever is pressed there, the
// finger draws a rectangle.
class CaptureLayer : public runtime::View {
public:
    static inline const runtime::EventType Drawn = "captureDrawn"; // the finger has left

    void arm(); // for one rectangle
    void clear();
    QRectF rectangle() const; // on the stage; empty after a press without a move

    bool hits(QPointF point) const override { return _isArmed; }

protected:
    void draw(QPainter& painter) override;

private:
    void begin(runtime::PointerEvent& press);

    bool _isArmed = false;
    QPointF _start, _end; // on the stage
    runtime::PointerDrag _finger{ *this };
};

} // namespace engine
