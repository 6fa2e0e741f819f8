/*
 * Builds what the drawer and its tab look like and registers both by name. build() makes the tab
 * and the clipped body once and hands the pieces to the host through offer(), under the names of
 * its skin parts; the host fills and wires them. From then on stateApplied() follows the host's
 * skin state by changing the width of the body. The skin names set on the buttons here must match
 * those that addDrawerSkins() registers.
 */
#include "engine/viewer/drawer/DrawerSkins.h"

#include "engine/viewer/drawer/ResourcesSidePanel.h"
#include "engine/viewer/page/PageLooks.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

constexpr double Width = 300;

// The body slides out from the edge of the screen; its button stays beside it.
class ResourceSidePanelSkin : public Skin {
    void build() override
    {
        setLayout(row({ .gap = 0 }));
        auto side = make<View>();
        auto button = side->make<ToggleButton>();
        button->setSkinName("showPanelTbSkin");
        button->wish({ .top = theme::Margin });
        offer("collapseButton", button);

        _body = make<Plate>(theme::Graphite);
        _body->setClipped(true);
        _body->wish({ .percentHeight = 100 });
        auto content = _body->make<View>(); // keeps its width, and breaks no line anew
        content->wish({ .left = 0, .top = 0, .bottom = 0, .width = Width });
        auto title = content->make<Label>("Ma sélection", theme::BodyText, theme::OnGraphite);
        title->setWeight(QFont::Bold);
        title->wish({ .left = theme::Gap, .top = theme::Gap });
        auto more = content->make<Button>();
        more->setSkinName("newResourceBtnSkin");
        more->setToolTip("Chercher d’autres ressources");
        more->wish({ .right = theme::Step, .top = 2 });
        offer("newResourceBtn", more);

        // Shared by the list and the drop frame, so that the frame outlines exactly the area that
        // takes the drop.
        const WishChange belowTitle{ .left = 0, .right = 0, .top = 48, .bottom = 0 };
        auto list = content->make<List>();
        list->wish(belowTitle);
        offer("list", list);
        auto hint = content->make<Label>("Glissez ici les ressources que vous voulez garder sous la main.",
            theme::SmallText, theme::Hairline);
        hint->setMaxLines(0);
        hint->wish({ .left = theme::Gap, .right = theme::Gap, .top = 56 });
        offer("hint", hint);
        // Made after the list, so it lies over it. It has an empty fill to leave the rows in
        // sight, and isn't pressable so that it doesn't get between the pointer and the list.
        auto frame = content->make<Plate>(Fill(), theme::Corner, Border{ theme::Pressed, 2 });
        frame->wish(belowTitle);
        frame->setPressable(false);
        frame->setVisible(false);
        offer("dropIndicator", frame);
    }

    void stateApplied() override
    {
        // The cast to a reference throws if the host is of another class, so this skin fits a
        // ResourcesSidePanel and nothing else.
        const auto& drawer = dynamic_cast<ResourcesSidePanel&>(host());
        // Open, the body is 300 wide; in the other state it has the host's closedWidth(). With the
        // default of 0 the body has no width left, and the tab alone remains. The content keeps
        // its 300 either way and is merely clipped.
        _body->wish({ .width = isIn("normal") ? Width : drawer.closedWidth() });
    }

    std::shared_ptr<Plate> _body;
};

// A tab at the drawer's edge. Its arrow says which way the drawer goes.
ButtonLook showPanel()
{
    using enum ButtonState;
    const auto tab = plate(
        Fill::gradient(theme::GraphiteHovered, theme::Graphite), { theme::Corner, 0, 0, theme::Corner });
    // The tab is selected while the drawer is closed, so the arrow turned by 180 degrees belongs
    // to the closed drawer and the plain one to the open drawer.
    const auto arrow = sign("next", theme::OnGraphite, 20).faintIn(DisabledStates);
    return { .name = "showPanelTbSkin",
        .layers = { tab,
            tab.filled(Fill::gradient(theme::SecondaryText, theme::GraphiteSelected))
                .in(OverStates | DownStates),
            arrow.in(~SelectedStates), arrow.turned(180).in(SelectedStates) },
        .minimum = { 28, 64 },
        .touchMargin = 8 };
}

} // namespace

void addDrawerSkins()
{
    // Each panel's constructor comes through here, so the registration has to be guarded against a
    // second run.
    once([] {
        addPageLooks(); // the delete button of a row is that of a mark
        looks::add({ showPanel(), looks::onBar("newResourceBtnSkin", "plus") });
        skins::add<ResourceSidePanelSkin>("ResourceSidePanelSkin");
        StyleSheet::shared().addDefaults({ { "ResourcesSidePanel", "ResourceSidePanelSkin" } });
    });
}

} // namespace engine
