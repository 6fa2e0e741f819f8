/*
 * Follows what a pupil makes in a book through closings, sudden ends, damaged or missing files and
 * a full disk. The tests pack generated books into a temporary folder, and read() then opens one,
 * runs some work on its database and ends the session either with a save or without. The database
 * "db" and the JSON files lie in that same folder and outlive a session, so a test can spoil one
 * of them between two openings and check with expectDrawing() what the next opening restores from
 * the other.
 */
#include "books/DBManager.h"
#include "books/Logger.h"
#include "books/PathUtil.h"
#include "books/UserData.h"
#include "books/ZarnMng.h"
#include "support/FullDisk.h"

#include "MadeBook.h"

#include <QFileInfo>
#include <QTemporaryDir>

#include <gtest/gtest.h>

using namespace books;
using runtime::Value;

namespace {

constexpr Session Pupil{ .user_id = 99, .book_id = 1 };
const QString Content = "{\"value\":\"<trait couleur='é'/>\"}";

// What a pupil makes, from one opening of a book to the next.
class Reopening : public testing::Test {
protected:
    Reopening() { tests::useFolders(path("")); }
    // Also cleans up when a failed ASSERT has left read() before its own dispose(). The singletons
    // go first, since _folder is deleted only after this body has run.
    ~Reopening() override
    {
        ZarnMng::dispose();
        Logger::dispose();
        PathUtil::dispose();
    }

    QString path(const QString& name) const { return _folder.filePath(name); }

    // Gives the path of the finished package. Packing the same folder again yields the same path,
    // which the update test relies on. The number of pages matters: with 8 pages a book has the
    // page p0007, with 2 it has not.
    QString pack(const QString& name, int pages)
    {
        tests::writeBook(path(name), { .pages = pages, .items = 1, .links = 1 });
        return tests::packFolder(path(name), name);
    }
    void retitle(const QString& name)
    {
        QFile file(path(name + "/XML/nav.xml"));
        ASSERT_TRUE(file.open(QIODevice::ReadWrite));
        // The new title is longer: 14 bytes become 17, as "é" takes two in UTF-8. Writing from the
        // start therefore covers the whole old text; a shorter title would leave old bytes at the
        // end of the file.
        const auto text = file.readAll().replace("<title>Un grand livre<", "<title>Un livre corrigé<");
        file.seek(0);
        file.write(text);
    }

    enum class End { Closed, Killed };

    // Opens the book, does something in it and closes it, as the reader does.
    void read(const QString& package, const std::function<void(DBManager&)>& work, End end = End::Closed)
    {
        // A failing ASSERT returns from read() only, so the calling test goes on with its next
        // step.
        ASSERT_EQ(tests::openBook(package), "complete");
        DBManager database(Pupil, path(""));
        database.setDatabase(path("db"));
        work(database);
        // Killed leaves out this save: what the work made is then in the database, while the
        // user's files stay as an earlier save left them.
        if (end == End::Closed)
            database.saveUserData(Pupil.user_id);
        ZarnMng::dispose();
    }

    // Turns a resource code into the id that the row has in the open database. Without such a row
    // the result is undefined, which the test with the leaflet uses to show that the page is
    // absent.
    static Value page(DBManager& database, const char* code)
    {
        Value found;
        database.getResources(
            [&](const Value& rows) { found = rows; }, Value::object({ { "resource_code", code } }));
        return found.at(0)["id"];
    }

    // Page p0007 and order 2 must match the filter in expectDrawing(). A second call adds another
    // drawing instead of replacing the first.
    static void draw(DBManager& database)
    {
        database.addResource({},
            Value::object({ { "resource_type", "graphic_annotation" }, { "content", Content },
                { "target", page(database, "p0007") }, { "order", 2 } }),
            Pupil);
    }

    static void expectDrawing(DBManager& database)
    {
        Value drawings;
        database.getLinkedResourcesByTargets([&](const Value& rows) { drawings = rows; },
            Value::object({ { "target", page(database, "p0007") }, { "user", 99 }, { "order", 2 } }));
        // Exactly one, so that a drawing restored twice fails as much as a lost one.
        ASSERT_EQ(drawings.size(), 1);
        EXPECT_EQ(drawings.at(0)["content"], Value(Content));
    }

private:
    QTemporaryDir _folder;
};

} // namespace

