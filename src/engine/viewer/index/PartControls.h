#pragma once

#include "engine/events/Answerable.h"
#include "engine/viewer/index/DownloadProgress.h"
#include "runtime/components/Button.h"

namespace engine {

// What the index offers for a section that is a download of its own: to load it, to stop that, to delete it.
// Whoever answers its events puts the download, or the removal, on the section and gives it back as "data".
class PartControls : public runtime::View, public Answerable {
public:
    PartControls();

    static bool isPart(const runtime::Value& section);
    void setSection(const runtime::Value& section); // one that is no part shows nothing
    void setAnswer(const QString&, const runtime::Value& section) override { setSection(section); }

private:
    void load();
    void removeOrStop();
    void onErased();
    void ask(runtime::EventType type, const runtime::Value& assets = {});

    runtime::Value _section;
    std::shared_ptr<runtime::EventDispatcher> _eraser;
    std::shared_ptr<runtime::Button> _loadButton = make<runtime::Button>();
    std::shared_ptr<runtime::Button> _deleteButton = make<runtime::Button>();
    std::shared_ptr<runtime::Label> _deleteLabel
        = make<runtime::Label>("Suppression…", runtime::theme::SmallText, runtime::theme::SecondaryText);
    std::shared_ptr<DownloadProgress> _progress = make<DownloadProgress>();
};

} // namespace engine
