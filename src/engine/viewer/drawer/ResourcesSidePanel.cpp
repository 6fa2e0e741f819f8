/*
 * Holds the drawer's links and its open state, and connects them to whatever parts the skin
 * offers. Since parts may come after the values, the setters store first and touch a part only if
 * it is there, while partAdded() applies the stored values later. Drops and the opening tap leave
 * as navigation events; the rows themselves change only when setResourceDrawerList() is called.
 */
#include "engine/viewer/drawer/ResourcesSidePanel.h"

#include "engine/events/BookNavigationEvent.h"
#include "engine/viewer/drawer/DrawerSkins.h"
#include "engine/viewer/drawer/SidePanelRenderer.h"
#include "engine/viewer/page/DraggedResource.h"

using namespace runtime;

namespace engine {

using Navigation = BookNavigationEvent;

ResourcesSidePanel::ResourcesSidePanel(double closedWidth)
    : _closedWidth(closedWidth)
{
    addDrawerSkins();
}

void ResourcesSidePanel::partAdded(const PartSlot& part)
{
    if (part == collapseButton) {
        collapseButton->listen(pointer::Click, this, &ResourcesSidePanel::toggle);
        collapseButton->setSelected(!_isOpen);
    } else if (part == list) {
        list->setSelectable(false);
        list->listen(drag::Enter, this, &ResourcesSidePanel::enter);
        list->listen(drag::Exit, this, [this] { showIndicator(false); });
        list->listen(drag::Drop, this, &ResourcesSidePanel::drop);
    } else if (part == newResourceBtn) {
        newResourceBtn->listen(pointer::Click, this, [this] { dispatch(NewResource); });
        newResourceBtn->show(_offersNew);
    }
    // Runs after any part, so the list and the hint get the present links whichever of them comes
    // first.
    showLinks();
}

void ResourcesSidePanel::setResourceDrawerList(const Value& links)
{
    _links = links;
    showLinks();
}

void ResourcesSidePanel::showLinks()
{
    if (list)
        list->setItems<SidePanelRenderer>(_links.items());
    if (hint)
        hint->setVisible(_links.size() == 0);
}

void ResourcesSidePanel::setOffersNew(bool offersNew)
{
    _offersNew = offersNew;
    if (newResourceBtn)
        newResourceBtn->show(offersNew);
}

// ---- Open and closed

void ResourcesSidePanel::setOpen(bool isOpen)
{
    _isOpen = isOpen;
    invalidateSkinState();
    // The button shows the opposite of _isOpen: selected means closed.
    if (collapseButton)
        collapseButton->setSelected(!isOpen);
}

void ResourcesSidePanel::toggle()
{
    // Counts on the button having flipped itself before this listener runs. Closed, it was
    // selected; the click leaves it unselected, and so setOpen(true) follows.
    setOpen(!collapseButton->isSelected());
    // Rows are asked for here and not in setOpen(), so opening the drawer from code sends no
    // request.
    if (_isOpen)
        dispatch(Navigation(Navigation::RESOURCES_DRAWER_REQUEST, nullptr, true));
}

// ---- What is dropped

// Of what is dragged, all that isn't here yet.
Value ResourcesSidePanel::newItems(const DragData& data) const
{
    const auto& links = _links.items();
    auto items = Value::list();
    for (const auto& item : draggedItems(data).items()) {
        // Resources are compared by resource_id alone; a different title or other fields don't
        // make an item new.
        if (std::none_of(links.begin(), links.end(),
                [&](const Value& link) { return link["resource_id"].isSameId(item["resource_id"]); }))
            items.append(item);
    }
    return items;
}

void ResourcesSidePanel::enter(DragEvent& event)
{
    // If the drawer already has everything that is dragged, the event stays unaccepted and no
    // frame appears.
    if (newItems(event.data()).size() == 0)
        return;
    event.accept();
    showIndicator(true);
}

void ResourcesSidePanel::drop(DragEvent& event)
{
    showIndicator(false);
    // _links stays as it is here. The new rows appear once the receiver of the request sets a new
    // list.
    dispatch(Navigation(
        Navigation::READYTOUSE_ADD_REQUEST, Value::object({ { "items", newItems(event.data()) } }), true));
}

void ResourcesSidePanel::showIndicator(bool isShown)
{
    if (dropIndicator)
        dropIndicator->setVisible(isShown);
}

} // namespace engine
