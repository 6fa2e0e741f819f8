#pragma once

#include "engine/media/karaoke/SubtitleManager.h"
#include "runtime/pictures/PictureView.h"

namespace engine {

// A medium with its texts, which follow it, and a picture. The player's buttons show and hide the texts. In
// the look "type1" all the text stands over the picture.
class KaraokeComponent : public runtime::Component {
public:
    runtime::SkinPart<TovrinMediaPlayer> player{ *this, "player", runtime::Need::Required };
    runtime::SkinPart<runtime::RichLabel> tapescriptDisplay{ *this, "tapescriptDisplay",
        runtime::Need::Required };
    runtime::SkinPart<runtime::RichLabel> captionsDisplay{ *this, "captionsDisplay",
        runtime::Need::Required };
    runtime::SkinPart<runtime::PictureView> loader{ *this, "loader", runtime::Need::Required };

    KaraokeComponent();
    QStringList styleClasses() const override { return { "KaraokeComponent" }; }

    // media_file, captions_file, image and display; null: nothing.
    void setData(const runtime::Value& data);
    void dispose();

    bool captionsDisplayVisible() const { return _captionsDisplayVisible; }
    void setCaptionsDisplayVisible(bool isVisible);
    bool tapeScriptDisplayVisible() const { return _tapeScriptDisplayVisible; }
    void setTapeScriptDisplayVisible(bool isVisible);

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;
    QString skinState() const override;
    void leftStage() override { dispose(); }

private:
    void start();
    void textsChanged();
    bool isType1() const { return _data["display"].toText() == "type1"; }
    bool isAudio() const { return _data["media_file"].toText().endsWith(".mp3"); }

    runtime::Value _data;
    bool _dataChanged = false;
    bool _captionsDisplayVisible = false;
    bool _tapeScriptDisplayVisible = false;
    std::unique_ptr<SubtitleManager> _subtitles;
};

} // namespace engine
