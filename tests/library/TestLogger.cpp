/*
 * Sends messages through the shared logger and catches them at its three outlets: Qt's debug
 * output, a remote console and a custom function. The logger is one object for the whole process,
 * so the fixture puts its settings back after each test.
 */
#include "library/Logger.h"

#include <gtest/gtest.h>

using namespace library;

namespace {

// Global because Qt takes a plain function pointer as message handler, and a lambda can only
// become one if it captures nothing.
QStringList debugOutput;

class Console : public IRemoteConsole {
public:
    void trace(const QString& origin, const QString& label, QColor color) override
    {
        entries.append(origin + u'|' + label + u'|' + color.name());
    }
    QStringList entries;
};

class LoggerTest : public testing::Test {
protected:
    LoggerTest()
    {
        debugOutput.clear();
        _previous = qInstallMessageHandler(
            [](QtMsgType, const QMessageLogContext&, const QString& text) { debugOutput.append(text); });
        Logger::setRemoteConsole(console);
    }
    ~LoggerTest() override
    {
        qInstallMessageHandler(_previous);
        Logger::setRemoteConsole(nullptr);
        logger.setLogMethods({ Logger::TRACE_LOG, Logger::MONSTERTRACE_LOG });
        logger.setMaximumLogLevel(0);
        logger.setLogEnabled(true);
        logger.setCustomLogMethod({});
    }

    void writeAllLevels()
    {
        logger.fatal("s", "0");
        logger.error("s", "1");
        logger.warning("s", "2");
        logger.debug("s", "3");
    }

    ILogger& logger = Logger::getInstance();
    std::shared_ptr<Console> console = std::make_shared<Console>();

private:
    QtMessageHandler _previous;
};

TEST_F(LoggerTest, WritesOneLineAndOneEntryForTheConsole)
{
    logger.log(LogLevel::ERROR, "RESTDelegate", { "x" });
    // A level beyond the known ones is written as DEBUG, and a nested list is flattened into the
    // same commas.
    logger.log(7, "Sequencer", { 1, runtime::Value::list({ "a", "b" }), true });
    logger.log(LogLevel::FATAL, "empty");

    EXPECT_EQ(debugOutput,
        QStringList({ "ERROR : RESTDelegate - x", "DEBUG : Sequencer - 1,a,b,true", "FATAL : empty - " }));
    EXPECT_EQ(console->entries,
        QStringList({ "RESTDelegate|x|#ff0000", "Sequencer|1,a,b,true|#00ff00", "empty||#000000" }));
}

TEST_F(LoggerTest, TheThresholdLeavesOutTheLevelsBelowIt)
{
    // Despite its name this sets the lowest level that is written: 2 keeps warning and debug and
    // drops fatal and error.
    logger.setMaximumLogLevel(2);
    writeAllLevels();
    EXPECT_EQ(debugOutput, QStringList({ "WARNING : s - 2", "DEBUG : s - 3" }));

    debugOutput.clear();
    logger.setLogEnabled(false);
    writeAllLevels();
    // A direct log() passes both the switch and the threshold, which is still 2 here.
    logger.log(LogLevel::ERROR, "s", { "always" });
    EXPECT_EQ(debugOutput, QStringList("ERROR : s - always"));
}

TEST_F(LoggerTest, WritesOnlyToTheSelectedOutputs)
{
    QStringList custom;
    logger.setLogMethods({ Logger::SERVER_LOG, Logger::CUSTOM_LOG, "UNKNOWN" });
    // CUSTOM_LOG is selected but has no function yet, so the message is dropped without harm.
    logger.warning("s", "nobody listens");
    logger.setCustomLogMethod([&](int level, const QString& source, const QString& text) {
        custom.append(QString::number(level) + source + text);
    });
    logger.warning("s", "t");

    EXPECT_EQ(custom, QStringList("2st"));
    EXPECT_TRUE(debugOutput.isEmpty());
    EXPECT_TRUE(console->entries.isEmpty());
}

} // namespace
