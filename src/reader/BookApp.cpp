/*
 * Runs a book package inside the library, from import to shutdown. startReader prepares paths and
 * helpers, the importer's answer brings up the shelf, and openBook starts an engine whose presence
 * in _bookManager means that a book is open. Leaving takes time: disposeEngine asks the engine to
 * finish, and its answer or a timer leads to leaveBook. stopReader tears everything down at once,
 * and an empty _screen marks that this was done. Quitting goes through exit, which waits for an
 * open book before endApplication.
 */
#include "reader/BookApp.h"

#include "books/Logger.h"
#include "books/PathUtil.h"
#include "books/ZarnMng.h"
#include "engine/dialogs/CustomAlert.h"
#include "engine/events/BookApplicationEvent.h"
#include "reader/DeviceScreen.h"
#include "reader/tools/DeviceUtil.h"
#include "reader/tools/ExternalPlayer.h"
#include "runtime/events/Guard.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/Settings.h"
#include "runtime/values/Json.h"
#include "runtime/views/Stage.h"

#include <QCoreApplication>

#include <stdexcept>

using namespace runtime;
using namespace std::chrono_literals;
using books::PathUtil;
using books::ZarnMng;
using engine::BookApplicationEvent;
namespace notice = engine::notice;

namespace reader {
namespace {

constexpr auto LongestDisposal = 3500ms;
constexpr auto LongestNotice = 4s; // at a shutdown, where perhaps nobody is there to tap it

template <class... V>
void log(const V&... values)
{
    books::Logger::getInstance().log("[BookApp]", values...);
}

} // namespace

QString BookApp::defaultVirtualClassesUrl()
{
    // The path is added to whichever server comes back, the configured one or the default.
    return serverSetting("TESSARO_CLASSES_URL", "https://classes.tessaro.example") + "/virtual_class/";
}

BookApp::BookApp()
{
    fillParent();
    _screen = make<HostScreen>();
    _screen->listen(HostScreen::BACK_TO_LIBRARY, this, &BookApp::backToLibrary);
    _closeAlert->setClosesApplication(true);
    _closeAlert->listen(engine::CloseAlert::CONFIRM, this, &BookApp::exit);
    externalPlayer::deleteCopies(); // of an earlier run
}

void BookApp::layOut(QSizeF size)
{
    View::layOut(size);
    // After stopReader there is no screen left to place.
    if (!_screen)
        return;
    const auto device = DeviceScreen::of(PlatformInfo::current());
    _screen->setScale(device.groupScale);
    // The place is given in the screen's own units. With a scale of 2, a top padding of 20 and a
    // height of 1000 the screen gets a height of 490 and fills the rest exactly.
    place(*_screen,
        { 0, device.paddingTop, size.width() / device.groupScale,
            (size.height() - device.paddingTop) / device.groupScale });
}

void BookApp::joinedStage()
{
    stage()->listen(key::Back, this, &BookApp::onBack, { .priority = 1 }); // before the library
    stage()->listen(window::Quit, this, &BookApp::onQuit);
    stage()->listen(window::Close, this, &BookApp::onBack);
    uncaughtErrors().listen("uncaughtError", this, &BookApp::onUncaughtError);
}

// ---- Start

void BookApp::startReader()
{
    // Checked before anything is set up, so a missing path throws without leaving a half-started
    // reader.
    const std::pair<const char*, const QString&> paths[] = { { "zarnFilePath not set", _zarnFilePath },
        { "playerFilePath not set", _playerFilePath }, { "userFilePath not set", _userFilePath } };
    for (const auto& [fault, path] : paths) {
        if (path.isEmpty())
            throw std::invalid_argument(fault);
    }
    _screen->setLoading(true);

    const auto application = localFile(_playerFilePath), storage = localFile(_userFilePath);
    PathUtil::getInstance().setAppDirectory(application);
    // openDatabase reads this folder back from PathUtil, so it must be set before the import
    // completes.
    PathUtil::getInstance().setLocalStore(storage);
    _files = std::make_unique<FileAnswers>(application + "/data/resources", storage + "/userfiles");
    _files->listenTo(*_screen->booksLibrary());
    _files->assetsManager().listen(BookApplicationEvent::REGISTER_DEBUG, this, &BookApp::onRegisterDebug);
    // The folders are asked for at each call, not once, while storage is copied because it is a
    // local.
    _tools = std::make_unique<ToolAnswers>(*this, _screen,
        [this, storage] { return _files->assetsManager().folders() << storage + "/userfiles"; });

    log(">> userID", _userID);
    // Importer, databases and session get this one id from here on, whoever reads. The classes get
    // _userCode besides it.
    _userID = books::TheReader;
    if (_virtualClassesUrl.isEmpty())
        _virtualClassesUrl = defaultVirtualClassesUrl();
    log("_zarnFilePath", _zarnFilePath);
    log("_playerFilePath", _playerFilePath);
    log("_userFilePath", _userFilePath);
    log("_userID", _userID);
    log("_isTeacher", _isTeacher);
    log("_virtualClassesUrl", _virtualClassesUrl);

    // By then the loading view is on the screen.
    callLater([this] {
        // The reader may have been stopped before this call comes.
        if (_screen)
            setZarnFile(localFile(_zarnFilePath));
    });
}

// The listeners are set before the file, so that an early answer isn't missed. The importer is
// shared, so both handlers take this host off it again.
void BookApp::setZarnFile(const QString& package)
{
    _zarnFile = package;
    auto& import = ZarnMng::getInstance();
    import.listen(ZarnMng::ERROR, this, &BookApp::onImporterError);
    import.listen(ZarnMng::COMPLETE, this, &BookApp::onImporterComplete);
    import.setUserID(double(_userID));
    import.setFile(package);
}

void BookApp::onImporterError(Event& event)
{
    const auto reason = event.info().toText();
    log("ImporterError:", reason);
    ZarnMng::getInstance().unlistenAll(this);
    _screen->setLoading(false);
    _screen->showError(reason);
}

void BookApp::onImporterComplete()
{
    log("onImporterComplete");
    ZarnMng::getInstance().unlistenAll(this);

    _libraryController = std::make_unique<LibraryController>();
    _libraryController->listen(BookApplicationEvent::REGISTER_DEBUG, this, &BookApp::onRegisterDebug);
    _libraryController->listen(LibraryController::OPEN_BOOK_REQUEST, this, &BookApp::openBook);
    _libraryController->setView(_screen->booksLibrary());
    // The databases must be open before the user can pick a book, because openBook looks up its
    // links there.
    openDatabase();
    _screen->setTitle(_libraryController->booksList().at(0)["book"]["title"].toText());
    _screen->showShelf();
    _screen->setLoading(false);
    if (const auto notice = ZarnMng::getInstance().notice(); !notice.isEmpty())
        std::make_shared<engine::CustomAlert>(notice)->open(*_screen, true);
}

// Both managers work on the same file, and stopReader disposes both.
void BookApp::openDatabase()
{
    const auto folder = PathUtil::getInstance().localStore();
    const auto file = folder + "/db";
    _book.isTeacher = _isTeacher;
    _book.dataManagerV2 = std::make_shared<books::DBManagerV2>();
    _book.dataManagerV2->setDatabase(file);
    _book.dataManager = std::make_shared<books::DBManager>(books::Session{ .user_id = _userID }, folder);
    _book.dataManager->listen(books::DBManager::ERROR, this,
        [](Event& event) { log("onDataManagerError error:" + event.info().toText()); });
    _book.dataManager->setDatabase(file);
}

// ---- The open book

void BookApp::openBook()
{
    _screen->setLoading(true);
    const auto item = _libraryController->selectedBook();
    const auto local = item["local_resource_id"];
    // A local id wins: with 12 as local and 7 as general id the book is looked up under 12,
    // without a local one under 7.
    const auto resource = (local.isTruthy() ? local : item["resource_id"]).toInt();
    log("selectedBookResource", resource);

    Value links;
    // links is a local that is read right after the call, so this relies on the callback having
    // run by then. A failure leaves it empty, which counts as a book without links: the loading
    // view goes and the shelf stays.
    _book.dataManager->getLinksByResourceId(
        resource, [&links](const Value& result) { links = result["data"]; }, [](const Value&) {});
    if (links.size() == 0)
        return _screen->setLoading(false);
    _book.currentBook = item;
    _book.session = { _userID, links.at(0)["book_id"].toInt(), resource };
    startEngine();
}

void BookApp::startEngine()
{
    _bookManager = std::make_shared<BookReaderManager>();
    // The engine listens to itself here, so the unlistenAll(this) in dropEngine doesn't touch this
    // connection.
    _bookManager->listen(BookReaderManager::COMPLETE, _bookManager.get(), &BookReaderManager::openBookReader);
    _bookManager->setConfigData(
        Value::object({ { "sessionObject", Value::object({ { "user_id", _userID } }) } }));
    _screen->bookContainer().add(_bookManager);

    _bookManager->listen(notice::CloseReaderClick, this, &BookApp::closeBook);
    _bookManager->listen(BookApplicationEvent::REGISTER_DEBUG, this, &BookApp::onRegisterDebug);
    answerDataRequests(*_bookManager, *this, _book);
    _files->listenTo(*_bookManager);
    _tools->listenTo(*_bookManager);
    _screen->showBook();

    openClasses();
}

// Needs the engine's component and the open database, so it comes after both. dropEngine closes
// the view again.
void BookApp::openClasses()
{
    const auto classes = std::make_shared<engine::VirtualClassesView>(
        std::make_shared<books::ClassWork>(_book.dataManager), _bookManager->component());
    _screen->setVcView(classes);
    classes->setServerUrl(_virtualClassesUrl);
    classes->setTeacherRes(ZarnMng::getInstance().teacherRes());
    classes->setSessionData(
        Value::object({ { "user_id", _userID }, { "user_code", _userCode }, { "isTeacher", _isTeacher } }));
}

// ---- Leaving

// The engine sends both of these twice, the copy inside the dispatch of the first.
void BookApp::closeBook()
{
    if (!_bookManager)
        return;
    _screen->showShelf();
    _screen->setLoading(true);
    disposeEngine();
}

void BookApp::disposeEngine()
{
    // Started before dispose, since the engine may answer inside that call. Started afterwards,
    // the timer would run on after dropEngine had stopped it.
    _disposal.start(LongestDisposal); // for an engine that never answers
    _bookManager->listen(notice::DisposeComplete, this, &BookApp::onEngineDisposed);
    _bookManager->dispose();
}

// A large file of the user's may take its time on a slow disk.
void BookApp::onDisposalOverdue()
{
    // Each round adds 3.5 seconds while a file is being saved. A save that takes 8 seconds is
    // still running at 3.5 and 7, and the book is left at 10.5.
    if (_files->isSaving())
        _disposal.start(LongestDisposal);
    else
        leaveBook();
}

// What a pupil hands in by leaving is on its way to the class.
void BookApp::onEngineDisposed(Event& event)
{
    if (const auto notice = event.info().to<Popup>())
        _lossNotice = notice;
    // The timer may have been first, and then the engine is gone already.
    if (_bookManager)
        _screen->vcView()->finishSending([this] { leaveBook(); });
}

// Reached from the engine's answer and from the timer; whichever comes second finds no engine and
// returns. The lock keeps this object alive until the end, since the dispatch may release its last
// owner and _isExiting is read afterwards.
void BookApp::leaveBook()
{
    if (!_bookManager)
        return;
    const auto hold = weak_from_this().lock(); // the library drops the host
    dropEngine();
    const auto notice = std::exchange(_lossNotice, nullptr);
    // The user may still be reading what was lost, so the application ends when that notice
    // closes. At a shutdown _patience limits the wait, as no engine holds it up any more.
    if (_isExiting && notice && notice->isOpen()) {
        notice->listen(popup::Close, this, &BookApp::endApplication);
        return;
    }
    dispatch(EXIT_READER);
    if (_isExiting)
        endApplication();
}

// _bookManager is emptied first, so whatever is called back during the teardown sees no open book.
// The local pointer keeps the engine alive until its listeners, tools and classes are detached.
void BookApp::dropEngine()
{
    _disposal.stop();
    const auto engine = std::exchange(_bookManager, nullptr);
    if (!engine)
        return;
    engine->unlistenAll(this);
    _files->stopListeningTo(*engine);
    _tools->stopListeningTo(*engine);
    _tools->close();
    _screen->vcView()->close();
    engine->removeFromParent();
    _screen->setVcView(nullptr);
}

void BookApp::backToLibrary()
{
    dispatch(EXIT_READER);
}

// By the back key, and by the window's close button.
void BookApp::onBack(Event& event)
{
    event.preventDefault();
    event.stopImmediatePropagation();
    _closeAlert->open(stage()->content(), true); // it stays when the host has gone before the application
}

void BookApp::onQuit(Event& event)
{
    event.preventDefault();
    // Started before exit, so that a shutdown isn't held up by a notice nobody closes. The default
    // is prevented to give an open book time to save.
    _patience.start(LongestNotice);
    exit();
}

void BookApp::onShutdownOverdue()
{
    // Another four seconds for each round with a book still open. The disposal timer ends that in
    // its turn, once no file is being saved.
    if (_bookManager) // what it holds comes first
        _patience.start(LongestNotice);
    else
        endApplication();
}

void BookApp::exit()
{
    // A second request while the first is waiting must not dispose the engine again.
    if (std::exchange(_isExiting, true))
        return;
    if (!_bookManager)
        return endApplication();
    disposeEngine();
}

void BookApp::endApplication()
{
    // When EXIT_READER has already made the library stop the reader, this returns at once.
    stopReader();
    externalPlayer::deleteCopies();
    QCoreApplication::exit();
}

// Dropped by the library without a word.
void BookApp::leftStage()
{
    stopReader();
}

// May be called more than once: by the library, on leaving the stage and at the end of the
// application. It doesn't wait for the engine's answer as closeBook does, so everything has to be
// saved before it returns.
void BookApp::stopReader()
{
    if (!_screen)
        return;
    if (_bookManager) { // it still hands over what it holds
        _bookManager->dispose();
        // Comes after dispose, which may hand over more files to save.
        _files->finishSaving();
    }
    // The engine's data requests are answered from _book, so it goes before the databases do.
    dropEngine();
    if (!_isExiting)
        _closeAlert->close();
    if (_book.dataManager) {
        // Must come before dispose, while the database can still be written.
        _book.dataManager->saveUserData(_userID);
        _book.dataManager->dispose();
        _book.dataManagerV2->dispose();
    }
    if (_libraryController)
        _libraryController->dispose();
    if (_files)
        _files->assetsManager().clean();
    // Emptied after its last use above. The instances disposed below belong to the whole process
    // and would otherwise outlive this host with its paths and user.
    _screen.reset();
    ZarnMng::dispose();
    PathUtil::dispose();
    DeviceUtil::dispose();
    books::Logger::dispose();
    removeChildren();
    // The stage and the error source outlive the host as well, so its listeners from joinedStage
    // are taken off them. There may be no stage, when the host never joined one.
    if (stage())
        stage()->unlistenAll(this);
    uncaughtErrors().unlistenAll(this);
}

// ---- The log

void BookApp::onRegisterDebug(Event& event)
{
    log("onRegisterDebug", json::write(event.info()));
}

void BookApp::onUncaughtError(Event& event)
{
    log("onUncaughtErrorEvent.. target:" + event.info()["where"].toText()
        + "\ntext:" + event.info()["text"].toText());
}

} // namespace reader
