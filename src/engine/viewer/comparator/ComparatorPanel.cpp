/*
 * A small drop target that collects up to four pictures or crops and draws itself as four numbered
 * places. onEnter accepts a drag only if takes allows it, and onDrop adds the entry and reports
 * its id in an event. Both the items and the waiting flag are shown by draw, so their setters ask
 * for a redraw.
 */
#include "engine/viewer/comparator/ComparatorPanel.h"

#include "books/ResourceType.h"
#include "engine/events/BookNavigationEvent.h"
#include "runtime/looks/Theme.h"

#include <QPainter>

using namespace runtime;

namespace engine {

constexpr int Places = 4;

ComparatorPanel::ComparatorPanel()
{
    setPointerPicture(Qt::PointingHandCursor);
    listen(drag::Enter, this, &ComparatorPanel::onEnter);
    listen(drag::Exit, this, [this] { setAwaits(false); });
    listen(drag::Drop, this, &ComparatorPanel::onDrop);
}

void ComparatorPanel::setItems(const Value& items)
{
    _items = items;
    redraw();
}

// Refuses when four items are there, when the type is neither crop nor image, or when the same
// resource_id is already in. onDrop does not test again, so these limits rest on this check when
// the drag enters.
bool ComparatorPanel::takes(const DragData& dragged) const
{
    const auto type = dragged.value("resource_type_id").toInt();
    const auto id = dragged.value("resource_id");
    const auto& items = _items.items();
    return items.size() < Places && (type == books::resourceType::Crop || type == books::resourceType::Image)
        && std::none_of(
            items.begin(), items.end(), [&](const Value& item) { return item["resource_id"].isSameId(id); });
}

void ComparatorPanel::onEnter(DragEvent& event)
{
    if (!takes(event.data()))
        return;
    event.accept();
    setAwaits(true);
}

void ComparatorPanel::onDrop(DragEvent& event)
{
    // A drag ends in either an exit or a drop, so both switch the waiting colour off.
    setAwaits(false);
    const auto id = event.data().value("resource_id");
    _items.append(Value::object(
        { { "resource_id", id }, { "resource_type_id", event.data().value("resource_type_id") } }));
    dispatch(BookNavigationEvent(
        BookNavigationEvent::ADD_RESOURCE_TO_COMPARATOR, Value::object({ { "resource_id", id } }), true));
}

void ComparatorPanel::setAwaits(bool awaits)
{
    _awaits = awaits;
    redraw();
}

// Taken places are light.
void ComparatorPanel::draw(QPainter& painter)
{
    constexpr double Gap = 4;
    // Two places and three gaps fill the width: at 60 this is (60 - 12) / 2 = 24. The height is
    // not read, so the view has to be about square.
    const auto side = (width() - 3 * Gap) / 2;
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(_awaits ? theme::Pressed : theme::GraphiteHovered);
    painter.drawRoundedRect(box(), theme::Corner, theme::Corner);
    painter.setFont(theme::font(11, QFont::Bold));
    for (int i = 0; i < Places; ++i) {
        const bool isTaken = i < _items.size();
        // i % 2 is the column and i / 2, a whole-number division, the row. With a side of 24, i =
        // 3 lies in column 1 and row 1, at 32, 32.
        const QRectF place(Gap + i % 2 * (side + Gap), Gap + i / 2 * (side + Gap), side, side);
        painter.setPen(Qt::NoPen);
        painter.setBrush(isTaken ? theme::Hairline : theme::rgb(0x5E5E5E));
        painter.drawRoundedRect(place, 2, 2);
        painter.setPen(isTaken ? theme::SecondaryText : theme::OnGraphite);
        painter.drawText(place, Qt::AlignCenter, QString::number(i + 1));
    }
}

} // namespace engine
