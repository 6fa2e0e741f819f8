/*
 * Saves, lists, opens, copies and deletes concept maps through the requests, and compares what
 * comes back. In the fixture each helper runs one request on the test's host, so that a row taken
 * from list() can be handed on to open() or change(). Ids are made by the store, which is why the
 * expected documents are put together from the id that was returned. The last test works with a
 * ScriptedHost, whose answers are set beforehand, to see which rows stay in the list and what is
 * asked for.
 */
#include "HostTest.h"
#include "ScriptedHost.h"

#include "engine/requests/AddResourceRequest.h"
#include "engine/requests/MapDeleteRequest.h"
#include "engine/requests/MapGetDataRequest.h"
#include "engine/requests/MapListRequest.h"
#include "engine/requests/MapSetDataRequest.h"
#include "runtime/system/Files.h"
#include "runtime/values/Xml.h"

namespace engine {
namespace {

using runtime::Value;

// Concept maps as the user makes them, and one that lies in the book as a file.
class Maps : public HostTest {
protected:
    Maps()
    {
        // The id 7 and the name "?" differ from those of the resources made later, so a test can
        // tell whether they were replaced on opening.
        runtime::writeFile(path("book/ressources/carte.xml"), "<map><id>7</id><name>?</name><a/></map>");
    }

