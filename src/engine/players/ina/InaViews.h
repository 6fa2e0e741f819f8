/*
 * Declares the windows for archive clips, one for film and one for sound. Each keeps the behaviour
 * of its base and adds a required panel, which showData() fills from the same data as the player.
 */
#pragma once

#include "engine/players/ina/InaPanel.h"
#include "engine/players/video/AudioView.h"
#include "engine/players/video/VideoView.h"

namespace engine {

class InaVideoView : public VideoView {
public:
    runtime::SkinPart<InaPanel> inaPanel{ *this, "inaPanel", runtime::Need::Required };

    InaVideoView();
    QStringList styleClasses() const override { return { "InaVideoView" }; }

protected:
    void showData() override;
};

class InaAudioView : public AudioView {
public:
    runtime::SkinPart<InaPanel> inaPanel{ *this, "inaPanel", runtime::Need::Required };

    InaAudioView();
    QStringList styleClasses() const override { return { "InaAudioView" }; }

protected:
    void showData() override;
};

} // namespace engine
