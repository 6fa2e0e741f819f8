#pragma once

#include "runtime/looks/Theme.h"

namespace engine {

// What the looks of the players' buttons share with the skins that hold them.
namespace playerLooks {

inline constexpr double Groove = 4; // the height of a slider's track
inline constexpr double Knob = 14;
inline constexpr QColor RestingInk = runtime::theme::rgb(0x454544);

} // namespace playerLooks

void addPlayerLooks();

} // namespace engine
