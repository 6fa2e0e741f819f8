#include "engine/board/AnnotationsBoardSkin.h"

#include "engine/board/AnnotationsBoard.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"

using namespace runtime;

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
        backdrop->listen(
            pointer::Click, this, [this] { dynamic_cast<AnnotationsBoard&>(host()).closeTextEditor(); });
        offer(
            "note", std::make_shared<ViewFactory>([] { return std::make_shared<AnnotationsBoardPostIt>(); }));
    }
};

class ResizerToolSkin : public Skin {
    void build() override
    {
        part<Plate>("border", Fill(), Corners(), Border{ theme::Accent, 1 })->setPressable(false);
        for (const auto* name : { "topLeftHandle", "topHandle", "topRightHandle", "leftHandle", "rightHandle",
                 "bottomLeftHandle", "bottomHandle", "bottomRightHandle" })
            part<Button>(name)->setSkinName("ResizeHandleButtonSkin");
    }
};

// A handle stands on a point, and answers a finger around it.
ButtonLook handle()
{
    const Place outer{ .size = { 16, 16 } }, inner{ .size = { 12, 12 } };
    return { .name = "ResizeHandleButtonSkin",
        .layers = { { .fill = theme::Paper, .place = outer },
            { .states = DownStates, .fill = theme::Pressed, .place = outer },
            { .fill = theme::Accent, .place = inner } },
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
        StyleSheet::shared().addDefaults(
            { { "AnnotationsBoard", "AnnotationsBoardSkin" }, { "ResizerTool", "ResizerToolSkin" } });
    });
}

} // namespace engine
