#include "runtime/pictures/PictureView.h"

#include "runtime/events/Background.h"
#include "runtime/pictures/Animation.h"
#include "runtime/pictures/RecentDrawings.h"
#include "runtime/views/Stage.h"

#include <QPainter>
#include <QPainterPath>
#include <QWidget>

#include <cmath>

namespace runtime {
namespace {

constexpr std::chrono::milliseconds Rest{ 100 }; // fingers that stay still for so long have arrived

double pixelsOf(const QRectF& area)
{
    return area.width() * area.height();
}

} // namespace

PictureView::PictureView(const Value& source)
{
    setSource(source);
}

void PictureView::setSource(const Value& source)
{
    _source = source;
    _loader.cancel();
    if (!source.isTruthy())
        return setPicture(nullptr);
    setPicture(_loader.load(source, [this](const auto& picture, const auto& error) {
        if (picture != _picture)
            setPicture(picture);
        picture ? dispatch(picture::Complete) : dispatch(picture::Error, error);
    }));
}

void PictureView::setPicture(const Picture::Ptr& picture)
{
    _picture = picture;
    _animation = picture ? picture->play() : nullptr;
    _frameTime = {};
    _nextFrame.stop();
    _rest.stop();
    _worker.reset();
    _whole = _part = {};
    _sight = {};
    _isSharp = false;
    invalidateSize();
    invalidateLayout();
    redraw();
}

void PictureView::setAlign(Qt::Alignment align)
{
    _align = align;
    invalidateLayout();
    redraw();
}

// ---- Where it lies

QSizeF PictureView::measure()
{
    return _picture ? _picture->size() : QSizeF(0, 0);
}

void PictureView::layOut(QSizeF)
{
    // Whoever holds this view may still move it in the same update, so a worker begins with the next one.
    _whole.isEmpty() ? sharpen(false) : look();
}

QRectF PictureView::pictureArea() const
{
    return _picture ? areaOf(_picture->size()) : QRectF();
}

QRectF PictureView::areaOf(QSizeF shape) const
{
    shape.scale(size(), Qt::KeepAspectRatio);
    const auto spare = size() - shape;
    const auto share = [this](Qt::Alignment start, Qt::Alignment end) {
        return _align & start ? 0.0 : _align & end ? 1.0 : 0.5;
    };
    return { { spare.width() * share(Qt::AlignLeft, Qt::AlignRight),
                 spare.height() * share(Qt::AlignTop, Qt::AlignBottom) },
        shape };
}

QTransform PictureView::toBox() const
{
    const auto area = pictureArea();
    const auto size = _picture->size();
    return QTransform::fromScale(area.width() / size.width(), area.height() / size.height())
        * QTransform::fromTranslate(area.x(), area.y());
}

QTransform PictureView::toPixels() const
{
    const auto* window = stage()->window();
    const auto ratio = window ? window->devicePixelRatioF() : 1.0;
    return QTransform::fromScale(ratio, ratio);
}

Sight PictureView::sight() const
{
    auto seen = stage()->box() & stageTransform().mapRect(pictureArea());
    for (const auto* above = parent(); above; above = above->parent()) {
        if (above->isClipped())
            seen &= above->stageBox();
    }
    return { toBox() * stageTransform() * toPixels(), toPixels().mapRect(seen) };
}

// ---- Drawing

void PictureView::draw(QPainter& painter)
{
    if (!_picture)
        return;
    look();
    painter.setTransform(toBox(), true);

    if (!_part.plan().isSharp(_sight)) {
        painter.save();
        if (!_part.isEmpty()) {
            // Only beside the part: what shines through would be there twice.
            QPainterPath beside;
            beside.addRect({ {}, _picture->size() });
            beside.addPolygon(_part.outline());
            painter.setClipPath(beside, Qt::IntersectClip);
        }
        _whole.paint(painter);
        painter.restore();
    }
    _part.paint(painter);
}

void PictureView::drawStill(QPainter& painter)
{
    if (!_picture)
        return;
    painter.setTransform(toBox(), true);
    const auto toDevice = painter.deviceTransform();
    const QRectF all({}, _picture->size());
    if (_whole.plan().isSharp({ toDevice, toDevice.mapRect(all) }))
        _whole.paint(painter);
    else
        _picture->draw(painter);
}

// Painting is how a view learns that it was moved: by itself, by a scroller, by fingers that zoom a page.
void PictureView::look()
{
    const auto sight = this->sight();
    if (std::exchange(_sight, sight) == sight || _part.plan().isSharp(sight))
        return;
    if (_whole.plan().isSharp(sight)) {
        _part = {};
        return;
    }
    _isSharp = false;
    _rest.start(_whole.isEmpty() ? FrameClock::Frame : Rest);
}

void PictureView::sharpen(bool mayDraw)
{
    if (_worker || !_picture || !stage())
        return;
    const auto sight = this->sight();
    if (sight.seen.isEmpty()) {
        _sight = {}; // when it comes back, also to where it was, it is looked at again
        return;
    }

    const bool isCurrent = _whole.plan().picture == _picture;
    if (isCurrent && _whole.plan().isSharp(sight)) {
        _part = {};
        return rested();
    }
    if (isCurrent && _part.plan().isSharp(sight))
        return rested();

    const auto whole = sight.toDevice.mapRect(QRectF({}, _picture->size()));
    const auto most = 2 * pixelsOf(toPixels().mapRect(stage()->box()));
    const auto reduction = std::min(1.0, std::sqrt(most / pixelsOf(whole)));
    const bool isPart = isCurrent && reduction < 1;
    const auto reduced = QTransform::fromScale(reduction, reduction);
    const auto plan = isPart ? Drawing::plan(_picture, sight.toDevice, sight.seen)
                             : Drawing::plan(_picture, sight.toDevice * reduced, reduced.mapRect(whole));

    if (const auto known = RecentDrawings::shared().find(plan); !known.isEmpty())
        take(known, _whole);
    else if (mayDraw)
        makeDrawing(plan, isPart ? _part : _whole);
    else
        _rest.start(FrameClock::Frame);
}

void PictureView::makeDrawing(const Drawing::Plan& plan, Drawing& place)
{
    _worker = std::make_shared<Owner>();
    auto work = [plan, life = _worker->life()] {
        return life.expired() ? Drawing() : Drawing(plan);
    };
    inBackground(*_worker, work, [this, &place](const Drawing& drawing) {
        _worker.reset();
        if (&place == &_whole && !_animation)
            RecentDrawings::shared().keep(drawing);
        take(drawing, place);
    });
}

void PictureView::take(const Drawing& drawing, Drawing& place)
{
    place = drawing;
    redraw();
    if (!_rest.isRunning())
        sharpen(); // it may have moved meanwhile
}

void PictureView::rested()
{
    if (_animation)
        _nextFrame.start(_frameTime);
    if (!std::exchange(_isSharp, true))
        dispatch(picture::Drawn);
}

void PictureView::showNextFrame()
{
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
            _picture = frame.picture;
            _frameTime = frame.time;
            sharpen();
        });
}

// ---- On the stage

void PictureView::joinedStage()
{
    _rest.start(FrameClock::Frame); // where it was before, there may be nothing to lay out
}

void PictureView::leftStage()
{
    _rest.stop();
    _nextFrame.stop();
    _worker.reset();
    _part = {};
}

} // namespace runtime
