/*
 * Drives the resources panel over the sample book as a reader would: opening it with a filter,
 * narrowing its rows, and choosing, deleting, dragging or playing them. Requests to open go out as
 * events from the reader's view, while the rest is done by clicks on the panel's own parts. What
 * one view does has to show in the others, so tests also look at the page's marks, the page's
 * drawer and the collection player. Layout follows at stage->update(), which the helpers call
 * after their steps; a bare click in a test may need one of its own.
 */
#include "engine/core/ReaderMediator.h"
#include "engine/panel/ResourcesPanelViewer.h"
#include "engine/requests/AddResourceRequest.h"
#include "engine/requests/BootstrapDataRequest.h"
#include "engine/requests/MapSetDataRequest.h"
#include "engine/requests/SampleBookTest.h"
#include "engine/viewer/BookViewerView.h"
#include "runtime/components/Skin.h"

namespace engine::panel {
namespace {

using Tell = BookApplicationEvent;
using runtime::View;

// The panel over the sample book, opened from the reader.
class Panel : public SampleBookTest {
protected:
    // The helpers look up the reader's views, so no test may start before the page is there.
    void SetUp() override
    {
        SampleBookTest::SetUp();
        ASSERT_TRUE(QTest::qWaitFor([this] { return engine().find("pageViewer"); }));
    }

