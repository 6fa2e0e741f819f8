#pragma once

#include "engine/exercises/drag/DragDisplay.h"
#include "engine/exercises/tiles/TilePaper.h"

namespace engine {

// Where tiles are dropped: one, or any number, which then lie in a column, in a row or as cards. It grows
// when they need more room.
class TargetDisplay : public HomeDisplay {
public:
    using HomeDisplay::HomeDisplay;
    QStringList styleClasses() const override { return { "TargetDisplay" }; }

    bool accepts(const DragDisplay& tile) const { return item().solution.contains(tile.item().id); }
    std::vector<DragDisplay*>& children() { return _children; } // the tiles that lie here

    void arrange(TilePaper::Places& places) const;
    static double heightFor(std::size_t tiles, double height); // of a column of them

private:
    QRectF areaOfOne(const DragDisplay& tile, const QRectF& area) const;
    std::vector<QRectF> areasOfMany(double width) const; // from the target's corner on

    std::vector<DragDisplay*> _children;
};

} // namespace engine
