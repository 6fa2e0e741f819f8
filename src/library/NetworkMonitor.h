#pragma once

#include "runtime/system/Reachability.h"

namespace library {

// The one watcher of the library module.
class NetworkMonitor : public runtime::Reachability {
public:
    static NetworkMonitor& getInstance(); // made by the first call
    static void release();

    NetworkMonitor(); // fails when there is one already
    ~NetworkMonitor() override;
};

} // namespace library
