#pragma once

#include "runtime/events/EventDispatcher.h"
#include "runtime/events/FrameClock.h"

class QSocketNotifier;

namespace runtime {

// Hears from the kernel when a connection of the device comes or goes, or gets another address.
class NetworkChanges : public EventDispatcher {
public:
    inline static const EventType CHANGE = "change"; // once the network has settled

    NetworkChanges();
    ~NetworkChanges() override;

private:
    void onNews();
    void compare();

    int _socket;
    std::unique_ptr<QSocketNotifier> _notifier;
    QStringList _connections;
    Timer _settling{ [this] {
        compare();
    } };
};

} // namespace runtime
