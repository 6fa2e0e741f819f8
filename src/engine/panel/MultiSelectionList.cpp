/*
 * Holds the rows beside the list's items and turns taps and drags into events for the panel. The
 * list counts in indices, which chosen() translates through _rows, so both must come from the same
 * rows in the same order. Each way in which the choice changes ends in ChoiceChanged, whether a
 * tap, new rows or chooseNone() caused it.
 */
#include "engine/panel/MultiSelectionList.h"

#include "engine/events/ResourceRow.h"
#include "engine/panel/DragSprite.h"
#include "engine/panel/PageContainerRenderer.h"
#include "engine/panel/ResourcesPanelEvent.h"
#include "runtime/views/Nearest.h"

using namespace runtime;

namespace engine::panel {

MultiSelectionList::MultiSelectionList()
{
    setChoice(list::Choice::Several);
    setForm({ .across = 0,
        .width = 300,
        .height = PageContainerRenderer::Height,
        .gap = theme::Step,
        .padding = { theme::Gap, theme::Step, theme::Gap, theme::Gap } });
    listen(list::Change, this, [this] { dispatch(ChoiceChanged); });
    listen(pointer::DoubleClick, this, &MultiSelectionList::play);
    listen(drag::Start, this, &MultiSelectionList::drag);
    listen(drag::End, this, &MultiSelectionList::endDrag);
}

void MultiSelectionList::setResources(const Value& rows)
{
    _rows = rows;
    setItems<PageContainerRenderer>(rows.items());
    dispatch(ChoiceChanged);
}

Value MultiSelectionList::chosen() const
{
    auto rows = Value::list();
    for (const auto index : selection())
        rows.append(_rows.at(index));
    return rows;
}

void MultiSelectionList::chooseNone()
{
    setSelection({});
    dispatch(ChoiceChanged);
}

// The row under the finger, whatever else is chosen.
void MultiSelectionList::play(Event& tap)
{
    // The tap may have hit a sign or a title within the row. Between the rows there is none.
    const auto* row = nearest<PageContainerRenderer>(tap.targetAs<View>());
    if (!row)
        return;
    // Copied first, because chooseNone() calls listeners, who could replace the rows. It also
    // undoes what the two taps have chosen.
    const auto resource = row->item();
    chooseNone();
    dispatch(ResourcesPanelEvent(ResourcesPanelEvent::PLAY_RESOURCE_REQUEST, playOf(resource), true));
}

// A finger on any other row scrolls.
void MultiSelectionList::drag(DragStartEvent& start)
{
    const auto* row = nearest<PageContainerRenderer>(start.targetAs<View>());
    if (!row || !row->isSelected())
        return;
    DragData data;
    // The rows are fixed at the start of the drag, whatever happens to the choice afterwards.
    data.set("itemsByIndex", [rows = chosen()] { return rows; });
    start.begin(data, std::make_shared<DragSprite>(int(selection().size())), DragSprite::GrabPoint);
    dispatchBubbling(DragBegun);
}

void MultiSelectionList::endDrag(DragEvent& end)
{
    // A drag that nobody took leaves the choice as it was, ready for another try.
    if (end.isAccepted())
        chooseNone();
}

} // namespace engine::panel
