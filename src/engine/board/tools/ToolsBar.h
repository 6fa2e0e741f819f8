#pragma once

#include "engine/board/AnnotationsBoard.h"
#include "engine/board/tools/ToolButton.h"

namespace engine {

// The drawing tools for one board. It sends DRAWING_TOOLS_ACTIVATED when one of them is tapped, before the
// tool takes effect. Its skin says which tools there are: "ToolsBarSkin", or the smaller
// "ToolsBarSkinDravelle", which has a button that closes it.
class ToolsBar : public runtime::Component {
public:
    static inline const runtime::EventType Closed = "toolsBarClosed"; // by its own button: it is hidden now

    template <class T>
    using Part = runtime::SkinPart<T>;
    Part<ToolToogleButton> pointerBtn{ *this, "pointerBtn" };
    Part<ToolToogleButton> pencilBtn{ *this, "pencilBtn" };
    Part<ToolToogleButton> markerBtn{ *this, "markerBtn" };
    Part<ToolToogleButton> lineBtn{ *this, "lineBtn" };
    Part<ToolToogleButton> squareShapeBtn{ *this, "squareShapeBtn" };
    Part<ToolToogleButton> roundShapeBtn{ *this, "roundShapeBtn" };
    Part<ToolToogleButton> squareShapeMaskBtn{ *this, "squareShapeMaskBtn" };
    Part<ToolToogleButton> roundShapeMaskBtn{ *this, "roundShapeMaskBtn" };
    Part<ToolToogleButton> postitBtn{ *this, "postitBtn" };
    Part<ToolToogleButton> textBtn{ *this, "textBtn" };
    Part<ToolToogleButton> eraseBtn{ *this, "eraseBtn" };
    Part<ToolToogleButton> captureBtn{ *this, "captureBtn" };
    Part<ToolToogleButton> shareBtn{ *this, "shareBtn" };
    Part<ToolButton> printBtn{ *this, "printBtn" };
    Part<ToolButton> deleteAll{ *this, "deleteAll" };

    ToolsBar();
    QStringList styleClasses() const override { return { "ToolsBar" }; }

    // The board that the tools draw on. Another one gets no tool before the next tap.
    std::shared_ptr<AnnotationsBoard> toolComponent() const { return _board.lock(); }
    void setToolComponent(const std::shared_ptr<AnnotationsBoard>& board);

    runtime::XmlNode::Ptr toolsData() const; // all that the board holds; none: there is no board
    void setToolsData(const runtime::XmlNode::Ptr& document);

    void disableTools(); // back to the pointer, on a board that takes no presses

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void partRemoved(const runtime::PartSlot& part) override;

private:
    void onToolClick(const runtime::PartSlot& part);
    void activeTool(const runtime::PartSlot* part);
    void onAnnotationsUpdate();
    void onTextEditingEnabled() { activeTool(nullptr); }
    void askToDeleteAll();

    std::weak_ptr<AnnotationsBoard> _board;
    ToolToogleButton* _lastToolButton = nullptr; // the one that is shown as armed
    const runtime::PartSlot* _currentToolButton = nullptr; // the one that was tapped last
    bool _awaitsPostIt = false;
};

} // namespace engine
