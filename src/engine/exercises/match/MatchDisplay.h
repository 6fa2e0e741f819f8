#pragma once

#include "engine/exercises/match/MatchLine.h"
#include "engine/exercises/tiles/TileDisplay.h"
#include "runtime/components/HeldFinger.h"

namespace engine {

// A tile from which a line is drawn to another one.
class MatchDisplay : public TileDisplay<MatchObject> {
public:
    static inline const runtime::EventType LineDrawn = "lineDrawn"; // to where the stage's pointer is

    explicit MatchDisplay(MatchObject tile);
    QStringList styleClasses() const override { return { "MatchDisplay" }; }

private:
    void beginLine(runtime::PointerEvent& press);
    void endLine();

    std::unique_ptr<runtime::HeldFinger> _finger;
    std::shared_ptr<MatchLine> _line; // above all else, while the finger draws
};

} // namespace engine
