#pragma once

#include <QRgb>
#include <QString>

namespace engine {

// What a drawing tool works with: the tools bar hands it to the board with the tool. Each tool reads its own
// fields; what the user could not choose has its default.
struct ToolProperties {
    QString type{}; // "pencil", "marker", "line", "square" or "round"
    QRgb colorType = 0x000000; // without opacity
    double alphaType = 1; // opacity
    double lineSize = 2; // in pixels
    QString lineType = "none"; // arrow heads of a line: "none", "single" or "double"
    double fontSize = 12; // of a note

    bool operator==(const ToolProperties&) const = default;
};

} // namespace engine
