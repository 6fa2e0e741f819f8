/*
 * Turns a chosen package into a filled database in a chain of asynchronous steps. setFile() lets
 * the reader open the package, readBook() has its rows made in the background, loadBook() puts
 * them into a fresh database under a working name, and onLoaded() gives that its final name. The
 * teacher's catalogue is asked for alongside, and COMPLETE waits for it one second at most.
 * Failures leave the chain through fail().
 */
#include "books/ZarnMng.h"

#include "books/Logger.h"
#include "books/PathUtil.h"
#include "books/Schema.h"
#include "books/ZARNUtilityCompression.h"
#include "runtime/events/Background.h"

#include <QFileInfo>
#include <QUrl>

namespace books {

using namespace std::chrono_literals;

namespace {

// After a sudden end, half a book called "db" would be taken for damaged work.
const QString Loading = "/db.new";

} // namespace

ZarnMng::ZarnMng()
{
    _reader.listen(ZarnReader::COMPLETE, this, &ZarnMng::readBook);
    _reader.listen(ZarnReader::ERROR, this, [this](runtime::Event& event) { fail(event.info().toText()); });
    _loader.listen(JsonToDB::COMPLETE, this, &ZarnMng::onLoaded);
    _loader.listen(
        JsonToDB::ERROR, this, [this](runtime::Event& event) { failDatabase(event.info().toText()); });
}

QString ZarnMng::userDataFolder()
{
    return PathUtil::getInstance().localStore();
}

void ZarnMng::setFile(const QString& package)
{
    _file = package;
    if (QFileInfo(package).isFile())
        _reader.loadZARN(package);
    else
        fail("zarn file does not exist! \npath: " + QUrl::fromLocalFile(package).toString());
}

void ZarnMng::readBook()
{
    _resourceFiles.clear();
    _teacherFiles.clear();
    _teacherRes = runtime::Value::object();
    _teacherList.request(CODE(), [this](const QString& files) { onTeacherFiles(files); });
    // Copied into the background task, which therefore touches no member of this object; the
    // package is shared and stays good should the reader move on.
    const BookImport bookImport{
        .package = _reader.files(),
        .resourcesFolder = PathUtil::getInstance().appDirectory() + "/data/resources",
        .userDataFolder = userDataFolder(),
        .codeFile = _file + ".code",
    };
    runtime::inBackground(
        *this, [bookImport] { return bookImport.run(); },
        [this](BookImport::Result book) { loadBook(std::move(book)); },
        [this] { fail(ZARNUtilityCompression::NoMemory); });
}

void ZarnMng::loadBook(BookImport::Result book)
{
    // Written before the error is looked at, so a failed import leaves its messages too.
    for (const auto& message : book.log)
        Logger::getInstance().log("[ZarnMng]", message);
    if (!book.error.isEmpty())
        return fail(book.error);

    _resourceFiles = std::move(book.resourceFiles);
    // Catalogue and book arrive in either order; onTeacherFiles() makes the same call, and the
    // later of the two has both halves.
    TeacherList::addNamed(_teacherFiles, _resourceFiles, _teacherRes);
    _specialChars = book.special_chars;
    _printable = book.printable;
    _notice = book.notice;

    const auto database = userDataFolder() + "/db", loading = userDataFolder() + Loading;
    const auto emptyDatabase = PathUtil::getInstance().appDirectory() + "/data/assets/default.sqlite3";
    // QFile::rename overwrites nothing: a file left by an interrupted import would stop the
    // renaming below.
    QFile::remove(loading); // makes room
    if (const auto error = replaceDatabase(database, emptyDatabase); !error.isEmpty())
        return failDatabase(error);
    if (!QFile::rename(database, loading))
        return failDatabase("it can't be renamed");
    _loader.setDbFile(loading);
    _loader.populateDB(std::move(book.rows));
}

void ZarnMng::onLoaded()
{
    if (!QFile::rename(userDataFolder() + Loading, userDataFolder() + "/db"))
        return failDatabase("it can't be renamed");
    if (_teacherFiles.isEmpty())
        _patience.start(1s);
    else
        complete();
}

// Only a running timer means that all else is done. An earlier answer is just stored for
// onLoaded() to find; one that comes after the second has passed still fills teacherRes, without
// another COMPLETE.
void ZarnMng::onTeacherFiles(const QString& files)
{
    _teacherFiles = files;
    TeacherList::addNamed(_teacherFiles, _resourceFiles, _teacherRes);
    if (_patience.isRunning())
        complete();
}

void ZarnMng::complete()
{
    // An answer ends the wait early; the timer would otherwise send COMPLETE again.
    _patience.stop();
    dispatch(COMPLETE);
}

void ZarnMng::failDatabase(const QString& reason)
{
    const auto database = QUrl::fromLocalFile(userDataFolder() + "/db");
    Logger::getInstance().log("[ZarnMng]", "createDb error:", reason, database.toString());
    fail("Le livre ne peut pas être préparé : l’appareil est peut-être plein.");
}

void ZarnMng::fail(const QString& reason)
{
    dispatch(ERROR, reason);
}

} // namespace books
