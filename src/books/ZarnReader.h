#pragma once

#include "books/PackageFiles.h"
#include "runtime/events/EventDispatcher.h"

namespace books {

class ZARNClassLibraries;

// Opens one book package and takes single files out of it.
class ZarnReader : public runtime::EventDispatcher {
public:
    static constexpr auto COMPLETE = "complete";
    static constexpr auto ERROR = "error"; // the reason is its info

    void loadZARN(const QString& file);
    void dispose();

    const QString& CODE() const { return _code; } // valid after COMPLETE
    // Nothing is found before COMPLETE and after dispose(). Paths: see PackageFiles.
    std::optional<QByteArray> getFile(const QString& path) const;
    QStringList getDirContent(const QString& path) const;

    // For readers on other threads; none before COMPLETE. Stays good after dispose().
    std::shared_ptr<const PackageFiles> files() const { return _files; }

private:
    void onLoaded();
    void onFailed(runtime::Event& event);

    QString _file;
    QString _code;
    std::shared_ptr<ZARNClassLibraries> _libraries; // while it reads the index
    std::shared_ptr<const PackageFiles> _files;
};

} // namespace books
