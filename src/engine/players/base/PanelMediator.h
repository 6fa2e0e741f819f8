#pragma once

#include "engine/players/base/Player.h"

namespace engine {

// The resources panel, which opens collections, is also shown and hidden by its own button.
class PanelMediator : public PlayerMediator {
public:
    using PlayerMediator::PlayerMediator;
    virtual void showPanel(const runtime::Value& invokeParams) = 0; // preselectedFilter, preselectedChapter
    virtual void hidePanel() = 0;
};

} // namespace engine
