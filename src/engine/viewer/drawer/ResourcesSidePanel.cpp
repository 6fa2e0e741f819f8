#include "engine/viewer/drawer/ResourcesSidePanel.h"

#include "engine/events/BookNavigationEvent.h"
#include "engine/viewer/drawer/DrawerSkins.h"
#include "engine/viewer/drawer/SidePanelRenderer.h"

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
    }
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

// ---- Open and closed

void ResourcesSidePanel::setOpen(bool isOpen)
{
    _isOpen = isOpen;
    invalidateSkinState();
    if (collapseButton)
        collapseButton->setSelected(!isOpen);
}

void ResourcesSidePanel::toggle()
{
    setOpen(!collapseButton->isSelected());
    if (_isOpen)
        dispatch(Navigation(Navigation::RESOURCES_DRAWER_REQUEST, nullptr, true));
}

// ---- What is dropped

void ResourcesSidePanel::enter(DragEvent& event)
{
    const auto resource = event.data().value("resource_id");
    const auto& links = _links.items();
    const bool isNew = std::none_of(links.begin(), links.end(),
        [&](const Value& link) { return link["resource_id"].isSameId(resource); });
    if (resource.isNothing() || !isNew)
        return;
    event.accept();
    showIndicator(true);
}

void ResourcesSidePanel::drop(DragEvent& event)
{
    showIndicator(false);
    const auto item = Value::object({ { "resource_id", event.data().value("resource_id") } });
    dispatch(Navigation(
        Navigation::READYTOUSE_ADD_REQUEST, Value::object({ { "items", Value::list({ item }) } }), true));
}

void ResourcesSidePanel::showIndicator(bool isShown)
{
    if (dropIndicator)
        dropIndicator->setVisible(isShown);
}

} // namespace engine
