/*
 * Keeps a document's nodes and boards on a paper that is fitted to the room it has, together with
 * the selection and the drawer. What the user drops or deletes passes through addNode or erase,
 * which both end in tell; a CHANGED marks the layout stale there before the event goes out, so
 * that layOut measures and scales the paper afresh. Opening and closing clear the selection and
 * the nodes before the subclass reads. The selection changes only in select, which also hides the
 * panel and renews the tools.
 */
#include "engine/editors/EditorSheet.h"

#include "engine/editors/EditorEvent.h"
#include "engine/editors/EditorSkins.h"
#include "runtime/system/PlatformInfo.h"

using namespace runtime;

namespace engine::editors {

using Tell = EditorEvent;

EditorSheet::EditorSheet()
{
    addEditorSkins();
    _paper->setName("backGround");
    _paper->setClipped(true);
    // A press that comes from an element on the paper has another target and leaves the selection
    // as it is.
    _paper->listen(pointer::Press, this, [this](Event& press) {
        if (press.target() == _paper.get())
            select(nullptr);
    });
    _paper->listen(drag::Enter, this, [this](DragEvent& event) {
        if (_isEditable)
            event.accept();
    });
    _paper->listen(drag::Drop, this, &EditorSheet::drop);

    _drawer->setName("resourcesPanel");
    _drawer->wish({ .right = 0, .top = 0, .bottom = 0 });
    _drawer->setOffersNew(true);
    _drawer->listen(ResourcesSidePanel::NewResource, this, [this] { tell(Tell::NEW_RESOURCE); });
    clearForDrags(*_drawer);
}

// The panel beside the selected element would lie over the paper.
void EditorSheet::clearForDrags(View& source)
{
    // In the capture phase the selection goes before anything inside the source handles the start
    // of the drag.
    source.listen(drag::Start, this, [this] { select(nullptr); }, { .capture = true });
}

// ---- The document

void EditorSheet::open(const XmlNode::Ptr& document)
{
    select(nullptr);
    _nodes->removeChildren();
    // Stays false until layOutPaper gets a size that isn't empty.
    _isLaidOut = false;
    read(document);
    invalidateLayout();
    // A document with no nodes, or with none that still waits, gets its READY here, as no node may
    // report later.
    nodeReady();
}

void EditorSheet::close()
{
    select(nullptr);
    _nodes->removeChildren();
    read(nullptr);
}

void EditorSheet::setEditable(bool isEditable)
{
    // Deselecting while _isEditable still has its old value ends any typing in the mode in which
    // it began. editableChanged comes last and finds flag and drawer switched.
    select(nullptr);
    _isEditable = isEditable;
    _drawer->setVisible(isEditable);
    editableChanged();
}

void EditorSheet::setResourcesList(const Value& links)
{
    _drawer->setResourceDrawerList(links);
}

std::vector<std::shared_ptr<SheetNode>> EditorSheet::nodes() const
{
    std::vector<std::shared_ptr<SheetNode>> nodes;
    // The cast isn't checked, so whatever a subclass adds to nodeLayer() has to be a SheetNode.
    for (const auto& child : _nodes->children())
        nodes.push_back(std::static_pointer_cast<SheetNode>(child));
    return nodes;
}

std::shared_ptr<SheetNode> EditorSheet::nodeOf(const QString& id) const
{
    const auto all = nodes();
    // With the ids a, b, a from bottom to top, looking for a gives the third node.
    const auto found
        = std::find_if(all.rbegin(), all.rend(), [&id](const auto& node) { return node->data().id == id; });
    return found == all.rend() ? nullptr : *found;
}

void EditorSheet::answer(const Value& nodeId, const Value& resource)
{
    // An answer whose node has gone in the meantime is dropped.
    if (const auto node = nodeOf(nodeId.toText()))
        node->setResourceData(resource);
}

bool EditorSheet::isReady() const
{
    const auto all = nodes();
    return std::all_of(all.begin(), all.end(), [](const auto& node) { return node->isReady(); });
}

void EditorSheet::nodeReady()
{
    if (isReady())
        tell(Tell::READY);
}

void EditorSheet::tell(const EventType& type, const Value& info)
{
    if (type == Tell::CHANGED)
        invalidateLayout(); // the paper may need more room, or less
    dispatch(Tell(type, info));
}

void EditorSheet::drop(DragEvent& event)
{
    if (const auto node = nodeFor(event.data(), event.pointIn(*_content)))
        addNode(node);
}

void EditorSheet::addNode(const std::shared_ptr<SheetNode>& node)
{
    _nodes->add(node);
    node->moveOntoPaper();
    select(node.get());
    tell(Tell::CHANGED);
}

void EditorSheet::erase(SheetElement& element)
{
    // Selection and layer both let go of the element below; this reference keeps it alive until
    // the end.
    const auto hold = element.self<SheetElement>();
    if (selected() == &element)
        select(nullptr);
    erased(element);
    element.removeFromParent();
    tell(Tell::CHANGED);
}

// ---- The selection

void EditorSheet::select(SheetElement* element)
{
    if (element == selected())
        return;
    _tools.showPanel(nullptr);
    // _selected is already null when the old element is told, so a select(nullptr) made from there
    // returns at once.
    if (const auto before = std::exchange(_selected, nullptr))
        before->setSelected(false); // what is being typed in it ends
    if (element) {
        _selected = element->self<SheetElement>();
        _selected->setSelected(true);
    }
    showTools();
    selectionChanged();
}

// ---- The paper

QRectF EditorSheet::usedArea() const
{
    // Uniting a null rectangle with another gives the other, so this start doesn't draw the area
    // towards the origin.
    QRectF used;
    for (const auto& node : nodes())
        used |= node->outline();
    for (const auto* board : boards())
        used |= board->usedArea();
    return used;
}

bool EditorSheet::isEmpty() const
{
    const auto all = boards();
    return nodes().empty()
        && std::ranges::all_of(all, [](const auto* board) { return board->annotationsData().isSame({}); });
}

QRectF EditorSheet::paperArea() const
{
    // The content is shifted against the paper: with the content at x = 50, the paper begins at
    // -50 in document units.
    return { QPointF(-_content->x(), -_content->y()), _paper->size() };
}

void EditorSheet::addBoard(const std::shared_ptr<AnnotationsBoard>& board)
{
    board->setEndsAtEdge(true); // or every stroke over it would make the paper larger, and all on it smaller
    _content->add(board);
    invalidateLayout();
}

void EditorSheet::finishWriting()
{
    for (auto* board : boards())
        board->closeTextEditor();
}

std::vector<AnnotationsBoard*> EditorSheet::boards() const
{
    std::vector<AnnotationsBoard*> boards;
    for (const auto& child : _content->children()) {
        if (auto* board = dynamic_cast<AnnotationsBoard*>(child.get()))
            boards.push_back(board);
    }
    return boards;
}

void EditorSheet::layOut(QSizeF size)
{
    const auto unit = PlatformInfo::current().scaleFactor();
    View::layOut(size);
    _controls->setScale(unit);
    // Size and scale cancel out: at a factor of 2, a room of 800 by 600 gives controls of 400 by
    // 300 units that fill it.
    place(*_controls, { {}, size / unit });
    layOutPaper(size);
    placeTools();
}

void EditorSheet::layOutPaper(QSizeF size)
{
    if (size.isEmpty())
        return;
    // The unit square keeps the divisions below from meeting a zero and keeps the origin on the
    // paper.
    const auto used = usedArea() | QRectF(0, 0, 1, 1);
    // At a factor of 1, a room of 800 by 600 with 1600 by 900 in use gives min(1, 0.5, 0.67) =
    // 0.5, and the paper becomes 1600 by 1200 units.
    const auto scale = std::min({ PlatformInfo::current().scaleFactor(), size.width() / used.width(),
        size.height() / used.height() });
    _paper->setScale(scale);
    place(*_paper, { {}, size / scale });
    _content->moveTo(-used.left(), -used.top());
    _isLaidOut = true;
    // Needs the size and the shift set just above. Boards get the far corner as their size,
    // counted from the document's origin.
    const auto foot = paperArea().bottomRight();
    for (auto* board : boards())
        board->resizeTo(foot.x(), foot.y());
}

} // namespace engine::editors
