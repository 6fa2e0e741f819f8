/*
 * Adapts the window mediator to karaoke whose files may be absent: take() tells the user what is
 * missing, and showData() adjusts the data before the window gets it.
 */
#pragma once

#include "engine/players/frame/WindowFactory.h"
#include "engine/players/karaoke/KaraokeView.h"
#include "engine/requests/KaraokeDataRequest.h"

namespace engine {

class KaraokeMediator
    : public WindowMediator<KaraokeView, KaraokeDataRequest, BookApplicationEvent::KARAOKE_DATA_RESULT> {
    void take(const runtime::Value& data) override;
    void showData(const runtime::Value& data) override;
};

using KaraokeFactory = PlayerFactoryFor<KaraokeMediator>;

} // namespace engine
