/*
 * Tests how the rows of a book get into an SQLite database: what is stored, what a failing row or
 * a failing file costs, and how the end of a load is told. A test changes the rows it has from
 * TinyBook, loads them into file(), and reads the result back with read(), which opens the file
 * anew each time and so sees what was really written. Failures are brought about by a trigger in
 * the database, by files that are no database, and by replacing the file between two loads.
 */
#include "TinyBook.h"

#include "books/DBUtil.h"
#include "books/JsonToDB.h"
#include "runtime/values/Json.h"

#include <QTest>

using namespace books;
using runtime::Value;

class TestBookLoad : public TinyBook {
protected:
    // A query that fails gives the text "failed" in place of rows. EXPECT and not ASSERT, which
    // can't leave a function that returns a value.
    Value read(const QString& sql)
    {
        Database database;
        EXPECT_TRUE(database.open(file()));
        return database.query(sql).value_or("failed");
    }

    // An empty database that doesn't take resource 1050.
    void makeFileRefuse(const char* how)
    {
        ASSERT_EQ(writeEmptyDatabase(file()), "");
        Database database;
        ASSERT_TRUE(database.open(file()));
        // With ABORT SQLite undoes the one statement and leaves the transaction open; with
        // ROLLBACK it ends the transaction and drops what that held.
        ASSERT_TRUE(database.runScript(
            QByteArray("CREATE TRIGGER refusal BEFORE INSERT ON resources WHEN NEW.id = 1050"
                       " BEGIN SELECT RAISE(")
            + how + ", 'refused'); END"));
    }
};

TEST_F(TestBookLoad, storesTextsAsTheyComeAndFillsWhatIsMissing)
{
    auto& film = rows.resources[6];
    // Both kinds of quotes and a backslash, which would spoil a statement that is put together as
    // text.
    film.title = "'L'été', \"à\" la \\mer";
    film.created_at = "2013-02-13T09:29:49Z";
    film.assets = { { .id = 70, .filename = "zarn:\\films\\mer.mp4" } };
    EXPECT_EQ(load().error, "");

    const auto row = read("SELECT * FROM resources WHERE id = 16").at(0);
    EXPECT_EQ(row["title"], Value("'L'été', \"à\" la \\mer"));
    EXPECT_TRUE(row["description"].isNull());
    EXPECT_EQ(row["value"], Value(0));
    EXPECT_EQ(row["created_at"], Value("2013-02-13T09:29:49Z"));
    // No time of change was given here, so the load puts in the present one.
    EXPECT_LE(DBUtil::parseUTCDate(row["updated_at"].toText()).secsTo(QDateTime::currentDateTimeUtc()), 60);

    const auto asset = read("SELECT * FROM assets WHERE id = 70").at(0);
    // Just the backslash after the scheme is turned: zarn:\films\mer.mp4 becomes
    // zarn:/films\mer.mp4.
    EXPECT_EQ(asset["filename"], Value("zarn:/films\\mer.mp4"));
    EXPECT_EQ(asset["resource_id"], Value(16));
    EXPECT_EQ(asset["local_file"], Value(1));
    EXPECT_EQ(column(read("SELECT filename FROM assets WHERE resource_id = 1"), "filename"), "white.svg");
}

TEST_F(TestBookLoad, aRowThatFailsCostsOnlyItself)
{
    // A hundred drawings, 1000 to 1099. The trigger refuses 1050, so 99 must remain; if its
    // neighbours were lost with it, there would be fewer.
    for (int id = 1000; id < 1100; ++id)
        add(id, Drawing, Pupil);
    for (int i = 0; i < 1000; ++i)
        place(Film, PageThree);
    makeFileRefuse("ABORT");
    const auto result = BookLoad(file(), rows).run();
    EXPECT_EQ(result.error, "");
    EXPECT_EQ(result.failures, QStringList("resources: refused"));
    EXPECT_EQ(read("SELECT id FROM resources WHERE id >= 1000").size(), 99);
    EXPECT_EQ(read("SELECT id FROM links WHERE target_id = 15").size(), 1000);
}

// A full disk ends the whole transaction, and so does this.
TEST_F(TestBookLoad, aFileThatFailsHoldsNothing)
{
    for (int id = 1000; id < 1100; ++id)
        add(id, Drawing, Pupil);
    makeFileRefuse("ROLLBACK");
    EXPECT_EQ(BookLoad(file(), rows).run().error, "refused");
    // Not even tables that the trigger doesn't touch may keep a row.
    for (const auto* table : { "resources", "links", "unloaded_rows" })
        EXPECT_EQ(read(QString("SELECT * FROM ") + table).size(), 0) << table;
}

