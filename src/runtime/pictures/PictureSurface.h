#pragma once

#include "runtime/events/FrameClock.h"
#include "runtime/pictures/Drawing.h"
#include "runtime/views/View.h"

#include <QPainter>

namespace runtime {

namespace picture {
inline const EventType Drawn = "drawn"; // what is seen of the picture is sharp from now on
} // namespace picture

// Shows a picture: in its own size, or fitted whole into the box that it is given. The interface thread never
// draws it, but copies what a worker has drawn. While the view moves or grows, that drawing moves and grows
// along; once it rests, the part that is seen is drawn anew, pixel by pixel.
class PictureSurface : public View {
public:
    explicit PictureSurface(const Picture::Ptr& picture = nullptr);

    // What is shown stays until the new picture has been drawn, so a picture that changes never flickers.
    // Without a new one it goes at once.
    void setPicture(const Picture::Ptr& picture);
    const Picture::Ptr& picture() const { return _picture; }
    void setAlign(Qt::Alignment align); // in a box of another shape; else it lies in the middle
    QRectF pictureArea() const; // where it lies in the box
    bool isDrawn() const { return _isSharp; } // what is seen of it is sharp
    // What can be seen now: the picture, or the one before while this one is being drawn.
    const Picture::Ptr& shownPicture() const { return (_part.isEmpty() ? _whole : _part).plan().picture; }

    // How its colours meet what lies beneath.
    void setCompositionMode(QPainter::CompositionMode mode);

    bool hits(QPointF point) const override { return pictureArea().contains(point); }

protected:
    QRectF areaOf(QSizeF shape) const; // where a picture of that shape would lie
    // Drawings of pictures that come back, such as pages, are kept a while for all views.
    void keepDrawings() { _keepsDrawings = true; }

    QSizeF measure() override;
    void layOut(QSizeF size) override;
    void draw(QPainter& painter) override;
    void drawStill(QPainter& painter) override;
    void joinedStage() override;
    void leftStage() override;

private:
    QTransform toBox(const Picture& picture) const; // from the picture's units
    Sight sight() const;
    QTransform toPixels() const; // from the stage's units

    void blend(QPainter& painter, const std::function<void(QPainter&)>& draw) const; // in its mode
    void drawReady(QPainter& painter) const;

    void look(); // whether it moved
    void rest();
    void sharpen(bool mayDraw = true); // without: from memory alone
    void makeDrawing(const Drawing::Plan& plan, Drawing& place);
    void take(const Drawing& drawing, Drawing& place);
    void sharp();
    void showNextFrame();

    Picture::Ptr _picture;
    Qt::Alignment _align = Qt::AlignCenter;
    QPainter::CompositionMode _mode = QPainter::CompositionMode_SourceOver;
    bool _keepsDrawings = false;

    // Of the picture, or of the one before while the new one is being drawn.
    Drawing _whole; // also what is shown while the part is on its way
    Drawing _part; // when the whole would be far larger than the stage
    std::shared_ptr<Owner> _worker; // one drawing at a time
    Sight _sight; // at the last look
    bool _hasMoved = false; // since the timer began
    Timer _rest{ [this] {
        rest();
    } };
    bool _isSharp = false;

    std::shared_ptr<Animation> _animation;
    std::chrono::milliseconds _frameTime{ 0 };
    Timer _nextFrame{ [this] {
        showNextFrame();
    } };
};

} // namespace runtime
