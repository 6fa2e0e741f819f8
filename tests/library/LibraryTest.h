#pragma once

#include "library/ApplicationFacade.h"
#include "library/Logger.h"
#include "library/UserProxy.h"
#include "runtime/events/Background.h"
#include "runtime/system/Http.h"
#include "runtime/system/Settings.h"

#include <QDir>
#include <QNetworkReply>
#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

namespace library {

// A library module of its own for each test, with an empty storage and a clock that the test moves.
class LibraryTest : public testing::Test {
protected:
    LibraryTest()
    {
        Logger::getInstance().setLogMethods({});
        qputenv("TESSARO_STORAGE", QFile::encodeName(_folder.filePath("storage")));
        runtime::FrameClock::instance().hold();
        freshStorage();
    }
    void TearDown() override
    {
        for (const auto& bodies : _heard)
            MirtView::getInstance().removeObservers(bodies.get());
        ApplicationFacade::release();
        runtime::workers().waitForDone(); // what still writes into the folder of this test
        runtime::FrameClock::instance().release();
        Logger::getInstance().setLogMethods({ Logger::TRACE_LOG, Logger::MONSTERTRACE_LOG });
    }
    // A program that ends before the network has begun with a request leaks it. One more request comes after
    // all others.
    static void TearDownTestSuite()
    {
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        const std::unique_ptr<QNetworkReply> last(runtime::http::get(QUrl("http://127.0.0.1:1")));
        EXPECT_TRUE(QTest::qWaitFor([&] { return last->isFinished(); }));
    }

    static ApplicationFacade& facade() { return ApplicationFacade::getInstance(); }
    static void freshStorage()
    {
        restart();
        QDir(runtime::storageFolder()).removeRecursively();
    }
    static void restart() { ApplicationFacade::release(); }
    static void nextFrame() { runtime::FrameClock::instance().step(); }
    static void untilStored() // what a new list leaves on the disk, once the books are seen
    {
        runtime::FrameClock::instance().step(3 * runtime::FrameClock::Frame);
        runtime::workers().waitForDone();
    }

    static void storeUser(const QString& profil, const QString& uid = "U-1")
    {
        const auto record = runtime::Value::object({ { "UIDUser", uid } });
        ASSERT_TRUE(
            facade().retrieveProxy<UserProxy>()->storeCurrentUserData(record, profil, "login", "secret"));
    }
    static std::shared_ptr<UserVo> storedUser()
    {
        return facade().retrieveProxy<UserProxy>()->getCurrentUserData();
    }

    // Collects the bodies of the notifications of that name.
    using Bodies = std::shared_ptr<std::vector<Payload>>;
    Bodies hear(const QString& name)
    {
        auto bodies = _heard.emplace_back(std::make_shared<std::vector<Payload>>());
        MirtView::getInstance().registerObserver(name, bodies.get(),
            [bodies](const Notification& notification) { bodies->push_back(notification.body); });
        return bodies;
    }

private:
    QTemporaryDir _folder;
    std::vector<Bodies> _heard;
};

} // namespace library
