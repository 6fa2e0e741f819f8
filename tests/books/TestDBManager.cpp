/*
 * Tests the questions and changes that a book puts to its database, through DBManager as host and
 * DBManagerV2 as engine, both on the same file. Rows are added and placed before open(), which
 * loads them and then gives the file to both; triggers that make a change fail come after it, by
 * refuse(). Methods that answer through a function get the one from take(), which stores the value
 * in answer. The tests read answer right after the call, so they count on being answered before it
 * returns.
 */
#include "TinyBook.h"

#include "books/DBManager.h"
#include "books/DBManagerV2.h"
#include "runtime/values/Json.h"
#include "support/FullDisk.h"

#include <QFileInfo>

using namespace books;
using runtime::Value;

class TestDBManager : public TinyBook {
protected:
    void open()
    {
        ASSERT_EQ(load().error, "");
        host.setDatabase(file());
        engine.setDatabase(file());
    }

    Value linked(const char* params)
    {
        host.getLinkedResourcesByTargets(take(), parsed(params));
        return answer;
    }
    Value resources(const char* params)
    {
        // Reset, so that a call that never answers shows as "none" and not as the result before
        // it.
        answer = "none";
        host.getResources(take(), parsed(params));
        return answer;
    }
    // Hides the add() of TinyBook, which makes rows before the load; the using line below brings
    // it back.
    Value add(const char* params)
    {
        host.addResource(take(), parsed(params), session);
        return answer;
    }
    // Such a change fails from now on.
    void refuse(const char* change)
    {
        // A trigger is kept in the database file, so one made over this connection also binds
        // those of host and engine. ABORT undoes just the refused statement; what becomes of the
        // steps before it is up to the manager.
        Database database;
        ASSERT_TRUE(database.open(file()));
        ASSERT_TRUE(database.runScript(QByteArray("CREATE TRIGGER refusal BEFORE ") + change
            + " BEGIN SELECT RAISE(ABORT, 'refused'); END"));
    }
    // The data of a resource that is gone is no list.
    bool exists(const Value& id) { return host.getResourceData(id)["data"].isList(); }
    using TinyBook::add;

    // The text must be valid JSON, for the result is taken without a check.
    static Value parsed(const char* json) { return *runtime::json::parse(QByteArrayView(json)); }
    Answer take()
    {
        return [this](const Value& data) {
            answer = data;
        };
    }

    DBManager host{ session, folder.path() };
    DBManagerV2 engine;
    Value answer;
};

