/*
 * Builds the skins of the board and of its resizing frame and registers them for the style classes
 * of both. The names given to part() and offer() are the link to the board: they have to match
 * those of its SkinPart members.
 */
#include "engine/board/AnnotationsBoardSkin.h"

#include "engine/board/AnnotationsBoard.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

// The layers of a board, from below.
class AnnotationsBoardSkin : public Skin {
    void build() override
    {
        part<Plate>("sensibleArea")->fillParent();
        part<SpotArea>("spotArea")->fillParent();
        part<BoardTextArea>("textArea")->fillParent();
        part<PostItArea>("postItArea")->fillParent();
        part<DrawArea>("drawArea")->fillParent();
        part<ResizerTool>("resizerTool");
        auto editorArea = part<View>("textEditorArea");
        editorArea->fillParent();
        auto backdrop = editorArea->make<Plate>();
        backdrop->fillParent();
        // Takes the clicks beside whatever lies above it in the area. The cast throws if the host
        // is no AnnotationsBoard, so this skin fits nothing else.
        backdrop->listen(
            pointer::Click, this, [this] { dynamic_cast<AnnotationsBoard&>(host()).closeTextEditor(); });
        offer(
            "note", std::make_shared<ViewFactory>([] { return std::make_shared<AnnotationsBoardPostIt>(); }));
    }
};

class ResizerToolSkin : public Skin {
    void build() override
    {
        // It lies over what is framed, and must not take the presses meant for that.
        part<Plate>("border", Fill(), Corners(), Border{ theme::Accent, 1 })->setPressable(false);
        for (const auto* name : { "topLeftHandle", "topHandle", "topRightHandle", "leftHandle", "rightHandle",
                 "bottomLeftHandle", "bottomHandle", "bottomRightHandle" })
            part<ResizeHandle>(name)->setSkinName("ResizeHandleButtonSkin");
    }
};

ButtonLook handle()
{
    // The accent plate of 12 on one of 16 leaves a rim of 2 on each side; pressed, only that rim
    // changes.
    return { .name = "ResizeHandleButtonSkin",
        .layers = { plate(theme::Paper, 0).sized(16), plate(theme::Pressed, 0).sized(16).in(DownStates),
            plate(theme::Accent, 0).sized(12) },
        .minimum = { 1, 1 },
        .touchMargin = theme::Touch / 2 };
}

} // namespace

void addBoardSkins()
{
    once([] {
        skins::add<AnnotationsBoardSkin>("AnnotationsBoardSkin");
        skins::add<ResizerToolSkin>("ResizerToolSkin");
        looks::add({ handle() });
        // The keys have to be the names that styleClasses() gives.
        StyleSheet::shared().addDefaults(
            { { "AnnotationsBoard", "AnnotationsBoardSkin" }, { "ResizerTool", "ResizerToolSkin" } });
    });
}

} // namespace engine
