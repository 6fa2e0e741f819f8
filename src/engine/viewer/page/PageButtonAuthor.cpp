/*
 * Lets an author carry a mark over the page or resize its area by a handle. onPress() starts one
 * or the other, depending on what was pressed; both end in report(), as does a plain click, which
 * sends the place in stage coordinates instead of opening the resource.
 */
#include "engine/viewer/page/PageButtonAuthor.h"

#include "engine/events/BookNavigationEvent.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine {
namespace {

constexpr double HandleSize = 6;
constexpr double LeastSide = 20; // an area is larger

} // namespace

PageButtonAuthor::PageButtonAuthor(const Frame& frame)
    : PageButton(frame)
{
    listen(pointer::Press, this, &PageButtonAuthor::onPress);
}

void PageButtonAuthor::setIconSource(const Value& source)
{
    _iconSource = source;
    setIcon(source);
}

void PageButtonAuthor::commitProperties()
{
    PageButton::commitProperties();
    // Set after the base class has committed, since that reads the looks from the details and
    // would replace these.
    const Look green{ theme::rgb(0x00FF00), 0.2 };
    setLooks(green, green);
    // The area has its size only after the base's commit. A mark that is just a sign gets no
    // handle and can only be carried.
    if (!_handle && hasArea()) {
        _handle = make<Plate>(Qt::black);
        _handle->resizeTo(HandleSize, HandleSize);
        resizeArea(size());
    }
}

void PageButtonAuthor::onPress(PointerEvent& event)
{
    const auto ended = [this](PointerEvent&) {
        report();
    };
    if (!_handle || event.target() != _handle.get())
        return _drag.carry(event, {}, ended);
    _drag.begin(
        [this](PointerEvent& move) {
            const auto reached = move.pointIn(*this);
            // The handle's middle follows the pointer: at (50, 40) the area becomes 53 by 43 and
            // the handle lies at (47, 37). If either coordinate is 20 or less, the whole move is
            // passed over.
            if (reached.x() > LeastSide && reached.y() > LeastSide)
                resizeArea({ reached.x() + HandleSize / 2, reached.y() + HandleSize / 2 });
        },
        ended);
}

void PageButtonAuthor::resizeArea(QSizeF size)
{
    resizeTo(size);
    _handle->moveTo(size.width() - HandleSize, size.height() - HandleSize);
}

void PageButtonAuthor::report()
{
    const auto corner = toStage(hasArea() ? QPointF() : iconCorner());
    auto info = Value::object({ { "x", corner.x() }, { "y", corner.y() } });
    if (hasArea()) {
        // "width" and "height" carry the far corner's place on the stage, not lengths: an unscaled
        // area 100 wide that begins at 200 sends a width of 300.
        const auto far = toStage(box().bottomRight());
        info.set("width", far.x());
        info.set("height", far.y());
    }
    dispatch(BookNavigationEvent(BookNavigationEvent::AUTHOR_BUTTON_DATA_CHANGED, info, true));
}

} // namespace engine
