#include "engine/media/gallery/GallerySkins.h"

#include "engine/media/gallery/GalleryPlayer.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;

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

        auto caption = part<Plate>("captionGroup");
        caption->setFill(theme::rgb(0x333333, 220));
        caption->setLayout(column({ .padding = { 16, 12, 16, 12 } }));
        caption->wish({ .left = Side, .right = Side, .bottom = 2 });
        auto text = caption->make<Label>("", theme::BodyText, theme::OnGraphite);
        text->setMaxLines(0);
        text->wish({ .percentWidth = 100 });
        offer("captionLabel", text);

        button<Button>("prevButton", "GalleryPrevButtonSkin", { .left = SideGap, .verticalCenter = 0 });
        button<Button>("nextButton", "GalleryNextButtonSkin", { .right = SideGap, .verticalCenter = 0 });
        auto place = part<Label>("navigatorLabel");
        place->setColor(theme::SecondaryText);
        place->setAlign(Qt::AlignCenter);
        place->wish({ .left = 0, .bottom = SideGap, .width = Side });

        explain(*button<ToggleButton>("resizeButton", "resizeButtonSkin", { .right = SideGap, .bottom = 64 }),
            "dimensione naturale", "adatta allo schermo");
        explain(*button<ToggleButton>(
                    "captionButton", "captionButtonSkin", { .right = SideGap, .bottom = SideGap }),
            "nascondi didascalia", "mostra didascalia");
    }

    void layOut(QSizeF size) override
    {
        Skin::layOut(size);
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

    void explain(ToggleButton& toggle, const QString& whileOn, const QString& whileOff)
    {
        toggle.setSelected(true);
        toggle.listen(pointer::RollOver, this,
            [&toggle, whileOn, whileOff] { toggle.setToolTip(toggle.isSelected() ? whileOn : whileOff); });
    }

    static constexpr double Side = 70;
    static constexpr double SideGap = 13; // beside a button

    QSizeF _laidOut;
};

Layer plate(ButtonStates states, QColor fill, Filters filters = {})
{
    return { .states = states, .fill = fill, .corners = theme::Corner, .filters = std::move(filters) };
}

Layer sign(const QString& pictogram, ButtonStates states, QColor color, double alpha = 1)
{
    return { .states = states,
        .pictogram = pictogram,
        .fill = color,
        .place = { .size = { 27, 27 } },
        .alpha = alpha };
}

// An arrow that glows under the mouse.
ButtonLook arrow(const QString& name, const QString& pictogram)
{
    auto glowing = sign(pictogram, Over, theme::OnGraphite);
    glowing.filters = { { .kind = Filter::Kind::Glow, .color = theme::OnGraphite, .blur = 6 } };
    return { .name = name,
        .layers = { plate(Over, theme::GraphiteHovered), plate(Down, theme::Pressed),
            sign(pictogram, Up, theme::Graphite), glowing, sign(pictogram, Down, theme::OnGraphite),
            sign(pictogram, Disabled, theme::Graphite, 0.3) },
        .minimum = { theme::Touch, theme::Touch } };
}

ButtonLook toggle(const QString& name, const QString& whileOff, const QString& whileOn)
{
    const Filters shadow{ { .blur = 4, .distance = 1 } };
    return { .name = name,
        .layers = { plate(OverStates, theme::PaperHovered), plate(DownStates, theme::Pressed, shadow),
            sign(whileOff, Up | Over, theme::Graphite),
            sign(whileOn, UpAndSelected | OverAndSelected, theme::Accent),
            sign(whileOff, Down, theme::OnGraphite), sign(whileOn, DownAndSelected, theme::OnGraphite),
            sign(whileOff, Disabled, theme::Graphite, 0.3),
            sign(whileOn, DisabledAndSelected, theme::Graphite, 0.3) },
        .minimum = { theme::Touch, theme::Touch } };
}

} // namespace

void addGallerySkins()
{
    once([] {
        looks::add({ arrow("GalleryPrevButtonSkin", "previous"), arrow("GalleryNextButtonSkin", "next"),
            toggle("captionButtonSkin", "text", "text"), toggle("resizeButtonSkin", "zoomFit", "zoomIn") });
        skins::add<GalleryPlayerSkin>("GalleryPlayerSkin");
        StyleSheet::shared().addDefaults({ { "GalleryPlayer", "GalleryPlayerSkin" } });
    });
}

} // namespace engine
