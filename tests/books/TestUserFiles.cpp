/*
 * Checks what of a user's work goes from the database into the JSON files, and when. The first
 * tests load rows into a small book's database and compare what saveUserFiles() writes. The
 * SavesAside tests let a DBManager save by itself: a change starts a delay on the frame clock, a
 * worker thread then writes, and its result comes back to the main thread as a posted event. They
 * stop between these stages to show that no change is lost or wrongly counted as saved.
 */
#include "TinyBook.h"

#include "books/DBManager.h"
#include "books/UserFiles.h"
#include "runtime/events/Background.h"
#include "runtime/values/Json.h"

#include <QCoreApplication>
#include <QDir>
#include <QSemaphore>

using namespace books;
using runtime::Value;
using namespace std::chrono_literals;

class TestUserFiles : public TinyBook {
protected:
    // A file that can't be opened or parsed gives the text "missing" or "damaged". Both differ
    // from null, which is what a file holds for a user without any work.
    Value saved(const char* name) const
    {
        QFile file(folder.filePath(name));
        return file.open(QIODevice::ReadOnly)
            ? runtime::json::parse(QByteArrayView(file.readAll())).value_or("damaged")
            : Value("missing");
    }

    // Opens its own connection, so it sees what is in the database file and not the rows the test
    // prepared. An empty result means success.
    QString save()
    {
        Database database;
        EXPECT_TRUE(database.open(file()));
        return saveUserFiles(database, Pupil, folder.path());
    }
};

TEST_F(TestUserFiles, nameResourcesByTheirCodes)
{
    add(30, Drawing, Pupil).assets = { { .filename = "userfile:/a.png" } };
    place(30, PageOne, 3, Pupil);
    place(30, 4000, 0, Pupil); // its target was removed
    ASSERT_EQ(load().error, "");
    EXPECT_EQ(save(), "");

    const auto resources = saved("res.json");
    EXPECT_EQ(column(resources, "resource_code"), "30");
    EXPECT_EQ(column(resources.at(0)["assets"], "filename"), "userfile:/a.png");
    EXPECT_EQ(column(saved("links.json"), "resource_id"), "30,30");
    // The page is named by its code, 13. Nothing has the id 4000, so that target becomes null, but
    // the link itself is kept.
    EXPECT_EQ(column(saved("links.json"), "target_id"), "13,null");
    EXPECT_EQ(column(saved("links.json"), "order"), "3,0");
    EXPECT_EQ(runtime::json::write(saved("v_classes.json")),
        R"({"resources_assigned":null,"resources_results":null})");
}

TEST_F(TestUserFiles, areNullWithoutAnythingOfTheUser)
{
    ASSERT_EQ(load().error, "");
    EXPECT_EQ(save(), "");
    EXPECT_TRUE(saved("res.json").isNull());
    EXPECT_TRUE(saved("links.json").isNull());
}

// Opening one book must not strip another one of its drawings, marks and favourites.
TEST_F(TestUserFiles, keepTheCodesOfOtherBooks)
{
    // No resource of this book has the code "elsewhere", so the link can't be resolved here and
    // its code has to be carried along.
    const auto link
        = Value::object({ { "user_id", Pupil }, { "resource_id", "16" }, { "target_id", "elsewhere" } });
    for (const qint64 id : { 100, 101 }) {
        auto row = LinkRow::read(link);
        row.id = id;
        row.resource_id = Film;
        rows.links.push_back(row);
    }
    ASSERT_EQ(load().error, "");

    DBManager host(session, folder.path());
    host.setDatabase(file());
    // Link 101 gets a target in this book, which must replace the code it carried; link 100 isn't
    // touched and must keep its own.
    host.updateLink(Value::object({ { "id", 101 }, { "new_target_id", PageOne } }), session);
    host.saveUserData(Pupil);
    EXPECT_EQ(column(saved("links.json"), "target_id"), "elsewhere,13");
}

