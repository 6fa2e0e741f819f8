#pragma once

#include "library/ILogger.h"
#include "library/IRemoteConsole.h"

#include <memory>

namespace library {

// Sends each message to the outputs that are selected.
class Logger : public ILogger {
public:
    inline static const QString TRACE_LOG = QStringLiteral("TRACE_LOG"); // the debug output
    inline static const QString MONSTERTRACE_LOG = QStringLiteral("MONSTERTRACE_LOG"); // the remote console
    inline static const QString SERVER_LOG = QStringLiteral("SERVER_LOG"); // reserved: writes nothing
    inline static const QString CUSTOM_LOG = QStringLiteral("CUSTOM_LOG"); // the callback

    static ILogger& getInstance();

    // None until somebody attaches one; none again with a null pointer.
    static void setRemoteConsole(std::shared_ptr<IRemoteConsole> console);

    void setLogMethods(const QStringList& selectors) override { _logMethods = selectors; }
    int maximumLogLevel() const override { return _maximumLogLevel; }
    void setMaximumLogLevel(int level) override { _maximumLogLevel = level; }
    bool logEnabled() const override { return _logEnabled; }
    void setLogEnabled(bool enabled) override { _logEnabled = enabled; }
    const CustomLogMethod& customLogMethod() const { return _customLogMethod; }
    void setCustomLogMethod(CustomLogMethod method) override { _customLogMethod = std::move(method); }

    void fatal(const QString& source, const QString& text) override;
    void error(const QString& source, const QString& text) override;
    void warning(const QString& source, const QString& text) override;
    void debug(const QString& source, const QString& text) override;
    void log(int level, const QString& source, const Values& values) override;

private:
    Logger() = default;
    static Logger& single();
    void writeIfWanted(int level, const QString& source, const QString& text);
    void write(int level, const QString& source, const QString& text);

    QStringList _logMethods{ TRACE_LOG, MONSTERTRACE_LOG };
    int _maximumLogLevel = 0; // levels below it are left out
    bool _logEnabled = true;
    CustomLogMethod _customLogMethod;
    std::shared_ptr<IRemoteConsole> _console;
};

} // namespace library
