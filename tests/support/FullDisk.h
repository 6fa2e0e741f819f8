#pragma once

#include <csignal>
#include <sys/resource.h>

// While it lives, no file of this process grows beyond the given size: writing fails as on a full disk.
class FullDisk {
public:
    explicit FullDisk(rlim_t bytes)
        : _previousHandler(std::signal(SIGXFSZ, SIG_IGN))
    {
        getrlimit(RLIMIT_FSIZE, &_before);
        const rlimit limited{ bytes, _before.rlim_max };
        setrlimit(RLIMIT_FSIZE, &limited);
    }
    ~FullDisk()
    {
        setrlimit(RLIMIT_FSIZE, &_before);
        std::signal(SIGXFSZ, _previousHandler);
    }

private:
    void (*_previousHandler)(int);
    rlimit _before{};
};
