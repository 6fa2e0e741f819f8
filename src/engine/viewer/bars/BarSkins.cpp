/*
 * Builds the look of the two bars and registers it by name. addBarSkins is the way in: it adds the
 * button looks and the skins, then ties style classes such as TopBarView to a default skin, which
 * is why the constructors of both bars call it. From there on names hold everything together: a
 * skin makes a part under the name that its view declares, and gives buttons the skin names that
 * the looks were added under. The views listen to their parts while the skins arrange them; only
 * the classes button and the shade over an open index are listened to here.
 */
#include "engine/viewer/bars/BarSkins.h"

#include "engine/board/tools/ToolLooks.h"
#include "engine/events/BookApplicationEvent.h"
#include "engine/viewer/bars/BottomBarView.h"
#include "engine/viewer/bars/FavoriteButtonSkin.h"
#include "engine/viewer/bars/TopBarView.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"
#include "runtime/popups/Fade.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

using enum ButtonState;

constexpr double PageField = 136; // for a spread that is called "Couverture - 1"

const Filter Near{ .blur = 2, .distance = 1 };
const Filter Far{ .blur = 6, .distance = 2 };

// A white sign on a bar that greys, and casts shadows, under the finger.
ButtonLook greying(const QString& name, const QString& pictogram)
{
    const auto icon = sign(pictogram, theme::OnGraphite);
    // The layers share one sign and differ in the states they show in. Over has a light grey with
    // the near shadow, down a darker grey with both shadows, and the disabled states reuse the
    // plain sign, made faint.
    return { .name = name,
        .layers = { icon.in(Up | UpAndSelected | DisabledStates).faintIn(DisabledStates),
            icon.filled(theme::rgb(0xDDDDDD)).with({ Near }).in(OverStates),
            icon.filled(theme::rgb(0xAAAAAA)).with({ Near, Far }).in(DownStates) },
        .minimum = theme::Finger };
}

// The way back from a link: the only button of the bars with words.
ButtonLook backToPage()
{
    const auto ground = plate(theme::GraphiteSelected).placed({ .margins = { 0, 6, 0, 6 } });
    // The ground changes its fill with the state, while the sign is given no states of its own.
    // The label's margin of 40 keeps the words clear of the sign at the left.
    return { .name = "BackTopBarSkin",
        .layers = { ground.in(Up | Disabled), ground.filled(theme::SecondaryText).in(Over),
            ground.filled(theme::Pressed).in(Down), sign("undo", theme::OnGraphite).placed(atLeft(12, 20)) },
        .labels = { { .color = theme::OnGraphite, .place = { .margins = { 40, 8, 16, 8 } } } },
        .minimum = theme::Finger };
}

// Stands in a text field of its own kind: light on the bar, in the middle.
class PageFieldSkin : public Skin {
    void build() override
    {
        // Kept in a field because stateApplied repaints it: a lighter fill and a border with the
        // focus, and an empty Border to take that border away again.
        _plate = make<Plate>(theme::GraphiteSelected, theme::Corner);
        _plate->fillParent();
        part<View>("textDisplay")->wish({ .left = 8, .right = 8, .verticalCenter = 0 });
    }
    void stateApplied() override
    {
        _plate->setFill(isIn("focused") ? theme::SecondaryText : theme::GraphiteSelected);
        _plate->setBorder(isIn("focused") ? Border{ theme::OnGraphite } : Border{});
    }

    std::shared_ptr<Plate> _plate;
};

// Makes the parts of TopBarView: the title, placed by layOut, and a row with the way to the
// library and, while there is a history, the way back to a page.
class TopBarViewDefaultSkin : public Skin {
    void build() override
    {
        make<Plate>(theme::Graphite)->fillParent();

        _title = part<Label>("titleLabel", QString(), theme::BodyText, theme::OnGraphite);
        _title->wish({ .verticalCenter = 0 });

        auto line = make<View>();
        line->setLayout(row({ .gap = theme::Step, .padding = { 8, 0, 8, 0 }, .across = Align::Center }));
        line->wish({ .percentHeight = 100 });
        auto library = line->make<Button>();
        library->setSkinName("BackToLibraryButton");
        // The button has to stand in the row and not directly in the skin, so it is made there
        // first and then offered to the host under the name of its part.
        offer("backToLibrary", library);
        // This part belongs to the state showHistoryButton, which TopBarView::skinState reports
        // while its history has pages. Outside that state the host must not count on backTopBar.
        partIn<Button>(
            { "showHistoryButton" }, "backTopBar",
            [](Button& button) {
                button.setSkinName("BackTopBarSkin");
                button.setLabel("Retour");
            },
            line.get());
    }

    void stateApplied() override
    {
        // The state is checked first because backTopBar is dereferenced, and the part is made for
        // this state alone.
        if (isIn("showHistoryButton"))
            fadeIn(*dynamic_cast<TopBarView&>(host()).backTopBar);
    }

