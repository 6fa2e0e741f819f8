/*
 * Registers how the bookmarks panel and its delete button look. The skin builds the parts and
 * offers them under the names that BookmarksPanel declares, and the style sheet ties the two
 * together by class name. addBookmarksSkins has to run before a panel looks for its skin, which is
 * why the panel's constructor calls it.
 */
#include "engine/viewer/bookmarks/BookmarksSkins.h"

#include "engine/viewer/bookmarks/BookmarksPanel.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

constexpr double Width = 300;
// 336 / 7 leaves 48 for each row. It is an upper limit, so a shorter list may take less.
constexpr double MostOfList = 336; // seven rows

// A sheet of paper with a title, below it the pages.
class BookmarksPanelSkin : public Skin {
    void build() override
    {
        make<Plate>(theme::Paper, theme::Corner, Border{ theme::Hairline })->fillParent();
        auto lines = make<View>();
        lines->setLayout(column({ .gap = 0, .padding = { 0, 4, 0, 8 } }));
        lines->wish({ .width = Width });

        auto head = lines->make<View>();
        head->setLayout(row({ .padding = { 16, 0, 4, 0 }, .across = Align::Center }));
        head->wish({ .height = theme::Touch, .percentWidth = 100 });
        auto title = head->make<Label>("Signets", theme::BodyText);
        title->setWeight(QFont::Bold);
        title->wish({ .percentWidth = 100 });
        auto deleteAll = head->make<Button>("Tout supprimer");
        deleteAll->setSkinName("DeleteBookmarksButton");
        // The name must match the SkinPart in BookmarksPanel, where this part and "list" are both
        // required.
        offer("deleteAll", deleteAll);

        auto list = lines->make<List>();
        list->wish({ .percentWidth = 100, .maxHeight = MostOfList });
        offer("list", list);
        // Belongs to the state "empty", which BookmarksPanel::skinState gives when there are no
        // pages.
        partIn<Label>(
            { "empty" }, {},
            [](Label& hint) {
                hint.setText("Aucune page marquée");
                hint.setColor(theme::SecondaryText);
                hint.wish({ .height = theme::Touch, .percentWidth = 100 });
                hint.setAlign(Qt::AlignCenter);
            },
            lines.get());
    }
};

// Words that do something, without a plate until a finger comes.
ButtonLook deleteAllLook()
{
    const LabelLook words{
        .color = theme::Accent, .size = theme::SmallText, .place = { .margins = { 12, 8, 12, 8 } }
    };
    // A copy of the resting words, so that size and margins stay equal and nothing shifts under
    // the finger; only states and colour differ.
    auto pressed = words;
    pressed.states = DownStates;
    pressed.color = theme::Paper;
    return { .name = "DeleteBookmarksButton",
        .layers = { plate(theme::PaperHovered).in(OverStates), plate(theme::Pressed).in(DownStates) },
        .labels = { words, pressed },
        .minimum = theme::Finger };
}

} // namespace

void addBookmarksSkins()
{
    once([] {
        looks::add({ looks::onPaper("DeleteBookmarkButton", "remove"), deleteAllLook() });
        skins::add<BookmarksPanelSkin>("BookmarksPanelSkin");
        StyleSheet::shared().addDefaults({ { "BookmarksPanel", "BookmarksPanelSkin" } });
    });
}

} // namespace engine