TEST_F(TestBookLoad, restoresOnlyCodesAndContentsOfTheVirtualClasses)
{
    // Code 16 is assigned twice and stored once. The content stays a text, though it holds JSON,
    // and a missing updated_at stays null, unlike that of a resource.
    rows.virtualClassesData = *runtime::json::parse(QByteArrayView(
        R"({"resources_assigned": [{"resource_code": "16"}, {"resource_code": "16"}],
            "resources_results": [{"resource_code": "16", "content": "{\"mark\":3}", "posted_at": "2020"}]})"));
    EXPECT_EQ(load().error, "");
    EXPECT_EQ(runtime::json::write(read("SELECT * FROM resources_assigned")), R"([{"resource_code":"16"}])");
    EXPECT_EQ(runtime::json::write(read("SELECT * FROM resources_results")),
        R"([{"resource_code":"16","content":"{\"mark\":3}","updated_at":null,"posted_at":"2020"}])");
}

TEST_F(TestBookLoad, tellsItsEndOnTheInterfaceThread)
{
    ASSERT_EQ(writeEmptyDatabase(file()), "");
    const QString noDatabase = folder.filePath("text");
    QFile text(noDatabase);
    ASSERT_TRUE(text.open(QIODevice::WriteOnly));
    text.write(QByteArray(4096, 'x'));
    text.close();

    for (const auto& [target, expected] :
        { std::pair(file(), "complete"), std::pair(folder.filePath("empty"), "error"),
            std::pair(noDatabase, "error"), std::pair(folder.filePath("no/folder/db"), "error") }) {
        JsonToDB loader;
        QString heard;
        const auto listen = [&](runtime::Event& event) {
            heard = event.type().text();
            EXPECT_EQ(event.info().toText().isEmpty(), heard == "complete");
        };
        loader.listen(JsonToDB::COMPLETE, &loader, listen);
        loader.listen(JsonToDB::ERROR, &loader, listen);
        loader.setDbFile(target);
        loader.populateDB(rows);
        // Nothing may be heard before populateDB() returns. The event needs the event loop, which
        // runs in qWaitFor() below.
        EXPECT_EQ(heard, "");
        EXPECT_TRUE(QTest::qWaitFor([&] { return !heard.isEmpty(); }));
        EXPECT_EQ(heard, expected) << target.toStdString();
    }
}

// A crash in the middle of a write leaves a journal, which SQLite would play back into the new file.
TEST_F(TestBookLoad, aFreshDatabaseTakesNothingFromTheOldOne)
{
    const auto original = folder.filePath("default.sqlite3");
    ASSERT_EQ(writeEmptyDatabase(original), "");
    // The copy must be writable all the same, as is checked below.
    QFile::setPermissions(original, QFile::ReadOwner);
    EXPECT_EQ(load().error, "");
    EXPECT_NE(BookLoad(file(), rows).run().error, ""); // never two books in one
    // SQLite finds a journal by the name of its database with "-journal" after it. An empty one
    // will do, since the test asks whether it is gone.
    QFile journal(file() + "-journal");
    ASSERT_TRUE(journal.open(QIODevice::WriteOnly));
    journal.close();

    EXPECT_EQ(replaceDatabase(file(), original), "");
    EXPECT_FALSE(journal.exists());
    EXPECT_EQ(read("SELECT * FROM resources").size(), 0);
    EXPECT_TRUE(QFile::permissions(file()).testFlag(QFile::WriteOwner));
    EXPECT_NE(replaceDatabase(file(), folder.filePath("missing")), "");
}

// The user has left a book that was still loading, and opened another one at once.
TEST_F(TestBookLoad, aLoadThatComesLateStaysOutOfTheNextBook)
{
    const auto original = folder.filePath("default.sqlite3");
    ASSERT_EQ(writeEmptyDatabase(original), "");
    ASSERT_EQ(replaceDatabase(file(), original), "");
    // Made for the first file, but run after another has taken its place.
    BookLoad late(file(), rows);
    ASSERT_EQ(replaceDatabase(file(), original), "");
    rows.resources[0].title = "Le livre ouvert";
    BookLoad next(file(), rows);
    // Had this one written into the new file, the next would fail, as a load into a filled
    // database does.
    EXPECT_EQ(late.run().error, "");
    EXPECT_EQ(next.run().error, "");
    EXPECT_EQ(read("SELECT * FROM resources WHERE title = 'Le livre ouvert'").size(), 1);
}