TEST_F(Reopening, keepsDrawingsInTheirPlaceWhateverElseIsRead)
{
    const auto atlas = pack("atlas", 8);
    const auto leaflet = pack("leaflet", 2);
    read(atlas, draw);
    // The leaflet has no page p0007, so the drawing's target is unknown while it is open, and yet
    // closing it saves the user's files. The second round loads what the first one saved, so the
    // link has to survive being read and written without its target.
    for (int i = 0; i < 2; ++i)
        read(leaflet, [](DBManager& database) { EXPECT_TRUE(page(database, "p0007").isUndefined()); });
    read(atlas, expectDrawing);
}

// Annotation sets are tied to the book itself.
TEST_F(Reopening, keepsWhatBelongsToABookWhoseUpdateHasAnotherTitle)
{
    const auto book = [](DBManager& database) {
        Value books;
        database.getResources(
            [&](const Value& rows) { books = rows; }, Value::object({ { "resource_type_id", 12 } }));
        return books.at(0);
    };
    const auto atlas = pack("atlas", 8);
    read(atlas, [&](DBManager& database) {
        database.addResource({},
            Value::object({ { "content", "annotation_set" }, { "target", book(database)["id"] } }), Pupil);
    });
    retitle("atlas");
    // The update has to lie at the same path, or the next read() would open the old package.
    ASSERT_EQ(tests::packFolder(path("atlas"), "atlas"), atlas);
    read(atlas, [&](DBManager& database) {
        EXPECT_EQ(book(database)["title"], Value("Un livre corrigé"));
        Value sets;
        database.getLinkedResourcesByTargets([&](const Value& rows) { sets = rows; },
            Value::object({ { "target", book(database)["id"] }, { "user", 99 } }));
        EXPECT_EQ(sets.size(), 1);
    });
}

TEST_F(Reopening, findsTheBookAgainWhoseCodeIsDamaged)
{
    const auto atlas = pack("atlas", 8);
    const auto code = [](DBManager& database) {
        Value books;
        database.getResources(
            [&](const Value& rows) { books = rows; }, Value::object({ { "resource_type_id", 12 } }));
        return books.at(0)["resource_code"];
    };
    Value made;
    read(atlas, [&](DBManager& database) { made = code(database); });
    QFile file(atlas + ".code");
    // ReadWrite keeps the rest of the file, so just the byte at offset 7 changes. The code found
    // afterwards must equal the one from before the damage.
    ASSERT_TRUE(file.open(QIODevice::ReadWrite) && file.seek(7));
    file.write("~");
    file.close();
    read(atlas, [&](DBManager& database) { EXPECT_EQ(code(database), made); });
}

// Maps and lessons name resources by their ids.
TEST_F(Reopening, aResourceKeepsItsIdWhateverComesAndGoes)
{
    const auto leaflet = pack("leaflet", 2);
    const auto atlas = pack("atlas", 8);
    std::vector<Value> ids;
    read(leaflet, [&](DBManager& database) {
        for (const auto* title : { "a", "b" })
            database.addResource(
                [&](const Value& id) { ids.push_back(id); }, Value::object({ { "title", title } }), Pupil);
    });
    // Takes away "a", the resource before "b", while another book is open. If ids were dealt out
    // anew by position, "b" would move up and the id held in ids.at(1) would no longer lead to it.
    read(atlas, [&](DBManager& database) { database.removeResource({}, ids.at(0), Pupil); });
    for (const auto& package : { atlas, leaflet }) {
        read(package, [&](DBManager& database) {
            EXPECT_EQ(database.getResourceData(ids.at(1))["data"].at(0)["title"], Value("b"));
        });
    }
}

// The timer has not saved yet, and the next book takes the place of this one in the database.
TEST_F(Reopening, bringsBackWhatWasMadeJustBeforeTheEnd)
{
    const auto atlas = pack("atlas", 8);
    read(atlas, draw, End::Killed);
    // This opening must carry the drawing from the database into the files before the leaflet
    // replaces the atlas. It ends without a save too, so nothing later can make up for it.
    read(
        pack("leaflet", 2), [](DBManager&) {}, End::Killed);
    read(atlas, expectDrawing);
}

