#pragma once

#include "runtime/events/EventDispatcher.h"
#include "runtime/system/TemporaryFolder.h"

#include <map>
#include <optional>

namespace reader {

// The files of the open package, for the engine: their bytes, or copies in a temporary folder for whoever
// needs a file. Addresses are file addresses with percent escapes.
class AssetsManager : public runtime::EventDispatcher {
public:
    bool ready() const { return _ready; }
    void setReady(bool ready) { _ready = ready; }

    // Bytes, or with `extract` the address of a copy, which is made once; null when there is no such file.
    runtime::Value getFile(const QString& path, bool extract = false);
    // The address of a folder with copies of the files directly in a package folder, without a closing
    // slash; null when there are none. What stands behind the last "/" of the path doesn't count.
    runtime::Value getDir(const QString& path);
    std::optional<QByteArray> getBa(const QString& path) const;

    // The address of a folder with the files of an archive, which is unpacked once; null when it can't be
    // read.
    runtime::Value getUnpacked(const QString& path);

    // All folders that hold such copies.
    QStringList folders() const;
    void clean(); // deletes them

private:
    runtime::Value extract(const QString& path);
    void report(const char* function, const QString& text);

    std::shared_ptr<runtime::TemporaryFolder> _copies; // none before the first one
    std::map<QString, std::shared_ptr<runtime::TemporaryFolder>> _archives; // by their paths
    bool _ready = true;
};

} // namespace reader
