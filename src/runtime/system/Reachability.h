#pragma once

#include "runtime/system/NetworkChanges.h"

#include <QObject>
#include <QUrl>

class QNetworkReply;

namespace runtime {

// Watches whether one address can be reached: asked once when the address is set and once for each
// change of the device's network, never by a timer.
class Reachability : public EventDispatcher {
public:
    inline static const EventType CHANGE = "change"; // after every answer

    static QString publicAddress(); // tells whether there is a network at all

    explicit Reachability(const QString& address = publicAddress());
    ~Reachability() override;

    bool isOnline() const { return _isOnline; } // the last answer; false before the first
    void setUrlMonitor(const QString& url);

private:
    void probe();
    void onAnswer();
    void drop(); // the answer of the running probe counts no more

    QUrl _url;
    QNetworkReply* _probe = nullptr;
    QObject _listener; // hears the probe
    NetworkChanges _changes;
    bool _isOnline = false;
};

} // namespace runtime
