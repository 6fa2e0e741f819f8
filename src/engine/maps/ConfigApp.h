/*
 * Holds the fixed choices and limits of the map editor: colours, shapes, text sizes, line weights
 * and help texts. The panels walk through these tables in order and offer one choice for each
 * entry, so the order here is the order that the user sees, and a table can grow without a change
 * in the panels.
 */
#pragma once

#include "engine/maps/MapData.h"

#include <QColor>

#include <array>

namespace engine::maps {

// What the user chooses from, and what the editor says.
struct ConfigApp {
    static constexpr int NODE_TITLE_MAX_LENGH = 255;
    static constexpr int DESCRIPTION_MAX_LENGH = 255;
    static constexpr double NODE_MIN_WIDTH = 120;
    static constexpr double NODE_MIN_HEIGHT = 40;
    static constexpr double CONTENTS_MARGIN = 5; // from a node's texts to its rectangle
    // Its alpha byte is 0. QColor ignores that when it is made from a QRgb, but QColor::fromRgba()
    // would give a colour that can't be seen.
    static constexpr QRgb GLOW_COLOR_FOR_LINK_DEFINITION = 0x7777AA;

    // EditNodePanel offers and sets color1 alone, so color1 has to tell the rows apart.
    struct NodeColor {
        quint32 color1; // of the outline; this one is stored
        quint32 color2; // of the ground
    };
    static constexpr std::array<NodeColor, 8> NODE_COLORS{ {
        { 0xF7931E, 0xFFF3E7 },
        { 0xED1C24, 0xFDEDED },
        { 0xFF7BAC, 0xFFF4F8 },
        { 0x662D91, 0xF0E8F9 },
        { 0x0071BC, 0xEEF4FD },
        { 0x009245, 0xEBF6F0 },
        { 0xF4E505, 0xF5F8E6 },
        { 0x333333, 0xEBEBEB },
    } };
    // The eight outline colours of the nodes in the same order, with 0x5569DB put in as the fifth.
    static constexpr std::array<quint32, 9> TEXT_COLORS{ 0xF7931E, 0xED1C24, 0xFF7BAC, 0x662D91, 0x5569DB,
        0x0071BC, 0x009245, 0xF4E505, 0x333333 };
    static constexpr std::array<quint32, 8> LINK_COLORS{ 0xF7931E, 0xED1C24, 0xFF7BAC, 0x662D91, 0x0071BC,
        0x009245, 0xF4E505, 0x333333 };

    struct ShapeSkins {
        Shape shape;
        const char* createBtn; // of the tool that makes such a node
        const char* editBtn; // of the toggle that makes a node one
    };
    // The index of a row also gives the name and the place of its tool in CreatePanel: the ellipse
    // is createTool1.
    static constexpr std::array<ShapeSkins, 3> SHAPES_SKIN_LIST{ {
        { Shape::Rectangle, "maps.CreateRectangleButtonSkin", "maps.EditRectangleButtonSkin" },
        { Shape::Ellipse, "maps.CreateEllipseButtonSkin", "maps.EditEllipseButtonSkin" },
        { Shape::Rhomb, "maps.CreateRhombButtonSkin", "maps.EditRhombButtonSkin" },
    } };
    // EditNodePanel looks for an exact match here, so a text of size 13 leaves no size selected.
    static constexpr std::array<double, 3> TEXT_SIZES{ 12, 14, 16 };
    static constexpr std::array<quint32, 5> LINK_WEIGHTS{ 1, 2, 3, 4, 5 };

    // Taken from freshly made data, so that the default is written down in one place.
    static inline const QString MAP_DEFAULT_TITLE = MapData().name;
    static inline const QString NODE_DEFAULT_TITLE = NodeData().title;

    static inline const QString HELP_WORKSPACE_TITLE = "Cliquer pour renommer la carte";
    static inline const QString HELP_CREATE_PANEL
        = "Glisser/déposer une des formes sur la page pour créer un nœud (thème).";
    static inline const QString HELP_CREATE_LINK
        = "Pour créer un nouveau nœud (thème) sur le modèle du premier, cliquer sur la zone orange, "
          "maintenez la touche « Ctlr » enfoncée, et glisser/relâcher à l’endroit de votre choix dans la "
          "page. Pour relier deux nœuds indépendants, cliquer sur la zone orange de l’un d’eux, puis "
          "glisser/relâcher sur le nœud cible. Une branche (un lien) apparaît, vous pouvez saisir un texte. "
          "Pour redimensionner une forme, sélectionnez-la, puis étirez-la à l’aide du carré rouge.";
};

} // namespace engine::maps
