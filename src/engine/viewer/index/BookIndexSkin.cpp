/*
 * Gives the index its view tree, its scrolling list and the looks of its buttons. BookIndexSkin
 * offers the title, the button and the list to the host, which fills them; the list in turn picks
 * ListIndexSkin by name. The looks for the download and delete buttons are registered here as
 * well, so addIndexSkins() has to run before any of these names is looked up.
 */
#include "engine/viewer/index/BookIndexSkin.h"

#include "engine/viewer/index/BookIndex.h"
#include "runtime/components/Icon.h"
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

constexpr double Width = 440;
constexpr double ScrollBarWidth = 12;

// A sheet of paper along the side of the page: the book's title, and its sections.
class BookIndexSkin : public Skin {
    void build() override
    {
        // Made first, so that the paper lies beneath everything else.
        make<Plate>(theme::Paper)->fillParent();
        auto lines = make<View>();
        lines->setLayout(column({ .gap = 0 }));
        lines->wish({ .width = Width, .percentHeight = 100 });

        auto head = lines->make<View>();
        head->setLayout(row({ .gap = theme::Gap, .padding = { 16, 8, 12, 8 }, .across = Align::Center }));
        head->wish({ .percentWidth = 100, .minHeight = theme::BarHeight });
        head->make<Icon>("index", 24, theme::Accent);
        auto title = head->make<Label>(QString(), theme::HeadingText);
        title->setWeight(QFont::Bold);
        title->setMaxLines(2);
        // The title takes the width that the icon and the button leave, which keeps the button at
        // the far end of the bar.
        title->wish({ .percentWidth = 100 });
        offer("titleLabel", title);
        auto textIndex = head->make<Button>();
        textIndex->setSkinName("BookIndexBtnSkin");
        offer("textIndexButton", textIndex);

        lines->make<Plate>(theme::Hairline)->wish({ .height = 1, .percentWidth = 100 });
        auto list = lines->make<List>();
        list->setSkinName("ListIndexSkin");
        // Asks for the full height in a column that also holds the head and the hairline, so the
        // list gets what these leave.
        list->wish({ .percentWidth = 100, .percentHeight = 100 });
        offer("list", list);
    }
};

// Rows, and a bar beside them that says how far down they go.
class ListIndexSkin : public Skin {
    void build() override
    {
        wish({ .minWidth = 112 });
        // The rows end 12 before the right edge, where the bar stands, so it never covers them.
        part<View>("dataGroup")->wish({ .left = 0, .right = ScrollBarWidth, .top = 0, .bottom = 0 });
        // The bar is tied to the host's own scroller. Both casts are to references or rely on the
        // type, so the skin has to sit on a List.
        make<ScrollBar>(dynamic_cast<List&>(host()).scroller().self<Scroller>())
            ->wish({ .right = 0, .top = 0, .bottom = 0 });
    }
    void stateApplied() override { setAlpha(isIn("disabled") ? 0.5 : 1); }
};

// A white sign on a disc.
ButtonLook onDisc(const QString& name, const QString& pictogram, QColor color, QColor pointed)
{
    // Layers are chosen by state: the plain disc for Up and Disabled, the pointed one for Over and
    // Down, so one disc shows at a time. The sign gets a small shadow while pressed. The disc
    // measures 28, but the button's minimum is theme::Finger, whatever the disc's size.
    const auto icon = sign(pictogram, theme::Paper, 16).faintIn(Disabled);
    return { .name = name,
        .layers = { disc(color, 28).in(Up | Disabled).faintIn(Disabled), disc(pointed, 28).in(Over | Down),
            icon.in(~DownStates), icon.with({ { .blur = 2, .distance = 1 } }).in(DownStates) },
        .minimum = theme::Finger };
}

ButtonLook textIndexLook()
{
    const Filter shadow{ .blur = 3, .distance = 1 }, deeper{ .blur = 6, .distance = 2 };
    const auto white = plate(Fill::gradient(theme::rgb(0xFFFFFF), theme::rgb(0xEEEEEE))).with({ shadow });
    // One step darker than the white plate: its gradient starts at 0xEEEEEE, where the white one
    // ends, and goes down to 0xDDDDDD. Over and Down share this fill, and Down differs by its
    // deeper shadow.
    const auto grey = white.filled(Fill::gradient(theme::rgb(0xEEEEEE), theme::rgb(0xDDDDDD)));
    return { .name = "BookIndexBtnSkin",
        .layers = { white.in(Up | Disabled), grey.in(Over), grey.with({ shadow, deeper }).in(Down),
            sign("glossary", theme::Graphite) },
        .minimum = theme::Finger };
}

} // namespace

void addIndexSkins()
{
    // Each BookIndex calls this from its constructor; the names are registered the first time
    // only.
    once([] {
        looks::add({
            textIndexLook(),
            onDisc("DownloadPartButtonSkin", "download", theme::rgb(0x4CA64C), theme::rgb(0x337F33)),
            onDisc("DeletePartButtonSkin", "close", theme::SecondaryText, theme::rgb(0xD93636)),
        });
        skins::add<BookIndexSkin>("BookIndexSkin");
        skins::add<ListIndexSkin>("ListIndexSkin");
        // Ties the style class that BookIndex reports to its skin, so that an index needs no
        // setSkinName().
        StyleSheet::shared().addDefaults({ { "BookIndex", "BookIndexSkin" } });
    });
}

} // namespace engine
