#pragma once

namespace engine::slides {

inline constexpr auto ToolsBarSkinName = "slides.SlideDrawingtoolsBar";
inline constexpr auto TextSkinName = "slides.TitleTextInputSkin"; // the text alone, on the bar of a tile
inline constexpr auto OpenCommentSkinName = "slides.OpenCommentBtnSkin";

void addSlideSkins(); // once, whoever calls

} // namespace engine::slides
