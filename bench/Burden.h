#pragma once

#include "runtime/events/FrameClock.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QFile>

namespace bench {

// The application goes on meanwhile.
inline void rest(double seconds)
{
    QElapsedTimer clock;
    for (clock.start(); double(clock.elapsed()) < seconds * 1000;)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 5);
}

inline double megabytesInUse()
{
    QFile status("/proc/self/status");
    status.open(QIODevice::ReadOnly);
    for (const auto& line : status.readAll().split('\n')) {
        if (line.startsWith("RssAnon:"))
            return line.simplified().split(' ')[1].toDouble() / 1024;
    }
    return 0;
}

// What the user notices of some work beside its end, from here on.
class Burden : private runtime::Owner {
public:
    Burden()
    {
        _frame.start();
        runtime::FrameClock::instance().animate(*this, [this](auto) {
            _longestFrame = std::max(_longestFrame, double(_frame.restart()));
            _memory = std::max(_memory, megabytesInUse());
            return true;
        });
    }

    double memory() const { return _memory - _before; } // MB
    double longestWait() const { return _longestFrame / 16; } // for the screen, in frames

private:
    QElapsedTimer _frame;
    double _before = megabytesInUse();
    double _memory = _before;
    double _longestFrame = 0;
};

} // namespace bench
