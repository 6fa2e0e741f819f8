/*
 * Asks the desktop's screen saver service over D-Bus not to start, and takes the wish back at the
 * end. Nothing waits for the reply, so the lock may be gone before its number arrives. Both sides
 * therefore share the ticket, and whichever comes second gives the number back.
 */
#include "runtime/system/WakeLock.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>

namespace runtime {
namespace {

QDBusMessage screenSaver(const QString& method)
{
    return QDBusMessage::createMethodCall(
        "org.freedesktop.ScreenSaver", "/org/freedesktop/ScreenSaver", "org.freedesktop.ScreenSaver", method);
}

} // namespace

// The desktop's number for our wish, which comes later than the wish may end.
struct WakeLock::Ticket {
    // 0 until the desktop has answered; after an error it stays so, and there is nothing to give
    // back.
    uint cookie = 0;
    bool isWanted = true;

    void giveBack() const
    {
        auto call = screenSaver("UnInhibit");
        call << cookie;
        QDBusConnection::sessionBus().asyncCall(call);
    }
};

WakeLock::WakeLock(const QString& reason)
{
    // Asking for a bus that isn't there would start one.
    if (qEnvironmentVariableIsEmpty("DBUS_SESSION_BUS_ADDRESS"))
        return;

    _ticket = std::make_shared<Ticket>();
    auto call = screenSaver("Inhibit");
    call << QStringLiteral("Tessaro") << reason;
    auto* watcher = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(call));
    // Holds the ticket and not the WakeLock, which may be destroyed by then.
    QObject::connect(watcher, &QDBusPendingCallWatcher::finished, watcher, [watcher, ticket = _ticket] {
        watcher->deleteLater();
        const QDBusPendingReply<uint> reply = *watcher;
        if (reply.isError())
            return;
        ticket->cookie = reply.value();
        // The lock ended before the number came, and its destructor had none to return.
        if (!ticket->isWanted)
            ticket->giveBack();
    });
}

WakeLock::~WakeLock()
{
    if (!_ticket)
        return;
    _ticket->isWanted = false;
    if (_ticket->cookie)
        _ticket->giveBack();
}

} // namespace runtime
