/*
 * Opens generated packages and checks what comes of them: the rows in the database, the answers of
 * the ZarnMng singleton, the list of teachers' files and the messages of openings that fail. The
 * tests go through openBook(), which gives "complete" or the reason for the failure, and count()
 * then looks into the database over a connection of its own.
 */
#include "books/ZarnMng.h"

#include "books/Database.h"
#include "books/Logger.h"
#include "books/PathUtil.h"
#include "runtime/values/Json.h"
#include "service/PublisherService.h"

#include "MadeBook.h"

#include <QFile>
#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

using namespace books;
using tests::openBook;

namespace {

class Opening : public testing::Test {
protected:
    Opening() { tests::useFolders(path("")); }
    ~Opening() override
    {
        ZarnMng::dispose();
        Logger::dispose();
        PathUtil::dispose();
    }

    QString path(const QString& name) const { return _folder.filePath(name); }

    // SQL can't bind a table name as a parameter, so it is joined into the text; callers pass
    // literals. A count gives one row even for an empty table, so at(0) exists.
    double count(const char* table)
    {
        Database database;
        EXPECT_TRUE(database.open(path("db")));
        return database.query(QString("SELECT count(*) AS count FROM ") + table)->at(0)["count"].toNumber();
    }

private:
    QTemporaryDir _folder;
};

} // namespace

TEST_F(Opening, turnsAPackageIntoADatabase)
{
    tests::writeBook(path("book"), { .pages = 20, .items = 80, .links = 100, .files = 1 });
    tests::writeUserData(path(""), 10);
    ASSERT_EQ(openBook(tests::packFolder(path("book"), "book")), "complete");
    EXPECT_EQ(count("resource_types"), 33);
    EXPECT_EQ(count("learning_types"), 19);
    // Makes 134 rows, the last two numbers being the 80 items and the 10 resources of the user.
    // Twenty pages come with two sections, a single page with one, as the count for the second
    // book shows.
    EXPECT_EQ(count("resources"), 19 + 1 + 2 + 20 + 2 + 80 + 10); // icons, book, sections, pages, settings
    // The book; sections; pages in the book and in a section; settings; zooms in their pages; buttons.
    EXPECT_EQ(count("links"), 1 + 2 + 40 + 2 + 10 + 100 + 10);

    const auto& manager = ZarnMng::getInstance();
    EXPECT_TRUE(manager.printable());
    EXPECT_TRUE(manager.special_chars().isNull());
    EXPECT_FALSE(manager.hasAuthors());
    EXPECT_EQ(manager.getFile("ressources/r0/file.xml"), "0");

    // Opened again, with another book: nothing of the first one stays.
    tests::writeBook(path("other"), { .pages = 1, .items = 1, .links = 1 });
    ZarnMng::dispose();
    ASSERT_EQ(openBook(tests::packFolder(path("other"), "other")), "complete");
    // Only 35 rows remain: the 134 of the first book are gone, but the user's 10 are there again,
    // since they don't belong to either book.
    EXPECT_EQ(count("resources"), 19 + 1 + 1 + 1 + 2 + 1 + 10);
}

TEST_F(Opening, learnsFromTheCatalogueWhatIsForTeachers)
{
    service::PublisherService service(
        std::vector<service::Product>{ { .code = "AZER", .teacherResources = { "r1/file.xml" } } });
    service.start();
    qputenv("TESSARO_CATALOGUE_URL", service.address().toUtf8());
    tests::writeBook(path("book"), { .pages = 1, .items = 3, .links = 1 });
    const auto package = tests::packFolder(path("book"), "book");
    const auto expected = R"({"r1":"r1/file.xml"})";
    ASSERT_EQ(openBook(package), "complete");
    EXPECT_EQ(runtime::json::write(ZarnMng::getInstance().teacherRes()), expected);

    // A silent one holds up no book, and whoever has the list by then still gets what it says.
    ZarnMng::dispose();
    // The answer takes four seconds, so the opening must complete without it.
    service.faults().set("/zarn/", { .delay = std::chrono::seconds(4) });
    ASSERT_EQ(openBook(package), "complete");
    // This value is kept on purpose: the late answer has to appear in the very object handed out
    // before, not just in a later call of teacherRes().
    const auto held = ZarnMng::getInstance().teacherRes();
    EXPECT_EQ(runtime::json::write(held), "{}");
    // Waiting this way keeps events running, without which the answer couldn't arrive. Twenty
    // seconds leave ample room beyond the delay.
    EXPECT_TRUE(QTest::qWaitFor([&] { return runtime::json::write(held) == expected; }, 20000));
}

TEST_F(Opening, saysWhyItFails)
{
    EXPECT_EQ(openBook(path("missing.zarn")),
        "zarn file does not exist! \npath: " + QUrl::fromLocalFile(path("missing.zarn")).toString());

    QFile damaged(path("damaged.zarn"));
    ASSERT_TRUE(damaged.open(QIODevice::WriteOnly));
    damaged.write(QByteArray(1000, '~'));
    damaged.close();
    EXPECT_EQ(openBook(path("damaged.zarn")), "Le fichier du livre est endommagé.");

    tests::writeBook(path("book"), { .pages = 1, .items = 1, .links = 1 });
    QFile folders(path("book/XML/lim.xml"));
    ASSERT_TRUE(folders.open(QIODevice::WriteOnly));
    // The package itself is whole this time, but the page element is never closed, so parsing one
    // of its files fails. The reader gets the same message as for a package of garbage.
    folders.write("<lim><page></lim>");
    folders.close();
    EXPECT_EQ(openBook(tests::packFolder(path("book"), "book")), "Le fichier du livre est endommagé.");
}

// A load into a database that isn't fresh would mix two books, and the next save would write the mix.
TEST_F(Opening, needsAFreshDatabase)
{
    tests::writeBook(path("book"), { .pages = 1, .items = 1, .links = 1 });
    const auto package = tests::packFolder(path("book"), "book");
    // Without this file no fresh database can be laid down, so the opening has to stop before it
    // loads anything.
    ASSERT_TRUE(QFile::remove(path("data/assets/default.sqlite3")));
    EXPECT_TRUE(openBook(package).startsWith("Le livre ne peut pas être préparé"));
}
