#pragma once

#include <cstring>
#include <fcntl.h>
#include <net/if.h>
#include <sched.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>

namespace tests {

// While it lives, this thread has a network of its own, in which nothing is up at first.
class OwnNetwork {
public:
    ~OwnNetwork()
    {
        ::setns(_outside, CLONE_NEWNET);
        ::close(_outside);
    }
    bool isThere() const { return _isThere; } // it needs the right to make one

    bool setUp(bool isUp) const
    {
        const int socket = ::socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
        ifreq loopback{};
        std::strcpy(loopback.ifr_name, "lo");
        loopback.ifr_flags = isUp ? IFF_UP : 0;
        const bool isDone = ::ioctl(socket, SIOCSIFFLAGS, &loopback) == 0;
        ::close(socket);
        return isDone;
    }

private:
    int _outside = ::open("/proc/thread-self/ns/net", O_RDONLY | O_CLOEXEC);
    bool _isThere = ::unshare(CLONE_NEWNET) == 0;
};

} // namespace tests
