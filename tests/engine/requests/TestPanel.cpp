/*
 * Fills the sample book with resources of the book and of the user and compares the titles that
 * the panel lists. A test finds its chapter by title, adds resources there and then filters by
 * target, text, learning type or user. The last test leaves a request for the books unanswered, to
 * see that such requests do not pile up.
 */
#include "SampleBookTest.h"
#include "ScriptedHost.h"

#include "engine/requests/AddResourceRequest.h"
#include "engine/requests/BootstrapDataRequest.h"
#include "engine/requests/ResourcesFilterRequest.h"
#include "engine/requests/ResourcesPanelBooksRequest.h"
#include "engine/requests/ResourcesPanelTreeRequest.h"
#include "engine/requests/ResourcesPanelTypesRequest.h"

namespace engine {
namespace {

// What the resources panel lists of the sample book and of the user.
class Panel : public SampleBookTest {
protected:
    // Goes from the configuration to the tree of the book and takes the first row with this title.
    // If there is none the result is null, which then serves as the target.
    Value chapter(const char* title)
    {
        const auto book = run<BootstrapDataRequest>()["book_resource_id"];
        const auto tree = run<ResourcesPanelTreeRequest>(Value::object({ { "target_id", book } }));
        for (const auto& row : tree.items()) {
            if (row["title"] == title)
                return row["resource_id"];
        }
        return nullptr;
    }
    // Of the user unless another one is named.
    Value add(const char* type, const char* title, const Value& target, int user = 99)
    {
        // The learning type is set for each resource made here, because the list of the user
        // leaves out those without one.
        return run<AddResourceRequest>(Value::object({ { "resource_type", type }, { "title", title },
            { "learning_type", "audio" }, { "target", target }, { "user_id", user } }));
    }
    // Without a target none is put into the arguments, which is not the same as one that is null.
    std::string find(const char* filter, const Value& target = {})
    {
        auto arguments = parsed(filter);
        if (!target.isUndefined())
            arguments.set("target", target);
        return column(run<ResourcesFilterRequest>(arguments), "title");
    }
};

TEST_F(Panel, ListsWhatTheBookHasInAChapter)
{
    const auto volcanoes = chapter("Les volcans");
    // Added as user 1, these two belong to the book, unlike the next two, which the user 99 adds.
    const auto collection = add("collection", "Sons", volcanoes, 1);
    add("audio", "Le vent", collection, 1);
    add("audio", "Ma voix", collection);
    add("audio", "Ma voix 2", idOf("p004-p005"));

    // The collection is listed but not what it holds, so "Le vent" is missing. Neither recording
    // of the user appears.
    EXPECT_EQ(find("{}", volcanoes),
        R"(["Le grondement d’une éruption","Les mots du volcan, au bon endroit","Du magma à la lave","Sons"])");
    // The target may be a list of rows instead of a single id, and gives the same titles.
    const auto chapters = Value::list({ Value::object({ { "id", volcanoes } }) });
    EXPECT_EQ(find("{}", chapters), find("{}", volcanoes));
    // The request must leave the list it was given as it is, because its caller goes on using it.
    EXPECT_EQ(chapters.size(), 1); // the panel's own list
    EXPECT_EQ(find(R"({"search_text": "magma"})", volcanoes), R"(["Du magma à la lave"])");
    // One fitting type of the two is enough for a row to be listed.
    EXPECT_EQ(find(R"({"learning_types": [{"learning_type": "Simulations"}, {"learning_type": "Vidéos"}]})",
                  volcanoes),
        R"(["Du magma à la lave"])");
    EXPECT_EQ(find(R"({"search_text": "nowhere"})", volcanoes), "[]");
    // A target that doesn't exist gives an empty list, not null.
    EXPECT_EQ(find("{}", -1), "[]");
    // Asked for directly, the collection shows what it holds, from the book and from the user
    // alike.
    EXPECT_EQ(find(R"({"resolve_links": false})", collection), R"(["Le vent","Ma voix"])");
}

TEST_F(Panel, ListsWhatTheUserHas)
{
    EXPECT_EQ(find(R"({"user": "current"})"), "[]");
    add("audio", "Ma voix", idOf("p004-p005"));
    // This one and the next must stay out of the list: one for its type, the other because it has
    // no learning type.
    add("settings", "kept for the application", idOf("p004-p005"));
    run<AddResourceRequest>(Value::object({ { "resource_type", "audio" }, { "title", "of no kind" } }));
    EXPECT_EQ(find(R"({"user": "current"})"), R"(["Ma voix"])");
    // Text and learning type have to fit together. With the other type below, the same recording
    // is no longer found.
    EXPECT_EQ(
        find(R"({"user": "current", "search_text": "voix", "learning_types": [{"learning_type_id": 2}]})"),
        R"(["Ma voix"])");
    EXPECT_EQ(find(R"({"user": "current", "learning_types": [{"learning_type_id": 3}]})"), "[]");
}

TEST_F(Panel, OffersTheLearningTypesOfTheBook)
{
    // Both are texts of ids, so fewer types make a shorter text, and that is what is compared.
    const auto all = column(run<ResourcesPanelTypesRequest>(), "id");
    const auto ofBook = column(
        run<ResourcesPanelTypesRequest>(
            Value::object({ { "book_id", Value::list({ run<BootstrapDataRequest>()["book_id"] }) } })),
        "id");
    EXPECT_LT(ofBook.size(), all.size());
    EXPECT_THAT(ofBook, testing::HasSubstr("1,2,3"));
}

TEST(PanelBooks, WaitForOneAnswerAtMost)
{
    ScriptedHost host;
    // With this the question stays open, and each run below is still waiting when it returns.
    host.script("GET_USER_BOOKS", { "-" });
    for (int shown = 0; shown < 3; ++shown)
        EXPECT_EQ(host.run<ResourcesPanelBooksRequest>(), "running");
    // The panel may be shown again and again before the answer comes. One waiting request must be
    // left, not three.
    EXPECT_EQ(host.mediator->children().size(), 1u);
}

} // namespace
} // namespace engine
