#pragma once

#include "runtime/values/Value.h"

#include <QStringList>

#include <functional>

namespace library {

namespace LogLevel {
inline constexpr int FATAL = 0;
inline constexpr int ERROR = 1;
inline constexpr int WARNING = 2;
inline constexpr int DEBUG = 3;
} // namespace LogLevel

// The log of the library's framework. Callers never hand it a password.
class ILogger {
public:
    using CustomLogMethod = std::function<void(int level, const QString& source, const QString& text)>;
    using Values = std::vector<runtime::Value>;

    virtual ~ILogger() = default;

    virtual void setLogMethods(const QStringList& selectors) = 0;
    virtual int maximumLogLevel() const = 0;
    virtual void setMaximumLogLevel(int level) = 0;
    virtual bool logEnabled() const = 0;
    virtual void setLogEnabled(bool enabled) = 0;
    virtual void setCustomLogMethod(CustomLogMethod method) = 0;

    virtual void fatal(const QString& source, const QString& text) = 0;
    virtual void error(const QString& source, const QString& text) = 0;
    virtual void warning(const QString& source, const QString& text) = 0;
    virtual void debug(const QString& source, const QString& text) = 0;
    // Writes whatever the threshold and the switch say.
    virtual void log(int level, const QString& source, const Values& values = {}) = 0;
};

} // namespace library