    BookViewerView& reader() { return the<BookViewerView>(engine()); }
    ResourcesPanelViewer& panel() { return the<ResourcesPanelViewer>(engine()); }
    // Updates right away, so the caller can read the outcome in the next line.
    void say(View& view, const runtime::EventType& type, const Value& info)
    {
        view.dispatch(BookNavigationEvent(type, info, true));
        stage->update();
    }
    // Asks by the label on the page, such as "6", but checks by the id behind the code, such as
    // "p006-p007". A first page must be there before another is asked for, hence the wait before
    // the request. The new page may take up to 20 seconds.
    void turnTo(const char* label, const char* code)
    {
        const auto page = idOf(code);
        const auto& controller = *the<ReaderMediator>(engine()).controller();
        ASSERT_TRUE(QTest::qWaitFor([&] { return !controller.currentPageId().isNothing(); }));
        say(reader(), BookNavigationEvent::SEARCH_PAGE_REQUEST, Value::object({ { "page", label } }));
        ASSERT_TRUE(QTest::qWaitFor([&] { return controller.currentPageId() == page; }, 20'000));
        stage->update();
    }
    // The filter must be valid JSON, as the parsed result is used unchecked; "{}" asks for nothing
    // special. Help may come up over the panel and is closed, so that later clicks reach the rows.
    void open(const char* filter = "{}")
    {
        say(reader(), BookNavigationEvent::TOGGLE_RESOURCES_PANEL,
            Value::object({ { "selected", true },
                { "invokeParams",
                    Value::object(
                        { { "preselectedFilter", *runtime::json::parse(QByteArrayView(filter)) } }) } }));
        closeHelp();
    }
    // Does no more than update the stage when no help is open.
    void closeHelp()
    {
        if (auto* close = stage->find("closeBtn"))
            stage->click(*close);
        stage->update();
    }

    int count() { return panel().resourcesDatagroup->count(); }
    // Throws the title when there is no such row, so a failing test names what it missed instead
    // of using a null pointer.
    View& row(const char* title)
    {
        auto* row = panel().resourcesDatagroup->find(title);
        if (!row)
            throw std::runtime_error(title);
        return *row;
    }
    // The first update gives a list that has just been opened the chance to make its rows.
    void choose(const runtime::SkinPart<runtime::List>& list, const char* title)
    {
        stage->update();
        auto* row = list->find(title);
        if (!row)
            throw std::runtime_error(title);
        stage->click(*row);
        stage->update();
    }
    // The words narrow whatever chapter and kind are already chosen.
    void look(const char* text)
    {
        panel().searchTextInput->setText(text);
        stage->click(*panel().searchBtn);
        stage->update();
    }
    // Returns the new resource's id, which can in turn be the target of another. With the default
    // user the resource is listed under "Ressources personnelles"; Collections passes 1 and finds
    // its own among those of the book.
    Value add(const char* type, const char* title, const Value& target, int user = 99)
    {
        return run<AddResourceRequest>(Value::object({ { "resource_type", type }, { "title", title },
            { "learning_type", "audio" }, { "target", target }, { "user_id", user },
            { "details", Value::object({ { "x", 20 }, { "y", 20 } }) } }));
    }
};

TEST_F(Panel, OpensOnTheChapterOfThePageAlsoFromWithinASection)
{
    turnTo("6", "p006-p007");
    open();
    EXPECT_TRUE(panel().filterArgsLabel->text().endsWith("Ressources du manuel > Les volcans"))
        << qPrintable(panel().filterArgsLabel->text());
    EXPECT_EQ(count(), 16);
    // The panel takes the place of the page while it is open.
    EXPECT_FALSE(engine().find("pageViewer"));

    stage->click(*panel().closeButton);
    EXPECT_TRUE(engine().find("pageViewer"));
}

TEST_F(Panel, OpensOnTheUsersOwnWhereTheBookHasNothingOfTheKind)
{
    run<MapSetDataRequest>(
        Value::object({ { "xml", runtime::XmlNode::parse("<map><id>-1</id><name>Les séismes</name></map>") },
            { "target", run<BootstrapDataRequest>()["book_resource_id"] } }));
    // The book has no maps, so the panel turns to the user's own, where the one just added is
    // found.
    open(R"({ "id": 9 })"); // concept maps
    EXPECT_EQ(count(), 1);
    EXPECT_TRUE(panel().filterArgsLabel->text().contains("Ressources personnelles"));

    stage->click(*panel().closeButton);
    turnTo("20", "p020-p021");
    // Here the book does have something of the kind, so the panel stays with the book and its
    // chapter, even though that leaves no rows.
    open(R"({ "id": 8 })"); // simulations, of which only another chapter has one
    EXPECT_EQ(count(), 0);
    EXPECT_TRUE(panel().filterArgsLabel->text().contains("Ressources du manuel"));
}

TEST_F(Panel, FindsByChapterKindAndWord)
{
    open();
    EXPECT_GT(count(), 50);
    stage->click(*stage->find("originBtn"));
    choose(panel().originSubList, "Partie 1 – La Terre active");
    EXPECT_EQ(count(), 32);
    stage->click(*panel().filesTypeBtn);
    choose(panel().typeList, "Vidéos");
    const auto films = count();
    EXPECT_GT(films, 0);
    EXPECT_LT(films, 32);
    // Takes back the kind alone: the 32 of the chapter return, not the whole book.
    stage->click(*panel().resetFileTypeButton);
    EXPECT_EQ(count(), 32);

    look("éruption");
    const auto found = count();
    EXPECT_GT(found, 0);
    // Neither capitals nor accents count, so ERUPTION finds "éruption", and the longer phrase
    // narrows the result to one title.
    look("d'une ERUPTION");
    EXPECT_EQ(count(), 1);
    look("aucune n'a ce titre");
    EXPECT_EQ(count(), 0);
    EXPECT_EQ(panel().skin()->state(), "noResources");
    EXPECT_LT(found, 32);
}

TEST_F(Panel, PlaysTheRowUnderTwoTapsAndLeavesNothingChosen)
{
    // Both go onto the page before it is turned to, so that their marks can be checked at the end.
    const auto photo = add("crop", "Ma photo", idOf("p004-p005"));
    add("audio", "Ma voix", idOf("p004-p005"));
    turnTo("4", "p004-p005");
    ASSERT_TRUE(QTest::qWaitFor([&] {
        stage->update();
        return reader().pageViewer->find("Ma photo");
    }));
    Value played;
    // Catches the request on its way down and stops it there, so the photo isn't really opened
    // over the panel.
    engine().listen(Tell::PLAY_RESOURCE_REQUEST, stage.get(),
        [&](runtime::Event& event) {
            played = event.info();
            event.stopImmediatePropagation();
        },
        { .capture = true });
    open();
    stage->click(*stage->find("originBtn"));
    choose(panel().originList, "Ressources personnelles");
    ASSERT_EQ(count(), 2);
    stage->click({ 500, 700 }); // closes the list
    stage->click(row("Ma voix"));
    EXPECT_TRUE(panel().deleteButton->isEnabled());
    // The first tap adds the photo to the voice already chosen; the second plays the photo.
    // Afterwards nothing may be left chosen, or the delete button would still act on both.
    stage->click(row("Ma photo"));
    stage->click(row("Ma photo"));
    EXPECT_EQ(played["resource_id"], photo);
    EXPECT_EQ(panel().resourcesDatagroup->selection().size(), 0u);
    EXPECT_FALSE(panel().deleteButton->isEnabled());

    // It is still the user's own, and can be deleted.
    stage->click(row("Ma photo"));
    stage->click(*panel().deleteButton);
    stage->update();
    stage->click(*stage->find("cancelBtn"));
    EXPECT_EQ(count(), 2);
    // No row is clicked again: cancelling has kept the choice.
    stage->click(*panel().deleteButton);
    stage->update();
    stage->click(*stage->find("confirmBtn"));
    stage->update();
    EXPECT_EQ(count(), 1);
    EXPECT_NO_THROW(row("Ma voix"));
    // The page isn't reloaded here, so the deletion itself has to reach it.
    EXPECT_FALSE(reader().pageViewer->find("Ma photo")); // its mark has gone, too
    EXPECT_TRUE(reader().pageViewer->find("Ma voix"));
}

TEST_F(Panel, ShowsFavoritesAsTheyAre)
{
    open(R"({"showFavorites": true})");
    EXPECT_EQ(count(), 0);
    const auto film = Value::object({ { "resource_id", idOf("film-eruption") } });
    // Pairs each change with the number of favorites it should leave.
    for (const auto& [change, favorites] :
        { std::pair{ Tell::ADD_FAVORITE, 1 }, { Tell::REMOVE_FAVORITE, 0 } }) {
        the<ReaderMediator>(engine()).dispatch(
            BookApplicationEvent(change, film)); // as the film's window does
        // No update in between: the rows must follow the event at once.
        EXPECT_EQ(count(), favorites);
    }
    EXPECT_EQ(panel().skin()->state(), "noResources"); // rather than nothing at all
    stage->click(*panel().favoritesBtn);
    EXPECT_GT(count(), 50); // the book again
}

TEST_F(Panel, PutsWhatIsDraggedIntoTheDrawerAndThatOfThePage)
{
    open();
    look("éruption");
    // Two rows are needed for the drag of several below.
    ASSERT_GE(count(), 2);
    auto& list = *panel().resourcesDatagroup;
    // Measured anew at each call, since opening the drawer can move the rows.
    const auto point = [&](int index) {
        return list.rowAt(index)->stageBox().center();
    };
    // The first short move begins the drag and lets the drawer open. Its middle is measured after
    // that, because the drawer has no usable place before.
    const auto drag = [&](QPointF from) {
        stage->press(from);
        stage->move(from + QPointF(20, 0));
        stage->update();
        stage->update(); // the drawer opens
        const auto& drawer = *panel().resourceSidePanel->list;
        const auto to = drawer.toStage(drawer.box().center());
        stage->move(to);
        stage->release(to);
        stage->update();
    };
    drag(point(0)); // isn't chosen
    EXPECT_EQ(panel().resourceSidePanel->list->count(), 0);
    stage->click(point(0));
    stage->click(point(1));
    // Dragging one chosen row takes all the chosen ones along, so both arrive, and the choice is
    // then empty.
    drag(point(1));
    EXPECT_EQ(panel().resourceSidePanel->list->count(), 2);
    EXPECT_EQ(list.selection().size(), 0u);
    // The page's drawer holds the same two, though nothing was dropped there.
    EXPECT_EQ(reader().resourceSidePanel->list->count(), 2);

    EXPECT_FALSE(panel().resourceSidePanel->collapseButton->isSelected());
    stage->click(*panel().filesTypeBtn); // whoever looks for more needs the room
    EXPECT_TRUE(panel().resourceSidePanel->collapseButton->isSelected());
}

// Adds a small tree to the panel's book: "Volcans en images" holds "Sons" and "Rien encore", and
// "Sons" holds "Le vent". That is where the counts of 2, 1 and none in the tests come from.
class Collections : public Panel {
protected:
    void SetUp() override
    {
        Panel::SetUp();
        // Outer ones go first, as their ids are the targets of those within.
        outer = add("collection", "Volcans en images", idOf("u1"), 1);
        inner = add("collection", "Sons", outer, 1);
        add("audio", "Le vent", inner, 1);
        add("collection", "Rien encore", outer, 1);
    }
    // Null while no collection is open, which tests use to see that the last one was closed.
    CollectionPlayer* collection() { return search<CollectionPlayer>(engine()); }
    // Goes by the title, as the same player may still show the collection before. It also bears
    // there being no player yet.
    void waitFor(const char* title)
    {
        ASSERT_TRUE(QTest::qWaitFor([&] {
            stage->update();
            return collection() && collection()->titleLabel->text().text() == title;
        })) << title;
    }
    // Two taps open a row, in the panel as well as in a collection.
    void openFrom(View& list, const char* title)
    {
        auto* row = list.find(title);
        ASSERT_TRUE(row) << title;
        stage->click(*row);
        stage->click(*row);
        waitFor(title);
    }

    // Opens the outer collection without the panel having been asked for, so closing it should
    // lead back to the page.
    void openFromPage()
    {
        say(reader(), BookNavigationEvent::PLAY_RESOURCE_REQUEST,
            Value::object({ { "resource_id", outer }, { "resource_type_code", "collection" },
                { "title", "Volcans en images" }, { "forceClose", true } }));
        waitFor("Volcans en images");
        closeHelp();
    }

    Value outer, inner;
};

TEST_F(Collections, OpenInEachOtherAndLeadBack)
{
    open();
    look("volcans en images");
    openFrom(panel(), "Volcans en images");
    EXPECT_EQ(collection()->collectionList->count(), 2);
    openFrom(*collection(), "Sons");
    EXPECT_EQ(collection()->collectionList->count(), 1);
    stage->click(*collection()->closeButton);
    waitFor("Volcans en images");
    openFrom(*collection(), "Rien encore");
    EXPECT_TRUE(collection()->skin()->state().startsWith("empty"));
    EXPECT_EQ(panel().skin()->state(), "normal"); // and what was found is still there
    EXPECT_EQ(count(), 1);
    // Two levels are open: the first click leads from "Rien encore" to "Volcans en images", the
    // second to the panel. The button is looked up again for each.
    stage->click(*collection()->closeButton);
    stage->click(*collection()->closeButton);
    EXPECT_FALSE(collection());
    EXPECT_TRUE(panel().isVisible());
}

TEST_F(Collections, LeadBackToThePageThatTheyWereOpenedFrom)
{
    openFromPage();
    openFrom(*collection(), "Sons");
    // One step back leads to the outer collection, the next one past the panel to the page.
    stage->click(*collection()->closeButton);
    waitFor("Volcans en images");
    stage->click(*collection()->closeButton);
    EXPECT_FALSE(panel().isVisible());
    EXPECT_TRUE(engine().find("pageViewer"));
}

TEST_F(Collections, LeadBackToAllResourcesWhenThoseWereAskedForSince)
{
    add("audio", "Ma voix", idOf("p004-p005"));
    open();
    stage->click(*stage->find("originBtn"));
    choose(panel().originList, "Ressources personnelles");
    stage->click({ 500, 700 }); // closes the list
    // This choice is left standing on purpose when the panel is closed, to see what becomes of it
    // behind a collection.
    stage->click(row("Ma voix"));
    EXPECT_TRUE(panel().deleteButton->isEnabled());
    stage->click(*panel().closeButton);

    openFromPage();
    EXPECT_FALSE(panel().deleteButton->isEnabled()); // nobody sees what it would delete
    // Closes the panel while the collection stays open behind it; the collection's own button is
    // used further down.
    stage->click(*panel().closeButton);
    EXPECT_FALSE(panel().isVisible());
    // Asking for the panel now changes where the collection leads back to: the panel instead of
    // the page.
    open();
    stage->click(*collection()->closeButton);
    EXPECT_TRUE(panel().isVisible());
    // The whole book again, not the user's own resources chosen earlier.
    EXPECT_GT(count(), 50);
}

} // namespace
} // namespace engine::panel
