/*
 * Hands out the corners of tiles one call at a time, moving a running position on after each. The
 * tiles must therefore be asked for in their order, and a new pass needs a reset first, or it
 * would go on where the last one ended. The type of layout picks the way of counting; an unknown
 * type gives no corner.
 */
#include "engine/exercises/format/GroupOrderObject.h"

#include <algorithm>
#include <utility>

namespace engine {

void GroupOrderObject::initRunningValues(double x, double y)
{
    layoutX = x;
    layoutY = y;
    resetRunningValues();
}

void GroupOrderObject::resetRunningValues()
{
    _currentX = layoutX + stepX;
    _currentY = layoutY + stepY;
    _maxHeightInLine = _maxHeightLayout = 0;
    _fixedObjectIndx = 0;
    _isUpper = true;
    _newLine = false;
}

GroupOrderObject::RunningCoords GroupOrderObject::getRunningCoords(QSizeF tile, Token token)
{
    if (layoutType == "block")
        return nextInLine(tile, token);
    if (layoutType == "vertical")
        return nextBelow(tile);
    return layoutType == "fixed" ? nextFixed() : RunningCoords();
}

GroupOrderObject::RunningCoords GroupOrderObject::nextInLine(QSizeF tile, Token token)
{
    _maxHeightInLine = std::max(_maxHeightInLine, tile.height());
    // With layoutX 0, width 100 and stepX 5, tiles 40 wide stand at 5 and 50; the third would
    // reach from 95 to 135 and opens a new line. A tile no wider than 1 doesn't wrap.
    const bool isFull = tile.width() > 1 && _currentX + tile.width() > layoutX + layoutWidth;
    // A blank doesn't open a line, even after a break; the flag then waits for the next tile.
    if (token != Token::Blank && (_newLine || isFull)) {
        _currentX = layoutX + stepX;
        _currentY += stepY + _maxHeightInLine + brLineSpacing;
        _maxHeightInLine = tile.height();
        _newLine = false;
    }
    // Set after the test above, so the break itself still belongs to the line it ends. A second
    // break in a row opens a line of its own, which stays empty.
    _newLine |= token == Token::LineBreak;

    const QPointF corner(_currentX, _currentY);
    _currentX += tile.width() + stepX;
    _maxHeightLayout = std::max(_maxHeightLayout, _currentY);
    return { corner, std::exchange(_isUpper, false) && capitalize };
}

GroupOrderObject::RunningCoords GroupOrderObject::nextBelow(QSizeF tile)
{
    _currentY += stepY;
    const QPointF corner(_currentX, _currentY);
    _currentY += tile.height();
    _maxHeightLayout = std::max(_maxHeightLayout, _currentY);
    return { corner, std::exchange(_isUpper, false) && capitalize };
}

GroupOrderObject::RunningCoords GroupOrderObject::nextFixed()
{
    if (_fixedObjectIndx >= fixedObjects.size())
        return {};
    // The place is used up even if it holds no corner, which keeps places and tiles in step.
    const auto index = _fixedObjectIndx++;
    return { fixedObjects[index], index == 0 && capitalize };
}

} // namespace engine
