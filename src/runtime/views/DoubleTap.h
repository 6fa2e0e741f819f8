#pragma once

#include "runtime/events/FrameClock.h"

#include <QGuiApplication>
#include <QStyleHints>

#include <optional>
#include <utility>

namespace runtime {

// So long after a tap, a second one may be no more than its echo.
inline FrameClock::Milliseconds doubleTapTime()
{
    return FrameClock::Milliseconds(QGuiApplication::styleHints()->mouseDoubleClickInterval());
}

// For what happens once when somebody taps twice.
class OnceForTwoTaps {
public:
    // Each tap asks. False: it comes so soon after the last one that it is its echo.
    bool takes()
    {
        const auto now = FrameClock::instance().now();
        const auto before = std::exchange(_last, now);
        return !before || now - *before >= doubleTapTime();
    }

private:
    std::optional<FrameClock::Milliseconds> _last;
};

} // namespace runtime
