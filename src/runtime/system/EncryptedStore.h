#pragma once

#include "runtime/events/Owner.h"

#include <QByteArray>
#include <QHash>
#include <QString>

#include <functional>
#include <mutex>
#include <optional>

namespace runtime {

// Records that nobody else may read, each under a name. They are enciphered and authenticated with a key
// that every installation draws for itself; a record that was damaged, changed or put under another name
// is told in the log and read as missing.
class EncryptedStore {
public:
    explicit EncryptedStore(QString folder)
        : _folder(std::move(folder))
    {
    }

    std::optional<QByteArray> read(const QString& name) const;
    bool write(const QString& name, const QByteArray& record);
    bool remove(const QString& name); // true when nothing is there any more

    // Makes and writes a record in the background. What is written or removed under its name meanwhile
    // counts instead.
    void writeLater(const Owner& owner, const QString& name, std::function<QByteArray()> record,
        std::function<void(bool isWritten)> done);

private:
    struct Turns {
        std::mutex mutex;
        QHash<QString, int> latest; // by name
    };

    QString fileOf(const QString& name) const { return _folder + u'/' + name; }
    QByteArray key() const; // empty: none can be read or kept
    bool put(const QString& name, const QByteArray& record) const;

    QString _folder;
    std::shared_ptr<Turns> _turns = std::make_shared<Turns>();
};

} // namespace runtime
