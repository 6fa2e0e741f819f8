/*
 * Writes user data into a book through one request and reads it back through another, so both
 * sides have to agree on how it is stored. The fixture first finds the book and its pages, which
 * the tests use as targets for notes, drawings and buttons. Lists, annotation sets, drawings and
 * page buttons are each taken through adding, changing and removing, with a look at what must stay
 * untouched beside them.
 */
#include "HostTest.h"

#include "engine/requests/AddResourceRequest.h"
#include "engine/requests/AnnotationsListAddRequest.h"
#include "engine/requests/AnnotationsListEditRequest.h"
#include "engine/requests/AnnotationsListRequest.h"
#include "engine/requests/BootstrapDataRequest.h"
#include "engine/requests/DrawingToolsDataRequest.h"
#include "engine/requests/DrawingToolsSetDataRequest.h"
#include "engine/requests/LinkAddRequest.h"
#include "engine/requests/LinkRemoveRequest.h"
#include "engine/requests/LinkUpdateRequest.h"
#include "engine/requests/NavigationDataRequest.h"
#include "engine/requests/PageButtonDataRequest.h"
#include "engine/requests/ReadyToUseGetRequest.h"
#include "engine/requests/ReadyToUseSetRequest.h"
#include "runtime/values/Xml.h"

namespace engine {
namespace {

using runtime::Value;

// What the user makes in a book, written and read back.
class UserData : public HostTest {
protected:
    void SetUp() override
    {
        HostTest::SetUp();
        // The id of the book is needed to ask for its pages, so these two steps cannot change
        // places.
        book = run<BootstrapDataRequest>()["book_resource_id"];
        pages = run<NavigationDataRequest>(Value::object({ { "resource_id", book } }));
    }
    Value page(int index) const { return pages.at(index)["resource_id"]; }

    // Gives back the answer of the request, which the tests use as the resource_id of the new
    // note.
    Value addNote(const char* title)
    {
        return run<AddResourceRequest>(
            Value::object({ { "resource_type", "img" }, { "title", title }, { "target", page(0) } }));
    }

    // The number of the annotation set travels as "order". Set and drawing are taken as Value so
    // that tests can also pass text, null or nothing at all.
    void draw(const Value& page, const Value& set, const Value& drawing)
    {
        run<DrawingToolsSetDataRequest>(
            Value::object({ { "target", page }, { "data", drawing }, { "order", set } }));
    }
    Value drawing(const Value& page, const Value& set)
    {
        return run<DrawingToolsDataRequest>(Value::object({ { "target", page }, { "order", set } }));
    }

