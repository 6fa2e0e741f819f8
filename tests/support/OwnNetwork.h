#pragma once

#include "runtime/system/Http.h"

#include <cstring>
#include <fcntl.h>
#include <net/if.h>
#include <netinet/in.h>
#include <sched.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>

namespace tests {

// While it lives, this thread has a network of its own, in which nothing is up at first. Web requests go
// there, too.
class OwnNetwork {
public:
    OwnNetwork() { runtime::http::renewConnections(); }
    ~OwnNetwork()
    {
        ::setns(_outside, CLONE_NEWNET);
        ::close(_outside);
        runtime::http::renewConnections();
    }
    bool isThere() const { return _isThere; } // it needs the right to make one

    bool setUp(bool isUp) const
    {
        ifreq loopback{};
        std::strcpy(loopback.ifr_name, "lo");
        loopback.ifr_flags = isUp ? IFF_UP : 0;
        return change(SIOCSIFFLAGS, loopback);
    }
    bool addAddress() const // as on the way from one network to another
    {
        ifreq second{};
        std::strcpy(second.ifr_name, "lo:1");
        const sockaddr_in address{ .sin_family = AF_INET, .sin_addr = { htonl(INADDR_LOOPBACK + 1) } };
        std::memcpy(&second.ifr_addr, &address, sizeof address);
        return change(SIOCSIFADDR, second);
    }

private:
    static bool change(unsigned long what, ifreq& interface)
    {
        const int socket = ::socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
        const bool isDone = ::ioctl(socket, what, &interface) == 0;
        ::close(socket);
        return isDone;
    }

    int _outside = ::open("/proc/thread-self/ns/net", O_RDONLY | O_CLOEXEC);
    bool _isThere = ::unshare(CLONE_NEWNET) == 0;
};

} // namespace tests
