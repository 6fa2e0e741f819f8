#pragma once

#include "engine/players/base/Player.h"

namespace engine {

// For windows that show what one request finds:
//
//     using SwfFactory = WindowFactory<SwfView, SwfDataRequest, BookApplicationEvent::SWF_DATA_RESULT>;
template <class Window, class Request, const runtime::EventType& Result>
class WindowMediator : public PlayerMediator {
public:
    WindowMediator()
        : PlayerMediator(std::make_shared<DataController<Request>>(Result), Result)
    {
    }

protected:
    std::shared_ptr<PlayerView> makeView() const override { return std::make_shared<Window>(); }
};

template <class Window, class Request, const runtime::EventType& Result>
using WindowFactory = PlayerFactoryFor<WindowMediator<Window, Request, Result>>;

} // namespace engine
