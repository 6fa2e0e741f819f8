#pragma once

#include "engine/core/ReaderFactory.h"
#include "engine/core/ResourcePlayers.h"
#include "engine/core/ResourcesController.h"
#include "engine/players/base/PanelMediator.h"

namespace engine {

// The hub of the reading engine: runs the resource controller's requests, keeps the book reader and the
// players, and does what their mediators ask for. Players stand above the reader, each kind made when it is
// first needed.
class ResourcesMediator : public runtime::View {
public:
    explicit ResourcesMediator(const ResourcePlayers& players)
        : _players(players)
    {
    }

    const std::shared_ptr<ResourcesController>& controller() const { return _controller; }
    void setController(std::shared_ptr<ResourcesController> controller);
    const runtime::Value& sessionObject() const { return _sessionObject; }
    void setSessionObject(const runtime::Value& session) { _sessionObject = session; }

    void createReaderFactory(); // at once, or when the configuration has come
    void addMediator(const std::shared_ptr<runtime::View>& mediator); // from now on it is heard
    void removeMediator(const std::shared_ptr<runtime::View>& mediator);

    // Closes all players as their own buttons do, then the reader. "DISPOSE_COMPLETE" follows, at once or
    // later.
    void dispose();

    // What the rows of the table may open in place of a player.
    void openPage(const runtime::Value& play);
    void showAlert(const runtime::Value& play);

protected:
    void joinedStage() override;

private:
    using Event = runtime::Event;

    void onConfig(Event& event);
    void onFavorites(Event& event);
    void onAnnotationSets(Event& event);
    void onPageAwaited(Event& event);

    void open(const ResourcePlayer& player, const runtime::Value& play);
    void openPlayer(const ResourcePlayer& player, const runtime::Value& play);
    void silenceAllBut(const ResourcePlayer& player);
    void sayNotYet(const runtime::Value& play);
    const ResourcePlayer& playerOpenedBy(const runtime::EventType& request) const;
    PlayerMediator* made(const ResourcePlayer& player) const; // none: not yet
    PlayerMediator& make(const ResourcePlayer& player);
    void drop(const ResourcePlayer& player);

    void openAsked(Event& event);
    void toggleResourcesPanel(Event& event);
    void hideResourcesPanel();
    PanelMediator* resourcesPanel() const; // none: not yet
    void removeFavorites(Event& event);
    void findReference(Event& event);
    void refreshHint();
    void closeReader();
    void closeCalculator();
    void passOn(Event& event);

    const ResourcePlayers& _players;
    std::shared_ptr<ResourcesController> _controller; // none once it is disposed
    std::vector<std::shared_ptr<runtime::View>> _mediators;
    std::unique_ptr<ReaderFactory> _reader;
    std::weak_ptr<Owner> _leavingReader; // still in the tree while it stores something
    bool _isReaderWished = false;
    std::map<const ResourcePlayer*, std::unique_ptr<PlayerFactory>> _made;

    runtime::Value _sessionObject;
    runtime::Value _config;
    runtime::Value _annotationSets; // as they were announced last
};

} // namespace engine
