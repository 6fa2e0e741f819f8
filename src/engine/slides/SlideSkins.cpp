/*
 * Registers the looks and skins that slides refer to by name, and builds the drawing bar. The
 * bar's skin keeps two things in step: which tool buttons are selected, and whether the panel with
 * the text tools is shown. Presses on the shape tools close that panel, and a press on its toggle
 * disarms the tools.
 */
#include "engine/slides/SlideSkins.h"

#include "engine/board/tools/ToolsSkin.h"
#include "engine/slides/SlideToolLooks.h"
#include "runtime/components/TextInput.h"
#include "runtime/events/Once.h"

using namespace runtime;

namespace engine::slides {
namespace {

class TitleTextInputSkin : public Skin {
    void build() override
    {
        part<View>("textDisplay")->wish({ .left = 6, .right = 6, .top = 4, .bottom = 4 });
    }
    // Runs on each change of state, so the text regains full strength when it is enabled again.
    void stateApplied() override { setAlpha(isIn("disabled") ? 0.5 : 1); }
};

// The tools for shapes, and a toggle that offers those for texts in their place. A press on the toggle leaves
// no tool armed; a press on one of the others ends it.
class SlideDrawingtoolsBar : public ToolsSkin {
public:
    using ToolsSkin::ToolsSkin;

private:
    void build() override
    {
        auto plate = make<Plate>(theme::Graphite, theme::Corner);
        plate->fillParent();
        auto line = make<View>();
        line->setLayout(row({ .gap = 0 }));
        // The row shows its children in the order they are made here: shape tools, toggle, text
        // tools.
        const auto tools
            = addTools(*line, { "pointerBtn", "lineBtn", "squareShapeBtn", "roundShapeBtn", "eraseBtn" });
        _textTool = line->make<ToolToogleButton>();
        _textTool->setName("textTool");
        _textTool->setSkinName("slides.TextToolCourseSkin");
        _textTool->setToolTip("Textes et notes");
        _textToolPanel = addTools(*line, { "textBtn", "postitBtn" });
        _textToolPanel->setName("textToolPanel");
        _textToolPanel->show(false);

        // The cast is unchecked: the view that addTools() returns may hold nothing but tool
        // buttons.
        for (const auto& child : tools->children())
            _tools.push_back(std::static_pointer_cast<ToolToogleButton>(child));
        for (const auto& tool : _tools)
            tool->listen(pointer::Press, this, [this] { openTexts(false); }, { .priority = 1 });
        _textTool->listen(pointer::Press, this, &SlideDrawingtoolsBar::disarm, { .priority = 1 });
        // The press has disarmed the tools by now; the click sets the panel to the toggle's own
        // state.
        _textTool->listen(pointer::Click, this, [this] { openTexts(_textTool->isSelected()); });
    }

    void openTexts(bool areOpen)
    {
        _textTool->setSelected(areOpen);
        _textToolPanel->show(areOpen);
    }
    // Disarms the tools in the bar and also unselects the shape buttons, so that none still looks
    // chosen. The cast needs a ToolsBar as host, so this skin fits no other component.
    void disarm()
    {
        static_cast<ToolsBar&>(host()).disableTools();
        for (const auto& tool : _tools)
            tool->setSelected(false);
    }

    std::shared_ptr<ToolToogleButton> _textTool;
    std::shared_ptr<View> _textToolPanel;
    std::vector<std::shared_ptr<ToolToogleButton>> _tools; // all others
};

} // namespace

void addSlideSkins()
{
    once([] {
        looks::add(slideToolLooks());
        skins::add<TitleTextInputSkin>(TextSkinName);
        skins::add(ToolsBarSkinName, [] {
            // The keys are the button names that build() passes to addTools(), and the values are
            // names from slideToolLooks(). A rename has to be made on both sides.
            return std::make_shared<SlideDrawingtoolsBar>(
                BarForm{ .ownLooks = {
                             { "pointerBtn", "slides.PointerBtnSkin" },
                             { "lineBtn", "slides.ArrowsToolCourseSkin" },
                             { "squareShapeBtn", "slides.SquareFormCourseSkin" },
                             { "roundShapeBtn", "slides.RoundFormCourseSkin" },
                             { "eraseBtn", "slides.EraseBtnCourseSkin" },
                             { "textBtn", "slides.TextEditorToolTbSkin" },
                             { "postitBtn", "slides.PostitToolTbSkin" },
                         } });
        });
    });
}

} // namespace engine::slides
