/*
 * Runs single requests against a host whose answers are written down beforehand, then compares the
 * result and, in many tests, the questions recorded in "asked". Answers are kept by the name of
 * the question and handed out in order. When a request asks more often than there are answers, the
 * last one serves again, as the single "1" does for several writes further down. An answer of
 * "null" plays the part of a host that has nothing or has failed.
 */
#include "ScriptedHost.h"

#include "engine/requests/CollectionsBarRequest.h"
#include "engine/requests/CropUserDataSetRequest.h"
#include "engine/requests/DrawingToolsSetDataRequest.h"
#include "engine/requests/ExerciseSetUserDataRequest.h"
#include "engine/requests/LinkAddRequest.h"
#include "engine/requests/PageButtonDataRequest.h"
#include "engine/requests/PageDataRequest.h"
#include "engine/requests/PageViewerSettingsRequest.h"
#include "engine/requests/ReadyToUseGetRequest.h"
#include "engine/requests/ReadyToUseSetRequest.h"

#include <gtest/gtest.h>

// Which questions a request asks, in which order, and what it makes of answers that a real host seldom gives.
namespace engine {
namespace {

using testing::ElementsAre;

TEST(Steps, APageWithoutMovieIsShownFromItsLastFile)
{
    ScriptedHost host;
    // Neither page has a movie among its assets, so the last asset of each is asked for: a
    // "page_swf" for 14 and the "cover" for 15, never the leading icon.
    host.script("RESOURCE_REQUEST",
        { R"([{"title": "4", "assets": [{"use": "icon"}, {"use": "page_swf"}, {"use": "page_swf"}]}])",
            R"([{"title": "5", "assets": [{"use": "icon"}, {"use": "cover"}]}])" });
    // The right page has no file, yet it keeps its place as null and its title still counts in the
    // label "4 - 5".
    host.script("FILE_REQUEST", { "left", "null" });

    EXPECT_EQ(host.run<PageDataRequest>(parsed(R"({"left": {"resource_id": 14}, "right": {"resource_id": 15},
                                                   "pageDisplay": "double"})")),
        R"({"label":"4 - 5","leftPage":"left","rightPage":null,"pageDisplay":"double"})");
    // The left page is finished, resource and file, before the right one is begun. The scripted
    // answers depend on this order.
    EXPECT_THAT(host.asked,
        ElementsAre(R"(RESOURCE_REQUEST {"resource":14})", R"(FILE_REQUEST {"asset":{"use":"page_swf"}})",
            R"(RESOURCE_REQUEST {"resource":15})", R"(FILE_REQUEST {"asset":{"use":"cover"}})"));
}

TEST(Steps, ButtonsThatLeadToPagesComeLast)
{
    ScriptedHost host;
    // Details come as text: what parses as JSON becomes an object, "none" stays text, and a row
    // without details gets none.
    host.script("RESOURCE_LINKS_REQUEST", { R"([
        {"title": "P1", "target_id": 4, "resource_type_name": "page", "details": "{\"x\":1}"},
        {"title": "V", "target_id": 5, "resource_type_name": "video", "details": "none"},
        {"title": "P2", "target_id": 6, "resource_type_name": "page"},
        {"title": "A", "target_id": 5, "resource_type_name": "audio"}])" });

    // V and A move ahead of P1 and P2, and within both groups the host's order stays. "right" is
    // copied from the page whose id is the row's target_id. No page here has id 6, so P2 goes
    // without it.
    EXPECT_EQ(
        host.run<PageButtonDataRequest>(parsed(R"([{"id": 4, "right": false}, {"id": 5, "right": true}])")),
        R"([{"title":"V","target_id":5,"resource_type_name":"video","details":"none","right":true},)"
        R"({"title":"A","target_id":5,"resource_type_name":"audio","right":true},)"
        R"({"title":"P1","target_id":4,"resource_type_name":"page","details":{"x":1},"right":false},)"
        R"({"title":"P2","target_id":6,"resource_type_name":"page"}])");
}

TEST(Steps, PlacesOnPages)
{
    // Positions run over the whole spread, 100 for each page. With a right page in the list, 100
    // is the border between the two.
    constexpr auto Spread = R"([{"id": 4, "right": false}, {"id": 5, "right": true}])";
    constexpr auto First = R"([{"id": 5, "right": true}])";
    constexpr auto Single = R"([{"id": 4, "right": false}])";
    const struct {
        const char* pages;
        const char* x;
        const char* stored;
    } cases[] = {
        { Spread, "150.456", R"({"details":"{\"x\":50.45,\"y\":7.125}","target_id":5})" },
        { Spread, "150.45", R"({"details":"{\"x\":50.45,\"y\":7.125}","target_id":5})" },
        { Spread, "200", R"({"details":"{\"x\":100,\"y\":7.125}","target_id":5})" },
        { Spread, "99.555", R"({"details":"{\"x\":99.555,\"y\":7.125}","target_id":4})" },
        { First, "60", R"({"details":"{\"x\":-40,\"y\":7.125}","target_id":5})" },
        { Single, "120", R"({"details":"{\"x\":120,\"y\":7.125}","target_id":4})" },
    };
    for (const auto& [pages, x, stored] : cases) {
        ScriptedHost host;
        host.script("ADD_LINK", { "33" });
        // The request takes the list of visible pages as its target, while the stored link has
        // just the one page that was hit, with the details as JSON text.
        const auto link
            = QString(R"({"details": {"x": %1, "y": 7.125}, "target": %2})").arg(x, pages).toUtf8();
        EXPECT_EQ(host.run<LinkAddRequest>(parsed(link)), "33");
        EXPECT_EQ(host.asked, QStringList(QString("ADD_LINK ") + stored));
    }
}

TEST(Steps, AListThatCannotBeMadeEndsTheRequest)
{
    ScriptedHost host;
    host.script("GET_RESOURCES", { "null" });
    // The first attempt to make the list gives id 8, the later ones fail.
    host.script("ADD_RESOURCE", { "8", "null" });
    const auto change = [] {
        return parsed(R"({"items": {"resource_id": 3}, "action": "add"})");
    };
    EXPECT_EQ(host.run<ReadyToUseSetRequest>(change()), "null"); // made, but not found again
    EXPECT_EQ(host.run<ReadyToUseSetRequest>(change()), "null");
    EXPECT_EQ(host.run<ReadyToUseGetRequest>(), "null");
    // The first run looks for the list, makes it and looks again, which is three questions. In the
    // other two the making fails, so they stop after looking and trying. Reading makes a missing
    // list just as writing does.
    EXPECT_EQ(host.asked.size(), 3 + 2 + 2);
}

TEST(Steps, ADrawingThatIsGoneIsAddedAnew)
{
    ScriptedHost host;
    // Two links answer to the same page and order. The second is the one followed, to resource 22.
    host.script("GET_LINKS", { R"([{"id": 1, "resource_id": 21}, {"id": 2, "resource_id": 22}])" });
    host.script("RESOURCE_REQUEST", { "null" });
    host.script("REMOVE_LINK", { "1" });
    host.script("ADD_RESOURCE", { "23" });

    EXPECT_EQ(
        host.run<DrawingToolsSetDataRequest>(parsed(R"({"target": 12, "data": "<root/>", "order": 3})")),
        "23");
    // The resource is gone, so its link 2 is removed before the new drawing is added, or it would
    // go on pointing at nothing. Link 1 is left alone. The order 3 goes along into both the search
    // and the new resource, and the drawing is wrapped in an object under "value".
    EXPECT_THAT(host.asked,
        ElementsAre(
            R"(GET_LINKS {"target":12,"resource_type":"graphic_annotation","user":"current","order":3})",
            R"(RESOURCE_REQUEST {"resource":22})", R"(REMOVE_LINK {"id":2})",
            R"(ADD_RESOURCE {"resource_type":"graphic_annotation","content":"{\"value\":\"<root/>\"}",)"
            R"("target":12,"order":3})"));
}

TEST(Steps, WhoeverStoresIsToldWhetherItWorked)
{
    const auto answers = [](const char* links, const char* written) {
        ScriptedHost host;
        host.script("GET_LINKS", { links });
        host.script("RESOURCE_REQUEST", { R"([{"id": 5}])" });
        // Adding and updating get the same answer, so the outcome tells whether the write worked
        // and not which of the two a request chose.
        for (const auto* question : { "ADD_RESOURCE", "UPDATE_RESOURCE" })
            host.script(question, { written });
        QStringList stored;
        const auto note = [&](const QString& answer) {
            stored << (answer == "null" ? "no" : "yes");
        };
        // Four writers share one host: the crop, the drawing, and the exercise without and with
        // "replaces". Their order is that of the words in the result.
        note(host.run<CropUserDataSetRequest>(parsed(R"({"resource_id": 3, "data": {}})")));
        note(host.run<DrawingToolsSetDataRequest>(parsed(R"({"target": 3, "data": "<a/>"})")));
        note(host.run<ExerciseSetUserDataRequest>(parsed(R"({"resource_id": 3, "data": "1"})")));
        note(host.run<ExerciseSetUserDataRequest>(
            parsed(R"({"resource_id": 3, "data": "1", "replaces": 4})")));
        return stored.join(' ').toStdString();
    };
    // Once nothing is stored yet and once a link to resource 5 exists. Failure and success have to
    // be reported alike in both situations.
    for (const auto* links : { "null", R"([{"id": 4, "resource_id": 5}])" }) {
        EXPECT_EQ(answers(links, "null"), "no no no no");
        EXPECT_EQ(answers(links, "1"), "yes yes yes yes");
    }
}

TEST(Steps, ABookWithoutCollectionsOffersItsLearningTypes)
{
    ScriptedHost host;
    // The first run finds no links and falls back on the types, the second finds two collections.
    host.script("GET_LINKS", { "null", R"([{"resource_id": 7}, {"resource_id": 8}])" });
    host.script("GET_RESOURCES_TYPES", { R"([{"id": 3}, {"id": 40}, {"id": 5}, {"id": 40}])", "null" });
    host.script("RESOURCE_REQUEST", { R"([{"assets": [{"id": 1}]}])", "null" });
    const auto book = [] {
        return parsed(R"({"book_id": 1, "target": 2})");
    };
    // Types come out ordered by id and without repeats: 3, 40, 5, 40 becomes 3, 5, 40.
    EXPECT_EQ(host.run<CollectionsBarRequest>(book()), R"([{"id":3},{"id":5},{"id":40}])");
    // Each collection gets the assets of its own resource. When that resource is not found, the
    // row stays, with null for its assets.
    EXPECT_EQ(host.run<CollectionsBarRequest>(book()),
        R"([{"resource_id":7,"assets":[{"id":1}]},{"resource_id":8,"assets":null}])");
}

TEST(Steps, SettingsThatAreMissingDoNotKeepTheBookClosed)
{
    // No row, a row without assets, and an asset whose file has no address: each ends in a plain
    // null answer that the caller can go on with.
    for (const auto* rows : { "[]", R"([{"assets": null}])", R"([{"assets": [{"id": 1}]}])" }) {
        ScriptedHost host;
        host.script("SETTING_REQUEST", { rows });
        host.script("FILE_REQUEST", { "null" });
        EXPECT_EQ(host.run<PageViewerSettingsRequest>(), "null") << rows;
    }
}

} // namespace
} // namespace engine
