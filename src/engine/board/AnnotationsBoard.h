#pragma once

#include "engine/board/AnnotationsEvent.h"
#include "engine/board/ToolProperties.h"
#include "runtime/components/Component.h"
#include "runtime/values/Xml.h"

namespace engine {

// What is drawn and written on a board.
struct AnnotationsVO {
    runtime::XmlNode::Ptr document; // root/annotations

    runtime::XmlNode::Ptr toXML() const { return document->deepCopy(); }
};

// The drawings and notes over a page. It gives back the document that it was given, and shows nothing yet.
class AnnotationsBoard : public runtime::Component {
public:
    static inline const runtime::EventType TEXT_EDITING_ENABLED = "textEditingEnabled"; // its editor opened

    runtime::SkinPart<runtime::View> sensibleArea{ *this, "sensibleArea" }; // takes the presses of the tools

    AnnotationsBoard() { setAnnotationsData(nullptr); }
    QStringList styleClasses() const override { return { "AnnotationsBoard" }; }

    // The tools. Each ends the one before.
    virtual void disableAll() { } // none: the board takes no press
    virtual void toolsDisable() { } // the pointer, which moves what is drawn
    virtual void toolDraw(const ToolProperties& properties) { } // pencil, marker or line
    virtual void toolShape(const ToolProperties& properties) { } // square or round
    virtual void toolSpot(const ToolProperties& properties) { } // square or round
    virtual void toolPostIt(const ToolProperties& properties) { }
    virtual void toolText(const ToolProperties& properties) { }
    virtual void toolEraser() { }
    virtual void toolTrash() { } // removes everything at once

    // Places are kept in percent of the board's size, of which the width may be 200.
    bool usePercent() const { return _usePercent; }
    void setUsePercent(bool usePercent) { _usePercent = usePercent; }
    double targetPercentW() const { return _targetPercentW; }
    void setTargetPercentW(double percent) { _targetPercentW = percent; }
    void setSymbolsList(const runtime::Value& symbols) { _symbolsList = symbols; } // special characters

    const AnnotationsVO& annotationsData() const { return _annotations; }
    void setAnnotationsData(const runtime::XmlNode::Ptr& document); // none: an empty board

private:
    AnnotationsVO _annotations;
    bool _usePercent = false;
    double _targetPercentW = 100;
    runtime::Value _symbolsList;
};

} // namespace engine
