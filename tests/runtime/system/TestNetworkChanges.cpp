#include "runtime/system/NetworkChanges.h"

#include <QTest>

#include <gtest/gtest.h>

#include <cstring>
#include <fcntl.h>
#include <net/if.h>
#include <sched.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

// While it lives, this thread has a network of its own, in which nothing is up.
class NetworkChangesTest : public testing::Test {
protected:
    void SetUp() override
    {
        if (::unshare(CLONE_NEWNET) != 0)
            GTEST_SKIP() << "needs the right to make a network";
    }
    ~NetworkChangesTest() override
    {
        ::setns(_outside, CLONE_NEWNET);
        ::close(_outside);
    }

    static void setLoopback(short flags)
    {
        const int socket = ::socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
        ifreq loopback{};
        std::strcpy(loopback.ifr_name, "lo");
        loopback.ifr_flags = flags;
        EXPECT_EQ(::ioctl(socket, SIOCSIFFLAGS, &loopback), 0);
        ::close(socket);
    }

private:
    int _outside = ::open("/proc/thread-self/ns/net", O_RDONLY | O_CLOEXEC);
};

} // namespace

TEST_F(NetworkChangesTest, areToldOnceForEachComingAndGoing)
{
    runtime::NetworkChanges changes;
    int told = 0;
    changes.listen(runtime::NetworkChanges::CHANGE, &changes, [&] { ++told; });
    for (int times = 1; times <= 4; ++times) {
        setLoopback(times % 2 ? IFF_UP : 0);
        EXPECT_TRUE(QTest::qWaitFor([&] { return told == times; })) << times;
    }
    QTest::qWait(1200);
    EXPECT_EQ(told, 4);
}
