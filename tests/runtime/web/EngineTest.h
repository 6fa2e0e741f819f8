#pragma once

#include <QDeadlineTimer>
#include <QEventLoop>
#include <QTimer>

#include <functional>

#include <unistd.h>

namespace tests {

// The engine wants a running event loop; while a test polls events it dawdles for seconds.
inline bool waitFor(const std::function<bool()>& isThere)
{
    QEventLoop loop;
    QTimer poll;
    QDeadlineTimer limit(30000);
    QObject::connect(&poll, &QTimer::timeout, &loop, [&] {
        if (isThere() || limit.hasExpired())
            loop.quit();
    });
    poll.start(20);
    loop.exec();
    return !limit.hasExpired();
}

inline void letTheEngineStart()
{
    if (geteuid() == 0)
        qputenv("QTWEBENGINE_DISABLE_SANDBOX", "1"); // it refuses to start as root with it
}

} // namespace tests
