#pragma once

#include "engine/exercises/format/ExerciseItems.h"
#include "engine/exercises/format/ExerciseSettings.h"
#include "engine/exercises/format/GroupOrderObject.h"
#include "runtime/values/Value.h"

#include <variant>

// What the file of an exercise says, as plain values.
namespace engine {

// One element with items is one activity. A linked one belongs to another exercise and is only looked at.
struct FillContent {
    static constexpr QStringView Kind = u"fill"; // its element

    bool linked = false;
    std::vector<FillObject> items;
    std::vector<QStringList> linkedItems; // ids of items that share their solutions, each of them used once
    bool showAlwaysFirstSolution = false;
};

struct QcmContent {
    static constexpr QStringView Kind = u"qcm";

    bool linked = false;
    std::vector<QcmGroup> items;
};

struct DropdownContent {
    static constexpr QStringView Kind = u"dropdown";

    bool linked = false;
    std::vector<GenericObject> items;
};

struct DragContent {
    static constexpr QStringView Kind = u"drag";

    bool linked = false;
    std::vector<DragObject> items; // targets first
};

struct MatchContent {
    static constexpr QStringView Kind = u"match";

    bool linked = false;
    bool singleMatching = false; // one link a tile
    std::vector<MatchObject> items;
    std::vector<std::pair<QString, QString>> solutions; // ids of tiles that belong together
};

struct OrderContent {
    static constexpr QStringView Kind = u"order";

    bool linked = false;
    std::vector<GroupOrderObject> groupOrders;
    std::vector<OrderObject> items; // group after group
};

// A paragraph of a text to be marked.
struct MarkerGroup : GroupOrderObject {
    bool isFixed = false; // begins where the document says, whatever comes before
    bool followsOn = false; // at the end of the one before
};

// What words are marked for, in a colour of its own.
struct MarkerType {
    QString id;
    QString text;
};

struct MarkerContent {
    static constexpr QStringView Kind = u"marker";

    bool linked = false;
    std::vector<MarkerGroup> groupOrders;
    std::vector<MarkerObject> items; // paragraph after paragraph
    double layoutItemSpacing = 40; // from the last line of a paragraph to the next one

    std::vector<MarkerType> linkedItems;
    QStringList markerColors; // their names, a colour a type
    QPointF buttonbar; // where the colours are chosen; unless both are set, above the text
    bool showSingleButtonInBar = false;
};

using ActivityContent = std::variant<FillContent, QcmContent, DropdownContent, DragContent, MatchContent,
    OrderContent, MarkerContent>;

struct ExercisePicture {
    QString source;
    QRectF area; // a width or height of 0: the picture's own
};

// Pictures that a button opens, or that open with the solutions.
struct ExercisePopup {
    struct Button {
        QString text;
        QRectF area;
        double alpha = 1;
    };
    std::optional<Button> button; // none: opens with the solutions
    std::vector<ExercisePicture> images;
};

struct ExerciseContent {
    std::vector<ActivityContent> activities;
    std::optional<ExercisePicture> background;
    QString html; // a text with gaps, as markup
    runtime::XmlNode::Ptr layout; // title, assignment and the places of items, or none
    double layoutWidth = 0; // 0: all there is
    std::vector<ExercisePopup> popups;
    runtime::Value audio, video; // `source` or `resource_ref`, and its place where one is given; or undefined
    QString specialChars; // the keys of the keypad, between commas
    RoleSettings settings;
};

} // namespace engine
