#pragma once

#include "engine/core/ResourcePlayers.h"
#include "engine/requests/RequestController.h"

#include <cmath>
#include <map>

namespace engine {

// What holds for the whole open book: its configuration, the user's favourites, the annotation sets and which
// of them is selected. Finds out what opens a resource. Only ResourcesMediator hears it.
class ResourcesController : public RequestController {
public:
    // It couldn't be stored: { name }, as it was given.
    inline static const runtime::EventType AnnotationSetNotAdded = "annotationSetNotAdded";

    explicit ResourcesController(const ResourcePlayers& players)
        : _players(players)
    {
    }

    void getConfig();

    void getFavorites();
    void addFavorite(int resource);
    void removeFavorite(int resource);
    void checkFavorite(const runtime::Value& info) const; // { resource_id, callback }

    void getAnnotationsList();
    void selectAnnotationList(const runtime::Value& id);
    void addAnnotationSet(runtime::Value info); // { name }
    void renameAnnotationSet(runtime::Value info); // { id, name }
    void removeAnnotationSet(runtime::Value info); // { id }

    void playResource(runtime::Value play); // the row of a resource, or of a link to it

    void setRequestResponce(ITabroRequest& request) override;

private:
    bool isFavorite(const runtime::Value& resource) const;
    void changeFavorites(const char* action, const runtime::Value& item);
    void takeFavorites(const runtime::Value& rows);
    void takeAnnotationSets(const runtime::Value& sets);
    runtime::Value annotationSet(const runtime::Value& id) const;

    const ResourcePlayers& _players;
    runtime::Value _config;
    std::map<int, runtime::Value> _favorites; // the link of each resource among them

    runtime::Value _annotationSets; // of { id, name, resource_id, selected }
    double _selectedSet = NAN; // none before the first list
    double _largestSet = 0;
    bool _hasListChanged = false; // then it is announced with the same selection, too
    bool _preventsSaving = false; // the drawings in view are of a set that is gone
};

} // namespace engine
