#pragma once

#include "engine/media/recorder/Recorder2.h"

namespace engine {

// Gets what the user adds to the book: a file, a recording or a web link. "SAVE_RESOURCE_FILE",
// "SAVE_RESOURCE_MP3" and "SAVE_RESOURCE_LINK" hand it to the screen, which asks for its name.
class AddResourceToolsBar : public runtime::Component {
public:
    static constexpr qint64 MAX_SIZE = 104'857'600; // of a file

    runtime::SkinPart<runtime::Button> fileButton{ *this, "fileButton" };
    runtime::SkinPart<runtime::Button> linkButton{ *this, "linkButton" };
    runtime::SkinPart<runtime::ToggleButton> recButton{ *this, "recButton" };
    runtime::SkinPart<runtime::ToggleButton> postitButton{ *this, "postitButton" };

    AddResourceToolsBar();
    QStringList styleClasses() const override { return { "AddResourceToolsBar" }; }

    void close(); // a recording stays in view until it is kept or discarded

protected:
    void partAdded(const runtime::PartSlot& part) override;

private:
    struct Kind {
        QString resourceType;
        QString learningType;
    };
    static Kind kindOf(const QString& fileName);

    void chooseFile();
    void choosePicture();
    void load(const QString& file, const QString& name, const Kind& kind);
    void refuse(const QString& reason);
    void toggleRecorder();
    void onRecorded(runtime::Event& event);
    void save(
        const runtime::EventType& request, const Kind& kind, const QString& name, const runtime::Value& data);

    std::shared_ptr<Recorder2> _recorder; // while it is shown
};

} // namespace engine
