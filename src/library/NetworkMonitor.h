#pragma once

#include "runtime/events/EventDispatcher.h"

#include <QObject>
#include <QUrl>

class QNetworkReply;

namespace library {

// Watches whether one address can be reached: asked once when the address is set and once for each
// change of the device's network, never by a timer.
class NetworkMonitor : public runtime::EventDispatcher {
public:
    inline static const runtime::EventType CHANGE = "change"; // after every answer

    static NetworkMonitor& getInstance(); // made by the first call
    static void release();

    NetworkMonitor(); // fails when there is one already
    ~NetworkMonitor() override;

    bool isOnline() const { return _isOnline; } // the last answer; false before the first
    void setUrlMonitor(const QString& url);

private:
    void probe();
    void onAnswer();
    void drop(); // the answer of the running probe counts no more

    QUrl _url;
    QNetworkReply* _probe = nullptr;
    QObject _listener; // hears the network
    bool _isOnline = false;
};

} // namespace library