TEST_F(TestDBManager, findsPlacedResourcesByEveryFilter)
{
    // The book has the film, 16, on pages 13 and 14, and here the pupil puts it on 15 as well.
    // With the drawing 30 on page 13, the three pages together give 16,16,16,30, and 16,30 without
    // duplicates. For user 99, the pupil, the film is found by its place on 15 alone.
    place(Film, PageThree, 4, Pupil);
    // The title shows that a search takes % and _ as plain signs: "0 % d" is part of it, while
    // "5%d" and "5_" would find it only as patterns. Case doesn't count, so "DE MER" finds it too.
    add(30, Drawing, Pupil).title = "50 % de mer";
    place(30, PageOne, 2, Pupil);
    place(31, PageOne); // a resource that is gone
    open();

    // An empty list of wanted types finds nothing, but an empty list of unwanted ones leaves
    // nothing out. Without a target nothing is found.
    const struct {
        const char* params;
        const char* expected;
    } cases[]{
        { R"({"target": 13})", "16,30" },
        { R"({"target": "13, 14,15"})", "16,16,16,30" },
        { R"({"target": [{"id": 14}, {"id": 15}]})", "16,16" },
        { R"({"target": "13,14,15", "remove_duplicate": true})", "16,30" },
        { R"({"target": "13,15", "user": "99"})", "16,30" },
        { R"({"target": 13, "resource_type": "video"})", "16" },
        { R"({"target": 13, "resource_type": [{"types": "page"}, {"types": "graphic_annotation"}]})", "30" },
        { R"({"target": 13, "resource_type": []})", "" },
        { R"({"target": 13, "exclude_resource_type": []})", "16,30" },
        { R"({"target": 13, "exclude_resource_type": ["video"]})", "30" },
        { R"({"target": 13, "learning_type": "Vidéos"})", "16" },
        { R"({"target": 13, "search_text": "DE MER"})", "30" },
        { R"({"target": 13, "search_text": "0 % d"})", "30" },
        { R"({"target": 13, "search_text": "5%d"})", "" },
        { R"({"target": 13, "search_text": "5_"})", "" },
        { R"({"target": 13, "order": 2})", "30" },
        { R"({"target": 10, "resource_type": "page"})", "13,14,15" },
        { R"({"target": 13, "search_text": "' OR 1 = 1 --"})", "" },
        { R"({})", "" },
    };
    for (const auto& [params, expected] : cases) {
        const auto found = linked(params);
        EXPECT_EQ(column(found, "resource_id"), expected) << params;
        // No match is answered with null and not with an empty list.
        EXPECT_EQ(found.isNull(), *expected == '\0') << params;
    }
    // Once duplicates are removed, a row may stand for several places, and names none of them.
    EXPECT_FALSE(linked(R"({"target": 13, "remove_duplicate": true})").at(0).has("target_id"));
    EXPECT_EQ(linked(R"({"target": 13})").at(0)["resource_type_name"], Value("video"));
}

TEST_F(TestDBManager, findsResourcesByTheirOwnColumns)
{
    add(30, Drawing, Pupil);
    open();
    EXPECT_EQ(column(resources(R"({"resource_type_id": "14, 13"})"), "id"), "11,12,13,14,15");
    // Wanted types win over unwanted ones: pages 13 to 15 are of type 14 and come although it is
    // also excluded.
    EXPECT_EQ(
        column(resources(R"({"resource_type_id": 14, "exclude_resource_type_id": [14]})"), "id"), "13,14,15");
    EXPECT_EQ(column(resources(R"({"exclude_resource_type_id": [12, 13, 14, 15, 22]})"), "id"), "16,30");
    EXPECT_EQ(column(resources(R"({"user_id": 99})"), "id"), "30");
    EXPECT_EQ(column(resources(R"({"resource_code": "16"})"), "id"), "16");
    EXPECT_TRUE(resources(R"({"learning_type_id": 0})").isNull());

    // The function given first is the one that gets the answer; a callback among the parameters
    // isn't called. It is no filter either, and without a filter the answer is null, not the whole
    // table.
    bool called = false;
    host.getResources(take(), Value::object({ { "callback", Value::Function([&](const auto&) {
                                                   called = true;
                                                   return Value();
                                               }) } }));
    EXPECT_TRUE(answer.isNull());
    EXPECT_FALSE(called);
}

TEST_F(TestDBManager, findsSettingsAndLearningTypesWithTheirFiles)
{
    open();
    host.getSettingsByType(take(), "pageviewer", TheBook);
    ASSERT_EQ(column(answer, "id"), "17");
    EXPECT_EQ(column(answer.at(0)["assets"], "filename"), "page_single.xml");
    host.getSettingsByType(take(), "unknown", TheBook);
    // Settings that don't exist give an empty list, where the other queries here give null.
    EXPECT_TRUE(answer.isList());
    EXPECT_EQ(answer.size(), 0);

    host.getResourceLearningTypes(take(), 1, true);
    EXPECT_EQ(column(answer, "cont"), "2"); // the film is on two pages
    EXPECT_EQ(column(answer.at(0)["assets"], "filename"), "white.svg");
    // With an empty value in place of the 1 nothing is counted, and cont is left out.
    host.getResourceLearningTypes(take(), {}, true);
    EXPECT_FALSE(answer.at(0).has("cont"));
    host.getLearningTypeAssets(take(), 3);
    EXPECT_EQ(column(answer["assets"], "filename"), "white.svg");

    host.getResourceByID(take(), parsed(R"({"resource": 13})"));
    EXPECT_EQ(column(answer.at(0)["assets"], "use"), "page_swf");
    host.getResourceByID(take(), parsed(R"({"resource": 5000})"));
    EXPECT_TRUE(answer.isNull());
}

TEST_F(TestDBManager, aCropKnowsThePagesItWasCutFrom)
{
    open();
    const auto crop = add(R"({"resource_type": "crop", "learning_type": "video", "target": 13, "target1": 14,
        "title": "L'île", "assets": [{"filename": "userfile:/a.png", "use": "launch_file"}]})");
    // The links run both ways. The crop lies on its target, 13, and the pages of target and
    // target1 lie on the crop, with the orders 0 and 1.
    EXPECT_EQ(column(engine.getLinks(Value::object({ { "resource_id", crop } })), "target_id"), "13");
    const auto pages = engine.getLinks(Value::object({ { "target_id", crop } }));
    EXPECT_EQ(column(pages, "resource_id") + ' ' + column(pages, "order"), "13,14 0,1");

    host.getResourceByID(take(), Value::object({ { "resource", crop } }));
    const auto row = answer.at(0);
    // The types were given by name and are stored by number: "crop" as 26, "video" as 3.
    EXPECT_EQ(row["resource_type_id"], Value(26));
    EXPECT_EQ(row["learning_type_id"], Value(3));
    EXPECT_EQ(row["user_id"], Value(Pupil));
    // The length of a UUID with hyphens and without braces.
    EXPECT_EQ(row["resource_code"].toText().size(), 36);
    EXPECT_EQ(column(row["assets"], "filename"), "userfile:/a.png");
    // A page finds its crop, the crop its page, and the search ends.
    EXPECT_EQ(
        runtime::json::write(engine.getResourceTree(13, Value::list())), "[16," + crop.toText() + ",13,14]");
}

