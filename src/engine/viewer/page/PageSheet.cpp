/*
 * Works out the scale and the corner at which the pages lie, from the window, the zoom and the
 * point of the content that belongs in the middle. setPages comes first, then layIn lays them.
 * Between take and letGo the fingers set scale and corner directly, and layIn leaves them alone.
 * letGo turns what they reached into a zoom and a centre again, and the next layIn glides to the
 * lie that these give.
 */
#include "engine/viewer/page/PageSheet.h"

#include "runtime/events/FrameClock.h"

#include <algorithm>
#include <cmath>

using namespace runtime;

namespace engine {
namespace {

constexpr std::chrono::milliseconds GlideTime{ 160 };
constexpr double LeastScale = 0.1; // in fingers, of the fitted page

// Where a side of the page begins: it covers the window, or lies in its middle when it is too short for that.
double covering(double start, double length, double window)
{
    if (length <= window)
        return (window - length) / 2;
    // A page of 800 in a window of 600 may begin between -200 and 0. The return above keeps the
    // lower bound under the upper one, which clamp needs.
    return std::clamp(start, window - length, 0.0);
}

} // namespace

PageSheet::PageSheet()
{
    setClipped(true);
}

void PageSheet::setPages(QSizeF pages, const QRectF& shown)
{
    _shown = shown;
    _center.reset();
    _glide.reset();
    _isTaken = _wasLetGo = false;
    resizeTo(shown.size());
    _content->resizeTo(pages);
    _content->moveTo(-shown.topLeft());
}

bool PageSheet::setZoom(double zoom)
{
    zoom = std::clamp(zoom, MinZoom, MaxZoom);
    if (zoom == MinZoom)
        _center.reset();
    return std::exchange(_zoom, zoom) != zoom;
}

void PageSheet::showArea(const QRectF& area)
{
    // An area without a width or a height leaves the word to the other side.
    setZoom(std::min(_shown.width() / area.width(), _shown.height() / area.height()));
    if (_zoom > MinZoom)
        _center = area.center();
}

// ---- In fingers

void PageSheet::take()
{
    _isTaken = true;
    _glide.reset();
}

void PageSheet::moveBy(QPointF distance)
{
    moveTo(x() + distance.x(), y() + distance.y());
}

void PageSheet::enlarge(QPointF center, double factor)
{
    // The factor counts from the present scale, the bounds from the fitted one. At twice the
    // fitted scale, fitted is 0.5 and the factor stays between 0.05 and 2.5.
    const auto fitted = fitScale() / scaleX();
    factor = std::clamp(factor, LeastScale * fitted, MaxZoom * fitted);
    lay({ scaleX() * factor, center - (center - QPointF(x(), y())) * factor });
}

void PageSheet::letGo()
{
    _isTaken = false;
    _wasLetGo = true;
    // A mere move leaves the scale as it was; the tolerance keeps rounding from turning it into
    // another zoom.
    if (const auto zoom = scaleX() / fitScale(); std::abs(zoom - _zoom) > 1e-6)
        setZoom(zoom);
    if (_zoom > MinZoom) {
        const auto middle = QPointF(_window.width(), _window.height()) / 2;
        _center = _shown.topLeft() + (middle - QPointF(x(), y())) / scaleX();
    }
}

// ---- In the window

double PageSheet::fitScale() const
{
    return std::min(_window.width() / _shown.width(), _window.height() / _shown.height());
}

PageSheet::Lie PageSheet::lieFor(double zoom) const
{
    const auto scale = fitScale() * zoom;
    const auto center = _center.value_or(_shown.center()) - _shown.topLeft();
    auto corner = QPointF(_window.width(), _window.height()) / 2 - center * scale;
    if (zoom > MinZoom) {
        corner = { covering(corner.x(), _shown.width() * scale, _window.width()),
            covering(corner.y(), _shown.height() * scale, _window.height()) };
    }
    return { scale, corner };
}

void PageSheet::layIn(QSizeF window)
{
    const bool isSameWindow = std::exchange(_window, window) == window;
    if (_isTaken || _shown.isEmpty() || window.isEmpty())
        return;
    if (!isSameWindow)
        _glide.reset();
    // The flag is used up even when the window has changed; then the page is laid at once, without
    // a glide.
    if (std::exchange(_wasLetGo, false) && isSameWindow && !isAt(lieFor(_zoom)))
        glide();
    if (!_glide)
        lay(lieFor(_zoom));
}

void PageSheet::lay(const Lie& lie)
{
    setScale(lie.scale);
    moveTo(lie.corner);
}

bool PageSheet::isAt(const Lie& lie) const
{
    const auto corner = lie.corner - QPointF(x(), y());
    const auto grown = std::abs(lie.scale - scaleX()) * std::max(_shown.width(), _shown.height());
    return corner.manhattanLength() < 1 && grown < 1;
}

// What fingers have dragged or pinched beyond its bounds doesn't jump back.
void PageSheet::glide()
{
    _glide = std::make_shared<Owner>();
    FrameClock::instance().animate(*_glide, [this, start = Lie{ scaleX(), { x(), y() } }](auto time) {
        const auto goal = lieFor(_zoom); // buttons may have changed it meanwhile
        // After 80 of the 160 ms this is 0.5 cubed, 0.125: seven eighths of the way are done, and
        // the rest slows down.
        const auto left = std::pow(1 - std::min(1.0, double(time.count()) / double(GlideTime.count())), 3);
        lay({ goal.scale + (start.scale - goal.scale) * left,
            goal.corner + (start.corner - goal.corner) * left });
        if (left > 0)
            return true;
        _glide.reset();
        return false;
    });
}

} // namespace engine
