/*
 * Sorts the rows it is given by name, shows them in the list and turns taps into navigation
 * events. A row with a title is played at once, while other rows and the two buttons open the
 * resources panel with a filter. setData and partAdded both only raise the flag that
 * commitProperties clears.
 */
#include "engine/viewer/collections/CollectionBar.h"

#include "engine/events/BookNavigationEvent.h"
#include "engine/text/TitleOrder.h"
#include "engine/viewer/collections/CollectionRow.h"
#include "engine/viewer/collections/CollectionSkins.h"

using namespace runtime;

namespace engine {

CollectionBar::CollectionBar()
{
    addCollectionSkins();
}

void CollectionBar::setData(const Value& rows)
{
    _data = rows;
    _isDataNew = true;
    invalidateProperties();
}

void CollectionBar::partAdded(const PartSlot& part)
{
    if (part == resourcesBtn)
        resourcesBtn->listen(pointer::Click, this, [this] { openResources(Value::object()); });
    else if (part == favoritesBtn)
        favoritesBtn->listen(pointer::Click, this, [this] {
            openResources(Value::object({ { "showFavorites", true } }));
        });
    else if (part == list)
        list->listen(list::Change, this, &CollectionBar::choose);
    // A part may arrive after the data was committed. Raising the flag again makes the next commit
    // fill the new list too.
    _isDataNew = true;
    invalidateProperties();
}

void CollectionBar::commitProperties()
{
    Component::commitProperties();
    if (!std::exchange(_isDataNew, false))
        return;
    // choose looks up the tapped index in _rows, so the list must get exactly this sorted order
    // and not that of _data.
    _rows = _data.items();
    sortByTitle(_rows, "name");
    if (list)
        list->setItems<CollectionRow>(_rows);
}

// Nothing stays selected, so that the same row can be chosen again.
void CollectionBar::choose(Event& change)
{
    change.preventDefault();
    auto row = _rows.at(std::size_t(change.info()["to"].toInt()));
    if (!row.has("title"))
        return openResources(row);
    row.set("forceClose", true);
    dispatch(BookNavigationEvent(BookNavigationEvent::PLAY_RESOURCE_REQUEST, row, true));
}

// An empty filter object, as from resourcesBtn, opens the panel without a preselection.
void CollectionBar::openResources(const Value& filter)
{
    const auto parameters = Value::object({ { "preselectedFilter", filter } });
    dispatch(BookNavigationEvent(BookNavigationEvent::TOGGLE_RESOURCES_PANEL,
        Value::object({ { "selected", true }, { "invokeParams", parameters } }), true));
}

} // namespace engine
