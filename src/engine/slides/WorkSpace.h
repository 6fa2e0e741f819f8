#pragma once

#include "engine/board/tools/ToolsBar.h"
#include "engine/editors/EditorSheet.h"
#include "engine/slides/SlideNode.h"

namespace engine::slides {

// The paper of a slide: tiles, and over them what the author has drawn.
class WorkSpace : public editors::EditorSheet {
public:
    WorkSpace();

    runtime::XmlNode::Ptr document() const override { return getData().getXml(); }
    SlideData getData() const; // the slide as it is now
    void setSymbolsList(const runtime::Value& symbols) { _annotationsBoard->setSymbolsList(symbols); }

protected:
    void read(const runtime::XmlNode::Ptr& document) override;
    std::shared_ptr<editors::SheetNode> nodeFor(const runtime::DragData& dropped, QPointF place) override;
    void editableChanged() override;
    void layOut(QSizeF size) override;

private:
    void makeTools();
    void drawn();

    SlideData _read; // what no view holds of it
    std::shared_ptr<AnnotationsBoard> _annotationsBoard = std::make_shared<AnnotationsBoard>();
    std::shared_ptr<runtime::View> _tools; // none until it is first written on
    std::shared_ptr<ToolsBar> _toolsBar;
};

} // namespace engine::slides
