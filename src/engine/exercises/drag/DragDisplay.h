#pragma once

#include "engine/exercises/tiles/TileDisplay.h"
#include "engine/exercises/tiles/TileDrag.h"

namespace engine {

// A tile or a target, with a place of its own: in a text, or where the document puts it.
class HomeDisplay : public TileDisplay<DragObject> {
public:
    using TileDisplay::TileDisplay;

    QRectF home() const;
    void setHome(const QRectF& home);

    QSizeF room() const override { return _room; }
    void setSizeInText(QSizeF size); // before the text is made
    void placeInText(const QRectF& place) override;

private:
    QSizeF _room;
    std::optional<QRectF> _home; // none: by its style
};

class TargetDisplay;

// A tile that is dragged onto targets, or a copy of one, which is there only while it lies on a target.
class DragDisplay : public HomeDisplay {
public:
    explicit DragDisplay(DragObject tile, bool isCopy = false);
    QStringList styleClasses() const override { return { "DragDisplay" }; }

    bool isCopy() const { return _isCopy; }
    void follow(runtime::PointerEvent& press) { _drag.begin(press); }
    bool isDragged() const { return _drag.isActive(); }

    TargetDisplay* target() const { return _target; } // null: at home
    void setTarget(TargetDisplay* target);

private:
    bool _isCopy;
    TargetDisplay* _target = nullptr;
    TileDrag _drag{ *this };
};

} // namespace engine
