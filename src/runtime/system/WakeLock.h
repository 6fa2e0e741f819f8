#pragma once

#include <QString>

#include <memory>

namespace runtime {

// Keeps the device awake while it lives. On a desktop that offers no way to do so, nothing happens.
class WakeLock {
public:
    explicit WakeLock(const QString& reason); // shown by desktops that list who keeps them awake
    ~WakeLock();

private:
    struct Ticket;
    std::shared_ptr<Ticket> _ticket;
};

} // namespace runtime
