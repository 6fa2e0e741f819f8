/*
 * Checks where web pages and external files go when a resource is opened: to the web view of the
 * host, to the system's own browser, or nowhere with a message. The fixture listens in place of
 * the host and notes in one list the pages asked for and the closings, so that their order can be
 * compared. What goes to the system is noted in a second list. The windows themselves are opened
 * through the shared window fixture, which notes whether a resource became ready or was closed.
 */
#include "books/Database.h"
#include "engine/players/browser/BrowserResourceMediator.h"
#include "engine/players/browser/BrowserView.h"
#include "runtime/system/OtherApplications.h"
#include "runtime/system/PlatformInfo.h"

#include "engine/players/WindowTest.h"

namespace engine {
namespace {

struct Browser : runtime::OtherApplications {
    bool open(const QUrl& address) override
    {
        opened << address.toString();
        return true;
    }
    // Static, because the object itself is given away in SetUp and the tests still have to read
    // the list. It therefore outlives a test and is cleared before the next one.
    static inline QStringList opened;
};

class BrowserWindow : public WindowTest<BrowserFactory> {
protected:
    void SetUp() override
    {
        WindowTest::SetUp();
        Browser::opened.clear();
        runtime::OtherApplications::replace(std::make_unique<Browser>());
        // In place of the host.
        engine().listen(notice::OpenWebView, stage.get(),
            [this](runtime::Event& event) {
                event.stopImmediatePropagation();
                pages << event.info()["source"].toText().section('/', -1);
            },
            { .priority = 1 });
        engine().listen(notice::CloseWebView, stage.get(), [this] { pages << "closed"; });
    }
    void TearDown() override
    {
        // The replacement is not part of the fixture, so it has to be taken back here or it would
        // reach into later tests.
        runtime::OtherApplications::replace();
        WindowTest::TearDown();
    }
    void update() // the page is asked for with the next frame
    {
        // The count is taken first: the wait ends with an entry that comes after this call, and
        // one that came earlier does not count.
        const auto before = pages.size();
        ASSERT_TRUE(QTest::qWaitFor([&] { return pages.size() > before; }));
    }

    QStringList pages;
};

TEST_F(BrowserWindow, ShowsPagesOfTheBookAndOfTheNet)
{
    open("bouchon");
    update();
    EXPECT_FALSE(window<BrowserView>().browserButton);

    runtime::PlatformInfo::replace(runtime::PlatformInfo{ .system = runtime::System::Android });
    open("site"); // closes the first, under its own name
    EXPECT_EQ(closed, idOf("bouchon"));
    // open() returns with the first thing heard, which may be the closing of the first window, so
    // readiness is awaited separately.
    ASSERT_TRUE(QTest::qWaitFor([this] { return heard.last() == "RESOURCE_READY"; }));
    runtime::PlatformInfo::replace({});
    stage->update();
    update();
    EXPECT_EQ(pages, QStringList({ "bouchon.html", "closed", "seismes" }));
    EXPECT_TRUE(Browser::opened.isEmpty());
    click(*window<BrowserView>().browserButton);
    EXPECT_EQ(Browser::opened.size(), 1);

    factory.dispose(); // the book is left
    EXPECT_EQ(pages.last(), "closed");
}

TEST_F(BrowserWindow, LeavesItToTheSystemWhereTheBookWantsThat)
{
    // The resource is reported as closed without ever having been ready, and no window is left
    // behind.
    open("simulateur-navigateur");
    EXPECT_EQ(heard, QStringList("RESOURCE_CLOSED"));
    EXPECT_EQ(Browser::opened.size(), 1);
    EXPECT_FALSE(factory.mediator()->view());
}

TEST_F(BrowserWindow, SaysThatThereIsNoPage)
{
    open(Value::object({ { "resource_id", 999999 } }));
    EXPECT_EQ(heard, QStringList("RESOURCE_CLOSED"));
    EXPECT_TRUE(stage->overlay().find("confirmButton"));
}

TEST_F(BrowserWindow, SaysThatTheStartPageOfAnArchiveIsMissing)
{
    // The case of the name matters, so "Index.html" is not found. What follows the "#" is no part
    // of the file name, so "index.html#eau" opens.
    const std::pair<const char*, const char*> cases[]
        = { { "Index.html", "RESOURCE_CLOSED" }, { "index.html#eau", "RESOURCE_READY" } };
    for (const auto& [name, answer] : cases) {
        books::Database database;
        ASSERT_TRUE(database.open(path("db")));
        ASSERT_TRUE(database.execute(QString("UPDATE resources SET content = '{\"launch_file\": \"%1\"}' "
                                             "WHERE resource_code = 'simulateur'")
                                         .arg(name)));
        open("simulateur");
        EXPECT_EQ(heard, QStringList(answer)) << name;
    }
    EXPECT_TRUE(stage->overlay().find("confirmButton"));
}

using ExternalFile = WindowTest<ExternalFactory>;

TEST_F(ExternalFile, IsOfferedByTheHost)
{
    QString offered;
    engine().listen(BookApplicationEvent::OPEN_EXTERNAL_PLAYER_REQUEST, stage.get(),
        [&](runtime::Event& event) {
            event.stopImmediatePropagation();
            offered = event.info()["source"].toText();
        },
        { .priority = 1 });
    open("fiche");
    EXPECT_EQ(heard, QStringList("RESOURCE_CLOSED"));
    EXPECT_TRUE(offered.endsWith("fiche-laboratoire.pdf")) << offered.toStdString();
    EXPECT_FALSE(stage->overlay().find("confirmButton"));

    // Emptied so that the next check speaks of the missing resource alone and not of the file
    // offered before.
    offered.clear();
    open(Value::object({ { "resource_id", 999999 } }));
    EXPECT_TRUE(offered.isEmpty());
    EXPECT_TRUE(stage->overlay().find("confirmButton")) << "it is missing, and that is said";
}

} // namespace
} // namespace engine
