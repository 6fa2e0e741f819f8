#pragma once

#include "reader/tools/AssetsManager.h"

namespace reader {

// Answers the questions for files: those of the package, of the user and of the application. A name that
// leads out of its folder is answered null.
class FileAnswers : public runtime::Owner {
public:
    // The folders as the host was given them.
    FileAnswers(const QString& appResourcesFolder, const QString& userResourcesFolder);

    void listenTo(runtime::EventDispatcher& sender); // the engine, or the shelf
    void stopListeningTo(runtime::EventDispatcher& sender) { sender.unlistenAll(this); }
    AssetsManager& assetsManager() { return _assetsManager; }

    bool isSaving() const { return _saving.use_count() > 1; } // a file of the user's
    void finishSaving(); // holds everything up

private:
    void onFileRequest(runtime::Event& request);
    void onSaveFileRequest(runtime::Event& request);

    QString _appResourcesFolder;
    QString _userResourcesFolder;
    AssetsManager _assetsManager;
    std::shared_ptr<void> _saving = std::make_shared<char>(); // each file on its way holds it
};

} // namespace reader
