#pragma once

#include "engine/board/AnnotationsBoard.h"

namespace engine {

// The drawing tools for the board of the page in view. It sends DRAWING_TOOLS_ACTIVATED when one of them is
// tapped, before it takes effect. It has no tools yet.
class ToolsBar : public runtime::Component {
public:
    QStringList styleClasses() const override { return { "ToolsBar" }; }

    void setToolComponent(const std::shared_ptr<AnnotationsBoard>& board) { _board = board; }
    void disableTools() { } // back to the pointer

private:
    std::weak_ptr<AnnotationsBoard> _board;
};

} // namespace engine
