#pragma once

#include <QColor>

namespace samplebook {

// The colours of one part of the book.
struct Palette {
    QColor strong; // titles, numbers, tabs
    QColor dark; // text on pale ground
    QColor pale; // ground of boxes
};

// 0 is for what stands outside the units.
inline const Palette& paletteOf(int unit)
{
    static const Palette palettes[] = {
        { "#3f5266", "#2a3744", "#eef2f5" },
        { "#d2432a", "#7d2313", "#fdefe9" },
        { "#b0640f", "#6d3d07", "#fbf2e3" },
        { "#12739f", "#0b4560", "#e7f3f9" },
    };
    return palettes[unit % std::size(palettes)];
}

} // namespace samplebook
