#pragma once

#include "engine/exercises/format/GroupOrderObject.h"
#include "engine/exercises/format/ItemOptions.h"

#include <QRectF>

#include <optional>

// What the user answers in an exercise, one record an item. Its activity keeps it, its view shows it and
// writes the answer into it. Ids are as the document gives them; saved answers find the items by them.
namespace engine {

// What every item has. `correct` and `wrong` come from the last check; both false: not judged.
struct ExerciseItem {
    QString id;
    StyleOptions styleOptions;
    bool correct = false;
    bool wrong = false;
};

// A box of a gap that lies over the exercise's picture.
struct FillField {
    QRectF box;
    int lines = -1; // that fit into it; -1: as many as the text's size makes
};

// A gap to fill in.
struct FillObject : ExerciseItem {
    std::vector<FillField> fields; // one text runs through them; none: the gap stands in the running text
    QStringList solution; // any of these is right; the first one is shown
    QString defaultText;
    QString userText;
    FillOptions options;
};

// One of the options among which the user ticks.
struct QcmObject : ExerciseItem {
    QString label;
    bool selected = false;
    bool solution = false;
    QcmOptions options;
};

struct QcmGroup {
    QString id;
    bool multiple = false; // more than one may be ticked
    std::vector<QcmObject> fields;
};

// One line of a drop-down list.
struct DropdownOption {
    QString id;
    QString text;
    StyleOptions styleOptions; // of its text
};

// A gap that is filled from a drop-down list.
struct GenericObject : ExerciseItem {
    std::vector<DropdownOption> children;
    QStringList solution; // ids of the right options; the first one is shown
    std::optional<DropdownOption> userSelection;
    std::optional<DropdownOption> selection; // what is shown: the user's, or the right one with the solutions
    ItemOptions options;
};

// A tile with a text, a picture or both.
struct TileObject : ExerciseItem {
    QString text; // as markup
    QString image; // its address
};

// A tile to be dragged, or a target for such tiles.
struct DragObject : TileObject {
    bool isTarget = false;
    QStringList solution; // of a target: the tiles that it accepts
    std::optional<QPointF> offset; // of a target for one tile: where that lies; none: in its middle
    DragOptions options;
};

// A tile to be linked with others.
struct MatchObject : TileObject {
    QString groupId;
    QStringList admittedLinks; // the groups that it may be linked with; one side that allows it is enough
    ItemOptions options;
    QString linkSide; // where lines touch it: "vertical" at its left or right, "horizontal" above or below

    bool isAdmittedLink(const QString& group) const { return admittedLinks.contains(group); }
};

// A tile to be put in order. Places count from "1", over all tiles of the activity, and are compared as
// texts.
struct OrderObject : TileObject {
    QString groupId;
    ItemOptions options;
    QString startOrder;
    QStringList solutionsOrder; // right at any of these
};

// A word of a text to be marked, or the blank or line break between two.
struct MarkerObject : ExerciseItem {
    using Token = GroupOrderObject::Token;
    static inline const QString NoHilight = "NO_HILIGHT";

    QString text;
    Token token = Token::Tile;
    std::size_t group = 0; // its paragraph
    QString selectId; // of the words that are right only together; empty: not to be marked
    QString solution; // the name of the colour that is right for them
    ItemOptions options;

    QString hilight = NoHilight; // the name of the colour that the user has given it
    int selectGroup = -1; // the stroke that went over it last; -1: none has

    bool isMarked() const { return hilight != NoHilight; }
};

} // namespace engine
