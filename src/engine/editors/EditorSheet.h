#pragma once

#include "engine/board/AnnotationsBoard.h"
#include "engine/editors/SelectionTools.h"
#include "engine/editors/SheetNode.h"
#include "engine/viewer/drawer/ResourcesSidePanel.h"
#include "runtime/components/Plate.h"
#include "runtime/values/Xml.h"

namespace engine::editors {

// The paper of an editor with what lies on it, and beside it the drawer with the user's resources. Its views
// hold the records of the document, which is read from them at any moment. One sheet serves one document
// after the other.
//
// The paper is as large as the room that it has, in units that grow on dense screens, and never smaller than
// what lies on it: then it is shown smaller. Opening a document changes nothing in it.
//
// Tells its editor with EditorEvents, which don't climb.
class EditorSheet : public runtime::View {
public:
    EditorSheet();

    void open(const runtime::XmlNode::Ptr& document); // none: a new one
    void close(); // lets go of the document, whose photographs may be large
    virtual runtime::XmlNode::Ptr document() const = 0;

    bool isEditable() const { return _isEditable; } // else it is read, and a tap opens what a node shows
    void setEditable(bool isEditable);
    void setResourcesList(const runtime::Value& links); // in the drawer; null: none
    ResourcesSidePanel& drawer() const { return *_drawer; }
    void answer(const runtime::Value& nodeId, const runtime::Value& resource); // what a node has asked for
    bool isReady() const; // all its pictures are there, or never will be
    bool isEmpty() const; // nothing was ever made on it

    SheetElement* selected() const { return _selected.get(); }
    void finishWriting(); // on its boards, before something else comes into view
    void select(SheetElement* element); // none: nothing is selected any longer
    void erase(SheetElement& element); // the user deletes it
    // Those of the selected element, after they have changed; after it has moved, or one of them has another
    // size; after it has changed its shape.
    void showTools() { _tools.show(selected()); }
    void placeTools() { _tools.place(); }
    void placePanel() { _tools.placePanel(); }

    // All of the paper and nothing else: what is printed.
    runtime::View& paper() const { return *_paper; }
    QRectF paperRect() const { return paper().transform().mapRect(paper().box()); } // in the sheet's units
    double paperScale() const { return paper().scaleX(); }
    // What lies on it, in the units of the document: the nodes, and whatever a kind of sheet adds below or
    // above them.
    runtime::View& content() const { return *_content; }
    QRectF paperArea() const; // in the same units
    bool isLaidOut() const { return _isLaidOut; } // else the paper is still that of the document before
    // To draw on, over all that lies on the paper, which has room for what the board holds.
    void addBoard(const std::shared_ptr<AnnotationsBoard>& board);

    // What the elements say.
    void tell(const runtime::EventType& type, const runtime::Value& info = nullptr);
    virtual void nodeMoved(const SheetNode& node) { placeTools(); } // or resized, at every step
    void nodeReady();

protected:
    virtual void read(const runtime::XmlNode::Ptr& document) = 0; // none: a new one
    // What the user drops on the paper; none: it isn't taken.
    virtual std::shared_ptr<SheetNode> nodeFor(const runtime::DragData& dropped, QPointF place) = 0;
    virtual void selectionChanged() { }
    virtual void erased(SheetElement& element) { } // before it goes
    virtual void editableChanged() { }
    virtual QRectF usedArea() const; // all that has to lie on the paper

    runtime::View& nodeLayer() const { return *_nodes; }
    std::vector<std::shared_ptr<SheetNode>> nodes() const; // the topmost last
    std::shared_ptr<SheetNode> nodeOf(const QString& id) const; // the topmost of several; none: there is none
    void addNode(const std::shared_ptr<SheetNode>& node); // a new one of the user's, on top and on the paper
    // Lie over the paper, and keep their size however small that is shown.
    runtime::View& controls() const { return *_controls; }
    void clearForDrags(runtime::View& source); // from which the user drags something onto the paper
    // Stands above paper and drawer, beside the selected element, and goes with the selection.
    void showPanel(std::shared_ptr<runtime::View> panel) { _tools.showPanel(std::move(panel)); }
    void setPanelVisible(bool isVisible) { _tools.setPanelVisible(isVisible); }

    void layOut(QSizeF size) override;

private:
    void layOutPaper(QSizeF size);
    std::vector<AnnotationsBoard*> boards() const;
    void drop(runtime::DragEvent& event);

    std::shared_ptr<runtime::Plate> _paper = make<runtime::Plate>(runtime::theme::Paper);
    std::shared_ptr<runtime::View> _content = _paper->make<runtime::View>();
    std::shared_ptr<runtime::View> _nodes = _content->make<runtime::View>();

    std::shared_ptr<runtime::View> _controls = make<runtime::View>(); // keep their size, whatever the paper's
    std::shared_ptr<runtime::View> _toolLayer = _controls->make<runtime::View>();
    std::shared_ptr<ResourcesSidePanel> _drawer = _controls->make<ResourcesSidePanel>();
    std::shared_ptr<runtime::View> _panelLayer = _controls->make<runtime::View>();
    SelectionTools _tools{ _content, _toolLayer, _panelLayer };

    bool _isEditable = true;
    bool _isLaidOut = false;
    std::shared_ptr<SheetElement> _selected;
};

} // namespace engine::editors