TEST_F(Reopening, bringsBackWhatADamagedFileHeld)
{
    const auto atlas = pack("atlas", 8);
    read(atlas, draw);
    ASSERT_TRUE(QFile::resize(path("res.json"), 20));
    {
        // With no room to write, the opening must refuse instead of going on, because the database
        // still holds the only whole copy of the drawing. The disk is full only until the end of
        // this block.
        const FullDisk disk(16);
        EXPECT_TRUE(tests::openBook(atlas).startsWith("Votre travail ne peut pas être enregistré"));
    }
    read(
        pack("leaflet", 2), [](DBManager&) {}, End::Killed);
    // The size of 20 shows that the file set aside is the one cut above, not a rewritten one.
    EXPECT_EQ(QFileInfo(path("res.json.damaged1")).size(), 20);
    read(atlas, expectDrawing);
}

TEST_F(Reopening, bringsBackWhatAMissingFileHeld)
{
    const auto atlas = pack("atlas", 8);
    read(atlas, draw);
    // One file goes at a time, so the other still holds its half of the work, and the opening must
    // not take that half for everything.
    for (const auto* name : { "res.json", "links.json" }) {
        ASSERT_TRUE(QFile::remove(path(name)));
        read(atlas, expectDrawing);
    }
}

TEST_F(Reopening, saysOnceWhatCantBeBroughtBack)
{
    const auto atlas = pack("atlas", 8);
    read(atlas, draw);
    // Both copies are cut, so there is nothing to restore from. The book must open all the same,
    // with a notice and the damaged file set aside.
    for (const auto* name : { "res.json", "db" })
        ASSERT_TRUE(QFile::resize(path(name), 20));
    ASSERT_EQ(tests::openBook(atlas), "complete");
    EXPECT_NE(ZarnMng::getInstance().notice(), "");
    EXPECT_EQ(QFileInfo(path("res.json.damaged1")).size(), 20);
    // The second notice has to come from a new instance, not from the one that already reported
    // the loss.
    ZarnMng::dispose();
    ASSERT_EQ(tests::openBook(atlas), "complete");
    EXPECT_EQ(ZarnMng::getInstance().notice(), "");
}

TEST_F(Reopening, bringsBackWhatWasMadeInABookOpenedOnAFullDisk)
{
    const auto atlas = pack("atlas", 8);
    ASSERT_EQ(tests::openBook(atlas), "complete");
    DBManager database(Pupil, path(""));
    {
        const FullDisk disk(16);
        database.setDatabase(path("db"));
    }
    draw(database);
    // Ends the session without writing the user's files, so the drawing can come back only from
    // the database.
    database.dispose();
    ZarnMng::dispose();
    read(atlas, expectDrawing);
}

// Other programs look into the user's files too.
TEST_F(Reopening, keepsADatabaseWithWorkThatNoFileHas)
{
    const auto atlas = pack("atlas", 8);
    read(atlas, draw);
    // Now the files hold one drawing and the database two, the second of which is nowhere else.
    read(atlas, draw, End::Killed);
    {
        Database backup;
        ASSERT_TRUE(backup.open(path("db")));
        ASSERT_TRUE(backup.runScript("BEGIN EXCLUSIVE"));
        // With no time to wait, the lock must be reported as another program's doing. Taking a
        // locked database for a damaged one would give up the second drawing.
        const auto locked = UserData::read(path(""), std::chrono::milliseconds(0));
        EXPECT_TRUE(locked.error().startsWith("Un autre programme")) << locked.error().toStdString();
    }
    QFile file(path("db"));
    // SQLite keeps its header in the first 100 bytes, so the file still looks like a database
    // while everything from byte 8192 on is unreadable.
    ASSERT_TRUE(file.open(QIODevice::ReadWrite) && file.seek(8192));
    file.write(QByteArray(int(file.size()) - 8192, '~'));
    file.close();
    const auto damaged = file.size();
    read(atlas, expectDrawing); // as the files have it
    EXPECT_EQ(QFileInfo(path("db.damaged1")).size(), damaged);
}

TEST_F(Reopening, waitsForRoomOnAFullDisk)
{
    const auto atlas = pack("atlas", 8);
    read(
        atlas,
        [](DBManager& database) {
            draw(database);
            // The disk fills up after the drawing has reached the database, so only the save of
            // the files fails.
            const FullDisk disk(16);
            database.saveUserData(Pupil.user_id);
        },
        End::Killed);
    {
        const FullDisk disk(16);
        EXPECT_TRUE(tests::openBook(atlas).startsWith("Votre travail ne peut pas être enregistré"));
    }
    read(atlas, expectDrawing);
}
