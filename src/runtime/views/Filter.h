#pragma once

#include <QColor>

#include <vector>

namespace runtime {

// A shadow, glow or bevel of a view, as data.
struct Filter {
    enum class Kind { Shadow, Glow, Bevel };

    Kind kind = Kind::Shadow;
    QColor color = QColor(0, 0, 0, 80); // of a bevel: its dark side; the bright side is white
    double blur = 4;
    double distance = 0;
    double angle = 90; // degrees, clockwise from the right: 90 falls down
    double strength = 1;
    bool inner = false;

    bool operator==(const Filter&) const = default;
};

using Filters = std::vector<Filter>;

} // namespace runtime
