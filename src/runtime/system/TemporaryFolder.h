#pragma once

#include <QTemporaryDir>

#include <memory>

namespace runtime {

// A new folder in the system's own for such, deleted with its last holder.
class TemporaryFolder {
public:
    static std::shared_ptr<TemporaryFolder> create(); // none when it can't be made
    // Another application reads this file from now on: the folder that holds it stays until the program ends.
    // False: none of them holds it.
    static bool keepUntilExit(const QString& file);
    // What killed programs left behind, and nothing of those that still run.
    static void removeRests();

    ~TemporaryFolder();
    QString path() const { return _folder.path(); }

private:
    TemporaryFolder();

    QTemporaryDir _folder;
    int _lock; // goes with the program, however it ends
};

} // namespace runtime
