#pragma once

#include "engine/core/ResourcePlayers.h"
#include "runtime/popups/Popup.h"

namespace engine {

class ResourcesMediator;

// The root of the reading engine: all that it shows lives here, and its questions climb from here to the
// reader host, which opens the book and disposes it. Does nothing before it is created, and nothing once it
// is disposed.
class tabroApplication : public runtime::View {
public:
    explicit tabroApplication(const ResourcePlayers& players); // they outlive it
    ~tabroApplication() override;

    void setConfigData(const runtime::Value& config); // sessionObject { user_id }
    void openBookReader();
    void playResource(const runtime::Value& resource);
    // Sends "DISPOSE_COMPLETE" when it is done, at once or later; its info is the notice of what was lost, if
    // any.
    void dispose();

protected:
    void created() override;

private:
    void onDisposed(runtime::Event& event);
    void onWorkStorage(runtime::Event& event);
    std::shared_ptr<runtime::Popup> say(const QString& text) const;

    const ResourcePlayers& _players;
    QStringList _unstored; // what the user has made and couldn't be stored yet
    std::shared_ptr<runtime::Popup> _promise; // that it will be
    bool _isLeaving = false;
    std::shared_ptr<ResourcesMediator> _mediator;
};

} // namespace engine
