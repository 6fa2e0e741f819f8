#pragma once

#include "runtime/components/Plate.h"

#include <QImage>

namespace runtime {

class Popup;

// Popups come and go softly. All that counts happens at once; only what is seen takes its time.
void fadeIn(View& view);

// Lies beneath a modal popup, over all the rest.
class Shade : public Plate {
public:
    explicit Shade(const Popup& popup);
    bool isOf(const Popup& popup) const { return _popup == &popup; }
    void fadeIn();
    void fadeAway(); // and leave

private:
    const Popup* _popup;
};

// What is still seen of a view that has gone.
class AfterImage : public View {
public:
    AfterImage(View& view, double pixelRatio);
    void fadeAway();

protected:
    void draw(QPainter& painter) override;
    QRectF drawnArea() const override;

private:
    QImage _picture;
};

} // namespace runtime
