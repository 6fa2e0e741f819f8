/*
 * Builds and registers the looks of the collection bar: the strip itself, the list in it and the
 * arrows that stand in for a scroll bar. The skins find each other by name: the bar's skin names
 * the list's, the list's names the scroll bar's, and that one names the looks of its two arrows. A
 * name changed in one place must therefore change in addCollectionSkins as well. The parts offered
 * by the bar's skin carry the names that CollectionBar declares.
 */
#include "engine/viewer/collections/CollectionSkins.h"

#include "engine/viewer/collections/CollectionBar.h"
#include "runtime/components/Plate.h"
#include "runtime/components/ScrollBar.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

using enum ButtonState;

constexpr double Height = 120;
// Width of each row in the list, and also the least width of the list, so that at least one row
// has room.
constexpr double RowWidth = 112;

// A strip of paper: two buttons, and beside them all that can be chosen.
class CollectionBarDefaultSkin : public Skin {
    void build() override
    {
        make<Plate>(theme::Paper)->fillParent();
        // A line one unit high along the top edge, made after the paper so that it lies over it.
        make<Plate>(theme::Hairline)->wish({ .left = 0, .right = 0, .top = 0, .height = 1 });
        auto line = make<View>();
        line->setLayout(row({ .gap = 8, .padding = { 8, 4, 8, 4 } }));
        line->wish({ .height = Height, .percentWidth = 100 });

        auto buttons = line->make<View>();
        buttons->setLayout(column({ .along = Align::Center }));
        buttons->wish({ .percentHeight = 100 });
        // Makes one button and offers it under the part name; partAdded of CollectionBar then
        // attaches the click. All buttons take the full width of their column, so the wider label
        // sets the width of both.
        const auto button = [&](const char* name, const char* look, const char* label) {
            auto button = buttons->make<Button>(label);
            button->setSkinName(look);
            button->wish({ .percentWidth = 100 });
            offer(name, button);
        };
        button("resourcesBtn", "CollectionBarButtonSkin", "Toutes les ressources");
        button("favoritesBtn", "FavouritesCollectionSkinButton", "Favoris");

        auto list = line->make<List>();
        list->setSkinName("CollectionListSkin");
        list->setForm({ .scrolls = Qt::Horizontal, .width = RowWidth });
        list->wish({ .percentWidth = 100, .percentHeight = 100 });
        offer("list", list);
    }
};

// The rows in one line, with an arrow wherever there are more.
class CollectionListSkin : public Skin {
    void build() override
    {
        wish({ .minWidth = RowWidth });
        part<View>("dataGroup")->fillParent();
        // The host must be a List, since a failed dynamic_cast to a reference throws. The bar gets
        // the list's own scroller, so both work on the same position.
        auto bar = make<ScrollBar>(dynamic_cast<List&>(host()).scroller().self<Scroller>(), Qt::Horizontal);
        bar->setSkinName("CollectionListHScrollbarSkin");
        // Covers the whole list, so that the arrows can stand at its left and right edges.
        bar->fillParent();
    }
    void stateApplied() override { setAlpha(isIn("disabled") ? 0.5 : 1); }
};

// A scroll bar without track or thumb: just two arrows, each hidden when there is nothing further
// on its side.
class CollectionListHScrollbarSkin : public Skin {
    void build() override
    {
        const auto arrow = [this](const char* name, const char* look, const WishChange& side) {
            auto button = part<Button>(name);
            button->setSkinName(look);
            // The side comes first and the vertical centre is added to it, so each arrow sits
            // halfway up its own edge.
            button->wish(side);
            button->wish({ .verticalCenter = 0 });
            return button;
        };
        // Both arrows must be set before showArrows runs, as it uses them untested. The call at
        // the end of build gives the first state, before anything has moved.
        _less = arrow("decrementButton", "CollectionHScrollLeftButtonSkin", { .left = 0 });
        _more = arrow("incrementButton", "CollectionHScrollRightButtonSkin", { .right = 0 });
        scroller().listen(scroll::Moved, this, &CollectionListHScrollbarSkin::showArrows);
        showArrows();
    }
    void stateApplied() override { setAlpha(isIn("disabled") ? 0.5 : 1); }
    void showArrows()
    {
        // If the position can go up to 224, then at 0 only the right arrow shows, at 100 both, and
        // at 224 only the left. If it can go no further than 0, neither shows.
        _less->setVisible(scroller().position().x() > 0);
        _more->setVisible(scroller().position().x() < scroller().mostPosition().x());
    }
    Scroller& scroller() { return dynamic_cast<ScrollBar&>(host()).scroller(); }

    std::shared_ptr<Button> _less, _more;
};

// ---- Buttons

ButtonLook arrow(const QString& name, const QString& pictogram)
{
    // One icon serves all states and only its glow changes: paper at rest or disabled, the pressed
    // colour when pointed at, none while down.
    const auto icon = sign(pictogram, theme::Graphite, 20);
    const auto glow = [](QColor color) {
        return Filters{ { .kind = Filter::Kind::Glow, .color = color, .blur = 4 } };
    };
    return { .name = name,
        .layers = { disc(theme::rgb(0xFFFFFF, 230), 36).edged({ theme::Hairline }),
            icon.with(glow(theme::Paper)).in(Up | Disabled), icon.with(glow(theme::Pressed)).in(Over),
            icon.in(Down) },
        .minimum = theme::Finger };
}

// Shared by both buttons, so that their words start at the same distance from the sign.
const Place BesideSign = afterSign(42, 12);

ButtonLook allResources()
{
    // Dark at rest and lighter when pointed at. The pressed state keeps the lighter fill and adds
    // a shadow.
    const auto dark = plate(Fill::gradient(theme::GraphiteSelected, theme::Graphite));
    const auto light = plate(Fill::gradient(theme::rgb(0x707070), theme::GraphiteSelected));
    return { .name = "CollectionBarButtonSkin",
        .layers
        = { dark.in(Up | Disabled), light.in(Over), light.with({ { .blur = 6, .distance = 2 } }).in(Down),
            sign("collection", theme::OnGraphite).placed(atLeft(10)) },
        .labels = { { .color = theme::OnGraphite, .size = theme::SmallText, .place = BesideSign } },
        .minimum = theme::Finger };
}

ButtonLook favorites()
{
    // No plate here: the star and the words stand on the paper of the bar, and an underline
    // answers the pointer instead.
    return { .name = "FavouritesCollectionSkinButton",
        .layers = { sign("starFull", theme::Accent).placed(atLeft(10)) },
        .labels = { { .size = theme::SmallText, .place = BesideSign },
            { .states = Over, .size = theme::SmallText, .isUnderlined = true, .place = BesideSign } },
        .minimum = theme::Finger };
}

} // namespace

void addCollectionSkins()
{
    // Each CollectionBar calls this from its constructor, so the registration has to be limited to
    // the first call.
    once([] {
        looks::add({ allResources(), favorites(), arrow("CollectionHScrollLeftButtonSkin", "previous"),
            arrow("CollectionHScrollRightButtonSkin", "next") });
        skins::add<CollectionBarDefaultSkin>("CollectionBarDefaultSkin");
        skins::add<CollectionListSkin>("CollectionListSkin");
        skins::add<CollectionListHScrollbarSkin>("CollectionListHScrollbarSkin");
        StyleSheet::shared().addDefaults({ { "CollectionBar", "CollectionBarDefaultSkin" } });
    });
}

} // namespace engine
