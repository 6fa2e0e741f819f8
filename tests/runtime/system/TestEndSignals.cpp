#include "runtime/system/EndSignals.h"

#include <QMessageBox>
#include <QTest>
#include <QTimer>

#include <gtest/gtest.h>

#include <csignal>

TEST(EndSignals, arriveInTheEventLoop)
{
    int heard = 0;
    runtime::EndSignals signals;
    signals.listen(runtime::EndSignals::END, &signals, [&] { ++heard; });
    for (const int signal : { SIGTERM, SIGINT, SIGHUP }) {
        const int before = heard;
        std::raise(signal);
        EXPECT_EQ(heard, before); // not in the middle of anything
        EXPECT_TRUE(QTest::qWaitFor([&] { return heard == before + 1; })) << signal;
    }
}

// As the alert of a web page does, whose page would be deleted in the midst of it.
TEST(EndSignals, closeTheQuestionThatWaitsForItsAnswerFirst)
{
    bool isAnswered = false, wasAnsweredAtEnd = false;
    runtime::EndSignals signals;
    signals.listen(runtime::EndSignals::END, &signals, [&] {
        wasAnsweredAtEnd = isAnswered;
        QCoreApplication::exit();
    });
    QTimer::singleShot(0, [&] {
        QTimer::singleShot(0, [] { std::raise(SIGTERM); });
        QMessageBox::information(nullptr, "Page", "Bonjour");
        isAnswered = true;
    });
    QCoreApplication::exec();
    EXPECT_TRUE(wasAnsweredAtEnd);
}
