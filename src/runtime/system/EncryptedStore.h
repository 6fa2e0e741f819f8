#pragma once

#include <QByteArray>
#include <QString>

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

private:
    QString fileOf(const QString& name) const { return _folder + u'/' + name; }
    QByteArray key() const; // empty: none can be read or kept

    QString _folder;
};

} // namespace runtime
