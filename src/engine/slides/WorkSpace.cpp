/*
 * Holds a slide while it is shown or edited: reading spreads the document over tiles and the
 * annotations board, and getData() gathers it from them again. The id and name have no view and
 * wait in _read. Changes on the board are reported as changes of the slide. The drawing tools are
 * made when the sheet first becomes editable.
 */
#include "engine/slides/WorkSpace.h"

#include "books/TitleMarkup.h"
#include "engine/editors/EditorEvent.h"
#include "engine/slides/SlideSkins.h"

using namespace runtime;

namespace engine::slides {

using editors::EditorEvent;

WorkSpace::WorkSpace()
{
    // Comes before any tile or tools bar that refers to these skins by name.
    addSlideSkins();
    _annotationsBoard->setName("annotationsBoard");
    _annotationsBoard->listen(AnnotationsEvent::ANNOTATIONS_UPDATE, this, &WorkSpace::drawn);
    _annotationsBoard->listen(text::Change, this, [this] { tell(EditorEvent::CHANGED); });
    addBoard(_annotationsBoard);
}

// ---- The document

void WorkSpace::read(const XmlNode::Ptr& document)
{
    _read = SlideData(document);
    // Takes the items out of _read, as the tiles hold them from now on; left there, getData()
    // would list each tile twice.
    for (const auto& item : std::exchange(_read.items, {}))
        nodeLayer().make<SlideNode>(item);
    _annotationsBoard->setAnnotationsData(_read.annotationsXml);
}

SlideData WorkSpace::getData() const
{
    auto slide = _read;
    for (const auto& node : nodes())
        slide.items.push_back(static_cast<const SlideNode&>(*node).data());
    const auto drawn = _annotationsBoard->annotationsData();
    // An empty board gives null, as a slide without drawings does when it is read.
    slide.annotationsXml = drawn.isSame({}) ? nullptr : drawn.toXML()->child(u"annotations");
    return slide;
}

std::shared_ptr<editors::SheetNode> WorkSpace::nodeFor(const DragData& dropped, QPointF place)
{
    if (!dropped.has("resource_id"))
        return nullptr;
    NodeData data;
    data.id = editors::newId();
    data.x = place.x();
    data.y = place.y();
    // A placeholder that setResourceData() replaces with the resource's title.
    data.title = NodeData::NewTitle;
    data.media.id = dropped.value("resource_id").toText();
    return std::make_shared<SlideNode>(data);
}

// The texts of a tile at the foot of the paper stand above that.
void WorkSpace::layOut(QSizeF size)
{
    EditorSheet::layOut(size);
    for (const auto& node : nodes())
        node->invalidateLayout();
}

// ---- Drawing

void WorkSpace::makeTools()
{
    _tools = std::make_shared<View>();
    _tools->setLayout(row({ .gap = theme::Step }));
    _tools->wish({ .left = theme::Step, .top = theme::Step });
    controls().insert(0, _tools);
    auto toggle = _tools->make<ToggleButton>();
    toggle->setName("toolsBtn");
    toggle->setSkinName("PencilButtonSkin");
    toggle->setToolTip("Dessiner et écrire");
    _toolsBar = _tools->make<ToolsBar>();
    _toolsBar->setName("toolsBar");
    _toolsBar->setSkinName(ToolsBarSkinName);
    _toolsBar->setToolComponent(_annotationsBoard);
    _toolsBar->validateNow(); // there is a pointer to choose
    _toolsBar->show(false);
    // Opening and closing both start afresh, with no tile selected and no tool armed. The toggle
    // is captured as a plain pointer, so that its listener doesn't keep it alive.
    toggle->listen(pointer::Click, this, [this, toggle = toggle.get()] {
        select(nullptr);
        _toolsBar->show(toggle->isSelected());
        _toolsBar->disableTools();
        _annotationsBoard->toolsDisable();
    });
}

void WorkSpace::editableChanged()
{
    // A slide that is only read never gets the tools; once made, they are shown or hidden.
    if (isEditable() && !_tools)
        makeTools();
    if (!_tools)
        return;
    _tools->show(isEditable());
    _toolsBar->disableTools();
    if (isEditable())
        _annotationsBoard->toolsDisable(); // what is drawn can be moved
}

void WorkSpace::drawn()
{
    // A finished drawing takes the selection away from the tiles.
    select(nullptr);
    tell(EditorEvent::CHANGED);
}

} // namespace engine::slides
