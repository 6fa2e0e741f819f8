#pragma once

#include "engine/panel/CollectionPlayer.h"
#include "engine/panel/ResourceFilters.h"
#include "engine/players/base/Player.h"
#include "engine/viewer/drawer/ResourcesSidePanel.h"
#include "runtime/components/TextInput.h"

namespace engine::panel {

// All resources of the book and of the user: filters, what they find, and the drawer. Says "FILTERS_CHANGED"
// when something else is to be found.
class ResourcesPanelViewer : public PlayerView {
public:
    template <class T>
    using Part = runtime::SkinPart<T>;
    static constexpr auto Required = runtime::Need::Required;

    Part<runtime::RichLabel> titleLabel{ *this, "titleLabel" };
    Part<runtime::Button> closeButton{ *this, "closeButton", Required };

    Part<runtime::List> originList{ *this, "originList", Required };
    Part<runtime::List> originSubList{ *this, "originSubList", Required }; // the chapters
    Part<runtime::ToggleButton> filesTypeBtn{ *this, "filesTypeBtn", Required };
    Part<runtime::List> typeList{ *this, "typeList", Required };
    Part<runtime::Button> resetFileTypeButton{ *this, "resetFileTypeButton" };
    Part<runtime::TextInput> searchTextInput{ *this, "searchTextInput", Required };
    Part<runtime::Button> searchBtn{ *this, "searchBtn", Required };
    Part<runtime::ToggleButton> favoritesBtn{ *this, "favoritesBtn", Required };
    Part<runtime::Label> filterArgsLabel{ *this, "filterArgsLabel" };

    Part<MultiSelectionList> resourcesDatagroup{ *this, "resourcesDatagroup", Required };
    Part<runtime::Button> deleteButton{ *this, "deleteButton", Required };
    Part<ResourcesSidePanel> resourceSidePanel{ *this, "resourceSidePanel", Required };
    Part<runtime::View> contentGroup{ *this, "contentGroup", Required }; // collections cover it

    ResourcesPanelViewer();
    QStringList styleClasses() const override { return { "panel.ResourcesPanelViewer" }; }

    void setConfigData(const runtime::Value& config);
    void setTypesList(const runtime::Value& types);
    void setBookTreeData(const runtime::Value& sections); // { sections, nesting }, as Chapters take them
    void setResourceList(const runtime::Value& rows); // null: nothing was found
    void setResourceDrawerList(const runtime::Value& rows);

    // What is chosen when the panel opens: { id, showFavorites }, the first of them a learning type.
    void preselect(const runtime::Value& filter, const runtime::Value& chapter);
    bool hasResults() const { return !_resources.isNothing(); }
    void setOrigin(int origin); // all of it: no chapter
    runtime::Value getFilterArgs();

    void openCollection(const runtime::Value& collection);
    void setData(const runtime::Value& rows) override; // of the collection

protected:
    void partAdded(const runtime::PartSlot& part) override;
    QString skinState() const override;

private:
    void showFilters();
    void changeFilters();
    void chooseOrigin();
    void chooseChapter();
    void chooseFavorites();
    void chooseTypes();
    void chooseAllTypes();
    void updateDeleteButton();
    void askToDelete();
    void deletePersonalResources();
    void closeCollection();
    void closePanel();

    ResourceFilters _filters;
    bool _isNewSearch = true; // its results are seen from the top
    runtime::Value _resources;
    std::shared_ptr<CollectionPlayer> _collection; // while one is open
    bool _closesWithCollection = false; // which was opened from outside
};

} // namespace engine::panel
