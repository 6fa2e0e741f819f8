/*
 * Shows the filters, the resources found and the drawer, and lays an open collection over them. A
 * choice by the user is written to _filters, then changeFilters() brings the controls in line and
 * says FILTERS_CHANGED. The listener fetches the parameters with getFilterArgs(), and the rows
 * come back through setResourceList(). _isNewSearch links the two ends: it is set when the filters
 * change and used up by the next result.
 */
#include "engine/panel/ResourcesPanelViewer.h"

#include "engine/events/ResourceRow.h"
#include "engine/panel/FilterRows.h"
#include "engine/panel/PanelSkins.h"
#include "engine/panel/ResourcesPanelEvent.h"
#include "engine/text/TagConverter.h"
#include "engine/text/TitleOrder.h"
#include "runtime/popups/Dialog.h"

using namespace runtime;

namespace engine::panel {

using Say = ResourcesPanelEvent;

ResourcesPanelViewer::ResourcesPanelViewer()
{
    addPanelSkins();
    listen(MultiSelectionList::DragBegun, this, [this] { resourceSidePanel->expand(); });
}

// Runs for one part at a time and attaches only the listeners listed for that part. Each part in
// the table has to be a View, or the cast throws.
void ResourcesPanelViewer::partAdded(const PartSlot& part)
{
    using Self = ResourcesPanelViewer;
    const std::tuple<const PartSlot&, EventType, void (Self::*)()> heard[] = {
        { closeButton, pointer::Click, &Self::closePanel },
        { originList, list::Change, &Self::chooseOrigin },
        { originSubList, list::Change, &Self::chooseChapter },
        { typeList, list::Change, &Self::chooseTypes },
        { resetFileTypeButton, pointer::Click, &Self::chooseAllTypes },
        { searchTextInput, text::Enter, &Self::changeFilters },
        { searchBtn, pointer::Click, &Self::changeFilters },
        { favoritesBtn, pointer::Click, &Self::chooseFavorites },
        { resourcesDatagroup, MultiSelectionList::ChoiceChanged, &Self::updateDeleteButton },
        { deleteButton, pointer::Click, &Self::askToDelete },
    };
    for (const auto& [slot, type, act] : heard) {
        if (part == slot)
            dynamic_cast<View&>(*part.part()).listen(type, this, act);
    }

    if (part == originList)
        originList->setItems<ListOriginItemRenderer>(ResourceFilters::origins());
    // Both lists may be left with nothing chosen; the index -1 then stands for Nowhere or for no
    // chapter.
    if (part == originList || part == originSubList)
        dynamic_cast<List&>(*part.part()).setChoice(list::Choice::Optional);
    if (part == typeList)
        typeList->setChoice(list::Choice::Several);
    if (part == deleteButton)
        deleteButton->setEnabled(false);
}

void ResourcesPanelViewer::setConfigData(const Value& config)
{
    _filters.book = config["book_resource_id"];
    if (titleLabel)
        titleLabel->setText(
            TagConverter::getTextFlowFromString(config["currentBook"]["book"]["title"].toText())
                .value_or(RichText()));
}

// Does not hide the panel itself: it folds the drawer and says that the panel is to be toggled
// off.
void ResourcesPanelViewer::closePanel()
{
    resourceSidePanel->collapse();
    dispatch(Say::toggle(Say::TOGGLE_RESOURCES_PANEL, false));
}

// ---- Filters

void ResourcesPanelViewer::setTypesList(const Value& types)
{
    _filters.types = types.items();
    // The chosen types are positions in the old list and mean nothing in the new one. Sorting
    // comes before the list is filled, so that row n on screen stays _filters.types[n].
    _filters.chosenTypes.clear();
    sortByTitle(_filters.types, "name");
    typeList->setItems<TypesItemRenderer>(_filters.types);
    filesTypeBtn->setEnabled(!_filters.types.empty());
}

void ResourcesPanelViewer::setBookTreeData(const Value& sections)
{
    _filters.chapters = Chapters(sections["sections"], sections["nesting"]);
    originSubList->setItems<FilesTypeItemRenderer>(_filters.chapters.all());
}

void ResourcesPanelViewer::preselect(const Value& filter, const Value& chapter)
{
    _filters.origin = ResourceFilters::Book;
    _filters.chapter = _filters.chapters.find(chapter);
    _filters.areFavorites = filter["showFavorites"].toBool();
    _filters.chosenTypes.clear();
    // Turns the id into a position: with types 5, 8 and 9, the id 8 gives { 1 }. An id that is not
    // found, as when the types have not come yet, leaves the choice empty, which means all types.
    for (int type = 0; type < int(_filters.types.size()); ++type) {
        if (_filters.types[std::size_t(type)]["id"].isSameId(filter["id"]))
            _filters.chosenTypes = { type };
    }
    searchTextInput->setText({});
    _isNewSearch = true;
    _closesWithCollection = false; // one that is still open leads back to what is asked for now
    showFilters();
}

void ResourcesPanelViewer::showFilters()
{
    const auto& chosen = _filters;
    // Favorites show neither origin nor chapter as chosen, though _filters keeps both, so they
    // count again once favorites are switched off.
    originList->setSelectedIndex(chosen.areFavorites ? -1 : chosen.origin);
    originSubList->setSelectedIndex(chosen.areFavorites ? -1 : chosen.chapter);
    originSubList->show(chosen.origin == ResourceFilters::Book && !chosen.chapters.all().empty());
    typeList->setSelection(chosen.chosenTypes);
    favoritesBtn->setSelected(chosen.areFavorites);
}

// Says no FILTERS_CHANGED, unlike the choices of the user, so the caller has to start the search.
void ResourcesPanelViewer::setOrigin(int origin)
{
    _filters.origin = origin;
    _filters.chapter = -1;
    _isNewSearch = true;
    showFilters();
}

Value ResourcesPanelViewer::getFilterArgs()
{
    // The text is read only here. What has been typed therefore counts in the next search,
    // whatever set it off, and spaces around it do not.
    _filters.text = searchTextInput->text().trimmed();
    if (filterArgsLabel)
        filterArgsLabel->setText(_filters.summary());
    return _filters.arguments();
}

void ResourcesPanelViewer::changeFilters()
{
    showFilters();
    _isNewSearch = true;
    dispatch(Say(Say::FILTERS_CHANGED));
}

// Without any origin the chapter stays.
void ResourcesPanelViewer::chooseOrigin()
{
    _filters.areFavorites = false;
    _filters.origin = originList->selectedIndex();
    // A chapter outranks the origin in the parameters, so it has to go when another origin is
    // chosen, or the search would stay on it. If the origin is only deselected, the search goes on
    // in that chapter.
    if (_filters.origin != ResourceFilters::Nowhere)
        _filters.chapter = -1;
    changeFilters();
}

void ResourcesPanelViewer::chooseChapter()
{
    _filters.areFavorites = false;
    _filters.chapter = originSubList->selectedIndex();
    changeFilters();
}

void ResourcesPanelViewer::chooseFavorites()
{
    // Origin and chapter are left alone, as favorites take precedence over them.
    _filters.areFavorites = favoritesBtn->isSelected();
    changeFilters();
}

void ResourcesPanelViewer::chooseTypes()
{
    _filters.chosenTypes = typeList->selection();
    changeFilters();
}

void ResourcesPanelViewer::chooseAllTypes()
{
    _filters.chosenTypes.clear();
    changeFilters();
}

// ---- What was found

void ResourcesPanelViewer::setResourceList(const Value& rows)
{
    // The first result after a change of filters is always set and shown from the top, even if its
    // rows are the same. A later one, as after a refresh, is ignored when equal, and otherwise
    // replaces the rows without scrolling.
    const bool isNew = std::exchange(_isNewSearch, false);
    if (!isNew && rows.isDeepEqual(_resources))
        return; // what is chosen stays chosen
    _resources = rows;
    resourcesDatagroup->setResources(rows);
    if (isNew)
        resourcesDatagroup->scroller().scrollTo({ 0, 0 });
    // skinState() depends on whether there are rows.
    invalidateSkinState();
}

QString ResourcesPanelViewer::skinState() const
{
    if (!_resources.isNothing())
        return isEnabled() ? "normal" : "disabled";
    // The origin stays Own while favorites are shown, so it does not suffice to look at the
    // origin.
    const bool isOwn = _filters.origin == ResourceFilters::Own && !_filters.areFavorites;
    return isOwn ? "noPersonali" : "noResources";
}

void ResourcesPanelViewer::updateDeleteButton()
{
    const auto chosen = resourcesDatagroup->chosen();
    const bool isSeen = !_collection; // which would cover what is deleted
    // One row of the user's own is enough: with two rows of the book and one own chosen, the
    // button works, and deletePersonalResources() skips the other two.
    deleteButton->setEnabled(
        isSeen && std::any_of(chosen.items().begin(), chosen.items().end(), isOwnResource));
}

void ResourcesPanelViewer::askToDelete()
{
    const bool areSeveral = resourcesDatagroup->selection().size() > 1;
    const auto question = std::make_shared<Dialog>("",
        areSeveral ? "Ces suppressions seront définitives. Cliquez sur Oui pour confirmer."
                   : "Cette suppression sera définitive. Cliquez sur Oui pour confirmer.");
    question->addAnswer("Non", false).setName("cancelBtn");
    question->addAnswer("Oui", true).setName("confirmBtn");
    // Nothing is deleted before the dialog closes, and then only if its answer commits.
    question->listen(popup::Close, this, [this](Event& answer) {
        if (answer.info()["commit"].toBool())
            deletePersonalResources();
    });
    question->open(*this, true);
}

void ResourcesPanelViewer::deletePersonalResources()
{
    const auto chosen = resourcesDatagroup->chosen();
    for (const auto& row : chosen.items()) {
        if (isOwnResource(row))
            dispatch(
                Say(Say::REMOVE_RESOURCE, Value::object({ { "id", row["id"] }, { "cascade", true } }), true));
    }
    // Said once after all removals, not for each row, so that lists are asked for again a single
    // time.
    dispatch(Say(Say::REFRESH_RESOURCE_HINT));
}

void ResourcesPanelViewer::setResourceDrawerList(const Value& rows)
{
    resourceSidePanel->setResourceDrawerList(rows);
}

// ---- Collections

void ResourcesPanelViewer::openCollection(const Value& collection)
{
    // A collection opened while another is on show takes over the same player, so there is never
    // more than one to close.
    if (!_collection) {
        _collection = contentGroup->make<CollectionPlayer>();
        _collection->fillParent();
        _collection->listen(CollectionPlayer::Close, this, &ResourcesPanelViewer::closeCollection);
        updateDeleteButton();
    }
    // Once set, this lasts until the player closes or preselect() clears it. If a collection with
    // forceClose leads to one without, closing still closes the whole panel.
    _closesWithCollection = _closesWithCollection || collection["forceClose"].toBool();
    _collection->setCollectionData(collection);
}

void ResourcesPanelViewer::setData(const Value& rows)
{
    // Rows that come after the collection was closed are dropped.
    if (_collection)
        _collection->setResourceList(rows);
}

void ResourcesPanelViewer::closeCollection()
{
    // _collection has to be null before updateDeleteButton() looks at it, or the button would stay
    // disabled.
    std::exchange(_collection, nullptr)->removeFromParent();
    updateDeleteButton();
    if (std::exchange(_closesWithCollection, false))
        closePanel();
}

} // namespace engine::panel