TEST_F(TestUserFiles, holdWhatTheLoadHadToLeaveOut)
{
    const auto drawing = *runtime::json::parse(QByteArrayView(
        R"({"resource_code": "mine", "user_id": 99, "content": "précieux", "assets": [{"filename": "a"}, {"filename": "b"}]})"));
    for (const qint64 id : { 100, 101 }) {
        auto row = ResourceRow::read(drawing);
        row.id = id;
        rows.resources.push_back(row);
    }
    auto row = LinkRow::read(
        Value::object({ { "user_id", Pupil }, { "resource_id", "mine" }, { "target_id", "13" } }));
    row.id = 100;
    row.resource_id = 101;
    row.target_id = PageOne;
    rows.links.push_back(row);

    // The empty database is written first, so that the triggers are in place before the load runs.
    ASSERT_EQ(writeEmptyDatabase(file()), "");
    Database database;
    ASSERT_TRUE(database.open(file()));
    // The triggers make the database refuse resource 101 and assets named "b". The files must
    // still get both drawings with both assets, and the link to 101 by its code "mine"; otherwise
    // the next save would erase what a load couldn't take in.
    ASSERT_TRUE(database.runScript(
        "CREATE TRIGGER a BEFORE INSERT ON resources WHEN NEW.id = 101 BEGIN SELECT RAISE(ABORT, ''); END;"
        "CREATE TRIGGER b BEFORE INSERT ON assets WHEN NEW.filename = 'b' BEGIN SELECT RAISE(ABORT, ''); "
        "END;"));
    EXPECT_EQ(BookLoad(file(), rows).run().failures.size(), 2);

    EXPECT_EQ(save(), "");
    const auto resources = saved("res.json");
    EXPECT_EQ(column(resources, "content"), "précieux,précieux");
    for (const auto& resource : resources.items())
        EXPECT_EQ(column(resource["assets"], "filename"), "a,b");
    EXPECT_EQ(column(saved("links.json"), "resource_id"), "mine");
}

TEST_F(TestUserFiles, staySafeWhenReadingOrWritingFails)
{
    add(30, Drawing, Pupil);
    ASSERT_EQ(load().error, "");
    EXPECT_EQ(save(), "");
    {
        Database database;
        ASSERT_TRUE(database.open(file()));
        ASSERT_TRUE(database.runScript("DROP TABLE resources_results"));
    }
    // Had the save written file by file while reading, links.json would be back before the missing
    // table was noticed.
    ASSERT_TRUE(QFile::remove(folder.filePath("links.json")));
    EXPECT_NE(save(), "");
    EXPECT_EQ(column(saved("res.json"), "id"), "30");
    EXPECT_EQ(saved("links.json"), Value("missing")); // nothing was written at all

    ASSERT_EQ(load().error, "");
    Database database;
    ASSERT_TRUE(database.open(file()));
    // The folder given here is really a file, so nothing can be written into it.
    EXPECT_NE(saveUserFiles(database, Pupil, file()), "");
    database.close();
    // A closed database must give an error, not pass for a user without work, whose files would be
    // overwritten with null.
    EXPECT_NE(saveUserFiles(database, Pupil, folder.path()), "");
    EXPECT_EQ(column(saved("res.json"), "id"), "30");
}

TEST_F(TestUserFiles, thatHaveNotChangedAreLeftAlone)
{
    add(30, Drawing, Pupil);
    ASSERT_EQ(load().error, "");
    EXPECT_EQ(save(), "");
    // A time far in the past makes a rewrite visible even if it comes within the same tick as the
    // first save. The new title concerns res.json alone, so links.json must keep this time.
    const auto longAgo = QDateTime::fromSecsSinceEpoch(1'000'000);
    for (const auto* name : { "res.json", "links.json" }) {
        QFile written(folder.filePath(name));
        ASSERT_TRUE(written.open(QIODevice::ReadWrite));
        ASSERT_TRUE(written.setFileTime(longAgo, QFileDevice::FileModificationTime));
    }
    Database database;
    ASSERT_TRUE(database.open(file()));
    ASSERT_TRUE(database.runScript("UPDATE resources SET title = 'Les volcans' WHERE id = 30"));
    EXPECT_EQ(save(), "");
    EXPECT_GT(QFileInfo(folder.filePath("res.json")).lastModified(), longAgo);
    EXPECT_EQ(QFileInfo(folder.filePath("links.json")).lastModified(), longAgo);
}

