/*
 * Formats a time in milliseconds as minutes and seconds, with a minus sign before negative values.
 */
#pragma once

#include <QString>

#include <cmath>

namespace engine::TimeUtils {

// "02:07", to the nearest second.
inline QString toTimeCode(int milliseconds)
{
    // Halves round up: 126500 gives 127 seconds, shown as 02:07.
    const auto seconds = int(std::floor(std::abs(milliseconds) / 1000.0 + 0.5));
    return QString("%1%2:%3")
        .arg(milliseconds < 0 ? "-" : "")
        .arg(seconds / 60, 2, 10, QChar('0'))
        .arg(seconds % 60, 2, 10, QChar('0'));
}

} // namespace engine::TimeUtils
