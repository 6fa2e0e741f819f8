#pragma once

#include <QColor>
#include <QString>

namespace library {

// A debugging console outside the application.
class IRemoteConsole {
public:
    virtual ~IRemoteConsole() = default;
    virtual void trace(const QString& origin, const QString& label, QColor color) = 0;
};

} // namespace library
