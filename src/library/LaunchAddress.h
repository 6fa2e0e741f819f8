#pragma once

#include <QHash>
#include <QString>

#include <optional>

namespace library {

// An address like "tessaro://login=…&password=…&profil=…", with percent-encoded values. What else it says
// isn't for the application.
class LaunchAddress {
public:
    explicit LaunchAddress(const QString& address);

    std::optional<QString> value(const QString& key) const;
    // False when a value could not be decoded: those behind it were not read.
    bool isReadable() const { return _isReadable; }

private:
    QHash<QString, QString> _values;
    bool _isReadable = true;
};

} // namespace library
