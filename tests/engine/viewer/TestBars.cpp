/*
 * Clicks the controls around the page of a book viewer and checks what they announce, what becomes
 * visible and which buttons stay selected. The events named in log() gather in one list in the
 * order they are heard, and take() hands that list over, so an expectation covers just the events
 * since the last take(). Much of it is about things that exclude each other: tools, index, zoom
 * modes and drawing. The last tests compare the places of the views, to see that none covers
 * another.
 */
#include "ViewerTest.h"

#include "runtime/system/PlatformInfo.h"

using namespace runtime;
using engine::BookZoomEvent;
using Navigation = engine::BookNavigationEvent;

namespace {

class Bars : public ViewerTest {
protected:
    Bars()
    {
        // Heard at the bar in every test. Tests that also log the zoom bar or the mediator add to
        // the same list.
        log(bar(),
            { Navigation::TOGGLE_RESOURCES_PANEL, Navigation::TOGGLE_DRAWING_TOOLS_PANEL,
                Navigation::TOGGLE_BOOK_TOOLS_PANEL, Navigation::TOGGLE_ADD_RESOURCES_PANEL,
                Navigation::TOGGLE_INDEX });
    }
    // Leaves an empty list behind, so nothing is counted twice.
    QStringList take() { return std::exchange(heard, {}); }
};

} // namespace

TEST_F(Bars, oneToolIsOpenAtATime)
{
    auto& tools = *bar().bookToolsBar;
    click(*tools.drawingToolsBtn);
    EXPECT_TRUE(screen().drawingToolsBar->isVisible());
    // Drops the events of opening the first tool.
    take();

    click(*tools.bookToolsBtn);
    // The others are told to close before the new one opens, even those that were not open. The
    // order of this list is part of the expectation.
    EXPECT_EQ(take(),
        QStringList({ "TOGGLE_RESOURCES_PANEL off", "TOGGLE_DRAWING_TOOLS_PANEL off",
            "TOGGLE_ADD_RESOURCES_PANEL off", "TOGGLE_BOOK_TOOLS_PANEL on" }));
    EXPECT_FALSE(tools.drawingToolsBtn->isSelected());
    EXPECT_FALSE(screen().drawingToolsBar->isVisible());
    EXPECT_TRUE(screen().bookToolsBar->isVisible());

    click(*tools.bookToolsBtn);
    // Closing a tool with its own button announces nothing about the others.
    EXPECT_EQ(take(), QStringList("TOGGLE_BOOK_TOOLS_PANEL off"));
    EXPECT_FALSE(screen().bookToolsBar->isVisible());
}

TEST_F(Bars, indexClosesTheToolsAndIsClosedBesideIt)
{
    auto& tools = *bar().bookToolsBar;
    click(*tools.drawingToolsBtn);
    take();
    click(*bar().indexBtn);
    // The index closes all four tools first, in the same way as a tool closes the others.
    EXPECT_EQ(take(),
        QStringList({ "TOGGLE_RESOURCES_PANEL off", "TOGGLE_DRAWING_TOOLS_PANEL off",
            "TOGGLE_BOOK_TOOLS_PANEL off", "TOGGLE_ADD_RESOURCES_PANEL off", "TOGGLE_INDEX on" }));
    EXPECT_TRUE(screen().bookIndex->isVisible());

    // In the bottom bar, above the other buttons, and on the page.
    click(*tools.drawingToolsBtn);
    // With the index open, a click on a tool button only closes the index. The tool does not open
    // with that same click, or its "on" would be heard here.
    EXPECT_EQ(take(), QStringList("TOGGLE_INDEX off"));
    EXPECT_FALSE(screen().bookIndex->isVisible());
    EXPECT_FALSE(bar().indexBtn->isSelected());
    click(*bar().indexBtn);
    click(*screen().pageViewer);
    EXPECT_FALSE(screen().bookIndex->isVisible());
    EXPECT_FALSE(bar().indexBtn->isSelected());
}

