#pragma once

#include "runtime/components/Plate.h"
#include "runtime/components/PointerDrag.h"
#include "runtime/events/FrameClock.h"
#include "runtime/views/InputEvents.h"

namespace runtime {

namespace scroll {
inline const EventType Moved = "scrollMoved"; // the content stands elsewhere or the room changed
}

// A window onto a content that may be larger. A finger pans it, with momentum, and takes the press over
// from what it began on, unless that stops the press on its way up; the wheel scrolls as well. A thin bar
// shows the place while it moves, and for a while when there is more than fits.
class Scroller : public View {
public:
    explicit Scroller(Qt::Orientations directions = Qt::Vertical);

    void setDirections(Qt::Orientations directions);

    void setShowsThinBars(bool shows) { _showsThinBars = shows; }

    // Across the scrolling it is as large as the window, else as it wishes.
    View& content() { return *_content; }
    void setContent(std::shared_ptr<View> content);

    QPointF position() const { return _position; }
    void scrollTo(QPointF position); // kept inside
    void scrollBy(QPointF distance) { scrollTo(_position + distance); }
    void reveal(const QRectF& area); // of the content, by the shortest way
    QPointF mostPosition() const;
    bool isMoving() const { return _isGliding || (_drag.isActive() && _drag.hasTakenOver()); }

    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    QSizeF measure() override;
    void layOut(QSizeF size) override;
    void leftStage() override;

private:
    void onAnyPress(PointerEvent& event);
    void onPress(PointerEvent& event);
    void onWheel(PointerEvent& event);
    void follow(const PointerEvent& event);
    bool isPan(QPointF stagePoint) const;
    void letGo(const PointerEvent& event);
    void glide(QPointF speed);
    QPointF along(QPointF distance) const; // only what this scroller moves
    void moveContent();
    void placeBars();
    void showBars(FrameClock::Milliseconds time);

    Qt::Orientations _directions;
    std::shared_ptr<View> _content;
    std::shared_ptr<Plate> _bars[2]; // across, down
    Timer _hideBars{ [this] {
        _bars[0]->setVisible(false), _bars[1]->setVisible(false);
    } };

    bool _showsThinBars = true;
    bool _hasMore = false; // than fits

    QPointF _position;
    PointerDrag _drag{ *this };
    bool _isGliding = false;
    int _glide = 0; // tells the glide under way from those before it

    struct Sample {
        FrameClock::Milliseconds time;
        QPointF point;
    };
    std::vector<Sample> _trace; // of the finger, for its speed
};

} // namespace runtime
