/*
 * Runs a second engine inside the host's and watches how its players open, close, replace each
 * other and save. play() looks a resource up by title and asks the second engine's reader to open
 * it; the root notes the events that reach it in heard, which waitFor() polls. The video player is
 * swapped for a small note player whose title, favourite mark and saved work can be read back.
 */
#include "EngineTest.h"

#include "engine/AllPlayers.h"
#include "engine/players/frame/WindowFactory.h"
#include "engine/players/video/AudioView.h"
#include "engine/requests/VideoDataRequest.h"
#include "reader/Asker.h"

namespace engine {
namespace {

using runtime::Value;
using Tell = BookApplicationEvent;

// A player of notes: what is written in it is saved when it closes.
struct NoteView : PlayerView {
    void setData(const Value& data) override { title = data["title"].toText(); }
    void setIsFavorite(bool is) override { isFavorite = is; }
    QString title;
    bool isFavorite = false;
};

// The data still comes through the real video request and its result; only the view and what is
// saved are the test's own.
struct NoteMediator : WindowMediator<NoteView, VideoDataRequest, Tell::VIDEO_DATA_RESULT> {
    void refreshHint() override { ++refreshed; }
    int refreshed = 0;
    // Each save adds a resource under the same title, so counting the rows with that title tells
    // how often work was saved.
    void saveWork() override
    {
        make<tests::Asker>()->ask(Tell::ADD_RESOURCE,
            Value::object({ { "resource_type", "graphic_annotation" }, { "title", "the last words" } }));
    }
};

const ResourcePlayers& players()
{
    // Built once from a copy of the real table. Only the makers change: requests, codes and
    // numbers stay, so the choice of a player is the same as in the program. The row for
    // OPEN_INA_REQUEST is left without a maker to stand for a player that doesn't exist.
    static const auto rows = [] {
        auto rows = allPlayers();
        for (auto& row : rows) {
            if (row.request == Tell::OPEN_VIDEO_PLAYER_REQUEST)
                row.make = makePlayer<PlayerFactoryFor<NoteMediator>>;
            else if (row.request == Tell::OPEN_INA_REQUEST)
                row.make = nullptr;
        }
        return rows;
    }();
    return rows;
}

// An engine with that player beside the host's own.
class Players : public EngineTest {
protected:
    void SetUp() override
    {
        // The host's engine has to be open first, since the second one is made from it.
        EngineTest::SetUp();
        _root = engine().make<tabroApplication>(players());
        _root->fillParent();
        for (const auto& type : { Tell::RESOURCE_READY, Tell::RESOURCE_CLOSED, Tell::CLOSE_CALCULATOR })
            _root->listen(type, _root.get(), [this, type] { heard << type.text(); });
        stage->update();
        ASSERT_TRUE(QTest::qWaitFor([this] { return _root->children().size() > 2; })); // with its reader
    }
    void TearDown() override
    {
        // The second engine goes before the one it was made from.
        _root.reset();
        EngineTest::TearDown();
    }

    void play(const char* title, Value row)
    {
        // The first match is taken, so the text must find at least one resource and the wanted one
        // first.
        const auto found = engine().make<tests::Asker>()->ask(
            Tell::GET_RESOURCES, Value::object({ { "search_text", title } }));
        row.set("resource_id", found.at(0)["id"]);
        reader_().dispatch(BookApplicationEvent(Tell::PLAY_RESOURCE_REQUEST, row));
    }
    void waitFor(const runtime::EventType& type)
    {
        // An event heard earlier satisfies this at once, so heard must be cleared before the same
        // event is awaited again. A failure here ends only this helper, and the calling test goes
        // on.
        ASSERT_TRUE(QTest::qWaitFor([&] { return heard.contains(type.text()); })) << qPrintable(type.text());
    }
    // Throws when no note view is open, which the tests use to see that a window is gone.
    NoteView& note() { return the<NoteView>(*_root); }
    ReaderMediator& reader_() { return the<ReaderMediator>(*_root); }
    qsizetype saved(const char* title)
    {
        return engine()
            .make<tests::Asker>()
            ->ask(Tell::GET_RESOURCES, Value::object({ { "user_id", "current" }, { "search_text", title } }))
            .size();
    }

