#pragma once

#include "engine/dialogs/CloseAlert.h"
#include "reader/BookReaderManager.h"
#include "reader/DataAnswers.h"
#include "reader/FileAnswers.h"
#include "reader/ToolAnswers.h"
#include "reader/ZARNReader.h"
#include "reader/shelf/LibraryController.h"

namespace reader {

// The reader host: imports a book package, shows it on the shelf, and runs the reading engine, whose
// questions it answers. Whichever way the user leaves, what he has made is saved first.
class BookApp : public ZARNReader {
public:
    inline static const runtime::EventType EXIT_READER = "EXIT_READER"; // back to the library; stop the host

    static QString defaultVirtualClassesUrl();

    BookApp();

    void startReader() override; // throws std::invalid_argument when a path is missing
    void stopReader() override; // once; a new host is made for the next book
    const QString& zarnFile() const { return _zarnFile; }
    void setZarnFile(const QString& package); // starts the import

    HostScreen& screen() const { return *_screen; }
    // None: no book is open.
    const std::shared_ptr<BookReaderManager>& bookManager() const { return _bookManager; }

protected:
    void layOut(QSizeF size) override;
    void joinedStage() override;
    void leftStage() override;

private:
    void onImporterComplete();
    void onImporterError(runtime::Event& event);
    void openDatabase();
    void openBook();
    void startEngine();
    void openClasses();

    void closeBook();
    void disposeEngine();
    void onEngineDisposed(runtime::Event& event);
    void onDisposalOverdue();
    void leaveBook();
    void dropEngine();
    void backToLibrary();

    void onBack(runtime::Event& event);
    void onQuit(runtime::Event& event);
    void onShutdownOverdue();
    void exit();
    void endApplication();

    void onRegisterDebug(runtime::Event& event);
    void onUncaughtError(runtime::Event& event);

    QString _zarnFile;
    std::shared_ptr<HostScreen> _screen; // none once the host has stopped
    std::unique_ptr<FileAnswers> _files;
    std::unique_ptr<ToolAnswers> _tools;
    std::unique_ptr<LibraryController> _libraryController;
    OpenBook _book; // its database from the end of the import on, the rest while it is read
    std::shared_ptr<BookReaderManager> _bookManager; // while a book is open

    std::shared_ptr<engine::CloseAlert> _closeAlert
        = std::make_shared<engine::CloseAlert>("Voulez-vous quitter l’application ?");
    std::shared_ptr<runtime::Popup> _lossNotice; // of work that couldn't be stored when the book was left
    bool _isExiting = false;
    runtime::Timer _patience{ [this] {
        onShutdownOverdue();
    } };
    runtime::Timer _disposal{ [this] {
        onDisposalOverdue();
    } };
};

} // namespace reader
