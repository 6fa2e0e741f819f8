/*
 * Builds the gallery player's view and the looks of its buttons, and registers them under the
 * names by which they are found. build() offers the parts under the names GalleryPlayer gives
 * them, and from then on the player drives them. The way back goes through layOut(), which calls
 * the player's resize() when the size has changed.
 */
#include "engine/media/gallery/GallerySkins.h"

#include "engine/media/gallery/GalleryPlayer.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

using enum ButtonState;

// The picture in the middle, the way back and on at its sides, below them what changes how it is seen.
class GalleryPlayerSkin : public Skin {
    void build() override
    {
        auto scroller = make<Scroller>(Qt::Horizontal | Qt::Vertical);
        scroller->centerInParent();
        auto loader = std::make_shared<PictureList>();
        scroller->setContent(loader);
        offer("loader", loader);
        offer("scroller", scroller);

        auto missing = part<Label>(
            "missingLabel", "Cette image ne peut pas être affichée.", theme::BodyText, theme::SecondaryText);
        missing->centerInParent();
        missing->setVisible(false);

        auto caption = part<Plate>("captionGroup");
        caption->setFill(theme::rgb(0x333333, 220));
        caption->setLayout(column({ .padding = { 16, 12, 16, 12 } }));
        // Clear of the button columns at both sides; Side twice is the 140 the player keeps free
        // around the picture.
        caption->wish({ .left = Side, .right = Side, .bottom = 2 });
        auto text = caption->make<Label>("", theme::BodyText, theme::OnGraphite);
        text->setMaxLines(0);
        text->wish({ .percentWidth = 100 });
        offer("captionLabel", text);

        button<Button>("prevButton", "GalleryPrevButtonSkin", { .left = SideGap, .verticalCenter = 0 });
        button<Button>("nextButton", "GalleryNextButtonSkin", { .right = SideGap, .verticalCenter = 0 });
        auto place = part<Label>("navigatorLabel", QString(), theme::SmallText, theme::SecondaryText);
        place->setAlign(Qt::AlignCenter);
        place->setMaxLines(0); // for thousands of pictures
        place->wish({ .left = 0, .bottom = SideGap, .width = Side });

        explain(*button<ToggleButton>("resizeButton", "resizeButtonSkin", { .right = SideGap, .bottom = 64 }),
            "dimensione naturale", "adatta allo schermo");
        explain(*button<ToggleButton>(
                    "captionButton", "captionButtonSkin", { .right = SideGap, .bottom = SideGap }),
            "nascondi didascalia", "mostra didascalia");
    }

    // Needs a GalleryPlayer as host: for any other the cast throws std::bad_cast.
    void layOut(QSizeF size) override
    {
        Skin::layOut(size);
        // resize() puts new wishes on the scroller, so it is called only for another size, not at
        // every layout. _laidOut starts as an invalid QSizeF, so the first real size counts as
        // new.
        if (std::exchange(_laidOut, size) != size)
            dynamic_cast<GalleryPlayer&>(host()).resize();
    }

    template <class Kind>
    std::shared_ptr<Kind> button(const char* name, const QString& skin, const WishChange& place)
    {
        auto button = part<Kind>(name);
        button->setSkinName(skin);
        button->wish(place);
        return button;
    }

    // Both texts name what a click will do, so the one for the selected state offers to leave it.
    // It is picked at each roll over, as the state may have changed since.
    void explain(ToggleButton& toggle, const QString& whileOn, const QString& whileOff)
    {
        // Selected from the start: the picture fits its room and the caption, if there is one, is
        // open.
        toggle.setSelected(true);
        toggle.listen(pointer::RollOver, this,
            [&toggle, whileOn, whileOff] { toggle.setToolTip(toggle.isSelected() ? whileOn : whileOff); });
    }

    static constexpr double Side = 70;
    static constexpr double SideGap = 13; // beside a button

    QSizeF _laidOut;
};

constexpr double SignSize = 27;

// An arrow that glows under the mouse.
ButtonLook arrow(const QString& name, const QString& pictogram)
{
    const auto dark = sign(pictogram, theme::Graphite, SignSize), white = dark.filled(theme::OnGraphite);
    const Filter glow{ .kind = Filter::Kind::Glow, .color = theme::OnGraphite, .blur = 6 };
    // Up, Over, Down and Disabled get one sign each: dark in Up, faint in Disabled, white and
    // glowing in Over, plain white in Down.
    return { .name = name,
        .layers = { plate(theme::GraphiteHovered).in(Over), plate(theme::Pressed).in(Down),
            dark.in(Up | Disabled).faintIn(Disabled), white.with({ glow }).in(Over), white.in(Down) },
        .minimum = theme::Finger };
}

// Gives each state one sign, from whileOff or, when selected, from whileOn. Where both pictograms
// are the same, as for the captions, colour tells them apart: at rest theme::Graphite when off,
// theme::Accent when on.
ButtonLook toggle(const QString& name, const QString& whileOff, const QString& whileOn)
{
    const auto off = sign(whileOff, theme::Graphite, SignSize), on = sign(whileOn, theme::Accent, SignSize);
    return { .name = name,
        .layers = { plate(theme::PaperHovered).in(OverStates),
            plate(theme::Pressed).with({ { .blur = 4, .distance = 1 } }).in(DownStates),
            off.in(Up | Over | Disabled).faintIn(Disabled), off.filled(theme::OnGraphite).in(Down),
            on.in(UpAndSelected | OverAndSelected), on.filled(theme::OnGraphite).in(DownAndSelected),
            on.filled(theme::Graphite).faded(0.3).in(DisabledAndSelected) },
        .minimum = theme::Finger };
}

} // namespace

void addGallerySkins()
{
    // The names must match those used in build() and GalleryPlayer::styleClasses(); they are
    // joined by text alone.
    once([] {
        looks::add({ arrow("GalleryPrevButtonSkin", "previous"), arrow("GalleryNextButtonSkin", "next"),
            toggle("captionButtonSkin", "text", "text"), toggle("resizeButtonSkin", "zoomFit", "zoomIn") });
        skins::add<GalleryPlayerSkin>("GalleryPlayerSkin");
        StyleSheet::shared().addDefaults({ { "GalleryPlayer", "GalleryPlayerSkin" } });
    });
}

} // namespace engine