TEST_F(Bars, modesOfTheZoomExcludeEachOther)
{
    auto& zoom = *bar().zoomToolsBar;
    log(zoom,
        { BookZoomEvent::TOGGLE_DRAG_ZOOM, BookZoomEvent::TOGGLE_SELECTIVE_ZOOM,
            BookZoomEvent::CLICK_RESET_ZOOM });
    click(*zoom.dragZoomBtn);
    EXPECT_FALSE(zoom.dragZoomBtn->isSelected()); // all of the page is in view
    // Dragging needs a page larger than its view, so the zoom goes up before the second try.
    click(*zoom.incZoomBtn);
    click(*zoom.dragZoomBtn);
    EXPECT_TRUE(screen().pageViewer->dragActive());
    EXPECT_TRUE(zoom.dragZoomBtn->isSelected());
    take();

    click(*zoom.selectiveZoomBtn);
    // The old mode ends before the new one starts, so the two are never on together.
    EXPECT_EQ(take(), QStringList({ "TOGGLE_DRAG_ZOOM off", "TOGGLE_SELECTIVE_ZOOM on" }));
    EXPECT_FALSE(zoom.dragZoomBtn->isSelected());
    EXPECT_TRUE(screen().pageViewer->selectiveZoomActive());
    EXPECT_FALSE(screen().pageViewer->dragActive());

    click(*zoom.resetZoomBtn);
    // Reset ends both modes, also the drag that is already off, and only then announces itself.
    EXPECT_EQ(
        take(), QStringList({ "TOGGLE_SELECTIVE_ZOOM off", "TOGGLE_DRAG_ZOOM off", "CLICK_RESET_ZOOM" }));
    EXPECT_FALSE(zoom.selectiveZoomBtn->isSelected());
    EXPECT_EQ(screen().pageViewer->zoomMultipier(), 1);
}

TEST_F(Bars, pageFieldShowsTheSideInViewAndFindsAPage)
{
    auto& field = *bar().searchToolsBar->searchInputText;
    const struct {
        const char* label;
        Value half;
        QString shown;
    } cases[] = {
        { "12 - 13", nullptr, "12 - 13" },
        { "12 - 13", "left", "12" },
        { "A-1 - A-2", "right", "A-2" },
        { "14", "right", "14" },
        { "", nullptr, "" },
        { "14", nullptr, "14" },
    };
    for (const auto& page : cases) {
        mediator().setPageData(Value::object({ { "label", page.label }, { "currentHalf", page.half } }));
        // The field takes over the new page data when the stage is updated.
        stage->update();
        EXPECT_EQ(field.text(), page.shown) << page.label;
    }

    log(mediator(), { Navigation::SEARCH_PAGE_REQUEST });
    click(field);
    // A click into the field makes typing replace its text, so this asks for 40 and not for 1440.
    // The line break sends it.
    stage->type("40\n"); // over the old page
    EXPECT_EQ(take(), QStringList("SEARCH_PAGE_REQUEST"));
    EXPECT_EQ(lastInfo["page"].toText(), "40");
    EXPECT_FALSE(stage->focus());
    EXPECT_EQ(field.text(), "14") << "there is no such page";
    field.setText({});
    click(field);
    stage->type("\n");
    // An empty field sends no search.
    EXPECT_TRUE(take().isEmpty());
}

TEST_F(Bars, wayBackIsThereWhileALinkHasLedAway)
{
    log(mediator(), { Navigation::SEARCH_PAGE_REQUEST });
    EXPECT_TRUE(mediator().getHistory().isNull());
    // Without history the button is not there at all, so it has to be looked up by name.
    EXPECT_FALSE(screen().find("backTopBar"));
    for (const auto* title : { "7", "9" })
        mediator().addToHistory(Value::object({ { "id", title }, { "title", title }, { "half", "right" } }));
    stage->update();
    EXPECT_EQ(screen().topBar->historyToolTip(), "Torna a pagina 9");

    // The way back runs from the newest entry to the oldest. Each click uses up one entry and
    // passes on its id and half.
    for (const auto* title : { "9", "7" }) {
        click(*screen().topBar->backTopBar);
        EXPECT_EQ(lastInfo["id"], title);
        EXPECT_EQ(lastInfo["half"], "right");
    }
    EXPECT_EQ(take().size(), 2);
    EXPECT_FALSE(screen().find("backTopBar"));
}

TEST_F(Bars, collectionsComeInPlaceOfThePanelOfAllResources)
{
    log(mediator(), { Navigation::TOGGLE_RESOURCES_PANEL });
    const auto heardBy = [this] {
        return take().count("TOGGLE_RESOURCES_PANEL on");
    };
    auto& button = *bar().bookToolsBar->resourcesBtn;
    click(button);
    // The same event is logged at the bar and at the mediator, so one click counts twice when it
    // gets through to both.
    EXPECT_EQ(heardBy(), 2); // the bar's listener and the core
    EXPECT_FALSE(button.isSelected());

    const auto row = [](int id) {
        return Value::object({ { "resource_id", id } });
    };
    const auto items = Value::list({ row(4), row(30), row(30) });
    mediator().setCollections(items);
    // The mediator takes the repeated 30 out of the very list it was given, so whoever passes it
    // in sees the change.
    EXPECT_EQ(items.size(), 2);
    click(button);
    // With collections set, the click is heard once instead of twice and the collection bar opens
    // in place of the panel.
    EXPECT_EQ(heardBy(), 1);
    EXPECT_TRUE(screen().collectionBar->isVisible());
    // Closing from the mediator's side has to reset the button as well, not just hide the bar.
    mediator().setResourcesOpened(false);
    EXPECT_FALSE(screen().collectionBar->isVisible());
    EXPECT_FALSE(button.isSelected());
}

