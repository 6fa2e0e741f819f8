/*
 * Checks where a group puts its tiles. Tiles are handed over one by one, and a group keeps a
 * running position between calls, so it has to be reset before a new round. The places are
 * compared as one string for block, vertical, fixed and unknown layouts.
 */
#include "engine/exercises/format/GroupOrderObject.h"

#include <gmock/gmock.h>

using namespace engine;

namespace {

using Token = GroupOrderObject::Token;

struct Tile {
    QSizeF size;
    Token token = Token::Tile;
};

// Where they stand; a "!" is a capital letter, a "-" no place at all.
QString places(GroupOrderObject& group, const std::vector<Tile>& tiles)
{
    QStringList places;
    group.resetRunningValues();
    for (const auto& [size, token] : tiles) {
        const auto [corner, isUppercase] = group.getRunningCoords(size, token);
        places << (corner ? QString("%1,%2").arg(corner->x()).arg(corner->y()) : "-")
                + (isUppercase ? "!" : "");
    }
    return places.join(' ');
}

} // namespace

TEST(GroupOrder, PlacesTilesOneAfterTheOther)
{
    const Tile word{ { 40, 20 } }, tall{ { 40, 50 } }, wide{ { 200, 20 } }, blank{ { 40, 20 }, Token::Blank },
        lineBreak{ { 0, 20 }, Token::LineBreak };
    // In a block 100 wide, a word of 40 stands at 5, the next at 5 + 40 + 5 = 50. A third would
    // end at 135, so it opens a line at 10 + 20 + 10 = 40. A tall tile that opens a line pushes it
    // down by its own height: 10 + 50 + 10 = 70. Fixed places are used up in order, and then there
    // is none.
    const struct {
        const char* layout;
        std::vector<Tile> tiles;
        const char* places;
    } cases[] = {
        { "block", { word, word, word }, "5,10! 50,10 5,40" },
        { "block", { word, word, blank, word }, "5,10! 50,10 95,10 5,40" }, // a blank never opens a line
        { "block", { word, lineBreak, blank, word }, "5,10! 50,10 55,10 5,40" },
        { "block", { word, word, tall, word, word }, "5,10! 50,10 5,70 50,70 5,130" }, // nothing beneath it
        { "block", { wide, wide, word }, "5,40! 5,70 5,100" },
        { "vertical", { word, tall, word }, "5,20! 5,50 5,110" },
        { "fixed", { word, word, word }, "7,8! 9,1 -" },
        { "", { word }, "-" },
    };
    for (const auto& [layout, tiles, expected] : cases) {
        GroupOrderObject group;
        group.layoutType = layout;
        group.layoutWidth = 100;
        group.stepX = 5;
        group.stepY = 10;
        group.capitalize = true;
        group.fixedObjects = { QPointF(7, 8), QPointF(9, 1) };
        EXPECT_EQ(places(group, tiles), expected) << layout;
        // The same group again: the reset must bring back the starting place, the capital letter
        // and the first fixed place.
        EXPECT_EQ(places(group, tiles), expected) << "the second time";
    }
}
