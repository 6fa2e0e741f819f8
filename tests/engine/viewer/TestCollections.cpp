/*
 * Checks the bar that lists collections and kinds of resources: the order of its rows, the events
 * a click sends and the pictures the rows ask for. Rows are built as plain values by the helpers
 * at the top and shown by give(), which opens the bar through its button. Requests for files are
 * noted in asked and answered with null, so that a row has to go on to its next choice and the
 * tests see the whole chain of attempts.
 */
#include "ViewerTest.h"

using namespace runtime;
using Navigation = engine::BookNavigationEvent;

namespace {

const auto Fallback = "Tov_learning_types_collection/collection_thumb.png";

Value asset(const char* use, const char* file, bool isHere = true)
{
    return Value::object({ { "use", use }, { "filename", file }, { "local_file", isHere } });
}
Value kind(const char* name, const std::vector<Value>& assets = {})
{
    return Value::object(
        { { "name", name }, { "learning_type_code", "exe" }, { "assets", Value::list(assets) } });
}
Value collection(const char* title, const std::vector<Value>& assets)
{
    return Value::object({ { "title", title }, { "assets", Value::list(assets) } });
}

class Collections : public ViewerTest {
protected:
    Collections()
    {
        log(mediator(), { Navigation::PLAY_RESOURCE_REQUEST, Navigation::TOGGLE_RESOURCES_PANEL });
        stage->listen(Navigation::FILE_REQUEST, stage.get(), [this](Event& request) {
            const auto& info = request.info();
            // The prefix keeps apart the two forms of request: "asset v.jpg" was asked for by its
            // asset, "b.swf" by a path.
            asked << (info.has("asset") ? "asset " + info["asset"]["filename"].toText()
                                        : info["path"].toText());
            info["callback"].call({ nullptr });
        });
    }

    engine::CollectionBar& bar() { return *screen().collectionBar; }
    View& rowAt(int index) { return *bar().list->rowAt(index); }
    void give(const std::vector<Value>& rows)
    {
        mediator().setCollections(Value::list(rows));
        // The button and the bar are put back to closed first, so that the click below opens the
        // bar even if an earlier give() left it open. The log is emptied last, because opening may
        // itself be logged.
        screen().bottomBar->bookToolsBar->resourcesBtn->setSelected(false);
        bar().setVisible(false);
        stage->update();
        click(*screen().bottomBar->bookToolsBar->resourcesBtn);
        heard.clear();
    }
    QStringList titles()
    {
        QStringList titles;
        for (int index = 0; index < bar().list->count(); ++index)
            titles << dynamic_cast<Label&>(*rowAt(index).find("lbl")).text();
        return titles;
    }

    QStringList asked; // files
};

} // namespace

TEST_F(Collections, offersTheKindsOfResourcesInTheirOrder)
{
    give({ kind("video"), kind("Audio"), kind("exercice") });
    ASSERT_TRUE(bar().isVisible());
    // The rows went in as video, Audio, exercice, so the bar can't just keep the order it is
    // given.
    EXPECT_EQ(titles(), QStringList({ "Audio", "exercice", "video" }));

    // A second click on the same row must ask for the panel to be on again, not switch it off.
    for (int time = 0; time < 2; ++time) {
        click(rowAt(1));
        EXPECT_EQ(std::exchange(heard, {}), QStringList("TOGGLE_RESOURCES_PANEL on"));
        EXPECT_EQ(lastInfo["invokeParams"]["preselectedFilter"]["name"], "exercice");
    }
    click(*bar().favoritesBtn);
    EXPECT_EQ(lastInfo["invokeParams"]["preselectedFilter"]["showFavorites"], true);
    click(*bar().resourcesBtn);
    // Tests that the key is absent, so a filter left over from the favorites button would be
    // noticed.
    EXPECT_FALSE(lastInfo["invokeParams"]["preselectedFilter"].has("showFavorites"));
}

TEST_F(Collections, playsACollection)
{
    give({ collection("Volcans du monde", {}) });
    for (int time = 0; time < 2; ++time) {
        click(rowAt(0));
        EXPECT_EQ(std::exchange(heard, {}), QStringList("PLAY_RESOURCE_REQUEST"));
        EXPECT_EQ(lastInfo["title"], "Volcans du monde");
        EXPECT_EQ(lastInfo["forceClose"], true);
    }
}

TEST_F(Collections, findsAPictureForEachRow)
{
    // Since no file is ever found, the expected lists end with Fallback. A kind takes its first
    // black asset, b.swf, passing over the white one and the second black one; with no assets it
    // asks for a path made with its code, "exe". A collection asks for its thumbnail asset if that
    // is a local file, and for collection.jpg if it is not.
    const std::pair<Value, QStringList> cases[] = {
        { kind("Exercices", { asset("white", "w.swf"), asset("black", "b.swf"), asset("black", "c.swf") }),
            { "b.swf", Fallback } },
        { kind("Exercices"), { "Tov_learning_types_exe/collection_thumb.png", Fallback } },
        { collection("Volcans", { asset("collection_thumb", "v.jpg") }), { "asset v.jpg", Fallback } },
        { collection("Volcans", { asset("collection_thumb", "v.jpg", false) }),
            { "collection.jpg", Fallback } },
    };
    for (const auto& [row, files] : cases) {
        asked.clear();
        give({ row });
        EXPECT_EQ(asked, files);
    }
}
