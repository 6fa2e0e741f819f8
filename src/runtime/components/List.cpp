#include "runtime/components/List.h"

#include "runtime/views/Stage.h"

namespace runtime {

List::List()
    : _scroller(std::make_shared<Scroller>())
    , _panel(std::make_shared<RowPanel>())
{
    _scroller->fillParent();
    _scroller->setContent(_panel);
    _scroller->listen(scroll::Moved, this, &List::onScroll);
    _panel->listen(pointer::Press, this, &List::onPress);
    _panel->scrollBy = [this](QPointF distance) {
        _scroller->scrollBy(distance);
    };
}

void List::partAdded(const PartSlot& part)
{
    if (part == dataGroup)
        dataGroup->add(_scroller);
}

void List::partRemoved(const PartSlot& part)
{
    if (part == dataGroup)
        _scroller->removeFromParent();
}

void List::setRows(Rows rows)
{
    _press.reset();
    _panel->setRows(std::move(rows));
}

void List::setForm(const ListForm& form)
{
    _scroller->setDirections(form.scrolls);
    _panel->setForm(form);
}

void List::onScroll()
{
    _panel->setWindow({ _scroller->position(), _scroller->size() });
}

void List::setSelectedIndex(int index)
{
    _panel->select(index >= 0 && index < count() ? index : -1);
}

void List::reveal(int index)
{
    validateNow();
    _scroller->reveal(_panel->areaOf(index));
}

void List::onPress(PointerEvent& event)
{
    const auto index = _panel->indexAt(event.pointIn(*_panel));
    if (!_isSelectable || index < 0 || index == selectedIndex() || !stage())
        return;
    // Shown at once, but reported only when the press turns out to be none that scrolls.
    const auto before = selectedIndex();
    _panel->select(index);
    _press = std::make_unique<PointerDrag>(
        *stage(), nullptr, [this, before](PointerEvent& end) { endPress(before, end.isTakenOver); });
}

void List::endPress(int before, bool isTakenOver)
{
    _press.reset();
    Event change(list::Change, false, true, Value::object({ { "from", before }, { "to", selectedIndex() } }));
    if (isTakenOver || !dispatch(change))
        _panel->select(before);
}

} // namespace runtime
