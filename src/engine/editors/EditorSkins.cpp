/*
 * Describes the looks that the editors share and registers them under names by which buttons and
 * components ask for them. There are two kinds: skins, which build views and offer them to their
 * host as named parts, and button looks, which are stacks of layers that each may be limited to
 * certain button states. addEditorSkins brings both kinds into the common registries and ties the
 * start page to its skin, so it has to run before one of these names is used.
 */
#include "engine/editors/EditorSkins.h"

#include "engine/editors/StartPage.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/events/Once.h"
#include "runtime/looks/CommonLooks.h"
#include "runtime/pictures/PictureView.h"

using namespace runtime;

namespace engine::editors {
namespace {

using enum ButtonState;

// Only shows a crop: its grips and buttons are there, but nobody sees or presses them.
class ResizableDisplayAreaEmptySkin : public Skin {
    void build() override
    {
        // The pictures are children of the clipped box, so what reaches beyond the crop isn't
        // drawn. The grips are views with nothing in them, and the buttons get a transparent skin.
        auto box = part<View>("mainContainer");
        box->setClipped(true);
        for (const auto* page : { "swfLoader", "swfLoader2" })
            offer(page, box->make<PictureView>());
        for (const auto* grip : { "dragArea", "topSensibleArea", "bottomSensibleArea", "leftSensibleArea",
                 "rightSensibleArea", "resizeArea" })
            offer(grip, box->make<View>());
        for (const auto* button : { "activateButton", "deleteButton", "resetButton" })
            part<Button>(button)->setSkinName("TransparentButtonSkin");
        for (const auto* guide : { "horizontalGuide", "verticalGuide" })
            part<View>(guide);
    }
};

// The list on a sheet in the middle, with the search and the button for a new document above it.
class StartPageSkin : public Skin {
    void build() override
    {
        // A cast to a reference throws std::bad_cast when it fails, so this skin can be given to a
        // StartPage only.
        const auto& words = dynamic_cast<StartPage&>(host()).words();
        make<Plate>(theme::Backdrop)->fillParent();
        auto page = make<View>();
        page->setLayout(column(
            { .gap = theme::Gap, .padding = { theme::Gap, theme::Margin, theme::Gap, theme::Margin } }));
        // Full width up to 720 units, and centred beyond that: a window 1000 wide leaves 140 free
        // on either side.
        page->wish({ .horizontalCenter = 0, .percentWidth = 100, .percentHeight = 100, .maxWidth = 720 });

        auto head = page->make<View>();
        head->setLayout(row({ .gap = theme::Gap, .across = Align::Center }));
        head->wish({ .percentWidth = 100 });
        auto title = head->make<Label>(words.titleList, theme::TitleText);
        // The title takes the width that the button leaves over, which keeps the button at the
        // right end.
        title->wish({ .percentWidth = 100 });
        offer("newMapBtn", head->make<Button>(words.newMap, "accent"));

        auto search = page->make<View>();
        search->setLayout(row({ .gap = 0, .across = Align::Center }));
        search->wish({ .percentWidth = 100 });
        auto field = search->make<TextInput>();
        field->setPrompt("Rechercher par titre");
        field->wish({ .height = theme::Touch, .percentWidth = 100 });
        // Part names are plain strings that the host has to use in the same spelling.
        offer("searchTxt", field);
        auto button = search->make<Button>();
        button->setSkinName("editors.SearchBtnSkin");
        offer("searchBtn", button);

        auto sheet = page->make<Plate>(theme::Paper, theme::Corner, Border{ theme::Hairline });
        sheet->wish({ .percentWidth = 100, .percentHeight = 100 });
        auto list = sheet->make<List>();
        list->fillParent();
        offer("mapsList", list);
        // Made after the list, so it lies above it on the same sheet. It starts without words and
        // shows nothing until it is given some.
        auto none = sheet->make<Label>("", theme::BodyText, theme::SecondaryText);
        none->setMaxLines(0);
        none->setAlign(Qt::AlignCenter);
        none->wish({ .left = theme::Margin, .right = theme::Margin, .verticalCenter = 0 });
        offer("noMapsLabel", none);
    }
};

// A sign that moves aside for its name while the mouse is over it.
ButtonLook rowButton(const QString& name, const QString& pictogram, const QString& caption)
{
    // The three sign layers share out the states, Up with Disabled, then Over, then Down, so each
    // state draws exactly one sign. Under the mouse the sign goes 7 up and the caption appears 13
    // below its usual place.
    const auto sign = looks::sign(pictogram, theme::Graphite);
    return { .name = name,
        .layers = { sign.in(Up | Disabled).faintIn(Disabled), sign.in(Over).placed(sign.place.movedBy(0, -7)),
            sign.in(Down).with({ { .blur = 3, .distance = 2 } }),
            { .states = Over,
                .caption = caption,
                .textSize = 11,
                .fill = theme::SecondaryText,
                .place = Place().movedBy(0, 13) } },
        .minimum = { 64, theme::Touch } };
}

ButtonLook exportPdf()
{
    // The button is drawn only 18 high; the touch margin adds (Touch - 18) / 2 on each side, which
    // makes theme::Touch in all.
    constexpr double Height = 18;
    const auto arrow = looks::sign("download", theme::OnGraphite)
                           .placed({ .size = { Height, Height }, .align = Qt::AlignLeft });
    // The left margin of 22 clears the sign, which is 18 wide at the left edge, by 4. The caption
    // is one layer for all states, whereas the sign has a layer for each colour.
    const Layer caption{ .caption = "Exporter en PDF",
        .textSize = 12,
        .fill = theme::OnGraphite,
        .place = { .margins = { 22, 0, 0, 0 } },
        .faint = Disabled };
    // With no state in dimmed, a disabled button fades its sign and caption but keeps the colour
    // of its plate.
    return { .name = ExportSkinName,
        .layers = { looks::plate(theme::Graphite, 0), arrow.in(Up | Disabled).faintIn(Disabled),
            arrow.in(Over).filled(theme::rgb(0xDBDBDB)),
            arrow.in(Down).filled(theme::rgb(0xBFBFBF)).with({ { .blur = 2, .distance = 1 } }), caption },
        .fixed = { 117, Height },
        .dimmed = {},
        .touchMargin = (theme::Touch - Height) / 2 };
}

} // namespace

// It looks the same in every state: a finger covers it.
ButtonLook badge(const QString& name, const QString& pictogram, QColor color)
{
    // A disc of 32 with (Touch - 32) / 2 around it answers over theme::Touch in each direction. A
    // larger Disc needs no other change, as size and margin both follow from it.
    constexpr double Disc = 32;
    return { .name = name,
        .layers = { looks::disc(color).edged({ theme::Paper, 2 }).with({ { .blur = 4, .distance = 1 } }),
            looks::sign(pictogram, theme::Paper, 18) },
        .fixed = { Disc, Disc },
        .touchMargin = (theme::Touch - Disc) / 2 };
}

ButtonLook previewToggle(const QString& name, const QString& caption)
{
    // Both signs get the same place, so the switch from one to the other doesn't shift the words
    // beside them.
    const auto signAt = [](const char* pictogram) {
        return looks::sign(pictogram, theme::OnGraphite).placed(looks::atLeft(8, 20));
    };
    const Layer label{ .fill = theme::OnGraphite, .place = { .margins = { 28, 0, 0, 0 } } };
    auto leave = label, come = label;
    leave.caption = caption;
    come.caption = "Modifier";
    // The two sets have no state in common, so the eye with the given caption and the pen with its
    // own are never drawn over one another. EditorView selects the button while the document isn't
    // editable, which brings up the second pair.
    const ButtonStates author = Up | Over | Down | Disabled,
                       reader = UpAndSelected | OverAndSelected | DownAndSelected;
    return { .name = name,
        .layers = { looks::plate(theme::GraphiteHovered).placed({ .margins = { 2, 5, 2, 5 } }),
            signAt("eye").in(author), leave.in(author), signAt("pen").in(reader), come.in(reader) },
        .minimum = { 104, theme::Touch },
        .dimmed = Disabled };
}

void addEditorSkins()
{
    // EditorSheet and EditorViewSkin both call this at the start of their own building, so
    // whichever comes first finds the names registered.
    once([] {
        looks::add({ badge(DeleteSkinName, "remove"), badge(ShowSkinName, "eye"),
            badge(ResizerSkinName, "resize", theme::Accent),
            rowButton("editors.MapCopyButton", "copy", "Copier"),
            rowButton("editors.MapDeleteButton", "remove", "Supprimer"),
            looks::onPaper("editors.SearchBtnSkin", "search"), exportPdf() });
        skins::add<ResizableDisplayAreaEmptySkin>(CropSkinName);
        skins::add<StartPageSkin>("editors.StartPageSkin");
        // The second string has to match the name under which StartPageSkin was added just above.
        StyleSheet::shared().addDefaults({ { "editors.StartPage", "editors.StartPageSkin" } });
    });
}

} // namespace engine::editors
