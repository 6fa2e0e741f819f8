/*
 * Checks the timers and deferred calls of the shared FrameClock. The HeldClock tests stop the
 * clock and move it by hand with step, so their times are exact and nobody waits. The last test
 * leaves the clock running and measures real time.
 */
#include "runtime/events/FrameClock.h"

#include <QElapsedTimer>
#include <QTest>

#include <gtest/gtest.h>

using namespace runtime;
using namespace std::chrono_literals;

namespace {

// Holds the one shared clock for the length of a test and releases it afterwards, so that other
// tests find it running. Being an Owner, the fixture can also own the timers it starts.
class HeldClock : public testing::Test, public Owner {
protected:
    HeldClock() { clock.hold(); }
    ~HeldClock() override { clock.release(); }

    FrameClock& clock = FrameClock::instance();
    QStringList done;
};

} // namespace

TEST_F(HeldClock, runsTimersInOrderOfTheirTime)
{
    clock.start(*this, 100ms, [&] { done << "late"; });
    clock.start(*this, 30ms, [&] { done << "early"; });
    const int cancelled = clock.start(*this, 50ms, [&] { done << "never"; });
    clock.start(*this, 40ms, [&] { clock.cancel(cancelled); });
    // One step covers several timers: 30 fires, 40 cancels the one due at 50, and 100 is still a
    // millisecond away.
    clock.step(99ms);
    EXPECT_EQ(done, QStringList({ "early" }));
    clock.step(1ms);
    EXPECT_EQ(done, QStringList({ "early", "late" }));
}

TEST_F(HeldClock, repeatsUntilItsOwnerGoes)
{
    int count = 0;
    {
        Timer timer([&] { ++count; });
        timer.start(100ms, true);
        // Due at 100, 200 and 300, so a single step of 350 has to run the timer three times.
        clock.step(350ms);
        EXPECT_EQ(count, 3);
    }
    clock.step(500ms);
    EXPECT_EQ(count, 3);
}

TEST_F(HeldClock, aDeferredCallMadeByADeferredCallWaitsForTheNextFrame)
{
    clock.callLater(*this, [&] {
        done << "outer";
        clock.callLater(*this, [&] { done << "inner"; });
    });
    auto gone = std::make_unique<Owner>();
    clock.callLater(*gone, [&] { done << "of the dead"; });
    gone.reset();
    clock.step();
    EXPECT_EQ(done, QStringList({ "outer" }));
    clock.step();
    EXPECT_EQ(done, QStringList({ "outer", "inner" }));
}

TEST_F(HeldClock, anErrorKeepsNobodyElseFromRunning)
{
    clock.start(*this, 10ms, [] { throw std::runtime_error("broken timer"); });
    // Queued ahead of the good call, so that one runs only if the error is contained.
    clock.callLater(*this, [] { throw std::runtime_error("broken call"); });
    clock.callLater(*this, [&] { done << "after"; });
    clock.step();
    EXPECT_EQ(done, QStringList({ "after" }));
}

TEST(FrameClock, neverRunsATimerEarly)
{
    Owner owner;
    QElapsedTimer watch;
    qint64 took = 0;
    watch.start();
    FrameClock::instance().start(owner, 100ms, [&] { took = watch.elapsed(); });
    ASSERT_TRUE(QTest::qWaitFor([&] { return took > 0; }, 5000));
    EXPECT_GE(took, 99);
}
