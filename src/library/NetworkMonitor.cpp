/*
 * Keeps one monitor through a pointer that the constructor sets and the destructor clears.
 */
#include "library/NetworkMonitor.h"

#include <stdexcept>

namespace library {

namespace {
NetworkMonitor* theMonitor = nullptr;
}

NetworkMonitor& NetworkMonitor::getInstance()
{
    // The new object needs no assignment here, as its constructor stores it in theMonitor. After
    // release() the next call makes another.
    return theMonitor ? *theMonitor : *new NetworkMonitor;
}

void NetworkMonitor::release()
{
    delete theMonitor;
}

NetworkMonitor::NetworkMonitor()
{
    if (theMonitor)
        throw std::logic_error("singleton already created");
    theMonitor = this;
}

NetworkMonitor::~NetworkMonitor()
{
    theMonitor = nullptr;
}

} // namespace library
