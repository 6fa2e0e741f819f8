#pragma once

#include "engine/editors/MediaBox.h"
#include "engine/editors/NodeData.h"
#include "engine/editors/SheetElement.h"

namespace engine::editors {

// A node of a map, a tile of a slide. A finger moves it, a tap selects it, and while it is selected it can be
// resized. Where it lies and what it shows stands in its record, which changes as it does.
class SheetNode : public SheetElement {
public:
    virtual const NodeData& data() const = 0;
    QRectF area() const { return { x(), y(), width(), height() }; } // on the paper, as it is shown
    QRectF outline() const override { return outlineOf(area()); }

    // The host's answer for its resource; none: it isn't there.
    virtual void setResourceData(const runtime::Value& resource);
    bool isReady() const { return data().media.isEmpty() || (_media && _media->isReady()); }
    void moveOntoPaper(); // with all of its outline, after the user has changed it

protected:
    SheetNode();

    NodeData& record() { return const_cast<NodeData&>(data()); }
    const std::shared_ptr<MediaBox>& media() const { return _media; } // none: it shows no resource yet

    void showRecord(); // after it has changed
    virtual QSizeF shownSize() const { return data().area().size(); }
    virtual QRectF outlineOf(const QRectF& area) const { return area; }
    // What it makes of a size that a finger wishes.
    virtual QSizeF sizeFor(QSizeF wished) const { return wished; }
    virtual void mediaReady() { }
    virtual void tapped(const runtime::PointerEvent& tap) { } // while it was selected already
    void setMedia(const MediaData& media); // asks the host for it
    void showResource(); // asks the host to open it

    ElementTool resizer();
    void joinedStage() override;

private:
    void askForMedia();
    void press(runtime::PointerEvent& press);
    void click(runtime::PointerEvent& click);
    void drag(const runtime::PointerEvent& press);
    void resize(const runtime::PointerEvent& press);
    QPointF keptOnPaper(QPointF corner) const;
    void takeSize(QSizeF size);

    std::shared_ptr<MediaBox> _media;
    runtime::PointerDrag _drag{ *this };
    bool _wasSelected = false; // when the finger came down
};

} // namespace engine::editors
