#pragma once

#include "runtime/movies/ColorChange.h"
#include "runtime/movies/FilterReader.h"
#include "runtime/movies/Tags.h"

#include <map>

namespace runtime::movies {

// How a thing mixes with what lies below it, as the format numbers it.
enum class Blend {
    Normal = 1,
    Layer,
    Multiply,
    Screen,
    Lighten,
    Darken,
    Difference,
    Add,
    Subtract,
    Invert,
    Alpha,
    Erase,
    Overlay,
    HardLight,
};

// A thing on show.
struct Placement {
    int id = 0;
    QTransform matrix;
    ColorChange change;
    qreal ratio = 0; // of a morph
    int clipDepth = 0; // the things up to there are seen through this one only
    Blend blend = Blend::Normal;
    MovieFilters filters;
    bool isVisible = true;
    int since = 0; // the frame that it came with
};

// What is on show in a frame, the lowest thing first.
class DisplayList {
public:
    using Placements = std::map<int, Placement>; // by depth

    void apply(Tag tag, QByteArrayView body); // what neither places nor removes is ignored
    void add(int depth, Placement placement) { _placements[depth] = std::move(placement); }
    void endFrame() { ++_frame; }

    const Placements& placements() const { return _placements; }
    int frame() const { return _frame; }

private:
    void place(BitReader& reader);
    void change(BitReader& reader, bool isRich);

    Placements _placements;
    int _frame = 0;
};

} // namespace runtime::movies
