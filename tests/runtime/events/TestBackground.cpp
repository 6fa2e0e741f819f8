#include "runtime/events/Background.h"

#include <QTest>
#include <QThread>

#include <gtest/gtest.h>

using namespace runtime;

TEST(Background, handsTheResultToTheInterfaceThread)
{
    Owner owner;
    QThread* workedOn = nullptr;
    QThread* finishedOn = nullptr;
    inBackground(
        owner, [] { return QThread::currentThread(); },
        [&](QThread* worker) {
            workedOn = worker;
            finishedOn = QThread::currentThread();
        });
    EXPECT_FALSE(finishedOn); // never inside the call
    EXPECT_TRUE(QTest::qWaitFor([&] { return finishedOn != nullptr; }));
    EXPECT_EQ(finishedOn, QThread::currentThread());
    EXPECT_NE(workedOn, finishedOn);
}

TEST(Background, isSilentOnceTheOwnerHasGone)
{
    auto owner = std::make_unique<Owner>();
    bool called = false;
    inBackground(
        *owner, [] { return 1; }, [&](int) { called = true; });
    owner.reset();
    QThreadPool::globalInstance()->waitForDone();
    QTest::qWait(1);
    EXPECT_FALSE(called);
}
