/*
 * Checks inBackground, which takes an owner, a piece of work, a handler for its result and, if
 * wanted, one for failure. The work runs on a pool thread, while the handlers run on the thread
 * that asked, once its event loop turns. So the tests start the work, let the loop run with
 * qWaitFor or qWait, and only then judge what was heard.
 */
#include "runtime/events/Background.h"
#include "runtime/events/EventDispatcher.h"

#include <QPainter>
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
    // The work has to be over before the loop turns, or a silent handler would prove nothing.
    workers().waitForDone();
    QTest::qWait(1);
    EXPECT_FALSE(called);
}

TEST(Background, anErrorInTheWorkIsReportedHere)
{
    Owner owner;
    QString heard;
    uncaughtErrors().listen(
        "uncaughtError", &owner, [&](Event& event) { heard += event.info()["text"].toText(); });
    inBackground(
        owner, []() -> int { throw std::runtime_error("broken"); }, [&](int) { heard += ", done"; },
        [&] { heard += ", failed"; });
    EXPECT_TRUE(QTest::qWaitFor([&] { return !heard.isEmpty(); }));
    // The wait ends at the first text, so the report and the failure handler must both have run by
    // then, in this order.
    EXPECT_EQ(heard, "broken, failed");
}

TEST(Background, neverHoldsUpWhoPaints)
{
    using namespace std::chrono_literals;
    Owner owner;
    // One sleeper for each ideal thread. Painting that had to wait for one would take about 1000
    // ms and miss the limit of 700.
    for (int i = 0; i < QThread::idealThreadCount(); ++i)
        inBackground(
            owner, [] { return QThread::msleep(1000), 0; }, [](int) {});

    QImage window(2048, 1536, QImage::Format_RGB32), page(1000, 1500, QImage::Format_RGB32);
    const auto start = std::chrono::steady_clock::now();
    QPainter painter(&window);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.scale(1.5, 1.5);
    painter.drawImage(0, 0, page);
    painter.end();
    EXPECT_LT(std::chrono::steady_clock::now() - start, 700ms);
    workers().waitForDone();
}
