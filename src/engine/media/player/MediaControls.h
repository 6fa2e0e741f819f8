#pragma once

#include "runtime/components/Label.h"
#include "runtime/components/Slider.h"
#include "runtime/components/ToggleButton.h"
#include "runtime/media/VideoDisplay.h"

namespace engine {

// What all players have: a medium, and the controls that play, stop and move it and set its sound.
class MediaControls : public runtime::Component {
public:
    runtime::SkinPart<runtime::VideoDisplay> videoDisplay; // shows nothing for sounds
    runtime::SkinPart<runtime::ToggleButton> playPauseButton; // on while the medium plays
    runtime::SkinPart<runtime::Button> stopButton{ *this, "stopButton" };
    runtime::SkinPart<runtime::Slider> scrubBar; // in seconds
    runtime::SkinPart<runtime::ToggleButton> muteButton; // on while muted
    runtime::SkinPart<runtime::Slider> volumeSlider; // in percent
    runtime::SkinPart<runtime::Label> timeLabel;

    runtime::MediaPlayer& media() const { return videoDisplay->media(); }
    void play();
    // Lets go of the medium. May be called again.
    virtual void dispose();

    // "62:05": whole minutes, without hours.
    static QString timeText(double seconds);

protected:
    // The name of the display's part, and whether the skin must have all controls.
    MediaControls(const char* display, runtime::Need controls);

    virtual void opened() { } // the medium is ready
    virtual bool mayPlay() const { return true; } // else the user's wish waits for resume()
    virtual void failed() { } // it never will be
    virtual void ended() { stop(); }
    virtual double volume() const; // of the user, 0 to 1
    bool begin(); // plays by itself, and tells nobody; false: it can't
    void resume(); // as it was before the scrub bar was taken
    void open(const QString& source);
    void resetSound(); // all of it, with its controls
    void applyVolume();
    void stop();

    void partAdded(const runtime::PartSlot& part) override;
    void leftStage() override { dispose(); }

private:
    void onPlayPause();
    void fail();
    void beginScrub();
    void scrub();
    void endScrub();
    void showTime();
    void tell(const runtime::EventType& type);

    bool _hasSource = false; // without one nothing pretends to play
    bool _wasPlaying = false; // but for the time in which the scrub bar is held
};

} // namespace engine
