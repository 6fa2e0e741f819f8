/*
 * Checks that a WakeLock asks the desktop to stay awake and withdraws the wish when it is
 * destroyed. A private D-Bus daemon and the ScreenSaver object stand in for the desktop and keep
 * the open wishes by number.
 */
#include "runtime/system/WakeLock.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusVirtualObject>
#include <QProcess>
#include <QTest>
#include <gtest/gtest.h>

using runtime::WakeLock;

namespace {

// A desktop of the test's own, as far as it can be kept awake.
class ScreenSaver : public QDBusVirtualObject {
public:
    ScreenSaver()
    {
        _daemon.start("dbus-daemon", { "--session", "--nofork", "--print-address" });
        // The daemon prints its address once it is ready; the environment variable then leads
        // clients of the session bus to it.
        _daemon.waitForReadyRead();
        const auto address = _daemon.readLine().trimmed();
        qputenv("DBUS_SESSION_BUS_ADDRESS", address);
        auto bus = QDBusConnection::connectToBus(QString::fromLatin1(address), "desktop");
        isThere = bus.registerVirtualObject("/org/freedesktop/ScreenSaver", this)
            && bus.registerService("org.freedesktop.ScreenSaver");
    }
    ~ScreenSaver() override
    {
        QDBusConnection::disconnectFromBus("desktop");
        _daemon.kill();
        _daemon.waitForFinished();
    }

    bool handleMessage(const QDBusMessage& message, const QDBusConnection& bus) override
    {
        if (message.member() == "Inhibit") {
            // Numbers start at 1, so the 0 that a missing argument yields below never removes a
            // wish.
            wishes.insert(++asked);
            return bus.send(message.createReply(asked));
        }
        // Any other call is taken as the end of the wish whose number it carries.
        wishes.remove(message.arguments().value(0).toUInt());
        return bus.send(message.createReply());
    }
    QString introspect(const QString&) const override { return {}; }

    bool isThere = false;
    QSet<uint> wishes;
    uint asked = 0;

private:
    QProcess _daemon;
};

TEST(WakeLock, KeepsTheDeviceAwakeForAsLongAsItLives)
{
    {
        const WakeLock none("no desktop"); // is no trouble
    }

    ScreenSaver desktop;
    ASSERT_TRUE(desktop.isThere);
    {
        const WakeLock first("a"), second("b");
        EXPECT_TRUE(QTest::qWaitFor([&] { return desktop.wishes.size() == 2; }));
    }
    EXPECT_TRUE(QTest::qWaitFor([&] { return desktop.wishes.isEmpty(); }));

    {
        const WakeLock brief("over before the desktop has answered");
    }
    // This lock ends before it can know its number. An empty set alone would also hold before the
    // wish arrives, so the third request must have been counted too.
    EXPECT_TRUE(QTest::qWaitFor([&] { return desktop.asked == 3 && desktop.wishes.isEmpty(); }));
}

} // namespace
