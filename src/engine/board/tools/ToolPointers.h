#pragma once

#include <QCursor>

// What the mouse looks like over a board, by the tool that is armed.
namespace engine::toolPointers {

QCursor pencilCursor();
QCursor highlighterCursor();
QCursor shapeCursor();
QCursor textCursor();
QCursor eraseCursor();

} // namespace engine::toolPointers
