#include "engine/lessons/LessonSkins.h"

#include "engine/board/tools/ToolsSkin.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;

namespace engine::lessons {
namespace {

using enum ButtonState;

// On the strip below a lesson; darker while the mouse is over it or while it is on.
ButtonLook onStrip(const QString& name, const QString& pictogram)
{
    constexpr auto Plain = theme::GraphiteHovered;
    const auto ground = [](ButtonStates states, QColor color) {
        return Layer{ .states = states, .fill = color, .corners = theme::Corner };
    };
    return { .name = "lessons." + name,
        .layers = { ground(Up | DownAndSelected | DisabledStates, Plain),
            ground(Over | Down | UpAndSelected | OverAndSelected, theme::rgb(0x222222)),
            { .pictogram = pictogram, .fill = theme::OnGraphite, .place = { .size = { 24, 24 } } } },
        .minimum = { theme::Touch, theme::Touch } };
}

ButtonLook deleteSlide()
{
    constexpr double Disc = 24;
    return { .name = DeleteSlideSkinName,
        .layers = { { .fill = theme::Graphite, .corners = Round },
            { .pictogram = "close", .fill = theme::OnGraphite, .place = { .size = { 14, 14 } } } },
        .fixed = { Disc, Disc },
        .touchMargin = 6 };
}

} // namespace

void addLessonSkins()
{
    static const bool areAdded = [] {
        looks::add({
            onStrip("NewSlideBtnSkin", "plus"),
            looks::entry("lessons.NewSimpleSlideTbSkin", "gallery"),
            looks::entry("lessons.NewMapSlideTbSkin", "map"),
            onStrip("ShowPreviewTbSkin", "columns"),
            onStrip("PreviewDrawingToolsTbSkin", "pen"),
            onStrip("PlayLeftButtonSkin", "previous"),
            onStrip("PlayRightButtonSkin", "next"),
            deleteSlide(),
        });
        skins::add(ToolsBarSkinName, [] {
            return std::make_shared<ClosableToolsSkin>(BarForm{ .looks = "varoskin.",
                .missing = { "postitBtn" },
                .panelSkin = "ToolPropertiesPanelSkin2",
                .ownLooks
                = { { "pointerBtn", "lessons.PointerBtnSkin" }, { "pencilBtn", "lessons.PencilBtnSkin" } } });
        });
        return true;
    }();
    Q_UNUSED(areAdded);
}

} // namespace engine::lessons