TEST_F(TestDBManager, listsATreeOfAnyDepth)
{
    // A chain: 1000 lies on the page, 1001 on 1000, and so on to 10999. A search that called
    // itself for each level could run out of stack here. The page where it starts isn't counted.
    constexpr qint64 First = 1000, Depth = 10000;
    for (auto id = First; id < First + Depth; ++id) {
        add(id, Collection);
        place(id, id == First ? PageThree : id - 1);
    }
    open();
    EXPECT_EQ(engine.getResourceTree(PageThree, Value::list()).size(), Depth);
}

TEST_F(TestDBManager, aTreeEndsWhereAnotherBookBegins)
{
    // Has the resource id 0 and a code instead. The tree leaves such a link out and keeps the
    // film, 16.
    place(0, PageOne, 0, Pupil).resource_code = "elsewhere";
    open();
    EXPECT_EQ(runtime::json::write(engine.getResourceTree(PageOne, Value::list())), "[16]");
}

TEST_F(TestDBManager, onlyTheOwnerRemoves)
{
    add(30, Collection, Pupil);
    add(31, Drawing, Pupil);
    // The pupil's collection holds a drawing of the pupil and the film, which belongs to somebody
    // else.
    place(30, TheBook, 0, Pupil);
    place(31, 30, 0, Pupil);
    place(Film, 30, 0, Pupil);
    open();

    host.removeResource(take(), Film, session);
    EXPECT_TRUE(answer.isNothing());
    engine.removeResource(Film, session, take());
    EXPECT_TRUE(answer.isNothing());
    // The last argument takes along what lies in the collection, as far as the user owns it: the
    // drawing goes, the film stays and loses just its place there. The answer is 1, although two
    // resources are gone.
    host.removeResource(take(), 30, session, true);
    EXPECT_EQ(answer, Value(1));
    EXPECT_FALSE(exists(30) || exists(31));
    EXPECT_TRUE(exists(Film));
    EXPECT_TRUE(engine.getLinks(parsed(R"({"user_id": 99})")).isNull());
}

