/*
 * Joins a scroller and a panel of rows into a list with a selection. Scrolling tells the panel
 * which window to show; presses and taps change the selection in the panel first, then report()
 * sends the change and takes it back if it is refused.
 */
#include "runtime/components/List.h"

namespace runtime {

List::List()
    : _scroller(std::make_shared<Scroller>())
    , _panel(std::make_shared<RowPanel>())
{
    _scroller->fillParent();
    _scroller->setContent(_panel);
    _scroller->listen(scroll::Moved, this, &List::onScroll);
    _panel->listen(pointer::Press, this, &List::onPress);
    _panel->listen(pointer::Click, this, &List::onTap);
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
    // A press still under way remembers indexes of the old rows.
    _press.end();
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

int List::selectedIndex() const
{
    // The index chosen last stands at the end.
    return selection().empty() ? -1 : selection().back();
}

void List::setSelection(std::vector<int> indexes)
{
    // Indexes without a row are dropped, so { -1 } clears the selection.
    std::erase_if(indexes, [this](int index) { return index < 0 || index >= count(); });
    _panel->select(std::move(indexes));
}

void List::reveal(int index)
{
    // Rows may have just been set; their areas have to be laid out first.
    validateNow();
    _scroller->reveal(_panel->areaOf(index));
}

void List::onPress(PointerEvent& event)
{
    const auto index = _panel->indexAt(event.pointIn(*_panel));
    // With One, pressing the selected row does nothing, so it can't be deselected.
    if (!_isSelectable || _choice != list::Choice::One || index < 0 || index == selectedIndex())
        return;
    // Shown at once, but reported only when the press turns out to be none that scrolls.
    const auto before = selection();
    _panel->select({ index });
    _press.begin({}, [this, before](PointerEvent& lift) {
        if (lift.isTakenOver)
            _panel->select(before);
        else
            report(before);
    });
}

void List::onTap(PointerEvent& event)
{
    const auto index = _panel->indexAt(event.pointIn(*_panel));
    if (!_isSelectable || _choice == list::Choice::One || index < 0)
        return;
    const auto before = selection();
    auto chosen = before;
    // From { 2 }, a tap on 5 gives { 5 } with Optional and { 2, 5 } with the remaining choice; a
    // tap on 2 gives an empty selection in both.
    if (std::erase(chosen, index) == 0) {
        if (_choice == list::Choice::Optional)
            chosen.clear();
        chosen.push_back(index);
    }
    _panel->select(std::move(chosen));
    report(before);
}

void List::report(const std::vector<int>& before)
{
    // An empty selection is reported as -1, as selectedIndex() does.
    const auto last = before.empty() ? -1 : before.back();
    Event change(list::Change, false, true, Value::object({ { "from", last }, { "to", selectedIndex() } }));
    if (!dispatch(change))
        _panel->select(before);
}

} // namespace runtime
