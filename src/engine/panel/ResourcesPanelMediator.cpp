/*
 * Stands between the controller that finds resources and the viewer that shows them. Results go
 * from the controller's events to the viewer's setters. What the viewer says is either carried out
 * by the controller or passed on. The controller is listened to from construction, but the viewer
 * only once show() has run for the first time, so code that can run earlier checks view().
 */
#include "engine/panel/ResourcesPanelMediator.h"

#include "engine/panel/CollectionPlayer.h"
#include "engine/panel/ResourcesPanelEvent.h"
#include "engine/panel/ResourcesPanelViewer.h"

using namespace runtime;

namespace engine::panel {

using Tell = BookApplicationEvent;
using Said = ResourcesPanelEvent;

ResourcesPanelMediator::ResourcesPanelMediator()
    : PanelMediator(std::make_shared<ResourcesPanelController>(), ResourcesPanelController::CollectionResult)
{
    listenToFinder();
}

// The cast holds because the constructor hands the base a ResourcesPanelController.
ResourcesPanelController& ResourcesPanelMediator::finder() const
{
    return static_cast<ResourcesPanelController&>(controller());
}

// Dereferences the view, so call it only after show() or a check of view().
ResourcesPanelViewer& ResourcesPanelMediator::panel() const
{
    return static_cast<ResourcesPanelViewer&>(*view());
}

std::shared_ptr<PlayerView> ResourcesPanelMediator::makeView() const
{
    return std::make_shared<ResourcesPanelViewer>();
}

void ResourcesPanelMediator::setConfigData(const Value& config)
{
    finder().setConfig(config);
}

// ---- What is found

void ResourcesPanelMediator::listenToFinder()
{
    static const std::pair<EventType, void (ResourcesPanelViewer::*)(const Value&)> given[] = {
        { Tell::RESOURCES_TYPES_RESULT, &ResourcesPanelViewer::setTypesList },
        { Tell::RESOURCES_TREE_RESULT, &ResourcesPanelViewer::setBookTreeData },
        { Tell::RESOURCES_FILTER_RESULT, &ResourcesPanelViewer::setResourceList },
        { Tell::READYTOUSE_RESULT, &ResourcesPanelViewer::setResourceDrawerList },
    };
    // A result that arrives while there is no view is dropped.
    for (const auto& [type, give] : given)
        finder().listen(type, this, [this, give = give](Event& event) {
            if (view())
                (panel().*give)(event.info()["data"]);
        });
    finder().listen(ResourcesPanelController::DrawerChanged, this,
        [this] { dispatch(Tell(Tell::REFRESH_RESOURCE_HINT)); });
}

void ResourcesPanelMediator::take(const Value& rows)
{
    if (view())
        panel().setData(rows);
}

void ResourcesPanelMediator::search()
{
    finder().getResources(panel().getFilterArgs());
}

// A hidden panel gets fresh drawer rows only; its search is not repeated until it is shown through
// showPanel().
void ResourcesPanelMediator::refreshHint()
{
    if (!view())
        return;
    finder().getReadyToUse();
    if (isShown())
        search();
}

// ---- Shown and hidden

void ResourcesPanelMediator::show()
{
    // Asked before the base runs, since there is a view afterwards. Listening again at each show
    // would carry out every request of the panel twice or more.
    const bool isNew = !view();
    PanelMediator::show();
    if (isNew) {
        listenToPanel();
        panel().setConfigData(finder().config());
    }
    view()->setVisible(true);
}

void ResourcesPanelMediator::showPanel(const Value& invokeParams)
{
    show();
    finder().viewReady();
    // Without a filter in the call, the one from an earlier opening is used again. The chapter is
    // not remembered: it comes from this call alone.
    if (invokeParams["preselectedFilter"].isObject())
        _preselectedFilter = invokeParams["preselectedFilter"];
    const auto preselect = [&] {
        panel().preselect(_preselectedFilter, invokeParams["preselectedChapter"]);
        search();
    };
    preselect();
    // The user's own resources are tried only when the filter names a learning type; otherwise the
    // first search stands.
    if (panel().hasResults() || !_preselectedFilter["id"].isTruthy())
        return;
    // Of some kinds, such as concept maps, there is only what the user has made.
    panel().setOrigin(ResourceFilters::Own);
    search();
    // Nothing of the user's own either: go back to the book and the chapter, and search again so
    // that filters and rows agree.
    if (!panel().hasResults())
        preselect();
}

void ResourcesPanelMediator::hidePanel()
{
    if (view())
        view()->setVisible(false);
}

void ResourcesPanelMediator::open(const Value& collection)
{
    // Must come first, as panel() needs the view that this creates.
    show();
    finder().getReadyToUse();
    panel().openCollection(collection);
}

// ---- What the panel says

void ResourcesPanelMediator::listenToPanel()
{
    static const std::pair<EventType, void (*)(ResourcesPanelController&, const Value&)> done[] = {
        { Said::RESOURCES_DRAWER_REQUEST,
            [](auto& finder, auto&) {
                finder.getReadyToUse();
            } },
        { Said::READYTOUSE_ADD_REQUEST,
            [](auto& finder, auto& info) {
                finder.addReadyToUse(info);
            } },
        { Said::READYTOUSE_REMOVE_REQUEST,
            [](auto& finder, auto& info) {
                finder.removeReadyToUse(info);
            } },
        { CollectionPlayer::Shown,
            [](auto& finder, auto& collection) {
                // From now on the controller's data is the collection on show, which is what its
                // load() asks the rows of.
                finder.setData(collection);
            } },
    };
    for (const auto& [type, act] : done)
        view()->listen(type, this, [this, act = act](Event& event) {
            // These are served here, so the event goes no further.
            event.stopImmediatePropagation();
            act(finder(), event.info());
        });
    view()->listen(Said::FILTERS_CHANGED, this, &ResourcesPanelMediator::search);
    for (const auto& type :
        { Said::PLAY_RESOURCE_REQUEST, Said::TOGGLE_RESOURCES_PANEL, Said::REFRESH_RESOURCE_HINT })
        view()->listen(type, this, &ResourcesPanelMediator::passOn);
}

} // namespace engine::panel