// Every book numbers its sets from 1, and the drawings of all books are in the database.
TEST_F(TestDBManager, removingAnAnnotationSetSparesOtherBooks)
{
    auto& set = add(30, Settings, Pupil);
    set.content = "annotation_set";
    set.value = 3;
    add(31, Crop, Pupil); // on a page of this book
    add(32, Crop, Pupil); // of another book
    place(31, PageOne, 0, Pupil);
    place(32, 0, 0, Pupil).target_code = "elsewhere";
    // The set has the value 3, and to it belong the pupil's drawings of order 3 on a page of this
    // book or on a crop from one: 40 and 41. Each of the others misses by one thing: 42 has the
    // order 2, 43 lies on the other book's crop, 44 on no page known by number, and 45 is the
    // publisher's.
    const struct {
        qint64 id, target, order, user;
        bool isRemoved;
    } drawings[]{ { 40, PageOne, 3, Pupil, true }, { 41, 31, 3, Pupil, true },
        { 42, PageOne, 2, Pupil, false }, { 43, 32, 3, Pupil, false }, { 44, 0, 3, Pupil, false },
        { 45, PageOne, 3, Publisher, false } };
    for (const auto& drawing : drawings) {
        add(drawing.id, Drawing, drawing.user);
        place(drawing.id, drawing.target, double(drawing.order), drawing.user);
    }
    open();

    host.removeResource(take(), 30, session, true);
    for (const auto& drawing : drawings)
        EXPECT_EQ(exists(drawing.id), !drawing.isRemoved) << drawing.id;
}

TEST_F(TestDBManager, aNewResourceNeverInheritsFromARemovedOne)
{
    open();
    // SQLite may give the number of a removed last row to the next one. Links and assets left
    // behind would then turn up at the second resource.
    const auto first = add(R"({"target": 13, "assets": [{"filename": "old"}]})");
    host.removeResource(take(), first, session);
    const auto second = add("{}");
    EXPECT_TRUE(host.getResourceAssets(second)["data"].isNull());
    EXPECT_TRUE(engine.getLinks(Value::object({ { "resource_id", second } })).isNull());
}

// A note that lies on no page would never be seen again.
TEST_F(TestDBManager, aResourceIsAddedWithItsPlaceOrNotAtAll)
{
    open();
    // Just the link to page 14 is refused. The resource and its asset would be valid by
    // themselves, and still nothing of them may stay.
    refuse("INSERT ON links WHEN NEW.target_id = 14");
    EXPECT_TRUE(add(R"({"title": "note", "target": 14, "assets": [{"filename": "a"}]})").isNull());
    EXPECT_TRUE(resources(R"({"user_id": 99})").isNull());
    // The same note on another page goes in, so the failure before has left no transaction open.
    EXPECT_FALSE(add(R"({"title": "note", "target": 13})").isNull());
}

TEST_F(TestDBManager, onlyAFaultyAssetIsLeftOut)
{
    open();
    refuse("INSERT ON assets WHEN NEW.filename = 'b'");
    // The trigger refuses b; the note and the assets on both sides of it are kept.
    const auto note = add(R"({"assets": [{"filename": "a"}, {"filename": "b"}, {"filename": "c"}]})");
    EXPECT_EQ(column(host.getResourceAssets(note)["data"], "filename"), "a,c");

    auto params = parsed(R"({"title": "gros", "assets": [{"use": "launch_file"}]})");
    // 1 << 20 signs are a megabyte at least, while the file below gets room for 1 << 16 bytes
    // more, 64 KiB. Unlike a refused asset, a full disk must cost the whole resource.
    params["assets"].at(0).set("filename", QString(1 << 20, 'x'));
    const FullDisk disk(QFileInfo(file()).size() + (1 << 16));
    host.addResource(take(), params, session);
    EXPECT_TRUE(answer.isNull());
    EXPECT_TRUE(resources(R"({"search_text": "gros"})").isNull());
}

TEST_F(TestDBManager, aRemovalIsWholeOrNone)
{
    add(30, Collection, Pupil);
    add(31, Drawing, Pupil);
    place(30, TheBook, 0, Pupil);
    place(31, 30, 0, Pupil);
    open();
    // Refuses the collection but not the drawing in it, so that part of the work may be done when
    // the removal fails. Both resources and both links must be there afterwards.
    refuse("DELETE ON resources WHEN OLD.id = 30");
    host.removeResource(take(), 30, session, true);
    EXPECT_TRUE(answer.isNull());
    EXPECT_TRUE(exists(31));
    EXPECT_EQ(engine.getLinks(parsed(R"({"user_id": 99})")).size(), 2);
}

