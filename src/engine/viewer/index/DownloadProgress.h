#pragma once

#include "runtime/components/Label.h"
#include "runtime/components/Spinner.h"
#include "runtime/events/FrameClock.h"

namespace engine {

// The download of a part of the book, as the part's row of the index carries it.
class PartDownload : public runtime::EventDispatcher {
public:
    static inline const runtime::EventType Progress = "progress"; // { bytesLoaded, bytesTotal }
    static inline const runtime::EventType Complete = "complete";
    static inline const runtime::EventType IoError = "ioError";

    virtual void cancel() = 0;
};

// How far the download of a part is. When it has ended, well or not, the index is asked for anew.
class DownloadProgress : public runtime::View {
public:
    DownloadProgress();

    const std::shared_ptr<PartDownload>& downloader() const { return _downloader; }
    void setDownloader(const std::shared_ptr<PartDownload>& downloader); // none: shows nothing

    static QString progressText(double bytesLoaded, double bytesTotal);

private:
    void onProgress(runtime::Event& event);
    void onError();
    void reloadIndex();

    std::shared_ptr<PartDownload> _downloader;
    std::shared_ptr<runtime::Spinner> _circle = make<runtime::Spinner>(20);
    std::shared_ptr<runtime::Label> _text
        = make<runtime::Label>(QString(), runtime::theme::SmallText, runtime::theme::SecondaryText);
};

} // namespace engine
