#pragma once

#include "runtime/events/FrameClock.h"
#include "runtime/pictures/Drawing.h"
#include "runtime/pictures/PictureLoader.h"
#include "runtime/views/View.h"

namespace runtime {

namespace picture {
inline const EventType Complete = "complete"; // loaded: its size is known
inline const EventType Error = "error"; // can't be loaded; info is the reason
inline const EventType Drawn = "drawn"; // what is seen of it is sharp from now on
} // namespace picture

// Loads a picture and shows it: in its own size, or fitted whole into the box that it is given. The
// interface thread never draws it, but copies what a worker has drawn. While the view moves or grows, that
// drawing moves and grows along; once it rests, the part that is seen is drawn anew, pixel by pixel.
class PictureView : public View {
public:
    explicit PictureView(const Value& source = {});

    // The bytes of a file, or an address: of the web, of a file, or a plain path. The picture shown before
    // goes at once. Nothing, or an empty text, leaves the view empty and reports nothing.
    void setSource(const Value& source);
    const Value& source() const { return _source; }
    void setAlign(Qt::Alignment align); // in a box of another shape; else it lies in the middle

    const Picture::Ptr& picture() const { return _picture; } // none: still loading, or failed
    QRectF pictureArea() const; // where it lies in the box

    bool hits(QPointF point) const override { return pictureArea().contains(point); }

protected:
    QRectF areaOf(QSizeF shape) const; // where a picture of that shape would lie

    QSizeF measure() override;
    void layOut(QSizeF size) override;
    void draw(QPainter& painter) override;
    void drawStill(QPainter& painter) override;
    void joinedStage() override;
    void leftStage() override;

private:
    void setPicture(const Picture::Ptr& picture);
    QTransform toBox() const; // from the picture's units
    Sight sight() const;
    QTransform toPixels() const; // from the stage's units

    void look(); // whether it moved
    void sharpen(bool mayDraw = true); // without: from memory alone
    void makeDrawing(const Drawing::Plan& plan, Drawing& place);
    void take(const Drawing& drawing, Drawing& place);
    void rested();
    void showNextFrame();

    Value _source;
    PictureLoader _loader;
    Qt::Alignment _align = Qt::AlignCenter;
    Picture::Ptr _picture;

    Drawing _whole; // also what is shown while the part is on its way
    Drawing _part; // when the whole would be far larger than the stage
    std::shared_ptr<Owner> _worker; // one drawing at a time
    Sight _sight; // at the last look
    Timer _rest{ [this] {
        sharpen();
    } };
    bool _isSharp = false;

    std::shared_ptr<Animation> _animation;
    std::chrono::milliseconds _frameTime{ 0 };
    Timer _nextFrame{ [this] {
        showNextFrame();
    } };
};

} // namespace runtime