TEST_F(TestDBManager, changesOnlyLinksOfTheUserAndAnswersToTheCallback)
{
    place(Film, PageThree, 0, Pupil);
    open();
    // These methods take their callback among the parameters and not as the first argument. The
    // callback keeps what it gets in answer, which is returned as text.
    const auto call = [this](auto method, const char* json) {
        auto params = parsed(json);
        params.set("callback",
            Value::Function([this](const Value::Arguments& arguments) { return answer = arguments[0]; }));
        (host.*method)(params, session);
        return answer.toText("none");
    };
    // Moves the pupil's link from page 15 to 14. The film's places that come with the book don't
    // count, so one link is changed.
    EXPECT_EQ(call(&DBManager::updateLink, R"({"resource_id": 16, "order": 7, "new_target_id": 14})"), "1");
    // Names a link but nothing to change in it, hence 0.
    EXPECT_EQ(call(&DBManager::updateLink, R"({"resource_id": 16})"), "0");
    const auto own = engine.getLinks(parsed(R"({"user_id": 99})"));
    EXPECT_EQ(column(own, "target_id") + ' ' + column(own, "order"), "14 7");
    EXPECT_EQ(call(&DBManager::removeLink, R"({"id": 1})"), "0");
    // The text that is put together here lives until the whole statement ends, so constData()
    // stays valid during the call.
    EXPECT_EQ(
        call(&DBManager::removeLink, ("{\"id\": " + column(own, "id").toUtf8() + '}').constData()), "1");
}

TEST_F(TestDBManager, theEngineHasItsOwnKeys)
{
    open();
    EXPECT_TRUE(engine.getLinks(parsed("{}"), take()).isNull());
    EXPECT_EQ(column(engine.getLinks(parsed(R"({"order": 2, "target_id": 10})")), "resource_id"), "14");
    // A book alone is no sufficient filter; together with a type it finds the film.
    EXPECT_TRUE(engine.getResources(parsed(R"({"book_id": 1})")).isNull());
    EXPECT_EQ(column(engine.getResources(parsed(R"({"resource_type_id": 2, "book_id": 1})")), "id"), "16");
    // The keys differ between methods. This one reads includeAsset and answers with assets;
    // getLinkedResourcesByTargets() below reads includeAssets, answers with asset, and leaves the
    // key out of a row that has none.
    EXPECT_FALSE(engine.getResourceByID(parsed(R"({"id": 13, "includeAsset": false})")).at(0).has("assets"));

    const auto pages = engine.getLinkedResourcesByTargets(parsed(R"({"target": 11, "includeAssets": true})"));
    EXPECT_TRUE(pages.at(0).has("asset"));
    EXPECT_FALSE(pages.at(1).has("asset"));
    // The engine gets the same object and not a copy: with no target it sets the caller's data to
    // null, which is seen here after the call.
    const auto caller = parsed(R"({"data": 1})");
    EXPECT_TRUE(
        engine.getLinkedResourcesByTargets(Value::object({ { "target", nullptr }, { "caller", caller } }))
            .isNull());
    EXPECT_TRUE(caller["data"].isNull());

    // The given code isn't kept: the check below finds one of 36 signs in place of "mine".
    engine.addResource(take(), parsed(R"({"resource_code": "mine", "title": "a"})"), session);
    // Serves both to find and to change. The search goes by the id, for it finds the row while its
    // title is still "a"; the update takes the title but not the learning type, which stays 0.
    const auto params = Value::object({ { "id", answer }, { "title", "b" }, { "learning_type_id", 3 } });
    const auto added = engine.getResourceByID(params);
    EXPECT_EQ(added.at(0)["resource_code"].toText().size(), 36);
    engine.updateResource(take(), params, session);
    EXPECT_EQ(answer, Value(1));
    EXPECT_EQ(engine.getResourceByID(params).at(0)["title"], Value("b"));
    EXPECT_EQ(engine.getResourceByID(params).at(0)["learning_type_id"], Value(0));
}

TEST_F(TestDBManager, reportsAFileThatCannotBeOpened)
{
    QString heard;
    // Listens before the file is set, since the error is told during setDatabase(). After it,
    // questions and additions are answered with null.
    host.listen(DBAccess::ERROR, &host, [&](runtime::Event& event) { heard = event.info().toText(); });
    host.setDatabase(folder.filePath("no/such/folder"));
    EXPECT_NE(heard, "");
    EXPECT_TRUE(linked(R"({"target": 13})").isNull());
    EXPECT_TRUE(add("{}").isNull());
}