    // The title stands in the middle unless the buttons beside it need the room.
    void layOut(QSizeF size) override
    {
        // The base goes first: the y and the height of the title that are kept below come from its
        // layout.
        Skin::layOut(size);
        const auto room = size.width() - RoomAtLeft - RoomAtRight;
        // The title may take at most what the two sides leave, and never less than 0 when the bar
        // is narrower than both together. In a bar of 1000 the room is 1000 - 180 - 280 = 540.
        const auto width = std::clamp(_title->preferredSize().width(), 0.0, std::max(0.0, room));
        const auto middle = (size.width() - width) / 2;
        // The smaller x wins, so a long title moves left, away from the right side. In a bar of
        // 1000, a title of 300 stays in the middle at 350, since the limit is 420; one of 500
        // would start at 250 but is put at 220. A title that fills the room of 540 starts at 180,
        // just where the left side ends.
        place(*_title,
            { { std::min(middle, size.width() - RoomAtRight - width), _title->y() },
                QSizeF(width, _title->height()) });
    }

    static constexpr double RoomAtLeft = 180, RoomAtRight = 280;
    std::shared_ptr<Label> _title;
};

// The order in which the parts are made is their order in the row: back, field, forward. The name
// ends in a small "skin", and its registration and the style defaults have to spell it the same
// way.
class SearchToolsViewDefaultskin : public Skin {
    void build() override
    {
        setLayout(row({ .gap = 0, .across = Align::Center }));
        part<Button>("prevPageBtn")->setSkinName("BarPrevPageButton");
        auto field = part<TextInput>("searchInputText");
        field->setSkinName("PageFieldSkin");
        field->setTextColor(theme::OnGraphite);
        field->setAlign(Qt::AlignCenter);
        // A fixed width, whatever the label says, so that the bottom bar can reckon with PageField
        // when it decides whether the arrows fit.
        field->wish({ .width = PageField, .height = 36 });
        part<Button>("nextPageBtn")->setSkinName("BarNextPageButton");
    }
};

class BookToolsViewDefaultSkin : public Skin {
    void build() override
    {
        setLayout(row({ .gap = 0, .across = Align::Center }));
        part<ToggleButton>("drawingToolsBtn")->setSkinName("drawingToolsButtonSkin");
        part<ToggleButton>("addResourceBtn")->setSkinName("AddResourceButtonSkin");
        part<ToggleButton>("bookToolsBtn")->setSkinName("BookToolsButtonSkin");
        part<ToggleButton>("resourcesBtn")->setSkinName("BarResourcesButtonSkin");
        auto classes = make<Button>();
        // BookToolsView declares no part of this name, so the view doesn't listen to it. The skin
        // hears the click itself and sends a bubbling notice, and the button takes no part in the
        // rule that one tool is open at a time.
        classes->setName("virtualClassesBtn");
        classes->setSkinName("VirtualClassesButtonSkin");
        classes->listen(pointer::Click, this, [this] { dispatchBubbling(notice::VirtualClassesRequest); });
    }
};

class ZoomToolsViewDefaultSkin : public Skin {
    void build() override
    {
        setLayout(row({ .gap = 0, .across = Align::Center }));
        part<Button>("decZoomBtn")->setSkinName("DecZoomButtonSkin");
        part<Button>("incZoomBtn")->setSkinName("IncZoomButtonSkin");
        part<Button>("resetZoomBtn")->setSkinName("ResetZoomButtonSkin");
        // The two modes are toggle buttons because they stay on after the click; ZoomToolsView
        // reads their selection to tell which one is meant. The three above only ask for a step or
        // a reset.
        part<ToggleButton>("dragZoomBtn")->setSkinName("DragZoomButtonSkin");
        part<ToggleButton>("selectiveZoomBtn")->setSkinName("SelectiveZoomButtonSkin");
    }
};

class BottomBarViewDefaultSkin : public Skin {
    void build() override
    {
        make<Plate>(theme::Graphite)->fillParent();
        _tools = make<View>();
        _tools->setLayout(row({ .gap = 0, .across = Align::Center }));
        // The offset leaves the first place at the left to the index button, which is made last
        // and stands at theme::Step.
        _tools->wish({ .left = theme::Step + theme::Touch, .verticalCenter = 0 });
        offer("favoriteButton", _tools->make<FavoriteButton>());
        offer("bookToolsBar", _tools->make<BookToolsView>());
        _pages = part<SearchToolsView>("searchToolsBar");
        _pages->wish({ .verticalCenter = 0 });
        part<ZoomToolsView>("zoomToolsBar")->wish({ .right = theme::Step, .verticalCenter = 0 });

        // Above all but the index button.
        auto cover = make<View>();
        cover->fillParent();
        // The shade is there only in the state indexOpen, and has no part name, as the host
        // needn't know it. It fills the bar, so a press beside the index button lands on it and
        // closes the index.
        partIn<Plate>(
            { "indexOpen" }, {},
            [this](Plate& shade) {
                shade.setFill(theme::Dimming);
                shade.fillParent();
                shade.listen(pointer::Click, this, &BottomBarViewDefaultSkin::closeIndex);
            },
            cover.get());

        // Made after the cover to stay in front of it: the button can still be pressed while the
        // index is open.
        auto index = part<ToggleButton>("indexBtn");
        index->setSkinName("IndexBtnSkin");
        index->wish({ .left = theme::Step, .verticalCenter = 0 });
    }

