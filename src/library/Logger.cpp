/*
 * Writes messages to the selected outputs through one shared logger, made on first use. The
 * methods named after a level go through writeIfWanted(), while log() joins its values and goes
 * straight to write(), past the switch and the level limit.
 */
#include "library/Logger.h"

#include <QLoggingCategory>

#include <algorithm>

namespace library {

namespace {
Q_LOGGING_CATEGORY(debugOutput, "tessaro.library")

struct LevelLook {
    const char* name;
    QRgb color;
};

const LevelLook& lookOf(int level)
{
    static constexpr LevelLook Looks[] = {
        { "FATAL", 0xFF000000 },
        { "ERROR", 0xFFFF0000 },
        { "WARNING", 0xFFFF7777 },
        { "DEBUG", 0xFF00FF00 },
    };
    // Looks is indexed by level, so its order has to follow LogLevel. A level outside the range
    // gets the look of DEBUG instead of reading past the table.
    const bool isKnown = level >= LogLevel::FATAL && level <= LogLevel::DEBUG;
    return Looks[isKnown ? level : LogLevel::DEBUG];
}

QString joined(const ILogger::Values& values)
{
    QStringList texts;
    // Nested lists are flattened: "a" and a list of "b" and "c" give "a,b,c".
    for (const auto& value : values)
        texts.append(value.isList() ? joined(value.items()) : value.toText());
    return texts.join(u',');
}
} // namespace

ILogger& Logger::getInstance()
{
    return single();
}

// Gives the class itself, since setRemoteConsole() has to reach the private _console.
Logger& Logger::single()
{
    static Logger logger;
    return logger;
}

void Logger::setRemoteConsole(std::shared_ptr<IRemoteConsole> console)
{
    single()._console = std::move(console);
}

void Logger::fatal(const QString& source, const QString& text)
{
    writeIfWanted(LogLevel::FATAL, source, text);
}

void Logger::error(const QString& source, const QString& text)
{
    writeIfWanted(LogLevel::ERROR, source, text);
}

void Logger::warning(const QString& source, const QString& text)
{
    writeIfWanted(LogLevel::WARNING, source, text);
}

void Logger::debug(const QString& source, const QString& text)
{
    writeIfWanted(LogLevel::DEBUG, source, text);
}

void Logger::log(int level, const QString& source, const Values& values)
{
    write(level, source, joined(values));
}

void Logger::writeIfWanted(int level, const QString& source, const QString& text)
{
    if (_logEnabled && level >= _maximumLogLevel)
        write(level, source, text);
}

void Logger::write(int level, const QString& source, const QString& text)
{
    const auto& look = lookOf(level);
    if (_logMethods.contains(TRACE_LOG))
        qCDebug(debugOutput).noquote().nospace() << look.name << " : " << source << " - " << text;
    // An output needs both its selector and its target: without a console, or below without a
    // callback, the message is skipped there and still goes to the others.
    if (_logMethods.contains(MONSTERTRACE_LOG) && _console)
        _console->trace(source, text, QColor(look.color));
    if (_logMethods.contains(CUSTOM_LOG) && _customLogMethod)
        _customLogMethod(level, source, text);
}

} // namespace library
