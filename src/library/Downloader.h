#pragma once

#include "runtime/events/EventDispatcher.h"
#include "runtime/events/FrameClock.h"

#include <QObject>

class QNetworkReply;

namespace runtime {
class PartFile;
}

namespace library {

// Brings one book package from the service to the disk. A new block is taken from the network only once
// the one before has been written, so that a package of any size passes through little memory. The file
// is there, under its name, only when the package is complete.
//
// Serves one download, then sends nothing more. Held in a std::shared_ptr.
class Downloader : public runtime::EventDispatcher {
public:
    inline static const runtime::EventType OPEN = "open";
    inline static const runtime::EventType PROGRESS
        = "progress"; // {bytesLoaded, bytesTotal}; total 0: unknown
    inline static const runtime::EventType COMPLETE = "complete";
    inline static const runtime::EventType IO_ERROR = "ioError"; // {text}; DOWNLOAD_ERROR follows
    inline static const runtime::EventType DOWNLOAD_ERROR = "downloadError";

    ~Downloader() override;

    void download(const QString& address, const QString& file);
    void externalError(); // stops it, and no event follows

private:
    void onOpen();
    void takeBlocks();
    void write(const QByteArrayList& blocks);
    void finish();
    void fail(const QString& reason);
    void close();
    qint64 announcedSize() const; // 0: unknown

    QNetworkReply* _network = nullptr; // none: not begun, or over
    QObject _listener; // hears the network
    std::shared_ptr<runtime::PartFile> _file;
    qint64 _written = 0;
    bool _isOpen = false;
    bool _isWriting = false;
    runtime::Timer _silence{ [this] {
        fail("silence");
    } };
};

} // namespace library
