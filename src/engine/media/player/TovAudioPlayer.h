#pragma once

#include "engine/media/player/MediaControls.h"

namespace engine {

// The small player of a sound, which starts by itself.
class TovAudioPlayer : public MediaControls {
public:
    runtime::SkinPart<runtime::Label> trackLabel{ *this, "trackLabel" };

    TovAudioPlayer();
    QStringList styleClasses() const override { return { "TovAudioPlayer" }; }

    void setSource(const QString& address); // the same again changes nothing
    void setTitle(const QString& title);

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;
    void opened() override { begin(); }

private:
    void showTitle();

    QString _source;
    QString _title;
    bool _sourceChanged = false;
};

} // namespace engine
