/*
 * Checks how a choice of filters becomes search arguments and a readable summary. The tests start
 * from one shared part of a book, change a few fields and compare the arguments as written JSON,
 * so the order of the keys counts along with their values. A chosen chapter is held as an index
 * into the chapters, while the arguments carry resource ids.
 */
#include "engine/panel/ResourceFilters.h"
#include "runtime/values/Json.h"

#include <gtest/gtest.h>

using namespace engine::panel;
using runtime::Value;

namespace {

Value parsed(const char* text)
{
    // The result is dereferenced at once, so the text has to be well-formed JSON.
    return *runtime::json::parse(QByteArrayView(text));
}

// A part with two chapters, the first of them with a section.
ResourceFilters filters()
{
    // By the links, 11 and 13 hang below 10, and 12 below 11. The link from 99 names no chapter of
    // the list, so 99 must not turn up among the targets.
    return { .book = 1,
        .chapters = Chapters(parsed(R"([{"resource_id":10,"title":"Partie 1"},
            {"resource_id":11,"title":"Les <i>volcans</i>"},{"resource_id":12,"title":"Bilan"},
            {"resource_id":13,"title":"Les séismes"}])"),
            parsed(R"([{"resource_id":11,"target_id":10},{"resource_id":12,"target_id":11},
                {"resource_id":13,"target_id":10},{"resource_id":99,"target_id":10}])")),
        .types = { parsed(R"({"id":2,"name":"Audio"})"), parsed(R"({"id":3,"name":"Vidéo"})") } };
}

std::string written(const ResourceFilters& filters)
{
    return runtime::json::write(filters.arguments()).toStdString();
}

} // namespace

TEST(ResourceFilters, chaptersHaveAllThatTheirSectionsHave)
{
    auto chosen = filters();
    EXPECT_EQ(written(chosen), R"({"target":1})");
    chosen.chapter = 0;
    EXPECT_EQ(written(chosen), R"({"target":[10,11,12,13]})");
    chosen.chapter = chosen.chapters.find(11);
    EXPECT_EQ(written(chosen), R"({"target":[11,12]})");
    EXPECT_EQ(chosen.chapters.all()[2].holder, "Les volcans");

    const auto circle = parsed(R"([{"resource_id":1,"title":"a"},{"resource_id":2,"title":"b"}])");
    // The two chapters are linked to each other. Collecting sections has to end all the same and
    // count both once, hence 2.
    const auto links = parsed(R"([{"resource_id":1,"target_id":2},{"resource_id":2,"target_id":1}])");
    EXPECT_EQ(Chapters(circle, links).withSections(0).size(), 2);
}

TEST(ResourceFilters, sayWhatTheyLookFor)
{
    auto chosen = filters();
    chosen.text = "volcan";
    chosen.chapter = 1;
    chosen.chosenTypes = { 0, 1 };
    EXPECT_EQ(chosen.summary(),
        "Recherche \"volcan\"\n- Se\u0301lection: Ressources du manuel > Les volcans\n"
        "- Type de ressources: Audio, Vidéo");
    EXPECT_EQ(written(chosen),
        R"({"target":[11,12],"learning_types":[{"learning_type":"Audio","learning_type_id":2},)"
        R"({"learning_type":"Vidéo","learning_type_id":3}],"search_text":"volcan"})");

    chosen = filters();
    chosen.chapter = 1;
    chosen.areFavorites = true;
    // Favorites win over the chapter: it is still set to 1, yet no target is written.
    EXPECT_EQ(written(chosen), R"({"favorites":true})");
    EXPECT_EQ(chosen.summary(), "Recherche \n- Se\u0301lection: Favoris");
    chosen = { .origin = ResourceFilters::Own };
    EXPECT_EQ(written(chosen), R"({"user":"current"})");
    chosen.origin = ResourceFilters::Nowhere;
    EXPECT_EQ(written(chosen) + chosen.summary().toStdString(), "{}");
}
