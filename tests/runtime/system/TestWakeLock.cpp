#include "runtime/system/WakeLock.h"

#include <QDBusConnection>
#include <QProcess>
#include <QTest>
#include <gtest/gtest.h>

using runtime::WakeLock;

namespace {

// A desktop of the test's own, as far as it can be kept awake.
class ScreenSaver : public QObject {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.freedesktop.ScreenSaver")

public:
    ScreenSaver()
    {
        _daemon.start("dbus-daemon", { "--session", "--nofork", "--print-address" });
        _daemon.waitForReadyRead();
        const auto address = _daemon.readLine().trimmed();
        qputenv("DBUS_SESSION_BUS_ADDRESS", address);
        auto bus = QDBusConnection::connectToBus(QString::fromLatin1(address), "desktop");
        isThere = bus.registerObject("/org/freedesktop/ScreenSaver", this, QDBusConnection::ExportAllSlots)
            && bus.registerService("org.freedesktop.ScreenSaver");
    }
    ~ScreenSaver() override
    {
        QDBusConnection::disconnectFromBus("desktop");
        _daemon.kill();
        _daemon.waitForFinished();
    }

    bool isThere = false;
    QSet<uint> wishes;
    int asked = 0;

public Q_SLOTS:
    uint Inhibit(const QString&, const QString&)
    {
        wishes.insert(++asked);
        return asked;
    }
    void UnInhibit(uint wish) { wishes.remove(wish); }

private:
    QProcess _daemon;
};

TEST(WakeLock, KeepsTheDeviceAwakeForAsLongAsItLives)
{
    WakeLock("no desktop"); // is no trouble

    ScreenSaver desktop;
    ASSERT_TRUE(desktop.isThere);
    {
        const WakeLock first("a"), second("b");
        EXPECT_TRUE(QTest::qWaitFor([&] { return desktop.wishes.size() == 2; }));
    }
    EXPECT_TRUE(QTest::qWaitFor([&] { return desktop.wishes.isEmpty(); }));

    WakeLock("over before the desktop has answered");
    EXPECT_TRUE(QTest::qWaitFor([&] { return desktop.asked == 3 && desktop.wishes.isEmpty(); }));
}

} // namespace

#include "TestWakeLock.moc"
