/*
 * Shows one node of a map, with its title, description and resource, and changes it by typing,
 * dropping and the edit panel. Title and description share their code: a TextFields says which
 * members of the data are meant. Heights are measured from the texts, and areaOf derives from them
 * the places that drawing, tapping and the text field all use. While a text is typed, _field and
 * _edited are set together, and endTextEdit clears both. Changes end in changed, which lets the
 * node grow, keeps it on the paper and tells the sheet and the listeners.
 */
#include "engine/maps/MapNode.h"

#include "books/TitleMarkup.h"
#include "engine/editors/EditorSheet.h"
#include "engine/editors/EditorSkins.h"
#include "engine/maps/ConfigApp.h"
#include "engine/maps/MapSkins.h"
#include "engine/maps/WorkSpace.h"

#include <QPainter>

#include <cmath>

using namespace runtime;

namespace engine::maps {

using editors::ElementTool;

constexpr double TextRoom = 30; // above and below a text, together
constexpr double Spacing = 5;

// These two objects are told apart by their address, so pass them on by reference: a copy of Title
// would be taken for the description.
const MapNode::TextFields MapNode::Title{ &NodeData::title, &NodeData::titleSize, &NodeData::titleBold,
    &NodeData::titleItalic, &NodeData::titleColor, ConfigApp::NODE_TITLE_MAX_LENGH, "titleTf" };
const MapNode::TextFields MapNode::Description{ &NodeData::description, &NodeData::descriptionSize,
    &NodeData::descriptionBold, &NodeData::descriptionItalic, &NodeData::descriptionColor,
    ConfigApp::DESCRIPTION_MAX_LENGH, "descriptionTf" };

MapNode::MapNode(NodeData data)
    : _data(std::move(data))
{
    setName(_data.title);
    listen(pointer::RollOver, this, [this] { turnOn(isEditable() && !isSelected()); });
    listen(pointer::RollOut, this, [this] { turnOn(false); });
    listen(drag::Enter, this, &MapNode::enter);
    listen(drag::Exit, this, [this] { turnOn(false); });
    listen(drag::Drop, this, &MapNode::drop);
    showRecord();
}

bool MapNode::hits(QPointF point) const
{
    // The corners of the box that lie outside an ellipse or a rhomb don't count as the node.
    return NodeShape(_data.shape, box()).contains(point);
}

void MapNode::turnOn(bool isOn)
{
    if (std::exchange(_isGlowing, isOn) != isOn)
        redraw();
}

// ---- The texts

QFont MapNode::fontOf(const TextFields& fields) const
{
    // The limits hold for the font alone; the stored size stays as it was read or set.
    auto font = theme::font(
        std::clamp(_data.*fields.size, 1.0, 200.0), _data.*fields.bold ? QFont::Bold : QFont::Normal);
    font.setItalic(_data.*fields.italic);
    return font;
}

double MapNode::heightOf(const TextFields& fields) const
{
    // Measuring also fills the block with the current text and font. drawText relies on that, as
    // it calls areaOf before it draws the block.
    auto& block = &fields == &Title ? _title : _description;
    block.set(_data.*fields.text, { fontOf(fields), Qt::AlignHCenter | Qt::AlignVCenter, 0 });
    return block.heightFor(_data.area().width()) + TextRoom;
}

QRectF MapNode::areaOf(const TextFields& fields) const
{
    const auto title = heightOf(Title), description = showsDescription() ? heightOf(Description) : 0;
    // Without a resource the texts are centred in the height that is left over: for a height of
    // 100, a title of 45 and a description of 35, 20 are free, so the title runs from 10 to 55 and
    // the description from 60 to 95. With a resource they stay at the top, to leave the room below
    // to it.
    const auto free = _data.media.isEmpty() ? std::max(0.0, height() - title - description) : 0;
    if (&fields == &Title)
        return { 0, free / 2, width(), title };
    return { 0, free / 2 + title + Spacing, width(), description };
}

double MapNode::mediaTop() const
{
    return areaOf(showsDescription() ? Description : Title).bottom() + Spacing;
}

QSizeF MapNode::shownSize() const
{
    const auto area = _data.area();
    auto needed = heightOf(Title);
    if (showsDescription())
        needed += Spacing + heightOf(Description);
    // The resource gets at least one minimum height below the texts, and the whole node at least
    // three.
    if (!_data.media.isEmpty())
        needed = std::max(3 * ConfigApp::NODE_MIN_HEIGHT, needed + Spacing + ConfigApp::NODE_MIN_HEIGHT);
    // The stored height is a lower bound: with 60 stored and 80.3 needed it becomes 81. As
    // changed() stores the result, a node doesn't shrink again when its text gets shorter.
    return { area.width(), std::max(area.height(), std::ceil(needed)) };
}

QSizeF MapNode::sizeFor(QSizeF wished) const
{
    return wished.expandedTo({ ConfigApp::NODE_MIN_WIDTH, ConfigApp::NODE_MIN_HEIGHT });
}

// ---- Typing

void MapNode::tapped(const PointerEvent& tap)
{
    const auto point = tap.pointIn(*this);
    if (areaOf(Title).contains(point))
        edit(Title);
    else if (showsDescription() && areaOf(Description).contains(point))
        edit(Description);
    else
        endTextEdit();
}

void MapNode::edit(const TextFields& fields)
{
    // A second tap into the same text must not replace the field that is being typed in.
    if (_edited == &fields)
        return;
    // Before _edited is set, because ending the other text clears _edited and _field.
    endTextEdit();
    _edited = &fields;
    _field = make<TextArea>();
    _field->setName(fields.name);
    _field->setSkinName(NodeTextSkinName);
    _field->setAlign(Qt::AlignHCenter);
    _field->setMaxLength(fields.maxLength);
    _field->setEnterEnds(true);
    // Set before the listeners are added, so the stored text doesn't come back through takeText.
    _field->setText(_data.*fields.text);
    styleField();
    _field->listen(text::Change, this, &MapNode::takeText);
    _field->listen(pointer::Click, this, &MapNode::offerTitle);
    _field->listen(text::Enter, this, &MapNode::endTextEdit);
    _field->listen(focus::Out, this, &MapNode::endTextEdit);
    // Needs _edited to be set already: tools() then leaves out everything but the link handle.
    sheet()->showTools();
    dispatch(TextStartEdit);
    redraw();
    // Has layOut put the field over its text before it takes the focus.
    validateNow();
    _field->takeFocus();
    offerTitle();
}

// The first word replaces the title that a node is given, also after a second tap on it.
void MapNode::offerTitle()
{
    if (_field->text() == ConfigApp::NODE_DEFAULT_TITLE)
        _field->selectAll();
}

void MapNode::styleField()
{
    // The setters call this whether or not a text is being typed; without a field there is nothing
    // to style.
    if (!_field)
        return;
    _field->setFont(fontOf(*_edited));
    _field->setTextColor(theme::rgb(_data.*_edited->color));
}

// A title is never empty: what stands there instead is replaced by the next word.
void MapNode::takeText()
{
    auto& text = _data.*_edited->text;
    text = _field->text();
    // A description may be empty while it is typed; endTextEdit then switches it off.
    if (_edited == &Title && text.isEmpty()) {
        text = ConfigApp::NODE_DEFAULT_TITLE;
        _field->setText(text);
        _field->selectAll();
    }
    changed();
}

void MapNode::endTextEdit()
{
    if (!_edited)
        return;
    // Both members are cleared before anything else, so a call that comes back here during the
    // steps below returns at once.
    const auto field = std::exchange(_field, nullptr);
    const auto* edited = std::exchange(_edited, nullptr);
    // Before the removal, or the loss of focus would call takeText or endTextEdit again while
    // _field is already null.
    field->unlistenAll(this);
    field->removeFromParent(); // with the focus, which ends what is still being composed
    // takeText has stored earlier changes, so this finds a difference only if the text changed
    // without it, as when removal completes a composed word.
    const bool hasChanged = std::exchange(_data.*edited->text, field->text()) != field->text();
    // Leaving the description empty removes it, and typing one keeps it.
    if (edited == &Description)
        _data.hasDescription = !_data.description.isEmpty();
    setName(_data.title);
    showRecord();
    redraw();
    // The node may have left its sheet while a text was open. The text is kept, but changed() and
    // the tools need a sheet.
    if (!sheet())
        return;
    if (hasChanged)
        changed();
    sheet()->showTools();
    dispatch(TextEndEdit);
}

void MapNode::selectedChanged()
{
    turnOn(false);
    if (!isSelected())
        endTextEdit();
}

// ---- What the edit panel changes

void MapNode::changed()
{
    // The order counts: the old area is announced before the height changes, the node is moved
    // onto the paper with its new height, and the sheet hears of it when place and size are final.
    drawnAreaChanges();
    _data.height = shownSize().height();
    showRecord();
    moveOntoPaper();
    invalidateLayout();
    redraw();
    sheet()->nodeMoved(*this); // or grown
    tellChanged();
}

void MapNode::setShape(Shape shape)
{
    _data.shape = shape;
    changed();
}

void MapNode::setGraphicColor(quint32 color)
{
    _data.graphicColor = color;
    changed();
    // The link handle takes its colour from the node when it is made, so the tools are made anew.
    sheet()->showTools();
}

void MapNode::addRemoveDescription()
{
    // The text itself stays in the data and shows again when the description is switched back on.
    _data.hasDescription = !_data.hasDescription;
    changed();
}

void MapNode::setTextSize(double size)
{
    _data.*fields().size = size;
    // The open field gets the new font first; changed() then measures the text again and may make
    // the node higher.
    styleField();
    changed();
}

void MapNode::setTextBold()
{
    auto& isBold = _data.*fields().bold;
    isBold = !isBold;
    styleField();
    changed();
}

void MapNode::setTextItalic()
{
    auto& isItalic = _data.*fields().italic;
    isItalic = !isItalic;
    styleField();
    changed();
}

void MapNode::setTextColor(quint32 color)
{
    _data.*fields().color = color;
    styleField();
    changed();
}

// ---- Its resource

void MapNode::enter(DragEvent& event)
{
    if (!isEditable())
        return;
    event.accept(); // a shape, too, which then makes no node below this one
    // The node lights up for a resource alone, although it accepts other things as well.
    turnOn(event.data().has("resource_id"));
}

void MapNode::drop(DragEvent& event)
{
    turnOn(false);
    if (!event.data().has("resource_id"))
        return;
    _data.cropRect.reset(); // of what it showed before
    setMedia({ .id = event.data().value("resource_id").toText(),
        .title = books::titleAsRead(event.data().value("title").toText()) });
    changed();
    // The buttons for opening and removing a resource depend on there being one.
    if (isSelected())
        sheet()->showTools();
}

std::vector<ElementTool> MapNode::tools()
{
    // Gives a place as a share of the outline, worked out at each call so that it follows the
    // node. For an outline at (100, 50), 160 by 60, the share (0.5, 1) is the point (180, 110).
    const auto corner = [this](QPointF part) {
        return [this, part] {
            const auto outline = this->outline();
            return outline.topLeft() + QPointF(outline.width() * part.x(), outline.height() * part.y());
        };
    };
    // It has no action for a click, as drawing a link starts with the press and goes on with the
    // same finger.
    auto link = toolButton("linkDefObj", LinkHandleSkinName, ConfigApp::HELP_CREATE_LINK, {});
    link->setColor(theme::rgb(_data.graphicColor));
    link->setKeepsFocus(true); // or the press would end the typing, which brings new tools, and be lost
    link->listen(pointer::Press, this, [this] { ancestor<WorkSpace>()->drawLink(*this); });
    std::vector<ElementTool> tools{ { link, corner({ 0.5, 1 }), { 0, 26 } } };
    // While a text is typed, the handle is the only tool.
    if (_edited)
        return tools;

    tools.push_back({ toolButton("deleteBtn", editors::DeleteSkinName, "Supprimer ce nœud",
                          [this] { sheet()->erase(*this); }),
        corner({ 0, 0 }) });
    tools.push_back(resizer());
    if (_data.media.isEmpty())
        return tools;
    tools.push_back(
        { toolButton("showBtn", editors::ShowSkinName, "Ouvrir la ressource", [this] { showResource(); }),
            corner({ 1, 0 }) });
    tools.push_back({ toolButton("deleteMediaBtn", DeleteMediaSkinName, "Retirer la ressource",
                          [this] {
                              // An empty resource counts as none, so the tools that are shown next
                              // lack both of its buttons.
                              setMedia({});
                              changed();
                              sheet()->showTools();
                          }),
        corner({ 0, 1 }) });
    return tools;
}

// ---- Its look

void MapNode::layOut(QSizeF size)
{
    SheetNode::layOut(size);
    if (_field)
        place(*_field, areaOf(*_edited));
    // The resource takes all that is left below the texts; the height is held at 0 if they leave
    // nothing.
    if (media())
        place(*media(), { 0, mediaTop(), size.width(), std::max(0.0, size.height() - mediaTop()) });
}

QRectF MapNode::drawnArea() const
{
    // Wider than the 5 by which the glowing stroke, 10 wide, passes the shape's straight sides.
    constexpr double Glow = 8;
    return NodeShape(_data.shape, box()).box().adjusted(-Glow, -Glow, Glow, Glow);
}

void MapNode::draw(QPainter& painter)
{
    const NodeShape shape(_data.shape, box());
    painter.setRenderHint(QPainter::Antialiasing);
    // Glowing wins over the selection's colour. The stroke comes first, so the filled shape covers
    // its inner half.
    if (_isGlowing || isSelected()) {
        const auto color
            = _isGlowing ? theme::rgb(ConfigApp::GLOW_COLOR_FOR_LINK_DEFINITION, 130) : theme::Selection;
        painter.setPen(QPen(color, 10, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
        shape.draw(painter);
    }
    painter.setPen(QPen(theme::rgb(_data.graphicColor), 1.5));
    painter.setBrush(theme::rgb(getColor2(_data.graphicColor)));
    shape.draw(painter);
    drawText(painter, Title);
    if (showsDescription())
        drawText(painter, Description);
}

void MapNode::drawText(QPainter& painter, const TextFields& fields) const
{
    if (_edited == &fields)
        return; // its field shows it
    const auto area = areaOf(fields);
    auto& block = &fields == &Title ? _title : _description;
    if (!(_data.*fields.text).isEmpty())
        return block.draw(painter, area, theme::rgb(_data.*fields.color));
    // An empty text shows a prompt in its place, but just while the node is selected.
    if (!isSelected())
        return;
    painter.setPen(theme::SecondaryText);
    painter.setFont(fontOf(fields));
    painter.drawText(area, Qt::AlignCenter, "Description");
}

} // namespace engine::maps
