/*
 * Registers the looks of the lesson buttons and the skin of the drawing bar under the names by
 * which views ask for them. It must run before a view with one of these names is shown;
 * LessonsView calls it when it is made. Repeated calls add nothing.
 */
#include "engine/lessons/LessonSkins.h"

#include "engine/board/tools/ToolsSkin.h"
#include "engine/editors/EditorSkins.h"
#include "runtime/events/Once.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;

namespace engine::lessons {
namespace {

using enum ButtonState;

// On the strip below a lesson; darker while the mouse is over it or while it is on.
ButtonLook onStrip(const QString& name, const QString& pictogram)
{
    // The two plates share the states out between them. A button that is off turns dark when
    // pressed, one that is on turns plain, so a press already shows the state that it leads to.
    // Disabled buttons stay plain.
    const auto plain = looks::plate(theme::GraphiteHovered);
    return { .name = "lessons." + name,
        .layers = { plain.in(Up | DownAndSelected | DisabledStates),
            plain.filled(theme::rgb(0x222222)).in(Over | Down | UpAndSelected | OverAndSelected),
            looks::sign(pictogram, theme::OnGraphite) },
        .minimum = theme::Finger };
}

ButtonLook deleteSlide()
{
    // Width and height must be equal for the disc to be round.
    constexpr double Disc = 24;
    return { .name = DeleteSlideSkinName,
        .layers = { looks::disc(theme::Graphite), looks::sign("close", theme::OnGraphite, 14) },
        .fixed = { Disc, Disc },
        .touchMargin = 6 };
}

} // namespace

void addLessonSkins()
{
    once([] {
        looks::add({
            editors::previewToggle("lessons.PlayPreviewBtnSkin", "Jouer"),
            onStrip("NewSlideBtnSkin", "plus"),
            looks::entry("lessons.NewSimpleSlideTbSkin", "gallery"),
            looks::entry("lessons.NewMapSlideTbSkin", "map"),
            onStrip("ShowPreviewTbSkin", "columns"),
            onStrip("PreviewDrawingToolsTbSkin", "pen"),
            onStrip("PlayLeftButtonSkin", "previous"),
            onStrip("PlayRightButtonSkin", "next"),
            deleteSlide(),
        });
        // A function rather than a finished skin: each call makes a new one. The bar leaves out
        // postitBtn and takes the looks of its pointer and pencil from the lessons, the others
        // from the "varoskin." set.
        skins::add(ToolsBarSkinName, [] {
            return std::make_shared<ClosableToolsSkin>(BarForm{ .looks = "varoskin.",
                .missing = { "postitBtn" },
                .panelSkin = "ToolPropertiesPanelSkin2",
                .ownLooks
                = { { "pointerBtn", "lessons.PointerBtnSkin" }, { "pencilBtn", "lessons.PencilBtnSkin" } } });
        });
    });
}

} // namespace engine::lessons
