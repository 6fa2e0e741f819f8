#pragma once

#include <QDeadlineTimer>
#include <QEventLoop>
#include <QTimer>

#include <functional>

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

} // namespace tests
