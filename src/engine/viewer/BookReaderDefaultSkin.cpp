/*
 * Builds the reader screen in two layers: the page container lies in the skin itself, while bars,
 * panels and page-turning discs lie in one view that is scaled as a whole. A distance that
 * concerns both is therefore multiplied by _scale for the page and left as it is for the controls.
 * The build step offers the parts to the host by name, and makeRoom() then fits the page and the
 * drawer to what is open, again after each state change, drawer resize or new scale. The button
 * looks and the skin are registered at the end, under the names by which they are asked for.
 */
#include "engine/viewer/BookReaderDefaultSkin.h"

#include "engine/viewer/BookViewerView.h"
#include "engine/viewer/bars/BarSkins.h"
#include "runtime/components/MoveHandle.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/views/Stage.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

using enum ButtonState;

constexpr double TurnMargin = 2; // beside the discs that turn the page
constexpr double TurnReach = 8; // around them, where a finger still means them

// The reader screen: the page, and over it, grown for dense screens, the bars and panels.
class BookReaderDefaultSkin : public Skin {
    void build() override;
    void stateApplied() override { makeRoom(); }
    void layOut(QSizeF size) override;
    void fitControls(double width);
    void makeRoom();

    template <class V>
    std::shared_ptr<V> control(const char* name);
    template <class V>
    std::shared_ptr<V> hidden(const char* name);
    void addBars();
    void addToolBars();
    void addPanels();

    // The cast is to a reference, so under a host of another type it throws std::bad_cast.
    BookViewerView& screen() { return dynamic_cast<BookViewerView&>(host()); }

    // Starts at the platform's factor; fitControls() may lower it to half of that on narrow
    // screens.
    double _scale = PlatformInfo::current().scaleFactor();
    std::shared_ptr<View> _controls;
    // Owns the handles of the movable popups, so they last as long as the skin.
    std::vector<std::unique_ptr<MoveHandle>> _handles;
};

// Makes a part in the scaled layer and offers it to the host. _controls must have been made before
// the first call.
template <class V>
std::shared_ptr<V> BookReaderDefaultSkin::control(const char* name)
{
    auto view = _controls->make<V>();
    offer(name, view);
    return view;
}

// The part is made and offered at once, so the host has it from the start and needs only to show
// it.
template <class V>
std::shared_ptr<V> BookReaderDefaultSkin::hidden(const char* name)
{
    auto view = control<V>(name);
    view->setVisible(false);
    return view;
}

void BookReaderDefaultSkin::build()
{
    make<Plate>(theme::Backdrop)->fillParent();
    auto page = part<View>("pageContainer");
    // The container is outside the scaled layer, so the heights of the bars are converted here.
    page->wish({ .left = 0, .right = 0, .top = TopBarHeight * _scale, .bottom = BottomBarHeight * _scale });
    auto viewer = page->make<PageViewer>();
    viewer->fillParent();
    offer("pageViewer", viewer);

    _controls = make<View>();
    _controls->setScale(_scale);
    addBars();
    addToolBars();
    addPanels();
}

// The open bar of tools and the drawer leave all of the page free: it has marks everywhere, and can be drawn
// on and captured up to its edges. Beside the drawer, to which they are dragged, no mark lies beneath a disc.
void BookReaderDefaultSkin::makeRoom()
{
    const auto tools = isIn("drawing") ? screen().drawingToolsBar->height()
        : isIn("tools")                ? screen().bookToolsBar->height()
                                       : 0;
    const auto& drawer = screen().resourceSidePanel;
    // The collapse button is part of the drawer's width but covers no strip of the page, so it is
    // taken off: a drawer of 300 with a button of 40 gives 260. The lower limit keeps a drawer
    // narrower than its button, such as one of width 0, from giving a negative margin.
    const auto side = std::max(0.0, drawer->width() - drawer->collapseButton->preferredSize().width());
    drawer->wish({ .bottom = BottomBarHeight + tools });
    screen().nextPage->wish({ .right = side + TurnMargin });
    // With a side of 260 and a disc 48 wide this is 2 + 48 + 8 = 58, so the page keeps 58 free on
    // the left and 318 on the right, both times _scale. With the drawer closed it is 0 and the
    // page reaches both edges, under the discs.
    const auto disc = side > 0 ? TurnMargin + screen().nextPage->preferredSize().width() + TurnReach : 0;
    screen().pageContainer->wish({ .left = disc * _scale,
        .right = (side + disc) * _scale,
        .bottom = (BottomBarHeight + tools) * _scale });
}

