/*
 * Finds the address for a file the engine or the shelf asks for, and stores files made by the
 * user. A request is sorted by the marker in its name: package files go through an AssetRequest,
 * the user's and the application's are looked up in their folders. Each save carries the _saving
 * ticket, whose use count tells isSaving and finishSaving whether any is still under way.
 */
#include "reader/FileAnswers.h"

#include "books/DBAccess.h"
#include "engine/events/BookApplicationEvent.h"
#include "reader/tools/AssetRequest.h"
#include "reader/tools/FileWriter.h"
#include "runtime/events/Background.h"
#include "runtime/system/FileAddress.h"

#include <QCoreApplication>
#include <QRegularExpression>

using namespace runtime;
using engine::Answerable;
using engine::BookApplicationEvent;

namespace reader {
namespace {

const QString InPackage = "zarn:/";
constexpr int LongestName = 240; // in bytes; a file on its way has a longer one
const QString OfUser = FileWriter::PREFIX;

// The name is tried as written and decoded: "..%2Fa.png" stays inside as written but decodes to
// "../a.png", so the answer is null.
Value addressInside(const QString& folder, const QString& name)
{
    // Whoever loads the address may take what looks like an escape for one.
    const bool staysInside
        = !fileInside(folder, name).isEmpty() && !fileInside(folder, decoded(name)).isEmpty();
    return staysInside ? Value(fileAddress(fileInside(folder, name))) : Value(nullptr);
}

// Cuts all up to and including the prefix: "app/zarn:/img/a.png" gives "img/a.png". The prefix
// must occur in the name, as a failed search would still cut characters off.
QString behind(const QString& prefix, const QString& name)
{
    return name.mid(name.indexOf(prefix) + prefix.size());
}

} // namespace

FileAnswers::FileAnswers(const QString& appResourcesFolder, const QString& userResourcesFolder)
    : _appResourcesFolder(appResourcesFolder)
    , _userResourcesFolder(userResourcesFolder)
{
}

void FileAnswers::listenTo(EventDispatcher& sender)
{
    sender.listen(BookApplicationEvent::FILE_REQUEST, this, &FileAnswers::onFileRequest);
    sender.listen(BookApplicationEvent::SAVE_FILE_REQUEST, this, &FileAnswers::onSaveFileRequest);
}

void FileAnswers::onFileRequest(Event& request)
{
    auto& info = request.info();
    auto& asker = Answerable::askerOf(request);
    if (info["fake"].toBool())
        return asker.setAnswer("data", info["path"]);

    const bool isAsset = info.has("asset");
    const auto name = (isAsset ? info["asset"]["filename"] : info["path"]).toText();
    if (name.isEmpty())
        return asker.take(info, nullptr);

    const bool isOfUser = name.contains(OfUser);
    // With both markers in the name, an asset is taken from the user's folder and a plain path
    // from the package.
    if (name.contains(InPackage) && !(isAsset && isOfUser)) {
        info.set("path", behind(InPackage, name)); // the package knows it as written, or decoded
        return AssetRequest().send(_assetsManager, asker, info);
    }
    if (isOfUser)
        return asker.take(info, addressInside(_userResourcesFolder, behind(OfUser, name)));

    // Callbacks load the address, the others read names from it.
    const auto address = addressInside(_appResourcesFolder, decoded(name));
    // A property takes precedence over a callback, so a request with both gets the decoded form.
    const bool goesToCallback = info.has("callback") && !info.has("property");
    asker.take(info, goesToCallback || address.isNull() ? address : Value(decoded(address.toText())));
}

void FileAnswers::onSaveFileRequest(Event& request)
{
    const auto& info = request.info();
    if (info["data"].isNothing())
        return;
    const auto folder = books::newResourceCode();
    // Only the last part is kept, after either kind of slash: "C:\pics\a.png" becomes "a.png".
    auto name = info["filename"].toText().section(QRegularExpression("[/\\\\]"), -1);
    // Encoded bytes count, not characters: in UTF-8, 130 times "é" makes 260 bytes, so ten
    // characters go from the front.
    while (QFile::encodeName(name).size() > LongestName)
        name.remove(0, 1); // its end tells what it is
    FileWriter{
        .data = info["data"],
        .destination = _userResourcesFolder + '/' + folder + '/' + name,
        .caller = request.target(),
        .callback = info["callback"],
        .ticket = _saving,
    }
        .write();
}

void FileAnswers::finishSaving()
{
    // The answers are posted to this thread and have to be delivered here, as its event loop is
    // held up. One of them may start another save, hence the loop.
    while (isSaving()) {
        workers().waitForDone();
        QCoreApplication::sendPostedEvents(&FrameClock::instance(), QEvent::MetaCall); // their answers
    }
}

} // namespace reader
