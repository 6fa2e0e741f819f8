/*
 * Stands between the package engine and its listeners. Progress and completion first update the
 * state kept here and then go out again from this object, so that a listener finds in the getters
 * what belongs to the event. Memory and network events come on their own, whether or not a package
 * is at work.
 */
#include "books/ZARNClassLibraries.h"

#include "books/PackageFiles.h"

#include <QFile>

#include <unistd.h>

namespace books {

using namespace std::chrono_literals;

ZARNClassLibraries::ZARNClassLibraries()
{
    _engine.listen(ZARNEventFile::LOAD_PROGRESS, this, &ZARNClassLibraries::onLoadProgress);
    _engine.listen(ZARNEventFile::LOAD_COMPLETE, this, &ZARNClassLibraries::onLoadComplete);
    _engine.listen(ZARNUtilityCompression::ERROR, this, &ZARNClassLibraries::onLoadError);
    _engine.listen(ZARNEventFile::CREATE_PROGRESS, this, &ZARNClassLibraries::onCreateProgress);
    _engine.listen(ZARNEventFile::CREATE_COMPLETE, this, &ZARNClassLibraries::onCreateComplete);
    _network.listen(runtime::Reachability::CHANGE, this, [this] { dispatch(INTERNET_CHANGED); });
    _memoryTimer.start(500ms, true);
}

void ZARNClassLibraries::setPublicKey(const QString& text)
{
    _publicKey = text;
    _engine.setPublicKey(text);
}

void ZARNClassLibraries::lookAtMemory()
{
    QFile pages("/proc/self/statm"); // all of them, then those in memory
    // The second number counts pages: 2,560 of them at 4,096 bytes make 10,485,760 bytes. When the
    // file can't be opened, the last value stays and the event goes out all the same.
    if (pages.open(QIODevice::ReadOnly))
        _memory = pages.readAll().split(' ').value(1).toLongLong() * sysconf(_SC_PAGESIZE);
    dispatch(MEMORY_CHANGED);
}

void ZARNClassLibraries::load(const QString& file)
{
    // The former index goes first, so that no listener finds it during the progress of the new
    // file.
    zarnArchiveInit();
    _loadingPercent = 0;
    _engine.setLoadingPercent(0);
    dispatch(ZARNEventFile::LOAD_PROGRESS);
    _engine.load(file);
}

void ZARNClassLibraries::onLoadProgress()
{
    static const runtime::EventType progress = ZARNEventFile::LOAD_PROGRESS;
    _loadingPercent = _engine.loadingPercent();
    dispatch(progress);
}

void ZARNClassLibraries::onLoadComplete(ZARNEventFile& event)
{
    // Takes the index out of the engine's event. The one sent on carries none: listeners ask
    // zarnArchive().
    _zarnArchive = std::move(event.archive);
    dispatch(ZARNEventFile(ZARNEventFile::LOAD_COMPLETE));
}

void ZARNClassLibraries::onLoadError(runtime::Event& event)
{
    dispatch(ERROR, event.info());
}

std::optional<QByteArray> ZARNClassLibraries::extractToByteArray(
    const QString& file, const ZARNObjectFile& record)
{
    return PackageFiles::extract(file, record);
}

void ZARNClassLibraries::compress(
    const QString& sourceFolder, const QString& destinationFolder, const QString& name)
{
    _engine.compress(sourceFolder, destinationFolder, name);
}

void ZARNClassLibraries::onCreateProgress(ZARNEventFile& event)
{
    _compressFile = event.file;
    _compressPercent = _engine.compressPercent();
    dispatch(*event.clone());
}

void ZARNClassLibraries::onCreateComplete()
{
    // Failure ends here as well as success; errorText() tells them apart. The reset comes before
    // the events, so the last CREATE_PROGRESS shows 0 percent and no file.
    _compressPercent = 0;
    _compressFile = {};
    dispatch(ZARNEventFile(ZARNEventFile::CREATE_PROGRESS));
    dispatch(ZARNEventFile(ZARNEventFile::CREATE_COMPLETE));
}

} // namespace books
