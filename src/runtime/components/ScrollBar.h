#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/Scroller.h"

namespace runtime {

// Shows which part of a scroller's content is in sight, and scrolls it: by its thumb, page by page on its
// track, and in small steps by two buttons. Track and buttons go on while they are held. The skin arranges
// all but the thumb, which finds its place on the track; it shows the states "normal", "disabled" and
// "inactive": there is nothing to scroll.
class ScrollBar : public Component {
public:
    SkinPart<Button> track{ *this, "track" };
    SkinPart<Button> thumb{ *this, "thumb" };
    SkinPart<Button> decrementButton{ *this, "decrementButton" };
    SkinPart<Button> incrementButton{ *this, "incrementButton" };

    explicit ScrollBar(std::shared_ptr<Scroller> scroller, Qt::Orientation orientation = Qt::Vertical);
    QStringList styleClasses() const override;

    Qt::Orientation orientation() const { return _orientation; }
    Scroller& scroller() const { return *_scroller; }

protected:
    void partAdded(const PartSlot& part) override;
    QString skinState() const override;

private:
    double along(QPointF point) const { return _orientation == Qt::Vertical ? point.y() : point.x(); }
    double along(QSizeF size) const { return along(QPointF(size.width(), size.height())); }
    double page() const { return along(_scroller->size()); }
    double most() const { return along(_scroller->mostPosition()); }
    void scrollBy(double distance);

    void placeThumb();
    void pressThumb(PointerEvent& press);
    void pressTrack(PointerEvent& press);
    void hold(std::function<void()> step); // now, and again while the finger stays

    Qt::Orientation _orientation;
    std::shared_ptr<Scroller> _scroller;
    PointerDrag _drag{ *this };
    std::function<void()> _step;
    Timer _again{ [this] {
        if (_drag.isActive())
            _step();
    } };
};

} // namespace runtime