    Value book;
    Value pages;
};

TEST_F(UserData, ListsKeepWhatIsAddedTheNewestFirst)
{
    // A list that was never filled reads as null, not as an empty list.
    EXPECT_TRUE(run<ReadyToUseGetRequest>().isNull());
    const auto change = [this](const char* action, Value items, int type) {
        run<ReadyToUseSetRequest>(
            Value::object({ { "action", action }, { "items", items }, { "resource_type_id", type } }));
    };
    const auto items = Value::list();
    for (const auto* title : { "A", "B", "C" })
        Value(items).append(Value::object({ { "resource_id", addNote(title) } }));
    // 31 is also the list that is read when no type is given, 30 is the one called favorites here.
    // A goes into both.
    change("add", items, 31);
    change("add", items.at(0), 30);

    const auto rows = run<ReadyToUseGetRequest>();
    // Added as A, B, C in one call, they are read back as C, B, A.
    EXPECT_EQ(column(rows, "title"), R"(["C","B","A"])");
    const auto favorites = [] {
        return Value::object({ { "resource_type_id", 30 } });
    };
    EXPECT_EQ(column(run<ReadyToUseGetRequest>(favorites()), "title"), R"(["A"])");

    // Rows 0 and 2 are C and A, so B remains. A keeps its place in list 30, since a removal
    // touches only the list of its type.
    change("remove", Value::list({ rows.at(0), rows.at(2) }), 31);
    EXPECT_EQ(column(run<ReadyToUseGetRequest>(), "title"), R"(["B"])");
    EXPECT_EQ(column(run<ReadyToUseGetRequest>(favorites()), "title"), R"(["A"])");
}

TEST_F(UserData, EachAnnotationSetHasItsOwnDrawings)
{
    const auto addSet = [this](int id, const char* name) {
        return run<AnnotationsListAddRequest>(
            Value::object({ { "id", id }, { "name", name }, { "user_id", 99 }, { "target", book } }));
    };
    run<AddResourceRequest>( // other settings are no set
        Value::object({ { "resource_type", "settings" }, { "content", "{}" }, { "target", book } }));
    const auto first = addSet(1, "Cours");
    const auto second = addSet(2, "Devoirs");
    draw(page(3), 1, "<root>1</root>");
    draw(page(3), 2, "<root>2</root>");
    draw(page(4), 2, "<root>3</root>");
    // Both drawings on this page belong to numbered sets, so set 0 has none.
    EXPECT_TRUE(drawing(page(3), 0).isNull());

    // A set is renamed and removed by its resource_id, not by the number that its drawings carry
    // as "order".
    run<AnnotationsListEditRequest>(Value::object(
        { { "resource_id", first["resource_id"] }, { "action", "rename" }, { "name", "Leçons" } }));
    auto sets = run<AnnotationsListRequest>(book);
    // Set 0 heads the list with a name of its own although the test never added it. The settings
    // resource from above does not show up.
    EXPECT_EQ(column(sets, "id"), "[0,1,2]");
    EXPECT_EQ(column(sets, "name"), R"(["Gérer les annotations","Leçons","Devoirs"])");
    EXPECT_EQ(sets.at(2)["resource_id"], second["resource_id"]);

    run<AnnotationsListEditRequest>(
        Value::object({ { "resource_id", second["resource_id"] }, { "action", "remove" } }));
    // With the set go its drawings on both pages, 3 and 4, while the drawing of set 1 on the same
    // page 3 stays.
    EXPECT_EQ(column(run<AnnotationsListRequest>(book), "id"), "[0,1]");
    EXPECT_EQ(drawing(page(3), 1), "<root>1</root>");
    EXPECT_TRUE(drawing(page(3), 2).isNull());
    EXPECT_TRUE(drawing(page(4), 2).isNull());
}

TEST_F(UserData, ADrawingIsReplacedAndReadBackAsItWas)
{
    const auto xml = runtime::XmlNode::parse(u"<root><text>à &lt; b</text></root>");
    // A drawing may be saved as text, as an XML node or already wrapped under "value", and is read
    // back as bare text each time. The escaped "&lt;" has to survive the way there and back.
    // Saving null makes the drawing read as null.
    const struct {
        Value saved;
        Value read;
    } cases[] = {
        { "<root/>", "<root/>" },
        { xml, xml->write() },
        { R"({"value": "<old/>"})", "<old/>" },
        { nullptr, nullptr },
    };
    // All cases write to the same page and set, so each has to take the place of the one before.
    for (const auto& [saved, read] : cases) {
        draw(page(2), 0, saved);
        EXPECT_EQ(drawing(page(2), 0), read);
    }
    const auto links = run<PageButtonDataRequest>(Value::list({ Value::object({ { "id", page(2) } }) }));
    // Four saves must leave a single link on the page. Reading alone would not show leftovers.
    EXPECT_EQ(QString::fromStdString(column(links, "resource_type_code")).count("graphic_annotation"), 1);
}

TEST_F(UserData, ADrawingOfAnUnclearSetBelongsToTheFirstOne)
{
    // Set 3 is drawn first, as a neighbor that the writes below must not touch.
    draw(page(5), 3, "<other/>");
    // The text "0", no value, null, text that is no number, and NaN all have to end up in set 0,
    // for writing as well as for reading.
    for (const auto& set : { Value("0"), Value(), Value(nullptr), Value("?"), Value(std::nan("")) }) {
        const auto text = "<drawing of='" + set.toText("none") + "'/>";
        draw(page(5), set, text);
        EXPECT_EQ(drawing(page(5), 0), Value(text));
        EXPECT_EQ(drawing(page(5), set), Value(text));
    }
    // Text that holds a number is taken as that number: "3" finds what was drawn with 3.
    EXPECT_EQ(drawing(page(5), "3"), "<other/>");
}

TEST_F(UserData, AButtonIsPlacedMovedAndTakenAway)
{
    const auto spread = Value::list({ Value::object({ { "id", page(3) }, { "right", false } }),
        Value::object({ { "id", page(4) }, { "right", true } }) });
    // The key says what the id stands for: "resource_id" when a new link is made, "id" when an
    // existing one is moved.
    const auto place = [&](const char* key, Value id, double x) {
        return Value::object(
            { { key, id }, { "target", spread }, { "details", Value::object({ { "x", x }, { "y", 10 } }) } });
    };
    // Looks the link up among all buttons of the spread, so it is found on whichever page it now
    // lies. The empty string means that it is on neither.
    const auto placed = [&](const Value& link) {
        const auto buttons = run<PageButtonDataRequest>(spread);
        for (const auto& row : buttons.items()) {
            if (row["id"] == link)
                return runtime::json::write(Value::list({ row["target_id"], row["details"], row["right"] }))
                    .toStdString();
        }
        return std::string();
    };
    const auto at = [](const Value& page, const char* x, const char* right) {
        return QString("[%1,{\"x\":%2,\"y\":10},%3]").arg(page.toText(), x, right).toStdString();
    };

    const auto link = run<LinkAddRequest>(place("resource_id", addNote("A"), 20));
    EXPECT_EQ(placed(link), at(page(3), "20", "false"));
    // 150.456 lies beyond the left page, so the link changes over to page 4, at 50.45. The answer
    // 1 says that a link was changed.
    EXPECT_EQ(run<LinkUpdateRequest>(place("id", link, 150.456)), 1);
    EXPECT_EQ(placed(link), at(page(4), "50.45", "true"));
    EXPECT_EQ(run<LinkRemoveRequest>(Value::object({ { "id", link } })), 1);
    EXPECT_EQ(placed(link), "");
    // Removing it a second time is no error, the answer is just 0.
    EXPECT_EQ(run<LinkRemoveRequest>(Value::object({ { "id", link } })), 0);
}

} // namespace
} // namespace engine
