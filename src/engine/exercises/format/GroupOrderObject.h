#pragma once

#include <QPointF>
#include <QSizeF>
#include <QString>

#include <optional>
#include <vector>

namespace engine {

// Places tiles one after the other: like words on a page, as cards in a column, or where the document says.
// Every pass over the tiles begins with resetRunningValues().
class GroupOrderObject {
public:
    enum class Token { Tile, Blank, LineBreak };

    struct RunningCoords {
        std::optional<QPointF> corner; // none: the tile stays where it is
        bool isUppercase = false; // it begins with a capital letter
    };

    void initRunningValues(double x, double y); // moves the group for good
    void resetRunningValues();
    RunningCoords getRunningCoords(QSizeF tile, Token token = Token::Tile);

    double maxHeightInLine() const { return _maxHeightInLine; }
    double maxHeightLayout() const { return _maxHeightLayout; } // the lowest line or tile's end so far

    QString id;
    QString layoutType; // "block", "vertical" or "fixed"
    QString labelText;
    std::vector<std::optional<QPointF>> fixedObjects; // one a tile
    double layoutX = 0;
    double layoutY = 0;
    double layoutWidth = 0; // in which lines are filled
    double stepX = 0; // before the first tile of a line, and after each
    double stepY = 0; // before the first line and between lines
    double brLineSpacing = 0; // between lines, besides
    bool capitalize = false;

private:
    RunningCoords nextInLine(QSizeF tile, Token token);
    RunningCoords nextBelow(QSizeF tile);
    RunningCoords nextFixed();

    double _currentX = 0;
    double _currentY = 0;
    double _maxHeightInLine = 0;
    double _maxHeightLayout = 0;
    std::size_t _fixedObjectIndx = 0;
    bool _isUpper = false; // the next tile is the first one
    bool _newLine = false; // the next tile opens one
};

} // namespace engine
