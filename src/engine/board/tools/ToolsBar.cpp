/*
 * Turns taps on the tool buttons into tools armed on a board. A tap reaches onToolClick, which
 * settles the button shown as chosen, and then activeTool, which clears the board's tools, sets
 * the pointer, lets the button's panel fill in the properties and arms the tool. A change in a
 * panel runs activeTool again for the button tapped last. The board is held weakly, so it is
 * fetched anew for each call.
 */
#include "engine/board/tools/ToolsBar.h"

#include "engine/board/tools/ToolPointers.h"
#include "engine/board/tools/ToolsBarSkins.h"
#include "engine/board/tools/TrashAlert.h"
#include "engine/events/BookNavigationEvent.h"

using namespace runtime;

namespace engine {
namespace {

constexpr QRgb LightYellow = 0xFFF59D;

// What the tools do to a board. One that isn't here leaves the pointer.
struct Tool {
    const char* button;
    std::function<void(AnnotationsBoard&, const ToolProperties&)> arm;
    QCursor (*pointer)();
    ToolProperties properties{}; // where the panel says nothing
    std::optional<double> alphaType{}; // whatever the panel says
};

const Tool* toolAt(QLatin1String button)
{
    using Board = AnnotationsBoard;
    using namespace toolPointers;
    const auto erase = [](Board& board, const ToolProperties&) {
        board.toolEraser();
    };
    // Built on the first call and kept, so the pointers returned stay valid. The last number
    // overrules the panel's opacity: the marker always draws at 0.5, while the line has none and
    // takes what the panel says.
    static const Tool tools[] = {
        { "pencilBtn", &Board::toolDraw, pencilCursor, { .type = "pencil" }, 1 },
        { "markerBtn", &Board::toolDraw, highlighterCursor, { .type = "marker" }, 0.5 },
        { "lineBtn", &Board::toolDraw, shapeCursor, { .type = "line" } },
        { "squareShapeBtn", &Board::toolShape, shapeCursor, { .type = "square" } },
        { "roundShapeBtn", &Board::toolShape, shapeCursor, { .type = "round" } },
        { "squareShapeMaskBtn", &Board::toolSpot, shapeCursor, { .type = "square" } },
        { "roundShapeMaskBtn", &Board::toolSpot, shapeCursor, { .type = "round" } },
        { "postitBtn", &Board::toolPostIt, shapeCursor, { .colorType = LightYellow } },
        { "textBtn", &Board::toolText, textCursor },
        { "eraseBtn", erase, eraseCursor },
    };
    const auto tool = std::find_if(std::begin(tools), std::end(tools),
        [&](const Tool& tool) { return button == QLatin1String(tool.button); });
    return tool == std::end(tools) ? nullptr : tool;
}

// Casts sideways, from the button to the other base of its class. A part that is no IToolButton
// would throw std::bad_cast.
IToolButton& toolOf(const PartSlot& part)
{
    return dynamic_cast<IToolButton&>(*part.part());
}

// As on an upright tablet, which shows one half of a spread.
bool isPartlyHidden(const View& view)
{
    const auto box = view.stageBox();
    // Looks at every clipped view above, not just the nearest. One unit of slack on each side
    // absorbs rounding: 0.5 over the edge still counts as whole, 2 over it doesn't.
    for (const auto* above = view.parent(); above; above = above->parent()) {
        if (above->isClipped() && !above->stageBox().adjusted(-1, -1, 1, 1).contains(box))
            return true;
    }
    return false;
}

} // namespace

ToolsBar::ToolsBar()
{
    addToolsBarSkins();
    setKeepsFocus(true);
}

void ToolsBar::setToolComponent(const std::shared_ptr<AnnotationsBoard>& board)
{
    // The former board is let go first, or its events would go on changing the tools of the new
    // one.
    if (const auto before = toolComponent()) {
        before->unlisten(AnnotationsBoard::TEXT_EDITING_ENABLED, this, &ToolsBar::onTextEditingEnabled);
        before->unlisten(AnnotationsEvent::ANNOTATIONS_UPDATE, this, &ToolsBar::onAnnotationsUpdate);
    }
    _board = board;
    if (!board)
        return;
    board->listen(AnnotationsBoard::TEXT_EDITING_ENABLED, this, &ToolsBar::onTextEditingEnabled);
    board->listen(AnnotationsEvent::ANNOTATIONS_UPDATE, this, &ToolsBar::onAnnotationsUpdate);
}

XmlNode::Ptr ToolsBar::toolsData() const
{
    const auto board = toolComponent();
    return board ? board->annotationsData().toXML() : nullptr;
}

void ToolsBar::setToolsData(const XmlNode::Ptr& document)
{
    if (const auto board = toolComponent())
        board->setAnnotationsData(document);
}

// ---- The tools

void ToolsBar::partAdded(const PartSlot& part)
{
    auto& button = dynamic_cast<Button&>(*part.part());
    // The slot is captured by reference, which holds because the slots are members of this bar.
    // _currentToolButton relies on the same.
    button.listen(pointer::Click, this, [this, &part] { onToolClick(part); });
    if (const auto& panel = toolOf(part).propertiesPanel())
        panel->listen(ToolPropertiesPanel::Change, this, [this] {
            if (_currentToolButton)
                activeTool(_currentToolButton);
        });
}

void ToolsBar::partRemoved(const PartSlot& part)
{
    // Both are bare pointers, so they are cleared before they can be used for a button that has
    // left.
    if (_currentToolButton == &part)
        _currentToolButton = nullptr;
    if (_lastToolButton == part.part().get())
        _lastToolButton = nullptr;
}

void ToolsBar::onToolClick(const PartSlot& part)
{
    dispatch(BookNavigationEvent::DRAWING_TOOLS_ACTIVATED);
    _currentToolButton = &part;
    if (_lastToolButton)
        _lastToolButton->setSelected(false);
    if (!toolComponent())
        return;

    // This one asks a question instead of arming anything, so it leaves before activeTool.
    if (toolOf(part).toolName() == "deleteAll") {
        _lastToolButton = nullptr;
        return askToDeleteAll();
    }
    if (part == pointerBtn)
        pointerBtn->setSelected(true); // also when whoever heard of the tap has chosen it before
    if (auto* toggle = dynamic_cast<ToolToogleButton*>(part.part().get()))
        _lastToolButton = toggle->isSelected() ? toggle : nullptr;
    activeTool(&part);
}

// None: the pointer.
void ToolsBar::activeTool(const PartSlot* part)
{
    const auto board = toolComponent();
    if (!board)
        return;
    board->toolsDisable();
    const auto* tool = part ? toolAt(part->name()) : nullptr;
    // Set for the note and cleared by any other tool, so that onAnnotationsUpdate knows whether an
    // update ends a placement.
    _awaitsPostIt = part == &postitBtn;
    board->setPointerPicture(tool ? std::optional(tool->pointer()) : std::nullopt);
    if (!tool)
        return;

    auto properties = tool->properties;
    const auto& button = toolOf(*part);
    // The tool's own properties go in and come back with the panel's choices laid over them: a
    // note stays LightYellow if its panel has no bar of colours.
    if (!button.toolName().isEmpty() && button.propertiesPanel())
        properties = button.propertiesPanel()->properties(properties);
    // Has to follow the panel, whose opacity would otherwise win.
    properties.alphaType = tool->alphaType.value_or(properties.alphaType);
    tool->arm(*board, properties);
}

// A note is placed, and the board is back at the pointer.
void ToolsBar::onAnnotationsUpdate()
{
    // Reading the flag also clears it, so only the first update after arming counts, and updates
    // under other tools end here.
    if (!std::exchange(_awaitsPostIt, false))
        return;
    if (postitBtn)
        postitBtn->setSelected(false);
    if (const auto board = toolComponent())
        board->setPointerPicture({});
}

void ToolsBar::disableTools()
{
    const auto board = toolComponent();
    if (!board)
        return;
    board->setPointerPicture({});
    if (_lastToolButton)
        _lastToolButton->setSelected(false);
    if (pointerBtn) {
        // Remembered as the chosen button, so that the next tap on a tool switches it off.
        _lastToolButton = pointerBtn.get();
        pointerBtn->setSelected(true);
        board->toolsDisable();
    }
    board->disableAll();
}

void ToolsBar::askToDeleteAll()
{
    const auto question = std::make_shared<TrashAlert>(isPartlyHidden(*toolComponent()));
    // The answer comes later, when the board may be gone or another one set, so it is fetched
    // again.
    question->listen(TrashAlert::CONFIRM, this, [this] {
        if (const auto board = toolComponent())
            board->toolTrash();
    });
    question->open(*this, true);
}

} // namespace engine
