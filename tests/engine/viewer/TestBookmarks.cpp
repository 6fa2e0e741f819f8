/*
 * Drives the bookmark button, its menu and the bookmarks panel by clicks, and checks which events
 * reach the mediator. The constructor has three event types logged, and the tests read their names
 * with take(), which empties the log so that the next expectation counts only what came since.
 * Pages go in through give(), which replaces the list the panel shows.
 */
#include "ViewerTest.h"

#include "runtime/text/RichLabel.h"

using namespace runtime;
using Navigation = engine::BookNavigationEvent;
using Application = engine::BookApplicationEvent;

namespace {

class Bookmarks : public ViewerTest {
protected:
    Bookmarks()
    {
        log(mediator(),
            { Navigation::PLAY_RESOURCE_REQUEST, Application::ADD_FAVORITE, Application::REMOVE_FAVORITE });
    }

    QStringList take() { return std::exchange(heard, {}); }
    engine::BookmarksPanel& panel() { return *screen().bookmarksPanel; }
    View& row(int index) { return *panel().list->rowAt(index); }
    QString textOf(int index) { return dynamic_cast<RichLabel&>(*row(index).find("lbl")).text().text(); }

    void press(const char* name) // in the menu of the bookmark button
    {
        click(*bar().favoriteButton);
        click(*stage->overlay().find(name));
    }
    void give(const QStringList& titles)
    {
        auto pages = Value::list();
        // The id is the size before the append plus one, so "4 - 5" and "12 - 13" get 1 and 2, and
        // row(1) stands for resource 2.
        for (const auto& title : titles)
            pages.append(Value::object({ { "resource_id", pages.size() + 1 }, { "title", title } }));
        mediator().setBookmarks(pages);
        stage->update();
    }
};

} // namespace

TEST_F(Bookmarks, menuOfTheButtonMarksThePageAndFoldsAtTheNextPress)
{
    auto& button = *bar().favoriteButton;
    press("toggleBtn");
    EXPECT_TRUE(button.isFavorite());
    press("toggleBtn");
    EXPECT_FALSE(button.isFavorite());
    EXPECT_EQ(take(), QStringList({ "ADD_FAVORITE", "REMOVE_FAVORITE" }));

    // The menu must fold both at a second press on its own button and at a press elsewhere, here
    // on the top bar.
    for (View* next : { static_cast<View*>(&button), static_cast<View*>(screen().topBar.get()) }) {
        click(button);
        EXPECT_TRUE(stage->overlay().find("toggleBtn"));
        click(*next);
        EXPECT_FALSE(stage->overlay().find("toggleBtn"));
        EXPECT_FALSE(button.expanded());
    }
}

TEST_F(Bookmarks, openTheirPageOrAreTakenAwayWhileTheListStaysOpen)
{
    give({ "4 - 5", "12 - 13" });
    // The second round shows that a panel closed by choosing a row can be opened again from the
    // menu.
    for (int time = 0; time < 2; ++time) {
        press("showBtn");
        ASSERT_TRUE(panel().isVisible());
        click(row(1));
        EXPECT_EQ(take(), QStringList("PLAY_RESOURCE_REQUEST"));
        EXPECT_EQ(lastInfo["resource_id"], 2);
        EXPECT_FALSE(panel().isVisible());
    }

    press("showBtn");
    click(*row(0).find("deleteButton"));
    EXPECT_EQ(take(), QStringList("REMOVE_FAVORITE"));
    EXPECT_EQ(lastInfo["resource_id"], 1);
    click(*panel().deleteAll);
    EXPECT_EQ(take(), QStringList("REMOVE_FAVORITE"));
    // A single removal sends the same event name, so the size of the info, one entry for each page
    // given, tells that both are meant.
    EXPECT_EQ(lastInfo.size(), 2);
    EXPECT_TRUE(panel().isVisible());

    give({});
    EXPECT_FALSE(panel().deleteAll->isVisible());
}

TEST_F(Bookmarks, rowsKeepNothingOfThePageBefore)
{
    give({ "4 - 5" });
    press("showBtn");
    const auto* before = &row(0);
    EXPECT_EQ(textOf(0), "Page 4 - 5");
    give({ "" });
    // The same address proves that the view was reused; without this, the text below could be
    // right merely because the row was new.
    EXPECT_EQ(&row(0), before);
    EXPECT_EQ(textOf(0), "Page sans numéro");
}
