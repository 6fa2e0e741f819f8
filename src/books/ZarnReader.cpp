/*
 * Has the index of a package read by ZARNClassLibraries, then keeps only the code and a shared
 * PackageFiles, from which files are taken by path. Without the latter, lookups give nothing or an
 * empty list.
 */
#include "books/ZarnReader.h"

#include "books/ZARNClassLibraries.h"

namespace books {

void ZarnReader::loadZARN(const QString& file)
{
    // Drops the former book first, so that none of its files is found while the new index is read.
    dispose();
    _file = file;
    _libraries = std::make_shared<ZARNClassLibraries>();
    _libraries->listen(ZARNEventFile::LOAD_COMPLETE, this, &ZarnReader::onLoaded);
    _libraries->listen(ZARNClassLibraries::ERROR, this, &ZarnReader::onFailed);
    _libraries->load(file);
}

void ZarnReader::onLoaded()
{
    const auto& archive = _libraries->zarnArchive();
    _files = std::make_shared<PackageFiles>(_file, archive.FILES);
    _code = archive.CODE;
    // It is still speaking; then nobody needs it any more, nor what it watches.
    runtime::FrameClock::instance().callLater(*this, [done = std::exchange(_libraries, nullptr)] {});
    dispatch(COMPLETE);
}

void ZarnReader::onFailed(runtime::Event& event)
{
    dispatch(ERROR, event.info());
}

std::optional<QByteArray> ZarnReader::getFile(const QString& path) const
{
    if (!_files)
        return {};
    // A missing path is only logged here; the answer still comes from get().
    if (!_files->contains(path))
        qDebug().noquote() << "FILE NOT FOUND >>>" << path;
    return _files->get(path);
}

QStringList ZarnReader::getDirContent(const QString& path) const
{
    return _files ? _files->namesIn(path) : QStringList();
}

void ZarnReader::dispose()
{
    _libraries.reset();
    _files.reset();
    _file.clear();
    _code.clear();
}

} // namespace books
