#pragma once

#include "books/ZARNUtilityCompression.h"
#include "runtime/events/FrameClock.h"
#include "runtime/system/Reachability.h"

namespace books {

// The front of the package library: owns one format engine and passes its events on. As long as it
// lives, it watches the memory and the network.
class ZARNClassLibraries : public runtime::EventDispatcher {
public:
    static constexpr auto ERROR = ZARNUtilityCompression::ERROR;
    static constexpr auto MEMORY_CHANGED = "checkMemoryChanged";
    static constexpr auto INTERNET_CHANGED = "internetEnabledChanged";

    ZARNClassLibraries();

    // Reads the index of a package. Ends with LOAD_COMPLETE, or with ERROR and the reason as its info.
    void load(const QString& file);
    const ZARNObjectArchive& zarnArchive() const { return _zarnArchive; } // empty until then
    void zarnArchiveInit() { _zarnArchive = {}; }
    double loadingPercent() const { return _loadingPercent; }
    void setLoadingPercent(double percent) { _loadingPercent = percent; }

    // The unpacked bytes of one file; none when they are damaged.
    static std::optional<QByteArray> extractToByteArray(const QString& file, const ZARNObjectFile& record);

    // See ZARNUtilityCompression.
    void compress(const QString& sourceFolder, const QString& destinationFolder, const QString& name);
    double compressPercent() const { return _compressPercent; }
    const ZARNObjectFile& compressFile() const { return _compressFile; }
    const QString& errorText() const { return _engine.errorText(); }

    const QString& publicKey() const { return _publicKey; }
    void setPublicKey(const QString& text);

    qint64 checkMemory() const { return _memory; } // bytes in use at the last look, twice a second
    bool internetEnabled() const { return _network.isOnline(); }

private:
    void lookAtMemory();
    void onLoadProgress();
    void onLoadComplete(ZARNEventFile& event);
    void onLoadError(runtime::Event& event);
    void onCreateProgress(ZARNEventFile& event);
    void onCreateComplete();

    ZARNUtilityCompression _engine;
    ZARNObjectArchive _zarnArchive;
    double _loadingPercent = 0;
    double _compressPercent = 0;
    ZARNObjectFile _compressFile;
    QString _publicKey;
    qint64 _memory = 0;
    runtime::Timer _memoryTimer{ [this] {
        lookAtMemory();
    } };
    runtime::Reachability _network;
};

} // namespace books
