#pragma once

#include "engine/players/base/Player.h"

namespace engine::panel {

// Finds what the resources panel shows. Its data is the collection that was opened last.
class ResourcesPanelController : public PlayerController {
public:
    // The rows of a collection: { data }. Those of a search come as RESOURCES_FILTER_RESULT.
    static inline const runtime::EventType CollectionResult = "COLLECTION_RESULT";
    // The user has put something aside, or taken it back.
    static inline const runtime::EventType DrawerChanged = "DRAWER_CHANGED";

    const runtime::Value& config() const { return _config; }
    void setConfig(const runtime::Value& config) { _config = config; }

    void viewReady(); // finds what there is to choose from, and the drawer's rows
    void getResources(runtime::Value filter); // as ResourceFilters gives it
    void getReadyToUse();
    void addReadyToUse(const runtime::Value& info); // { items }
    void removeReadyToUse(const runtime::Value& info);

    void setRequestResponce(ITabroRequest& request) override;

protected:
    void load() override;

private:
    void getFavorites(const runtime::Value& filter);
    void changeReadyToUse(const char* action, const runtime::Value& items);
    void takeSections(const runtime::Value& parameters, const runtime::Value& rows);

    runtime::Value _config;
    runtime::Value _sections; // of the book, while it is asked what they lie in
};

} // namespace engine::panel