TEST_F(Bars, printButtonIsForDesktops)
{
    const auto config = Value::object({ { "printable", true } });
    // On Ios the name of the system decides: "iPad OS 15" hides the button, "iPhone OS 7" shows
    // it.
    const struct {
        PlatformInfo device;
        bool prints;
    } cases[] = {
        { { .system = System::Linux }, true },
        { { .system = System::Android }, false },
        { { .system = System::Ios, .systemName = "iPad OS 15" }, false },
        { { .system = System::Ios, .systemName = "iPhone OS 7" }, true },
    };
    for (const auto& [device, prints] : cases) {
        // The device has to be replaced first, because the button is decided when the config
        // arrives.
        PlatformInfo::replace(device);
        mediator().setConfigData(config);
        EXPECT_EQ(screen().printBtn->isVisible(), prints) << device.systemName.toStdString();
    }
    // The platform info is shared beyond this test, so the device of the last case must not stay.
    PlatformInfo::replace({});
    mediator().setConfigData(Value::object());
    EXPECT_FALSE(screen().printBtn->isVisible());
}

TEST_F(Bars, drawingToolsAndZoomModesEndEachOther)
{
    click(*bar().bookToolsBar->drawingToolsBtn);
    auto& tools = *screen().drawingToolsBar;
    // Ties the tools to the drawing board of the page before one of them is chosen.
    tools.setToolComponent(screen().pageViewer->annotationsBoard());
    auto& drag = *bar().zoomToolsBar->dragZoomBtn;
    // Dragging cannot be switched on while the whole page is in view.
    click(*bar().zoomToolsBar->incZoomBtn);
    click(drag);
    click(*tools.eraseBtn);
    EXPECT_FALSE(drag.isSelected());
    EXPECT_TRUE(tools.eraseBtn->isSelected());

    // Dragging puts the eraser away and the tools fall back to the pointer, so a drag over the
    // page does not erase.
    click(drag);
    EXPECT_TRUE(drag.isSelected());
    EXPECT_FALSE(tools.eraseBtn->isSelected());
    EXPECT_TRUE(tools.pointerBtn->isSelected());
}

TEST_F(Bars, thePageMakesRoomForToolsAndDrawer)
{
    // Asks for the box anew at each call, since every click may change the layout.
    const auto page = [this] {
        return screen().pageContainer->stageBox();
    };
    const auto before = page();
    const std::pair<View&, View&> bars[] = {
        { *bar().bookToolsBar->drawingToolsBtn, *screen().drawingToolsBar },
        { *bar().bookToolsBar->bookToolsBtn, *screen().bookToolsBar },
    };
    for (const auto& [button, tools] : bars) {
        click(button);
        // The page ends exactly where the tools begin, without gap or overlap, and closing them
        // gives back the old box to the last number.
        EXPECT_EQ(page().bottom(), tools.stageBox().top());
        click(button);
        EXPECT_EQ(page(), before);
    }

    const auto& drawer = *screen().resourceSidePanel;
    // The first click opens the drawer. From left to right there must then follow the previous
    // button, the page, the next button and the list.
    click(*drawer.collapseButton);
    EXPECT_LE(screen().nextPage->stageBox().right(), drawer.list->stageBox().left());
    EXPECT_LE(page().right(), screen().nextPage->stageBox().left()) << "marks are dragged from there";
    EXPECT_GE(page().left(), screen().prevPage->stageBox().right());
    click(*drawer.collapseButton);
    EXPECT_EQ(page(), before);
}

TEST_F(Bars, noControlLiesOnAnother)
{
    // From left to right the bar holds the book tools, the page search and the comparator panel.
    // Touching edges are allowed.
    const auto expectRoom = [](engine::BookViewerView& screen, int width) {
        const auto& bar = *screen.bottomBar;
        const auto pages = bar.searchToolsBar->stageBox();
        EXPECT_LE(pages.right(), screen.comparatorPanel->stageBox().left()) << width;
        EXPECT_GE(pages.left(), bar.bookToolsBar->stageBox().right()) << width;
    };
    // The one stage passes through all widths in turn, so a place kept from an earlier width would
    // show.
    for (const int width : { 768, 800, 820, 830, 1024 }) {
        stage->setStageSize({ double(width), 1180 });
        stage->update();
        expectRoom(screen(), width);

        // A second reader starts at this width, which checks the first layout apart from any
        // resizing.
        const auto window = Stage::create({ double(width), 1180 }); // that was never wider
        const auto reader = window->content().make<engine::tabroReader>();
        reader->fillParent();
        window->update();
        expectRoom(*reader->mediator()->bookViewer(), width);
    }
}
