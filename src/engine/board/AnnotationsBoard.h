#pragma once

#include "engine/board/AnnotationsEvent.h"
#include "engine/board/AnnotationsVO.h"
#include "engine/board/DrawArea.h"
#include "engine/board/ToolProperties.h"
#include "runtime/components/Component.h"
#include "runtime/components/PointerDrag.h"
#include "runtime/values/Value.h"

namespace engine {

// A clear sheet over a page, a picture or an exercise, on which the user draws and writes. It knows nothing
// of what lies beneath. Tools bars arm its tools; whoever shows it gives it a document and takes it back.
//
//     board->setAnnotationsData(document);
//     board->listen(AnnotationsEvent::ANNOTATIONS_UPDATE, this, [this] {
//     store(board->annotationsData().toXML()); });
class AnnotationsBoard : public runtime::Component {
public:
    static inline const runtime::EventType TEXT_EDITING_ENABLED = "textEditingEnabled"; // its editor opened

    runtime::SkinPart<runtime::View> sensibleArea{ *this, "sensibleArea", runtime::Need::Required };
    runtime::SkinPart<DrawArea> drawArea{ *this, "drawArea", runtime::Need::Required };

    AnnotationsBoard();
    QStringList styleClasses() const override { return { "AnnotationsBoard" }; }

    // The tools. Each ends the one before.
    void disableAll(); // none: the board takes no press
    void toolsDisable(); // the pointer, which moves what is drawn
    void toolDraw(const ToolProperties& tool); // pencil, marker or line
    void toolShape(const ToolProperties& tool); // square or round
    void toolSpot(const ToolProperties& tool); // square or round
    void toolPostIt(const ToolProperties& tool);
    void toolText(const ToolProperties& tool);
    void toolEraser();
    void toolTrash(); // removes everything at once

    // Places are kept in pixels, or in percent of the board's size, of which the width may be 200.
    bool usePercent() const { return _usePercent; }
    void setUsePercent(bool usePercent);
    double targetPercentW() const { return _targetPercentW; }
    void setTargetPercentW(double percent);
    void setSymbolsList(const runtime::Value& symbols) { _symbolsList = symbols; } // special characters

    // In place of all that is there; none: an empty board. What nobody changes is given back as it was.
    void setAnnotationsData(const runtime::XmlNode::Ptr& document);
    AnnotationsVO annotationsData() const;

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void layOut(QSizeF size) override;

private:
    enum class Mode { None, Pointer, Eraser, Draw };

    void enter(Mode mode, const ToolProperties& tool = {});
    void armLayers();
    void draw(runtime::PointerEvent& press);
    void drag(runtime::PointerEvent& press);
    void erase(runtime::PointerEvent& click);
    void follow(const runtime::PointerDrag::Handler& moved, const runtime::PointerDrag::Handler& ended);

    BoardScale scale() const;
    void show();
    AnnotationsVO read() const;
    void update();

    Mode _mode = Mode::None;
    ToolProperties _tool;
    std::unique_ptr<runtime::PointerDrag> _drag;

    bool _usePercent = false;
    double _targetPercentW = 100;
    runtime::Value _symbolsList;

    std::optional<AnnotationsVO> _waiting; // until the board has a size and a skin
    AnnotationsVO _given; // as it was shown first
};

} // namespace engine
