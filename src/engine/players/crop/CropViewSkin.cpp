/*
 * Builds the look of the crop window: one stage of fixed size that the crop area and the
 * annotations board both fill, and a row of tools in the bar. build() lets the base go first,
 * because content() and tools() are there only after it. Arranging and drawing exclude each other:
 * setEditing() and setDrawing() each switch the other mode off, and both the buttons and the area
 * lead to them. On a change of size only the scale and the corner of the stage change.
 */
#include "engine/players/crop/CropViewSkin.h"

#include "engine/board/tools/ToolsBar.h"
#include "engine/players/crop/CropView.h"
#include "engine/players/frame/WindowSkin.h"
#include "engine/players/sets/FavoriteButton.h"
#include "runtime/components/MoveHandle.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;

namespace engine {
namespace {

// Where crops are arranged and drawn on: the same on every screen, which shows it larger or smaller.
constexpr QSizeF Stage{ 984, 632 };

class CropViewDefaultSkin : public WindowSkin {
    void build() override;
    void layOut(QSizeF size) override;

    void addStage();
    void addTools();
    void setEditing(bool isEditing);
    void setDrawing(bool isDrawing);

    CropView& window() { return dynamic_cast<CropView&>(host()); }

    // Filled by addStage() and addTools() during build(). The listeners read them later, when the
    // user acts, and do not check them.
    std::shared_ptr<View> _stage;
    std::shared_ptr<ResizableDisplayArea> _area;
    std::shared_ptr<AnnotationsBoard> _board;
    std::shared_ptr<ToggleButton> _activateButton;
    std::shared_ptr<ToggleButton> _drawingToolsButton;
    std::shared_ptr<ToolsBar> _drawingTools;
    // Declared after _drawingTools and so destroyed before them: it is made from a reference to
    // them.
    std::unique_ptr<MoveHandle> _handle; // of the tools
};

void CropViewDefaultSkin::build()
{
    WindowSkin::build();
    stateGroup("zoomCorrectStates", { "zoomCorrect", "zoomCorrectWithPrint" });
    stateGroup("withPrintStates", { "normalWithPrint", "zoomCorrectWithPrint" });
    addStage();
    addTools();
}

void CropViewDefaultSkin::addStage()
{
    _stage = content().make<View>();
    // Its children keep these measures on every screen; layOut() changes the scale and never this
    // size.
    _stage->resizeTo(Stage);
    _area = _stage->make<ResizableDisplayArea>();
    _area->fillParent();
    _area->listen(pointer::DoubleClick, this, [this] { setEditing(!_area->isInteractive()); });
    // setEditing() does not touch the button. It follows what the area reports, so it is right
    // after a double click too.
    _area->listen(ResizableDisplayArea::InteractionChange, this,
        [this] { _activateButton->setSelected(_area->isInteractive()); });
    offer("areaDisplay", _area);
    // Its own button goes: the one in the bar does the same and covers nothing.
    _area->listen(view::CreationComplete, this, [this] { _area->activateButton->removeFromParent(); });
    _board = _stage->make<AnnotationsBoard>();
    _board->fillParent();
    offer("annotationsBoard", _board);

    _drawingTools = content().make<ToolsBar>();
    _drawingTools->wish({ .bottom = theme::Step, .horizontalCenter = 0 });
    _drawingTools->setSkinName("ToolsBarSkinDravelle");
    _drawingTools->setVisible(false);
    _drawingTools->listen(ToolsBar::Closed, this, [this] { setDrawing(false); });
    _handle = std::make_unique<MoveHandle>(*_drawingTools);
}

void CropViewDefaultSkin::addTools()
{
    // The listeners capture this and not the button: the member that they read is assigned only
    // after toggle() has returned.
    const auto toggle = [this](const char* name, const char* look, const char* help, auto act) {
        auto button = tools().make<ToggleButton>();
        button->setName(name);
        button->setSkinName(look);
        button->setToolTip(help);
        button->listen(pointer::Click, this, act);
        return button;
    };
    offer("annotationsPanel", tools().make<AnnotationsPanel>());
    offer("usersPanel", tools().make<UsersPanel>());
    // Made for the states of this group only, so the other states have no such button in the bar.
    partIn<ToggleButton>(
        { "zoomCorrectStates" }, "toggleSourceButton",
        [](ToggleButton& button) {
            button.setSkinName("ToggleResizableAreaSourceSkin");
            button.setToolTip("Solutions");
        },
        &tools());
    _activateButton = toggle("activateButton", "CropActivateToggleButtonSkin", "Recadrer",
        [this] { setEditing(_activateButton->isSelected()); });
    _drawingToolsButton = toggle("drawingToolsButton", "CropDrawingToolsButton", "Dessiner",
        [this] { setDrawing(_drawingToolsButton->isSelected()); });
    auto calculator = tools().make<Button>();
    calculator->setName("calculatorButton");
    calculator->setSkinName("CropCalculatorButton");
    calculator->setToolTip("Calculatrice");
    calculator->listen(pointer::Click, this, [this] {
        host().dispatch(BookApplicationEvent(BookApplicationEvent::TOGGLE_CALCULATOR, nullptr, true));
    });
    offer("favoriteButton", tools().make<players::FavoriteButton>());
}

void CropViewDefaultSkin::layOut(QSizeF size)
{
    // The base goes first, so that the box read below belongs to the new size.
    WindowSkin::layOut(size);
    constexpr double Side = 20, Top = 8, Bottom = 70; // where the drawing tools are
    const auto room = content().box().adjusted(Side, Top, -Side, -Bottom);
    // The smaller ratio wins, so the whole stage fits. A content box of 1024 by 718 at 0, 0 leaves
    // room for 984 by 640: the ratios are 1 and about 1.01, the scale is 1 and the corner lands at
    // 20, 12.
    const auto scale = std::min(room.width() / Stage.width(), room.height() / Stage.height());
    const auto corner = room.center() - QPointF(Stage.width(), Stage.height()) * scale / 2;
    _stage->setScale(scale);
    _stage->moveTo(corner);
}

// Fingers either arrange or draw.
void CropViewDefaultSkin::setEditing(bool isEditing)
{
    // The two methods call each other only with false, and false calls nothing back, so they
    // cannot go round in circles. A tap on the pen while arranging runs setDrawing(true), then
    // setEditing(false), and ends there.
    isEditing ? _area->activateMouseInteraction() : _area->deactivateMouseInteraction();
    if (isEditing)
        setDrawing(false);
}

void CropViewDefaultSkin::setDrawing(bool isDrawing)
{
    // Needed for the calls that no tap on this button caused: the bar was closed, or arranging
    // began.
    _drawingToolsButton->setSelected(isDrawing);
    _drawingTools->setVisible(isDrawing);
    _drawingTools->setToolComponent(_board);
    if (isDrawing)
        setEditing(false);
    else
        _drawingTools->disableTools();
}

// Shows the version of the pages that a tap leads to.
ButtonLook source()
{
    // Relies on onBar() putting its sign in the last layer. That one is kept to the unselected
    // states, and the added one takes over when the button is selected: "check" first, "document"
    // after the tap.
    auto look = looks::onBar("ToggleResizableAreaSourceSkin", "check");
    look.layers.back().states = ~SelectedStates;
    look.layers.push_back(looks::sign("document", theme::OnGraphite).in(SelectedStates));
    return look;
}

} // namespace

void addCropViewSkins()
{
    once([] {
        // These names have to match the ones that addTools() gives to its buttons.
        looks::add({ looks::onBar("CropActivateToggleButtonSkin", "crop"), source(),
            looks::onBar("CropDrawingToolsButton", "pen"),
            looks::onBar("CropCalculatorButton", "calculator") });
        skins::add<CropViewDefaultSkin>("CropViewDefaultSkin");
        StyleSheet::shared().addDefaults({ { "CropView", "CropViewDefaultSkin" } });
    });
}

} // namespace engine
