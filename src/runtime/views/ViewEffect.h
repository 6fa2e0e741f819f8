#pragma once

#include "runtime/views/Blending.h"

#include <QGraphicsEffect>

namespace runtime {

class View;

// Fades a view as one picture, multiplies it with what lies beneath and gives it its filters.
class ViewEffect : public QGraphicsEffect {
    Q_OBJECT

public:
    explicit ViewEffect(const View& view)
        : _view(view)
    {
    }
    static bool isNeeded(const View& view);
    static Blending blendingOf(const View& view);
    void filtersChanged() { updateBoundingRect(); }

protected:
    QRectF boundingRectFor(const QRectF& area) const override;
    void draw(QPainter* painter) override;

private:
    const View& _view;
};

} // namespace runtime
