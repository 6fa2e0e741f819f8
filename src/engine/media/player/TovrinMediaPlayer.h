#pragma once

#include "engine/media/player/MediaControls.h"
#include "engine/media/player/SpeakersList.h"

namespace engine {

// The player of films and sounds. A film is shown fitted into the player's box, above its control bar; of a
// sound there is only the bar.
//
//     player->listen(TovrinMediaPlayer::Complete, this, …); // ready: its size is known
//     player->setSource(address);
class TovrinMediaPlayer : public MediaControls {
public:
    static inline const runtime::EventType Complete = "complete";
    // Taps on the buttons of these names. Whoever shows the texts flips the buttons.
    static inline const runtime::EventType ToggleTapescript = "toggleTapescript";
    static inline const runtime::EventType ToggleCaptions = "toggleCaptions";
    static inline const runtime::EventType ToggleFullscreen = "toggleFullscreen";

    static constexpr double BAR_H = 35;

    runtime::SkinPart<runtime::View> videoControls{ *this, "videoControls", runtime::Need::Required };
    runtime::SkinPart<runtime::ToggleButton> tapescriptButton{ *this, "tapescriptButton" };
    runtime::SkinPart<runtime::ToggleButton> captionsButton{ *this, "captionsButton" };
    runtime::SkinPart<runtime::ToggleButton> speakersButton{ *this, "speakersButton" };
    runtime::SkinPart<runtime::ToggleButton> fullscreenButton{ *this, "fullscreenButton" };
    runtime::SkinPart<SpeakersList> speakersList{ *this, "speakersList" };
    runtime::SkinPart<runtime::View> waitingMark{ *this, "waitingMark" }; // until the film is ready
    runtime::SkinPart<runtime::Label> messageLabel{ *this, "messageLabel" }; // why there is none

    TovrinMediaPlayer();
    QStringList styleClasses() const override { return { "TovrinMediaPlayer" }; }

    const QString& source() const { return _source; }
    void setSource(const QString& address);

    // "audio" or "video". Unless it was set, each source says it by itself.
    const QString& mode() const { return _mode; }
    void setMode(const QString& mode);

    bool showTapescriptButton() const { return _showTapescriptButton; }
    void setShowTapescriptButton(bool shows);
    bool showCaptionsButton() const { return _showCaptionsButton; }
    void setShowCaptionsButton(bool shows);

    // 0 silences what a muted speaker says, whatever the slider says.
    int tapescriptVolume() const { return _tapescriptVolume; }
    void setTapescriptVolume(int volume);

    void setSpeakers(std::vector<Speaker> speakers); // without any there is no button for their list

    void setSize(double width, double height) { resizeTo(width, height); }
    double videoWidth() const { return videoDisplay ? videoDisplay->width() : 0; }
    double videoHeight() const { return videoDisplay ? videoDisplay->height() : 0; }

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;
    QString skinState() const override;
    QSizeF measure() override;
    void layOut(QSizeF size) override;

    void opened() override { complete(); }
    bool mayPlay() const override { return _isComplete; }
    void failed() override;
    void ended() override;
    double volume() const override { return MediaControls::volume() * _tapescriptVolume; }

private:
    void showMode(const QString& mode);
    void complete();
    bool isFilm() const { return _mode != "audio"; }
    QSizeF pictureSize() const; // of the film, or of the box in which it is awaited

    QString _source;
    QString _mode;
    bool _isModeGiven = false;
    bool _sourceChanged = false;
    bool _showTapescriptButton = false;
    bool _showCaptionsButton = false;
    int _tapescriptVolume = 1;
    bool _isComplete = false;
    runtime::Timer _preparation{ [this] {
        complete();
    } };
};

} // namespace engine
