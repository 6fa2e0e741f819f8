#pragma once

#include <QTemporaryDir>

#include <memory>

namespace runtime {

// A new folder in the system's own for such, deleted with its last holder.
class TemporaryFolder {
public:
    static std::shared_ptr<TemporaryFolder> create(); // none when it can't be made
    // Another application reads this file from now on: the folder that holds it stays until the program ends.
    static void keepUntilExit(const QString& file);

    QString path() const { return _folder.path(); }

private:
    TemporaryFolder();

    QTemporaryDir _folder;
};

} // namespace runtime
