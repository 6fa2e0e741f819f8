/*
 * Streams a network reply into a part file by turns: blocks are read on the calling thread, a
 * background task writes them, and more are read only once that task has reported back. When the
 * reply is finished and empty, its status, its length and the package's trailer are checked before
 * the file takes its place. A null _network marks the download as over, so a background result
 * that arrives afterwards is dropped.
 */
#include "library/Downloader.h"

#include "library/Logger.h"
#include "runtime/events/Background.h"
#include "runtime/system/Http.h"
#include "runtime/system/PartFile.h"

#include <QNetworkReply>
#include <QRegularExpression>

#include <numeric>

namespace library {

namespace {
constexpr qint64 BlockSize = 1024 * 1024; // fits into the processor's cache: twice as fast as 4 MB
constexpr int MostBlocks = 4; // received ahead, and written in one go: a change of thread takes time too
constexpr auto LongestSilence = std::chrono::seconds(60);

qint64 sizeOf(const QByteArrayList& blocks)
{
    return std::accumulate(blocks.begin(), blocks.end(), qint64(0),
        [](qint64 size, const QByteArray& block) { return size + block.size(); });
}

// The sign-in page of a school's network also comes with status 200 and the right length. A package ends
// in a trailer: a text in Base64, filled up with "~".
bool isPackage(runtime::PartFile& file)
{
    // The whole tail has to match: 200 Base64 characters and 55 "~" pass, while 255 Base64
    // characters without a "~" fail, as does a page with a "<" in it.
    constexpr int TrailerSize = 255;
    static const QRegularExpression trailer("\\A[A-Za-z0-9+/]+={0,2}~+\\z");
    const auto end = file.lastBytes(TrailerSize);
    return end.size() == TrailerSize && trailer.match(QString::fromLatin1(end)).hasMatch();
}
} // namespace

Downloader::~Downloader()
{
    close();
}

void Downloader::download(const QString& address, const QString& file)
{
    _file = std::make_shared<runtime::PartFile>(file);
    _network = runtime::http::get(QUrl(address), MostBlocks * BlockSize);
    QObject::connect(_network, &QNetworkReply::metaDataChanged, &_listener, [this] { onOpen(); });
    QObject::connect(_network, &QNetworkReply::readyRead, &_listener, [this] { takeBlocks(); });
    // The end of the reply also goes through takeBlocks(), because bytes may still be unread;
    // finish() has to wait until they are on the disk.
    QObject::connect(_network, &QNetworkReply::finished, &_listener, [this] { takeBlocks(); });
    _silence.start(LongestSilence);
    // Reported later rather than from inside download(), so that a caller who attaches its
    // listeners after this call still hears of it.
    if (!_file->open())
        runtime::FrameClock::instance().callLater(*this, [this] { fail("the file cannot be written"); });
}

void Downloader::onOpen()
{
    if (std::exchange(_isOpen, true))
        return;
    dispatch(OPEN);
}

void Downloader::takeBlocks()
{
    // Signals that come during a write can be ignored: the write's own completion calls this
    // again.
    if (!_network || _isWriting)
        return;

    // With 2.5 MB waiting this takes blocks of 1, 1 and 0.5 MB. An empty list means either the end
    // or a pause, and only a pause starts the silence timer.
    QByteArrayList blocks;
    while (blocks.size() < MostBlocks && _network->bytesAvailable())
        blocks.append(_network->read(BlockSize));
    if (!blocks.isEmpty())
        write(blocks);
    else if (_network->isFinished())
        finish();
    else
        _silence.start(LongestSilence);
}

void Downloader::write(const QByteArrayList& blocks)
{
    _isWriting = true;
    _silence.stop(); // it is the disk that takes its time
    // The task holds its own share of the file, so close() may drop _file while blocks are still
    // being written.
    runtime::inBackground(
        *this,
        [file = _file, blocks] {
            return std::ranges::all_of(blocks, [&](const auto& block) { return file->write(block); });
        },
        [this, size = sizeOf(blocks)](bool isWritten) {
            _isWriting = false;
            if (!_network)
                return;
            if (!isWritten)
                return fail("the disk is full or cannot be written");
            _written += size;
            const auto hold = weak_from_this().lock(); // whoever hears of the progress may drop this
            const auto total = std::max(announcedSize(), qint64(0));
            dispatch(
                PROGRESS, runtime::Value::object({ { "bytesLoaded", _written }, { "bytesTotal", total } }));
            takeBlocks();
        });
}

void Downloader::finish()
{
    if (!runtime::http::isSuccess(*_network))
        return fail(runtime::http::failureText(*_network));
    if (announcedSize() > 0 && announcedSize() != _written)
        return fail("another length than announced");

    // Stays set to the end, so that a late signal can't start a second finish().
    _isWriting = true;
    runtime::inBackground(
        *this, [file = _file] { return isPackage(*file) && file->takePlace(); },
        [this](bool isInPlace) {
            if (!_network)
                return;
            if (!isInPlace)
                return fail("no book package, or no room for it");
            close();
            dispatch(COMPLETE);
        });
}

void Downloader::fail(const QString& reason)
{
    Logger::getInstance().log(LogLevel::ERROR, "Downloader", { reason });
    const auto hold = weak_from_this().lock();
    close();
    dispatch(IO_ERROR, runtime::Value::object({ { "text", reason } }));
    dispatch(DOWNLOAD_ERROR);
}

void Downloader::externalError()
{
    close();
}

void Downloader::close()
{
    // _network is emptied before the reply is dropped, so whatever runs during the drop already
    // finds the download over.
    _silence.stop();
    _file.reset();
    if (_network)
        runtime::http::drop(std::exchange(_network, nullptr), _listener);
}

qint64 Downloader::announcedSize() const
{
    // A missing header converts to 0. Needs a reply, so callers check _network first.
    return _network->header(QNetworkRequest::ContentLengthHeader).toLongLong();
}

} // namespace library
