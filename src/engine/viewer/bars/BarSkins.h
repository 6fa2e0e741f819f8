#pragma once

namespace engine {

inline constexpr double TopBarHeight = 48;
inline constexpr double BottomBarHeight = 56;

void addBarSkins(); // once, whoever calls

} // namespace engine
