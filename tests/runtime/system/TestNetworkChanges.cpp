/*
 * Switches a network of the test's own on and off and counts the changes that NetworkChanges
 * tells.
 */
#include "runtime/system/NetworkChanges.h"

#include "support/OwnNetwork.h"

#include <QTest>

#include <gtest/gtest.h>

TEST(NetworkChanges, areToldOnceForEachComingAndGoing)
{
    const tests::OwnNetwork network;
    if (!network.isThere())
        GTEST_SKIP() << "needs the right to make a network";
    runtime::NetworkChanges changes;
    int told = 0;
    changes.listen(runtime::NetworkChanges::CHANGE, &changes, [&] { ++told; });
    for (int times = 1; times <= 4; ++times) {
        // Odd times switch it on and even ones off; each must be told before the next begins.
        EXPECT_TRUE(network.setUp(times % 2));
        EXPECT_TRUE(QTest::qWaitFor([&] { return told == times; })) << times;
    }
    // Leaves time for a repeated message to show up.
    QTest::qWait(1200);
    EXPECT_EQ(told, 4);
}