// The host saves by itself while the user goes on.
class SavesAside : public TestUserFiles {
protected:
    void SetUp() override
    {
        ASSERT_EQ(load().error, "");
        // From here on time passes only through step(). The clock is shared by the whole process,
        // so the destructor has to release it for the tests that follow.
        clock.hold();
        host.setDatabase(file());
    }
    ~SavesAside() override { clock.release(); }

    void change() { host.addLink({}, Value::object({ { "resource_id", Film } }), session); }
    // The order matters: the workers must be done before their results can be waiting. No event
    // loop runs here, so these are delivered by hand.
    static void finish()
    {
        runtime::workers().waitForDone();
        QCoreApplication::sendPostedEvents(&runtime::FrameClock::instance(), QEvent::MetaCall);
    }

    runtime::FrameClock& clock = runtime::FrameClock::instance();
    DBManager host{ session, folder.path() };
};

TEST_F(SavesAside, threeSecondsAfterTheFirstChange)
{
    change();
    clock.step(1000ms);
    change();
    // The changes came at 0 and 1000 ms, and it is now 2900 ms. The save is due at 3000 ms,
    // counted from the first change; if the second one restarted the delay, nothing would be there
    // at 3100 ms.
    clock.step(1900ms);
    EXPECT_EQ(saved("links.json"), Value("missing"));
    clock.step(200ms);
    finish();
    EXPECT_EQ(saved("links.json").size(), 2);

    change();
    // Drops the pending save, so the third link never reaches the file.
    host.dispose();
    clock.step(5000ms);
    finish();
    EXPECT_EQ(saved("links.json").size(), 2);
}

TEST_F(SavesAside, andASuddenEndLeavesTheRestToTheNextOpening)
{
    change();
    clock.step(3000ms);
    // Waits for the worker but doesn't deliver its result, so the work still counts as unsaved and
    // the next opening has to write it again.
    runtime::workers().waitForDone();
    ASSERT_TRUE(QFile::remove(folder.filePath("links.json"))); // as if it hadn't come so far
    EXPECT_FALSE(saveForgottenWork(file(), folder.path(), 1s));
    EXPECT_EQ(saved("links.json").size(), 1);
}

TEST_F(SavesAside, andWhatChangesMeanwhileIsNotTakenForSaved)
{
    change();
    clock.step(3000ms);
    // This change comes after the save has started with one link. When that save reports success,
    // the second link must still count as unsaved.
    change();
    finish();
    EXPECT_EQ(saved("links.json").size(), 1);
    EXPECT_FALSE(saveForgottenWork(file(), folder.path(), 1s));
    EXPECT_EQ(saved("links.json").size(), 2);
}

TEST_F(SavesAside, butNotOverWhatIsNewer)
{
    auto& workers = runtime::workers();
    const auto threads = workers.maxThreadCount();
    // With one thread, and that one blocked, the automatic save with one link stays queued while
    // saveUserData() writes both links. Once released, the older save must not overwrite the newer
    // file.
    workers.setMaxThreadCount(1);
    QSemaphore busy;
    workers.start([&busy] { busy.acquire(); });
    change();
    clock.step(3000ms);
    change();
    host.saveUserData(Pupil);
    busy.release();
    finish();
    workers.setMaxThreadCount(threads);
    EXPECT_EQ(saved("links.json").size(), 2);
}
