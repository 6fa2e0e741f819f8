/*
 * Shows a picture from drawings that workers make, and decides when a new one is needed. Each
 * painting calls look(), which starts the _rest timer when the sight has changed; after a rest,
 * sharpen() picks the next drawing, makeDrawing() has it drawn and take() puts it in place and
 * asks sharpen() again, until what is seen is sharp. _worker is the one slot for work in the
 * background, for drawings and for the frames of an animation, and resetting it gives that work
 * up. An animation moves on only from sharp().
 */
#include "runtime/pictures/PictureSurface.h"

#include "runtime/events/Background.h"
#include "runtime/pictures/Animation.h"
#include "runtime/pictures/RecentDrawings.h"
#include "runtime/views/Blending.h"
#include "runtime/views/Stage.h"

#include <QPainterPath>
#include <QWidget>

#include <cmath>

namespace runtime {
namespace {

// Fingers that stay still for so long have arrived. Looked at twice, so that a slow frame between two moves
// isn't taken for a rest.
constexpr std::chrono::milliseconds Rest{ 50 };

double pixelsOf(const QRectF& area)
{
    return area.width() * area.height();
}

bool isSharp(const Drawing& drawing, const Picture::Ptr& picture, const Sight& sight)
{
    return drawing.plan().picture == picture && drawing.plan().isSharp(sight);
}

} // namespace

PictureSurface::PictureSurface(const Picture::Ptr& picture)
{
    setPicture(picture);
}

void PictureSurface::setPicture(const Picture::Ptr& picture)
{
    if (picture == _picture)
        return;
    // A worker of the old animation could still deliver a frame and put it over the new picture. A
    // plain drawing may finish: take() then goes on to the new picture.
    if (!picture || _animation)
        _worker.reset();
    if (!picture) {
        _rest.stop();
        _whole = _part = {};
    }
    _picture = picture;
    _animation = picture ? picture->play() : nullptr;
    // The picture itself is already the first frame. With no time of its own it soon gives way to
    // the animation's first frame, which brings its time along.
    _frameTime = {};
    _nextFrame.stop();
    _isSharp = false;
    invalidateSize();
    invalidateLayout();
    redraw();
}

void PictureSurface::setAlign(Qt::Alignment align)
{
    _align = align;
    invalidateLayout();
    redraw();
}

void PictureSurface::setCompositionMode(QPainter::CompositionMode mode)
{
    _mode = mode;
    redraw();
}

// ---- Where it lies

QSizeF PictureSurface::measure()
{
    return _picture ? _picture->size() : QSizeF(0, 0);
}

void PictureSurface::layOut(QSizeF)
{
    // Whoever holds this view may still move it in the same update, so a worker begins with the next one.
    _whole.plan().picture == _picture ? look() : sharpen(false);
}

QRectF PictureSurface::pictureArea() const
{
    return _picture ? areaOf(_picture->size()) : QRectF();
}

QRectF PictureSurface::areaOf(QSizeF shape) const
{
    // A shape of 200 by 100 in a box of 400 by 400 grows to 400 by 200 and leaves 200 spare below.
    // In the middle it lies at 100, aligned to the bottom at 200.
    shape.scale(size(), Qt::KeepAspectRatio);
    const auto spare = size() - shape;
    const auto share = [this](Qt::Alignment start, Qt::Alignment end) {
        return _align & start ? 0.0 : _align & end ? 1.0 : 0.5;
    };
    return { { spare.width() * share(Qt::AlignLeft, Qt::AlignRight),
                 spare.height() * share(Qt::AlignTop, Qt::AlignBottom) },
        shape };
}

QTransform PictureSurface::toBox(const Picture& picture) const
{
    const auto size = picture.size();
    const auto area = areaOf(size);
    return QTransform::fromScale(area.width() / size.width(), area.height() / size.height())
        * QTransform::fromTranslate(area.x(), area.y());
}

QTransform PictureSurface::toPixels() const
{
    const auto* window = stage()->window();
    const auto ratio = window ? window->devicePixelRatioF() : 1.0;
    return QTransform::fromScale(ratio, ratio);
}

Sight PictureSurface::sight() const
{
    // In the stage's units: the picture's area, cut by the stage and by every view above that
    // clips. Needs a picture and a stage, which look() and sharpen() check first.
    auto seen = stage()->box() & stageTransform().mapRect(pictureArea());
    for (const auto* above = parent(); above; above = above->parent()) {
        if (above->isClipped())
            seen &= above->stageBox();
    }
    return { toBox(*_picture) * stageTransform() * toPixels(), toPixels().mapRect(seen) };
}

// ---- Drawing

void PictureSurface::draw(QPainter& painter)
{
    if (!_picture)
        return;
    look();
    blend(painter, [this](QPainter& painter) { drawReady(painter); });
}

void PictureSurface::drawStill(QPainter& painter)
{
    if (!_picture)
        return;
    blend(painter, [this](QPainter& painter) {
        painter.setTransform(toBox(*_picture), true);
        const auto toDevice = painter.deviceTransform();
        const QRectF all({}, _picture->size());
        // The painter may have another scale than the stage, so the drawing serves only if it is
        // sharp for this painter and holds all of the picture. Otherwise the picture is drawn
        // right here, without a worker.
        if (isSharp(_whole, _picture, { toDevice, toDevice.mapRect(all) }))
            _whole.paint(painter);
        else
            _picture->draw(painter);
    });
}

void PictureSurface::blend(QPainter& painter, const std::function<void(QPainter&)>& draw) const
{
    if (_mode == QPainter::CompositionMode_SourceOver)
        draw(painter);
    else
        paintAsOne(
            painter, pictureArea(), { .mode = _mode }, draw); // it may mix its own colours in other modes
}

void PictureSurface::drawReady(QPainter& painter) const
{
    const auto paint = [&](const Drawing& drawing) {
        painter.save();
        // Placed by the drawing's own picture, which may still be the one before and have another
        // shape.
        painter.setTransform(toBox(*drawing.plan().picture), true);
        drawing.paint(painter);
        painter.restore();
    };
    if (_whole.isEmpty())
        return;
    if (_part.isEmpty())
        return paint(_whole);
    // A part that is sharp for the last sight covers all that is seen, so the whole needn't be
    // painted beneath it.
    if (!_part.plan().isSharp(_sight)) {
        // Only beside the part: what shines through would be there twice.
        QPainterPath beside;
        // A path fills by odd and even, so the outline inside the rectangle becomes a hole.
        beside.addRect(areaOf(_whole.plan().picture->size()));
        beside.addPolygon(toBox(*_part.plan().picture).map(_part.outline()));
        painter.save();
        painter.setClipPath(beside, Qt::IntersectClip);
        paint(_whole);
        painter.restore();
    }
    paint(_part);
}

// Painting is how a view learns that it was moved: by itself, by a scroller, by fingers that zoom a page.
void PictureSurface::look()
{
    if (!_picture || !stage())
        return;
    const auto sight = this->sight();
    // The new sight is stored in any case, so the same one isn't looked at twice.
    if (std::exchange(_sight, sight) == sight || isSharp(_part, _picture, sight))
        return;
    if (isSharp(_whole, _picture, sight)) {
        _part = {};
        return;
    }
    _isSharp = false;
    // With nothing to show yet there is no use in waiting for a rest, and one frame is enough.
    _hasMoved = !_whole.isEmpty();
    // A running timer isn't put off; rest() sees the flag instead. After moves at 0 and 30 ms it
    // runs out at 50, clears the flag and waits once more, and without another move the drawing
    // starts at 100.
    if (!_rest.isRunning())
        _rest.start(_hasMoved ? Rest : FrameClock::Frame);
}

void PictureSurface::rest()
{
    if (std::exchange(_hasMoved, false))
        _rest.start(Rest);
    else
        sharpen();
}

void PictureSurface::sharpen(bool mayDraw)
{
    // Nothing is lost by leaving while a worker is busy, since take() comes back here when it is
    // done.
    if (_worker || !_picture || !stage())
        return;
    const auto sight = this->sight();
    // Out of sight nothing is drawn and sharp() isn't reached, so an animation halts here too.
    if (sight.seen.isEmpty()) {
        _sight = {}; // when it comes back, also to where it was, it is looked at again
        return;
    }
    _sight = sight;

    if (isSharp(_whole, _picture, sight)) {
        _part = {};
        return sharp();
    }
    // At whatever scale: it only has to lie around the sharp part.
    const bool hasWhole = _whole.plan().picture == _picture;
    const bool hasPart = isSharp(_part, _picture, sight);
    if (hasWhole && hasPart)
        return sharp();

    const auto whole = sight.toDevice.mapRect(QRectF({}, _picture->size()));
    // The whole may have twice as many pixels as the stage. For a stage of 1000 by 800 that is
    // 1,600,000; a picture that would take 4000 by 1600 has four times that, so both sides are
    // halved, to 2000 by 800.
    const auto most = 2 * pixelsOf(toPixels().mapRect(stage()->box()));
    const auto reduction = std::min(1.0, std::sqrt(most / pixelsOf(whole)));
    // What is seen comes first, unless nothing of that shape is there to lie around it.
    const bool isCovered = !_whole.isEmpty() && _whole.plan().picture->size() == _picture->size();
    // Once the part is there, hasPart turns this off and the next round draws the reduced whole.
    // With nothing drawn before, it goes the other way: first the whole, then the part.
    const bool isPart = reduction < 1 && isCovered && !hasPart;
    const auto reduced = QTransform::fromScale(reduction, reduction);
    const auto plan = isPart ? Drawing::plan(_picture, sight.toDevice, sight.seen)
                             : Drawing::plan(_picture, sight.toDevice * reduced, reduced.mapRect(whole));

    if (const auto known = RecentDrawings::shared().find(plan); !known.isEmpty())
        take(known, _whole);
    else if (mayDraw)
        makeDrawing(plan, isPart ? _part : _whole);
    else if (!_rest.isRunning())
        _rest.start(FrameClock::Frame);
    // What is seen is sharp already, even if the whole around it is still being drawn.
    if (hasPart)
        sharp();
}

void PictureSurface::makeDrawing(const Drawing::Plan& plan, Drawing& place)
{
    // Its life tells the worker whether the drawing is still wanted.
    _worker = std::make_shared<Owner>();
    auto work = [plan, life = _worker->life()] {
        return life.expired() ? Drawing() : Drawing(plan);
    };
    inBackground(*_worker, work, [this, &place](const Drawing& drawing) {
        // Must come before take(), whose call of sharpen() would otherwise return at once.
        _worker.reset();
        // Parts and frames of animations aren't kept.
        if (&place == &_whole && _keepsDrawings && !_animation)
            RecentDrawings::shared().keep(drawing);
        take(drawing, place);
    });
}

void PictureSurface::take(const Drawing& drawing, Drawing& place)
{
    place = drawing;
    // A part of the picture before would lie on top of the new whole. When a part arrives first,
    // the old whole stays around it.
    if (&place == &_whole && _part.plan().picture != drawing.plan().picture)
        _part = {};
    redraw();
    // While the timer runs, rest() will call sharpen() itself.
    if (!_rest.isRunning())
        sharpen(); // it may have moved meanwhile, or another picture has come
}

void PictureSurface::sharp()
{
    // The time of a frame counts from when it is sharp, so slow drawing delays the next frame
    // instead of skipping it.
    if (_animation)
        _nextFrame.start(_frameTime);
    // Told once, until look() or setPicture() clears the flag. Later frames leave it set, so they
    // aren't announced one by one.
    if (!std::exchange(_isSharp, true))
        dispatch(picture::Drawn);
}

void PictureSurface::showNextFrame()
{
    // The drawing ends in sharp(), which starts this timer again.
    if (_worker)
        return; // goes on when that has been drawn
    _worker = std::make_shared<Owner>();
    inBackground(
        *_worker, [animation = _animation] { return animation->next(); },
        [this](const Animation::Frame& frame) {
            _worker.reset();
            if (!frame.picture) {
                _animation.reset(); // the last one stays
                return;
            }
            // Set directly: a frame has no animation of its own, so setPicture() would end the one
            // that is playing.
            _picture = frame.picture;
            _frameTime = frame.time;
            sharpen();
        });
}

// ---- On the stage

void PictureSurface::joinedStage()
{
    _rest.start(FrameClock::Frame); // where it was before, there may be nothing to lay out
}

void PictureSurface::leftStage()
{
    _rest.stop();
    _nextFrame.stop();
    _worker.reset();
    // The whole stays, so there is something to show at once when the view comes back. The
    // animation keeps its place as well and goes on from sharp().
    _part = {};
}

} // namespace runtime
