/*
 * Names the map skins that other code asks for, and declares the function that registers them all.
 */
#pragma once

namespace engine::maps {

inline constexpr auto NodeTextSkinName = "maps.NodeTextSkin";
inline constexpr auto LinkHandleSkinName = "maps.LinkHandleSkin";
inline constexpr auto DeleteMediaSkinName = "maps.DeleteMediaSkin";
inline constexpr auto ColorSkinName = "maps.ColorBtnSkin";

void addMapSkins(); // once, whoever calls

} // namespace engine::maps
