#pragma once

#include <QRgb>
#include <QSizeF>

namespace engine {

inline constexpr QSizeF FoldedNote{ 80, 80 };
inline constexpr QRgb NoteYellow = 0xFFF3A3; // unless the user has chosen a colour

void addPostItSkins(); // once is enough

} // namespace engine
