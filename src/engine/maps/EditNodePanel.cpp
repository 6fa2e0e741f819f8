/*
 * Edits either a node as a whole or the text being typed in it, and switches when the node says
 * that writing starts or ends. partAdded() ties each control to the node as it arrives, while
 * changeState() brings the controls up to date after a switch. The palette and the colour follow
 * the same question, isEditingText().
 */
#include "engine/maps/EditNodePanel.h"

#include "engine/editors/EditorSheet.h"
#include "engine/maps/ConfigApp.h"
#include "engine/maps/MapSkins.h"

using namespace runtime;

namespace engine::maps {

EditNodePanel::EditNodePanel(MapNode& node)
    : _node(node.self<MapNode>())
{
    addMapSkins();
    for (const auto& type : { MapNode::TextStartEdit, MapNode::TextEndEdit })
        node.listen(type, this, &EditNodePanel::changeState);
}

// The parts of a state are there from its first time on.
void EditNodePanel::partAdded(const PartSlot& part)
{
    EditPanel::partAdded(part);
    if (part == skinsCont) {
        std::vector<int> shapes;
        for (const auto& row : ConfigApp::SHAPES_SKIN_LIST)
            shapes.push_back(int(row.shape));
        fill(skinsCont, shapes, int(_node->data().shape), [this](const Value& shape) {
            _node->setShape(Shape(shape.toInt()));
            // Another shape may leave the panel in the wrong place, so the sheet places it again.
            ancestor<editors::EditorSheet>()->placePanel();
        });
    } else if (part == descriptionBtn) {
        descriptionBtn->setSelected(_node->data().hasDescription);
        descriptionBtn->listen(pointer::Click, _node.get(), &MapNode::addRemoveDescription);
    } else if (part == textSizeCont) {
        fill(textSizeCont, ConfigApp::TEXT_SIZES, _node->getTextSize(),
            [this](const Value& size) { _node->setTextSize(size.toNumber()); });
    } else if (part == boldBtn) {
        boldBtn->listen(pointer::Click, _node.get(), &MapNode::setTextBold);
    } else if (part == italicBtn) {
        italicBtn->listen(pointer::Click, _node.get(), &MapNode::setTextItalic);
    }
}

void EditNodePanel::changeState()
{
    invalidateSkinState();
    // Brings in the parts of the new state at once; showText() below uses them without a test.
    validateNow();
    colorPicker->setSelected(false);
    showColors();
    // The description button belongs to a state that may not have been shown yet, hence the test
    // for it.
    if (_node->isEditingText())
        showText();
    else if (descriptionBtn)
        descriptionBtn->setSelected(_node->data().hasDescription);
}

void EditNodePanel::showText()
{
    const auto& sizes = ConfigApp::TEXT_SIZES;
    const auto size = std::find(sizes.begin(), sizes.end(), _node->getTextSize());
    // Size 14 selects index 1; a size that isn't in the table gives -1, which selects none.
    textSizeCont->setSelectedIndex(size == sizes.end() ? -1 : int(size - sizes.begin()));
    boldBtn->setSelected(_node->getTextBold());
    italicBtn->setSelected(_node->getTextItalic());
}

// ---- Colours

std::vector<quint32> EditNodePanel::palette() const
{
    // While text is being written, the colours are those for letters; otherwise they are the
    // outlines, one for each row.
    if (_node->isEditingText())
        return { ConfigApp::TEXT_COLORS.begin(), ConfigApp::TEXT_COLORS.end() };
    std::vector<quint32> colors;
    for (const auto& row : ConfigApp::NODE_COLORS)
        colors.push_back(row.color1);
    return colors;
}

quint32 EditNodePanel::color() const
{
    return _node->isEditingText() ? _node->getTextColor() : _node->data().graphicColor;
}

void EditNodePanel::setColor(quint32 color)
{
    // Must ask the same question as palette() and color(), or a colour picked for the text would
    // land on the outline.
    _node->isEditingText() ? _node->setTextColor(color) : _node->setGraphicColor(color);
}

} // namespace engine::maps
