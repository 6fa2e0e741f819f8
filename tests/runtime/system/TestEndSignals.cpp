#include "runtime/system/EndSignals.h"

#include <QTest>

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
