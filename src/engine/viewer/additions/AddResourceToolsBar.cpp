/*
 * Obtains files, pictures and recordings, and packs each into the same kind of record for the
 * screen to name and store. A file is chosen, read in the background and then handed to save(), or
 * refused with an alert. A recording comes from a recorder that this bar opens and removes,
 * following the state of its record button. Links carry no data here: the bar only reports the
 * click.
 */
#include "engine/viewer/additions/AddResourceToolsBar.h"

#include "engine/dialogs/CustomAlert.h"
#include "engine/events/BookNavigationEvent.h"
#include "engine/viewer/additions/AdditionSkins.h"
#include "runtime/events/Background.h"
#include "runtime/system/PictureLibrary.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/views/Stage.h"

#include <QDateTime>
#include <QFileInfo>

#include <sys/mman.h>
#include <unistd.h>

using namespace runtime;

namespace engine {
namespace {

using Navigation = BookNavigationEvent;

constexpr auto Unknown = "external";
constexpr QRectF LibraryAnchor(500, 700, 100, 100);

struct Row {
    const char* type;
    QStringList extensions;
};

// The two tables answer separately, so a file can be known to one and not the other: ".wav" is
// "external" here but "audio" below, and ".pdf" is "external" here but "text" below.
const Row resourceTypes[] = {
    { "img", { ".jpeg", ".jpg", ".png", ".gif" } },
    { "audio", { ".mp3" } },
    { "video", { ".mp4", ".flv" } },
};
const Row learningTypes[] = {
    { "img", { ".gif", ".jpeg", ".jpg", ".png" } },
    { "audio", { ".aiff", ".acc", ".mp3", ".ogg", ".wav", ".wma" } },
    { "video",
        { ".3gp", ".asf", ".avi", ".flv", ".m4v", ".mkv", ".mp2", ".mp4", ".mpeg", ".mpg", ".mov", ".ogm",
            ".ogv", ".rmvb", ".webm", ".wmv" } },
    { "text", { ".doc", ".docx", ".pdf", ".pps", ".ppt", ".pptx", ".txt", ".xls", ".xlsx" } },
};

// Returns the first row that lists the extension, or Unknown. The comparison is case-sensitive and
// includes the dot, so the caller passes it in lower case, as ".png".
template <std::size_t N>
QString typeIn(const Row (&table)[N], const QString& extension)
{
    const auto row = std::find_if(std::begin(table), std::end(table),
        [&](const Row& each) { return each.extensions.contains(extension); });
    return row == std::end(table) ? Unknown : row->type;
}

// The interface waits whenever memory comes and goes: of a film, that is 50 pages in place of 25,000.
void useLargePages(QByteArray& bytes)
{
    void* begin = bytes.data();
    auto room = std::size_t(bytes.size());
    // madvise needs an address on a page boundary, so std::align moves begin up to the next one
    // and reduces room by the same amount. With pages of 4,096 bytes, a start 16 bytes into a page
    // moves on by 4,080. When less than one page would remain it returns null and no advice is
    // given. The advice is only a hint, so its result is ignored.
    if (std::align(std::size_t(sysconf(_SC_PAGESIZE)), 1, begin, room))
        madvise(begin, room, MADV_HUGEPAGE);
}

// Null when it can't be read to its end.
Value readWhole(const QString& path)
{
    QFile file(path);
    if (!QFileInfo(path).isFile() || !file.open(QIODevice::ReadOnly | QIODevice::Unbuffered))
        return nullptr;
    // The bytes are left unset because the read overwrites them. Filling them first would touch
    // the whole block before useLargePages could give its advice.
    QByteArray content(file.size(), Qt::Uninitialized);
    useLargePages(content);
    // A file that has shrunk since its size was taken gives fewer bytes than asked for, and counts
    // as unreadable.
    return file.read(content.data(), content.size()) == content.size() ? Value(content) : Value(nullptr);
}

} // namespace

AddResourceToolsBar::AddResourceToolsBar()
{
    addAdditionSkins();
}

void AddResourceToolsBar::partAdded(const PartSlot& part)
{
    // The handler is chosen when the button arrives. On iOS the picture library supplies the kind;
    // elsewhere it comes from the file's extension.
    if (part == fileButton)
        fileButton->listen(pointer::Click, this,
            PlatformInfo::current().isIos() ? &AddResourceToolsBar::choosePicture
                                            : &AddResourceToolsBar::chooseFile);
    else if (part == linkButton)
        linkButton->listen(pointer::Click, this,
            [this] { dispatch(Navigation(Navigation::SAVE_RESOURCE_LINK, nullptr, true)); });
    else if (part == recButton)
        recButton->listen(pointer::Click, this, &AddResourceToolsBar::toggleRecorder);
}

void AddResourceToolsBar::save(
    const EventType& request, const Kind& kind, const QString& name, const Value& data)
{
    // Files and recordings share this shape, and UserResources relies on it: it takes "infoDB"
    // from the event and "fileName" from the record.
    const auto record
        = Value::object({ { "resource_type", kind.resourceType }, { "learning_type", kind.learningType },
            { "data", data }, { "fileName", name }, { "file_upload", "file_upload" } });
    dispatch(Navigation(request, Value::object({ { "infoDB", record } }), true));
}

// ---- Files

// By the extension, from the last dot on.
AddResourceToolsBar::Kind AddResourceToolsBar::kindOf(const QString& fileName)
{
    // "Photo.JPG" gives ".jpg", so both types are "img". A name without a dot makes lastIndexOf
    // return -1, which is raised to 0; the whole name is then looked up, matches no row and gives
    // "external".
    const auto extension = fileName.mid(std::max<qsizetype>(fileName.lastIndexOf('.'), 0)).toLower();
    return { typeIn(resourceTypes, extension), typeIn(learningTypes, extension) };
}

void AddResourceToolsBar::chooseFile()
{
    FileDialog::current().open(*this, [this](const QString& file) {
        const QFileInfo info(file);
        // Checked before anything is read, so a large file costs no memory. Exactly 104,857,600
        // bytes still pass; one more is refused.
        if (info.size() > MAX_SIZE)
            return refuse("Ce fichier est trop grand. Il peut avoir 100 Mo au plus.");
        load(file, info.fileName(), kindOf(info.fileName()));
    });
}

void AddResourceToolsBar::choosePicture()
{
    const PictureLibrary::Bubble bubble{ LibraryAnchor, stage()->size() / 3 };
    PictureLibrary::current().choose(*this, bubble, [this](const PictureLibrary::Medium& medium) {
        // Whatever isn't an "image" counts as a video. The library's word for the kind also serves
        // as the file name below.
        const QString type = medium.kind == "image" ? "img" : "video";
        load(medium.file, medium.kind, { type, type });
    });
}

void AddResourceToolsBar::load(const QString& file, const QString& name, const Kind& kind)
{
    // The reading step captures only a copy of the path and doesn't touch the bar. The closing
    // step copies the name and kind, because the references passed in may be gone by the time it
    // runs.
    inBackground(
        *this, [file] { return readWhole(file); },
        [=, this](const Value& content) {
            if (content.isNull())
                return refuse("Ce fichier ne peut pas être lu.");
            save(Navigation::SAVE_RESOURCE_FILE, kind, name, content);
        });
}

void AddResourceToolsBar::refuse(const QString& reason)
{
    std::make_shared<CustomAlert>(reason)->open(*this, true);
}

// ---- Recordings

void AddResourceToolsBar::close()
{
    setVisible(false);
    if (!_recorder || !_recorder->isEmpty())
        return;
    // toggleRecorder goes by the button's state, so the button must be released first; otherwise
    // the empty recorder would be replaced by a new one.
    recButton->setSelected(false);
    toggleRecorder();
}

void AddResourceToolsBar::toggleRecorder()
{
    // Brings the recorder into line with the button. The old one is removed in either case, so
    // there is never more than one, and a new one is made only while the button is selected.
    if (const auto recorder = std::exchange(_recorder, nullptr))
        recorder->removeFromParent();
    if (!recButton->isSelected())
        return;
    // Made in the bar's parent, not in the bar, so that it stays in view when close() hides the
    // bar.
    _recorder = parent()->make<Recorder2>();
    _recorder->fillParent();
    _recorder->listen(Recorder2Event::MP3_COMPLETE, this, &AddResourceToolsBar::onRecorded);
}

void AddResourceToolsBar::onRecorded(Event& event)
{
    recButton->setSelected(false);
    toggleRecorder();
    // An event without data closes the recorder and saves nothing. "karaoke" sets a recording
    // apart from an imported audio file, whose two types are both "audio".
    if (const auto take = event.info()["data"]; !take.isNothing())
        save(Navigation::SAVE_RESOURCE_MP3, { "audio", "karaoke" },
            QString::number(QDateTime::currentMSecsSinceEpoch()) + ".mp3", take);
}

} // namespace engine
