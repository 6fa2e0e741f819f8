#pragma once

#include "engine/media/player/TovAudioPlayer.h"
#include "engine/players/frame/WindowView.h"
#include "runtime/components/MoveHandle.h"

namespace engine {

// A small window with a sound, which a finger moves by all that isn't a control.
class AudioView : public WindowView {
public:
    runtime::SkinPart<TovAudioPlayer> mediaPlayer{ *this, "mediaPlayer", runtime::Need::Required };

    AudioView();
    QStringList styleClasses() const override { return { "AudioView" }; }
    void setData(const runtime::Value& data) override;
    void dispose() override;

protected:
    void showData() override;

private:
    runtime::MoveHandle _handle{ *this };
};

} // namespace engine
