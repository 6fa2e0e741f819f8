#pragma once

#include "engine/exercises/format/Reading.h"

#include <QStringList>

#include <limits>

namespace engine {

// The place and look of an item's view. What a document doesn't give is as the level above says: the item
// over its group, its activity and the defaults of the book.
struct StyleOptions {
    static constexpr double Unset = std::numeric_limits<double>::quiet_NaN();

    double x = Unset;
    double y = Unset;
    double width = Unset;
    double height = Unset;
    double rotation = 0; // degrees

    double fontSize = 18;
    quint32 fontColor = 0x000000;
    QString fontStyle = "normal"; // or "italic"
    QString fontWeight = "normal"; // or "bold"
    QString align = "center";

    quint32 borderColor = 0x666666;
    double borderAlpha = 1;
    double borderRadius = 0;
    double borderWeight = 1;
    quint32 backgroundColor = 0xCCCCCC;
    double backgroundAlpha = 0.5;

    QString direction = "below"; // where a list of options opens, or "above"
    QString selectionStyle = "tick"; // what marks a chosen option
};

StyleOptions getStyleOptions(const reading::Xml& element, StyleOptions parent);

// How an answer is judged.
struct ItemOptions {
    bool correctable = true; // at all
    bool proposed = false; // another answer than the solution isn't called wrong
};

ItemOptions getItemOptions(const reading::Xml& element, ItemOptions parent);

using QcmOptions = ItemOptions;

// How tiles are dragged onto targets.
struct DragOptions : ItemOptions {
    bool duplicate = false; // a copy of the tile is dragged, as often as one likes
    bool container = false; // the target takes any number of tiles
    QString containerLayout = "vertical"; // how they lie there: or "horizontal", or "tile"
    bool capitalize = false; // tiles on the target begin with a capital letter
};

DragOptions getDragOptions(const reading::Xml& element, DragOptions parent);

// How a typed answer is compared, and what can be typed.
struct FillOptions : ItemOptions {
    bool caseSensitive = true;
    bool spaceSensitive = false;
    bool punctuationSensitive = false;
    QString punctuationList = R"(",;.:-_@#()[]{}*+\'/)";
    QString addCharsToPunctuationList;
    QString removeCharsFromPunctuationList;
    std::vector<QStringList> charsEquivalences = builtInEquivalences(); // the first one stands for the others

    QString validChars; // empty: all
    QString invalidChars;
    int maxChars = 0; // 0: no limit

    bool draggable = false; // the box can be moved
    bool scrollable = false; // the text may be longer than the box
    bool unifBox = false; // all inline boxes are as wide as the longest solution
    QString freeAnswerText; // in place of a solution, where there is none to correct

    static std::vector<QStringList> builtInEquivalences();
};

FillOptions getFillOptions(const reading::Xml& element, FillOptions parent);

} // namespace engine