void BookReaderDefaultSkin::layOut(QSizeF size)
{
    // The scale comes first because the margins that are laid out next depend on it. The controls
    // then get the size divided by it: 1024 at scale 2 becomes 512, which fills the screen again
    // once scaled.
    fitControls(size.width());
    Skin::layOut(size);
    place(*_controls, { {}, size / _scale });
}

// Small screens that are dense have no room for all of the bottom bar in full size.
void BookReaderDefaultSkin::fitControls(double width)
{
    constexpr double BottomBarWidth = 768;
    const auto full = PlatformInfo::current().scaleFactor();
    // With a full factor of 2, a width of 1024 gives 1.33, a width of 1536 or more stays at 2, and
    // a width of 600 gives 0.78, which is raised to 1.
    const auto scale = std::clamp(width / BottomBarWidth, full / 2, full);
    // Stores the new scale and compares the old one in one step. A layout with an unchanged scale
    // ends here and touches no wishes.
    if (std::exchange(_scale, scale) == scale)
        return;
    _controls->setScale(scale);
    // The top margin is set here because makeRoom() changes only the left, right and bottom ones.
    screen().pageContainer->wish({ .top = TopBarHeight * scale });
    makeRoom();
}

void BookReaderDefaultSkin::addBars()
{
    control<TopBarView>("topBar")->wish({ .left = 0, .right = 0, .top = 0, .height = TopBarHeight });
    control<AnnotationsPanel>("annotationsPanel")
        ->wish({ .right = 56, .top = theme::Step, .width = 216, .height = TopBarHeight - 2 * theme::Step });

    const auto turn = [this](const char* name, const char* look, const WishChange& side) {
        auto button = control<Button>(name);
        button->setSkinName(look);
        button->wish(side);
        // Moves the disc from the middle of the screen to the middle of the space between the
        // bars. With a top bar of 40 and a bottom bar of 60 that is 10 upwards.
        button->wish({ .verticalCenter = (TopBarHeight - BottomBarHeight) / 2 });
    };
    turn("prevPage", "BookPrevPageSkin", { .left = TurnMargin });
    turn("nextPage", "BookNextPageSkin", { .right = TurnMargin });

    auto print = hidden<Button>("printBtn");
    print->setSkinName("PrintButtonSkin");
    // 33 is the fixed height in the look of this button, so the two must change together.
    print->wish({ .right = 12, .top = (TopBarHeight - 33) / 2 });
}

void BookReaderDefaultSkin::addToolBars()
{
    // The three bars share one place above the bottom bar, which works because the host's
    // openBar() closes the others when it opens one.
    const WishChange aboveBottomBar{ .left = 0, .right = 0, .bottom = BottomBarHeight };
    hidden<AddResourceToolsBar>("addResourceToolsBar")->wish(aboveBottomBar);
    hidden<ToolsBar>("drawingToolsBar")->wish(aboveBottomBar);
    hidden<BookToolsBar>("bookToolsBar")->wish(aboveBottomBar);

    control<BottomBarView>("bottomBar")
        ->wish({ .left = 0, .right = 0, .bottom = 0, .height = BottomBarHeight });
    control<ComparatorPanel>("comparatorPanel")
        ->wish({ .right = 5 * theme::Touch + 2 * theme::Step, // beside the zoom tools
            .bottom = (BottomBarHeight - theme::Touch) / 2,
            .width = theme::Touch,
            .height = theme::Touch });
}

