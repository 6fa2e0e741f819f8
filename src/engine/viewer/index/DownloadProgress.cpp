/*
 * Follows one download and shows its percentage beside a spinner. setDownloader() moves the
 * listeners from the old download to the new one and may be called again with the same one, as
 * when a row is filled anew. Completion asks for the index data at once, an error only after its
 * message has stood for a while.
 */
#include "engine/viewer/index/DownloadProgress.h"

#include "engine/events/BookNavigationEvent.h"

#include <cmath>

using namespace runtime;

namespace engine {

constexpr FrameClock::Milliseconds ToReadTheError{ 2000 };

DownloadProgress::DownloadProgress()
{
    setLayout(row({ .across = Align::Center }));
    setDownloader(nullptr);
}

void DownloadProgress::setDownloader(const std::shared_ptr<PartDownload>& downloader)
{
    // Otherwise a download that was replaced would go on writing its progress here, and one set
    // twice would be listened to twice.
    if (_downloader)
        _downloader->unlistenAll(this);
    // The text is cleared for another download or none. Setting the same one again keeps the
    // percentage until the next progress event.
    if (std::exchange(_downloader, downloader) != downloader || !downloader)
        _text->setText({});
    show(downloader != nullptr);
    // An earlier error may have hidden the spinner.
    _circle->show(true);
    if (!downloader)
        return;
    downloader->listen(PartDownload::Progress, this, &DownloadProgress::onProgress);
    downloader->listen(PartDownload::Complete, this, &DownloadProgress::reloadIndex);
    downloader->listen(PartDownload::IoError, this, &DownloadProgress::onError);
}

QString DownloadProgress::progressText(double bytesLoaded, double bytesTotal)
{
    constexpr double Megabyte = 1 << 20, Gigabyte = 1 << 30;
    const auto rounded = [&](double unit) {
        // Rounds to one decimal: 12.34 becomes floor(123.4 + 0.5) / 10 = 12.3.
        return std::floor(bytesTotal / unit * 10 + 0.5) / 10;
    };
    // Rounded down, so 100 isn't shown before all bytes are there, and capped if more arrive than
    // announced. An unknown total of 0 gives 0 instead of a division by zero. With 13107200 of
    // 52428800 bytes the text is "25% di 50 MB".
    const auto percent = bytesTotal > 0 ? std::min(100.0, std::floor(bytesLoaded / bytesTotal * 100)) : 0;
    // Up to 1000 the size stays in MB; 1536 MB becomes 1.5 GB.
    const auto size = rounded(Megabyte) <= 1000 ? Value(rounded(Megabyte)).toText() + " MB"
                                                : Value(rounded(Gigabyte)).toText() + " GB";
    return QString("%1% di %2").arg(percent).arg(size);
}

void DownloadProgress::onProgress(Event& event)
{
    _text->setText(
        progressText(event.info()["bytesLoaded"].toNumber(), event.info()["bytesTotal"].toNumber()));
}

void DownloadProgress::onError()
{
    // Nothing that the failed download still sends may overwrite the message or ask for the index
    // early.
    _downloader->unlistenAll(this);
    _circle->show(false);
    _text->setText("Error downloading book");
    FrameClock::instance().start(*this, ToReadTheError, [this] { reloadIndex(); });
}

void DownloadProgress::reloadIndex()
{
    dispatch(BookNavigationEvent(BookNavigationEvent::BOOK_INDEX_DATA_REQUEST, nullptr, true));
}

} // namespace engine
