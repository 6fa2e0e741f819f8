#pragma once

#include "runtime/events/FrameClock.h"

#include <QGuiApplication>
#include <QStyleHints>

namespace runtime {

// So long after a tap, a second one may be no more than its echo.
inline FrameClock::Milliseconds doubleTapTime()
{
    return FrameClock::Milliseconds(QGuiApplication::styleHints()->mouseDoubleClickInterval());
}

} // namespace runtime