    // The pages stand in the middle unless the tools need the room. A narrow bar leaves the arrows to the
    // discs beside the page.
    void layOut(QSizeF size) override
    {
        Skin::layOut(size);
        // The first x that is free to the right of the tools. It is read after the base layout,
        // which has to size the tools first.
        const auto left = _tools->x() + _tools->width() + theme::Step;
        // Counts the field and one theme::Touch for each arrow, from the end of the tools to the
        // start of the room kept at the right.
        const bool haveArrowsRoom = left + PageField + 2 * theme::Touch <= size.width() - RoomAtRight;
        for (auto* arrow : { &*_pages->prevPageBtn, &*_pages->nextPageBtn })
            arrow->show(haveArrowsRoom);
        const auto middle = (size.width() - _pages->width()) / 2;
        // The larger x wins, so the pages give way to the right. With a middle of 350 and tools
        // that end at 400, they start at 400.
        _pages->moveTo(std::max(middle, left), _pages->y());
    }

    void closeIndex()
    {
        // Only tells of the wish to close. The index button stays selected, and the shade with it,
        // until someone calls setIndexOpen(false) on the bar.
        host().dispatch(BookNavigationEvent::toggle(BookNavigationEvent::TOGGLE_INDEX, false));
    }

    static constexpr double RoomAtRight = 6 * theme::Touch + 2 * theme::Step; // comparator and zoom tools
    std::shared_ptr<View> _tools;
    std::shared_ptr<SearchToolsView> _pages;
};

void addLooks()
{
    // These names are the ones passed to setSkinName in the skins above, and for the bookmark
    // entries in FavoriteButtonSkin. Rename them in both places.
    looks::add({
        looks::onBar("BackToLibraryButton", "library"),
        backToPage(),
        greying("BarPrevPageButton", "previous"),
        greying("BarNextPageButton", "next"),
        greying("IncZoomButtonSkin", "zoomIn"),
        greying("DecZoomButtonSkin", "zoomOut"),
        greying("ResetZoomButtonSkin", "zoomFit"),
        looks::onBar("DragZoomButtonSkin", "hand"),
        looks::onBar("SelectiveZoomButtonSkin", "zoomArea"),
        greying("AddResourceButtonSkin", "plus"),
        greying("BookToolsButtonSkin", "lesson"),
        greying("BarResourcesButtonSkin", "collection"),
        greying("VirtualClassesButtonSkin", "people"),
        looks::onBar("IndexBtnSkin", "index"),
        looks::entry("AddBookmarkEntry", "bookmark"),
        looks::entry("RemoveBookmarkEntry", "bookmarkFull"),
        looks::entry("ShowBookmarksEntry", "list"),
    });
}

} // namespace

void addBarSkins()
{
    once([] {
        addToolLooks();
        addLooks();
        skins::add<PageFieldSkin>("PageFieldSkin");
        skins::add<TopBarViewDefaultSkin>("TopBarViewDefaultSkin");
        skins::add<BottomBarViewDefaultSkin>("BottomBarViewDefaultSkin");
        skins::add<SearchToolsViewDefaultskin>("SearchToolsViewDefaultskin");
        skins::add<BookToolsViewDefaultSkin>("BookToolsViewDefaultSkin");
        skins::add<ZoomToolsViewDefaultSkin>("ZoomToolsViewDefaultSkin");
        skins::add<FavoriteButtonSkin>("FavoriteButtonSkin");
        // Maps what styleClasses() returns to a skin name, so these views need no setSkinName.
        // PageFieldSkin is missing here because the page field asks for it by name.
        StyleSheet::shared().addDefaults({
            { "TopBarView", "TopBarViewDefaultSkin" },
            { "BottomBarView", "BottomBarViewDefaultSkin" },
            { "SearchToolsView", "SearchToolsViewDefaultskin" },
            { "BookToolsView", "BookToolsViewDefaultSkin" },
            { "ZoomToolsView", "ZoomToolsViewDefaultSkin" },
            { "FavoriteButton", "FavoriteButtonSkin" },
        });
    });
}

} // namespace engine