    std::shared_ptr<tabroApplication> _root;
    QStringList heard;
};

TEST_F(Players, OpenAndCloseAResource)
{
    // The favourite is added during the first opening and must be there on the second, so it has
    // been stored and not just kept in the view.
    for (int opening = 1; opening <= 2; ++opening) {
        heard.clear();
        play("Activité 1 :", Value::object({ { "resource_type_code", "video" } }));
        waitFor(Tell::RESOURCE_READY);
        EXPECT_EQ(note().title, "Activité 1 : l’eau et la forêt");
        EXPECT_EQ(note().isFavorite, opening == 2);
        if (opening == 1)
            note().dispatch(BookApplicationEvent(Tell::ADD_FAVORITE));
        note().dispatch(notice::OnClickCloseButton);
        // Nothing is waited for here: the window closes within the dispatch itself.
        EXPECT_EQ(heard.last(), "RESOURCE_CLOSED");
        EXPECT_ANY_THROW(note());
    }
}

TEST_F(Players, HearThatTheUsersResourcesHaveChanged)
{
    play("Activité 1 :", Value::object({ { "resource_type_code", "video" } }));
    waitFor(Tell::RESOURCE_READY);
    reader_().dispatch(BookApplicationEvent(Tell::REFRESH_RESOURCE_HINT));
    EXPECT_EQ(the<NoteMediator>(*_root).refreshed, 1);
}

TEST_F(Players, GiveAnOpenWindowToTheNextResource)
{
    const auto film = Value::object({ { "resource_type_code", "video" } });
    play("Activité 1 :", film);
    waitFor(Tell::RESOURCE_READY);
    // The address is kept to show that the second resource arrives in the same window, not in a
    // new one. The first one's words must be saved exactly once on the way.
    auto& window = note();
    heard.clear();
    play("Activité 2 :", film);
    waitFor(Tell::RESOURCE_READY);
    EXPECT_EQ(&note(), &window);
    EXPECT_TRUE(window.title.startsWith("Activité 2 :")) << qPrintable(window.title);
    EXPECT_EQ(saved("the last words"), 1); // those on the first one
}

TEST_F(Players, AreHeardOneAtATime)
{
    // Clearing heard first makes each call wait for its own resource. A picture leaves the sound
    // open, while a film closes it.
    const auto open = [&](const char* type) {
        heard.clear();
        play("Activité 1 :", Value::object({ { "resource_type_code", type } }));
        waitFor(Tell::RESOURCE_READY);
    };
    open("audio");
    open("img");
    EXPECT_NO_THROW(the<AudioView>(*_root)) << "over a picture the sound goes on";
    open("video");
    EXPECT_ANY_THROW(the<AudioView>(*_root));
}

TEST_F(Players, AreNotCoveredWhileAPageBeneathThemLoads)
{
    int shown = 0;
    _root->listen(notice::ShowLoadingProgress, _root.get(), [&] { ++shown; });
    auto& screen = the<BookViewerView>(*_root);
    screen.dispatchBubbling(notice::ShowLoadingProgress);
    EXPECT_EQ(shown, 1);
    // A plate laid over the whole root stands for an open player. The same event from the viewer,
    // counted once before, must no longer reach the listener.
    _root->make<runtime::Plate>(Qt::white)->fillParent();
    stage->update();
    screen.dispatchBubbling(notice::ShowLoadingProgress);
    EXPECT_EQ(shown, 1);
}

TEST_F(Players, SaveWhatIsOpenWhenTheBookIsLeft)
{
    play("Activité 1 :", Value::object({ { "resource_type_code", "video" } }));
    waitFor(Tell::RESOURCE_READY);
    bool isDisposed = false;
    // Disposal is finished when dispose() returns, so the flag can be checked right after it. The
    // saved words are then asked for through the host's engine, which is still open.
    _root->listen(notice::DisposeComplete, _root.get(), [&](runtime::Event& event) {
        isDisposed = true;
        event.stopImmediatePropagation(); // the host's own engine is still there
    });
    _root->dispose();
    EXPECT_TRUE(isDisposed);
    EXPECT_EQ(saved("the last words"), 1);
}

TEST_F(Players, AreChosenByCodeOrElseByNumber)
{
    // A code wins over a number: "video" with 3 still opens the video player. The number counts
    // only when the code is absent; even a null code, or an unknown one beside a valid 2, finds
    // nothing. Codes are matched with their case, and the text "2" isn't the number 2.
    const std::pair<Value, const char*> cases[] = {
        { Value::object({ { "resource_type_code", "video" }, { "resource_type_id", 3 } }),
            "OPEN_VIDEO_PLAYER_REQUEST" },
        { Value::object({ { "resource_type_id", 2 } }), "OPEN_VIDEO_PLAYER_REQUEST" },
        { Value::object({ { "resource_type_id", 6 } }), "OPEN_PAGE_REQUEST" },
        { Value::object({ { "resource_type_id", "2" } }), "" },
        { Value::object({ { "resource_type_code", "timeline" }, { "resource_type_id", 2 } }), "" },
        { Value::object({ { "resource_type_code", nullptr }, { "resource_type_id", 2 } }), "" },
        { Value::object({ { "resource_type_code", "Video" } }), "" },
        { Value(), "" },
    };
    for (const auto& [resource, request] : cases) {
        // No player is a null pointer, written here as an empty request.
        const auto* player = playerFor(players(), resource);
        EXPECT_EQ(player ? player->request.text() : "", request);
    }
}

TEST_F(Players, ThatDoNotExistYetLeadBackToTheBook)
{
    // This resource's row has no maker, so a button back to the book appears instead of a window,
    // the loading sign must be gone, and a click takes the button away.
    play("Activité 0 :", Value::object({ { "resource_type_code", "ina" } }));
    stage->update();
    ASSERT_TRUE(stage->find("backToBookBtn"));
    EXPECT_FALSE(host->screen().isLoading());
    stage->click(*stage->find("backToBookBtn"));
    stage->update();
    EXPECT_FALSE(stage->find("backToBookBtn"));
}

} // namespace
} // namespace engine