void BookReaderDefaultSkin::addPanels()
{
    auto drawer = control<ResourcesSidePanel>("resourceSidePanel");
    drawer->wish({ .right = 0, .top = TopBarHeight, .bottom = BottomBarHeight });
    drawer->listen(view::Resize, this, &BookReaderDefaultSkin::makeRoom); // it opens and closes by itself

    hidden<BookmarksPanel>("bookmarksPanel")
        ->wish({ .left = theme::Step + theme::Touch, .bottom = BottomBarHeight + theme::Step });
    hidden<CollectionBar>("collectionBar")->wish({ .left = 0, .right = 0, .bottom = BottomBarHeight });

    const auto makeMovable = [this](View& popup) {
        popup.centerInParent();
        _handles.push_back(std::make_unique<MoveHandle>(popup));
    };
    makeMovable(*hidden<SaveResourcePopup>("saveResourcePopup"));
    makeMovable(*hidden<LinkResourcePopup>("linkResourcePopup"));

    // Beside the index a press closes it. The bottom bar has a shade of its own, below the index button.
    auto cover = _controls->make<View>();
    // This view is made before the index and marks the place of the shade beneath it. The shade
    // itself belongs to the "indexOpen" state, which its own click ends through
    // toggleIndex(false).
    cover->wish({ .left = 0, .right = 0, .top = 0, .bottom = BottomBarHeight });
    partIn<Plate>(
        { "indexOpen" }, {},
        [this](Plate& shade) {
            shade.setFill(theme::Dimming);
            shade.fillParent();
            shade.listen(pointer::Click, this, [this] { screen().toggleIndex(false); });
        },
        cover.get());
    hidden<BookIndex>("bookIndex")->wish({ .left = 0, .top = TopBarHeight, .bottom = BottomBarHeight });
}

// ---- The looks of its buttons

// Turns the page: a white disc beside it.
ButtonLook pageTurn(const QString& name, const QString& pictogram)
{
    const auto glow = [](double blur) {
        return Filter{ .kind = Filter::Kind::Glow, .color = theme::rgb(0x666666, 140), .blur = blur };
    };
    const auto white = disc(theme::Paper, 40).edged({ theme::Hairline }), grey = white.filled(0xDDDDDD);
    const auto arrow = sign(pictogram, theme::Graphite, 20);
    // The disc is white at rest and grey with a glow under the pointer, with a second, wider glow
    // when pressed. The touch margin is the same TurnReach that makeRoom() keeps free of marks
    // beside an open drawer.
    return { .name = name,
        .layers = { white.in(Up | Disabled), grey.with({ glow(3) }).in(Over),
            grey.with({ glow(3), glow(8) }).in(Down), arrow,
            arrow.with({ { .blur = 2, .distance = 1 } }).in(Down) },
        .minimum = theme::Finger,
        .touchMargin = TurnReach };
}

ButtonLook print()
{
    // The plate shows only under the pointer or a press. The pictogram has two layers with
    // opposite states, so exactly one of them shows at a time.
    return { .name = "PrintButtonSkin",
        .layers = { plate(theme::GraphiteHovered).in(Over | Down),
            sign("print", theme::OnGraphite).in(~DownStates).faintIn(Disabled),
            sign("print", theme::Hairline).in(DownStates) },
        .fixed = { 35, 33 },
        .dimmed = {},
        .touchMargin = 6 };
}

} // namespace

void addViewerSkins()
{
    // Every BookViewerView calls this from its constructor, hence the guard against registering
    // twice.
    once([] {
        looks::add(
            { pageTurn("BookPrevPageSkin", "previous"), pageTurn("BookNextPageSkin", "next"), print() });
        skins::add<BookReaderDefaultSkin>("BookReaderDefaultSkin");
        StyleSheet::shared().addDefaults({ { "BookViewerView", "BookReaderDefaultSkin" } });
    });
}

} // namespace engine