    Value save(const char* map)
    {
        return run<MapSetDataRequest>(Value::object({ { "xml", runtime::XmlNode::parse(map) } }));
    }
    Value list()
    {
        const auto list = run<MapListRequest>(Value::object({ { "cmd", "CMD_MAPS_LIST" } }));
        // The command comes back beside the rows, so this is checked with each call of list().
        EXPECT_EQ(list["cmd"], "CMD_MAPS_LIST");
        return list["listData"];
    }
    std::string open(const Value& id)
    {
        // Without a document toXml() gives a null pointer, which becomes "none" here.
        const auto map = run<MapGetDataRequest>(Value::object({ { "id", id } }))["xmlData"].toXml();
        return map ? map->write().toStdString() : "none";
    }
    Value change(const char* command, const Value& row)
    {
        return run<MapDeleteRequest>(Value::object({ { "cmd", command }, { "data", row } }));
    }
};

TEST_F(Maps, AreStoredCopiedAndDeleted)
{
    EXPECT_TRUE(list().isNull());
    // An id of -1 and an empty one both make a new map.
    const auto stored = save("<map><id>-1</id><name>Les océans</name></map>");
    EXPECT_FALSE(save("<map><id/><name>B</name></map>").isNull());
    EXPECT_EQ(column(list(), "title"), R"(["Les océans","B"])");

    const auto first = list().at(0);
    // Saving answers with the id of the stored map, the same one that the list shows.
    EXPECT_TRUE(stored.isSameId(first["id"]));
    const auto id = first["id"].toText().toStdString();
    // With a known id the map is overwritten: "Les océans" becomes "Mers" and keeps its place in
    // the list.
    EXPECT_TRUE(save(("<map><id>" + id + "</id><name>Mers</name><a/></map>").c_str()).isSameId(first["id"]));
    EXPECT_EQ(open(first["id"]), "<map><id>" + id + "</id><name>Mers</name><a/></map>");

    // The copy gets an id of its own, and this id as well as the new title must also stand inside
    // its document.
    change("CMD_COPY_MAP", list().at(0));
    EXPECT_EQ(column(list(), "title"), R"(["Mers","B","Mers-copie"])");
    const auto copy = list().at(2)["id"];
    EXPECT_EQ(
        open(copy), "<map><id>" + copy.toText().toStdString() + "</id><name>Mers-copie</name><a/></map>");

    // This row was read before the map was renamed and still deletes it. The second time the map
    // has gone, and the answer is null.
    EXPECT_TRUE(change("CMD_DELETE_MAP", first).isObject());
    EXPECT_TRUE(change("CMD_DELETE_MAP", first).isNull());
    EXPECT_EQ(column(list(), "title"), R"(["B","Mers-copie"])");
    // A map with an id of its own is saved only if that id exists; it is not made anew.
    EXPECT_TRUE(save("<map><id>123456</id><name>gone</name></map>").isNull());
}

TEST_F(Maps, AreReadFromContentsOfEveryForm)
{
    // Written as JSON the map is a quoted string, so it can be put into the two objects below as
    // it is.
    const auto map = runtime::json::write("<map><id>7</id><name>?</name></map>");
    const QString contents[]
        = { "<map><id>7</id><name>?</name></map>", R"({"value":)" + map + '}', R"({"xml":)" + map + '}' };
    for (const auto& content : contents) {
        const auto id = run<AddResourceRequest>(
            Value::object({ { "resource_type", "cmap" }, { "title", "A" }, { "content", content } }));
        // From each form the same map is read, with the id 7 and the name "?" replaced by those of
        // the resource.
        EXPECT_EQ(open(id), "<map><id>" + id.toText().toStdString() + "</id><name>A</name></map>");
    }
}

TEST_F(Maps, MayLieInAFileOfTheBook)
{
    const auto add = [this](const char* file) {
        const auto asset = Value::object({ { "use", "launch_file" }, { "filename", file } });
        // The content "{}" holds no map, so it has to come from the file that the asset names.
        return run<AddResourceRequest>(Value::object({ { "resource_type", "cmap" }, { "title", "Le monde" },
            { "learning_type", "cmap" }, { "content", "{}" }, { "assets", Value::list({ asset }) } }));
    };
    const auto map = add("zarn:/ressources/carte.xml");
    EXPECT_EQ(open(map), "<map><id>" + map.toText().toStdString() + "</id><name>Le monde</name><a/></map>");
    EXPECT_EQ(open(add("zarn:/ressources/none.xml")), "none");

    // The copy no longer needs the file: its text becomes the content. The id 7 and the name "?"
    // are still in it, since this looks at the stored row and not at an opened map.
    change("CMD_COPY_MAP",
        Value::object({ { "id", map }, { "title", "Le monde" }, { "content", "{}" },
            { "resource_type_id", 11 }, { "learning_type_id", 9 } }));
    const auto copy = list().at(0);
    EXPECT_EQ(copy["title"], "Le monde-copie");
    EXPECT_EQ(copy["content"], "<map><id>7</id><name>?</name><a/></map>");
}

TEST(MapList, HoldsTheMapsThatCanBeOpened)
{
    ScriptedHost host;
    // Rows 1 and 4 have content that starts like a document and stay, even the damaged one. For
    // rows 2 and 3 the assets are asked for: the first answer has a local file and keeps row 2,
    // the second has none and drops row 3.
    host.script("GET_RESOURCES",
        { R"([{"id": 1, "content": "<map/>"}, {"id": 2, "content": "{}"}, {"id": 3, "content": ""},
            {"id": 4, "content": "<damaged"}])" });
    host.script("RESOURCE_REQUEST",
        { R"([{"assets": [{"use": "launch_file", "local_file": true}]}])",
            R"([{"assets": [{"use": "launch_file", "local_file": 0}]}])" });
    EXPECT_EQ(host.run<MapListRequest>(parsed(R"({"cmd": "list"})")),
        R"({"cmd":"list","listData":[{"id":1,"content":"<map/>"},{"id":2,"content":"{}"},)"
        R"({"id":4,"content":"<damaged"}],"filterItems":null})");

    // Without the list command nothing is sorted out: the four rows come back, and no question
    // about assets follows the first one.
    host.asked.clear();
    EXPECT_EQ(host.run<MapListRequest>(parsed(R"({"resource_type_id": 9})")).count("\"id\""), 4);
    EXPECT_EQ(host.asked, QStringList(R"(GET_RESOURCES {"resource_type_id":9,"user_id":"current"})"));
}

} // namespace
} // namespace engine
