#pragma once

namespace engine::lessons {

inline constexpr auto ToolsBarSkinName = "lessons.ToolsBarSkiin"; // for drawing while a lesson is played
inline constexpr auto DeleteSlideSkinName = "lessons.DeleteBtnSkin";

void addLessonSkins(); // once, whoever calls

} // namespace engine::lessons
