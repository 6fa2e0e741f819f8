#pragma once

#include "engine/requests/RequestController.h"
#include "runtime/components/Component.h"

// What all players have in common: the windows and panels in which a resource opens over the page. A player
// has a controller, which asks for the data of the resource; a view, which shows it; a mediator between both
// and the engine; and a factory, which makes them when the first resource of the kind is opened.
namespace engine {

class PlayerController : public RequestController {
public:
    const runtime::Value& data() const { return _data; } // the resource that was opened last, with isFavorite
    void setData(const runtime::Value& play)
    {
        _data = play;
        load();
    }
    // The annotation set whose drawings are loaded and saved.
    virtual void setSelectedAnnotationId(const runtime::Value& id) { }

protected:
    virtual void load() = 0;

private:
    runtime::Value _data;
};

// For players that show what one request answers.
template <std::derived_from<ITabroRequest> Request>
class DataController : public PlayerController {
public:
    explicit DataController(const runtime::EventType& result)
        : _result(result)
    {
    }
    void setRequestResponce(ITabroRequest& request) override
    {
        if (dynamic_cast<Request*>(&request))
            sendResult(_result, request.data());
    }

protected:
    void load() override { replaceRequest<Request>(data()); }

private:
    runtime::EventType _result;
};

// Says "ON_CLICK_CLOSE_BUTTON", "ADD_FAVORITE" and "REMOVE_FAVORITE"; the mediator knows for what.
class PlayerView : public runtime::Component {
public:
    virtual void setData(const runtime::Value& data) = 0; // null: nothing was found
    virtual void setIsFavorite(bool isFavorite) { }
    virtual void setAnnotationsList(const runtime::Value& sets) { }
    virtual void dispose() { } // stops what still plays
};

class PlayerMediator : public runtime::View {
public:
    PlayerMediator(std::shared_ptr<PlayerController> controller, const runtime::EventType& result);

    PlayerController& controller() const { return *_controller; }
    const std::shared_ptr<PlayerView>& view() const { return _view; } // none while nothing is open

    // Null opens a player without a resource: an editor on its list.
    virtual void open(const runtime::Value& play);
    virtual void show(); // or in front again
    // As its close button does. What the user has made in it is saved first.
    virtual void close();

    virtual void setConfigData(const runtime::Value& config) { }
    void setAnnotationsList(const runtime::Value& sets); // { data, selectedId, preventSaving }
    virtual void refreshHint() { } // the user's resources have changed

protected:
    virtual std::shared_ptr<PlayerView> makeView() const = 0;
    virtual void placeView(
        PlayerView& view) const; // at every opening; all over the page, unless said otherwise
    virtual void take(const runtime::Value& data); // null: nothing was found
    virtual void showData(const runtime::Value& data);
    // What the user has made in the annotation set that is selected.
    virtual void saveWork() { }
    virtual void loadWork() { }
    virtual runtime::Value closingInfo() const; // for the virtual classes
    void passOn(runtime::Event& event); // of the view, as the mediator's own
    static bool isThere(const runtime::Value& address); // of the net, or of a file that there is
    void sayMissing(); // and close

private:
    void endWork();
    void onFavorite(runtime::Event& event);

    std::shared_ptr<PlayerController> _controller;
    std::shared_ptr<PlayerView> _view;
    bool _isReady = false; // the view has its data, and the user may work in it
    runtime::Value _annotationSets;
    runtime::Value _selectedSet; // its id
};

class PlayerFactory {
public:
    virtual ~PlayerFactory() = default;
    void setContainer(runtime::View& container) { _container = &container; }
    void createMediator(); // once the container is known
    const std::shared_ptr<PlayerMediator>& mediator() const { return _mediator; }
    void dispose();

protected:
    virtual std::shared_ptr<PlayerMediator> makeMediator() const = 0;

private:
    runtime::View* _container = nullptr;
    std::shared_ptr<PlayerMediator> _mediator;
};

//     using VideoFactory = PlayerFactoryFor<VideoMediator>;
template <std::derived_from<PlayerMediator> Mediator>
class PlayerFactoryFor : public PlayerFactory {
protected:
    std::shared_ptr<PlayerMediator> makeMediator() const override { return std::make_shared<Mediator>(); }
};

} // namespace engine
