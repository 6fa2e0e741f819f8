/*
 * Checks that a film being stored survives the closing of the book, and that a failed import can
 * be repeated. Films are sent through the viewer as a tap would send them, and their titles are
 * then asked back from the host.
 */
#include "EngineTest.h"

#include "reader/Asker.h"
#include "runtime/system/Files.h"

namespace engine {
namespace {

using Tell = BookApplicationEvent;

// A pupil brings films along, which take a while to be written.
class Importing : public EngineTest {
protected:
    void import(const char* name)
    {
        // The data is 30 << 20, or 31,457,280 bytes: the next test counts on the write still
        // running just after the click.
        const auto film = Value::object({ { "resource_type", "video" }, { "learning_type", "video" },
            { "title", name }, { "data", QByteArray(30 << 20, 'x') }, { "fileName", name },
            { "file_upload", "file_upload" } });
        say(BookNavigationEvent::STORE_DB_RESOURCE_REQUEST, Value::object({ { "infoDB", film } }));
    }
    QStringList films()
    {
        const auto rows = engine().make<tests::Asker>()->ask(
            Tell::GET_RESOURCES, Value::object({ { "user_id", "current" }, { "resource_type_id", 2 } }));
        QStringList titles;
        for (const auto& row : rows.items())
            titles << row["title"].toText();
        return titles;
    }
};

TEST_F(Importing, IsFinishedBeforeTheBookIsLeft)
{
    import("Éruption.mp4");
    say(notice::CloseReaderClick);
    ASSERT_TRUE(host->bookManager()); // it still writes
    // The book manager goes away only when the write is done, so its absence is the sign to wait
    // for.
    ASSERT_TRUE(QTest::qWaitFor([&] { return !host->bookManager(); }, 30'000));
    close();

    open();
    EXPECT_EQ(films(), QStringList("Éruption.mp4"));
    import("Séisme.mp4");
    // This time no close is announced: the teardown alone has to let the second film finish.
    stage->content().removeChildren(); // the host isn't asked
    host.reset();

    open();
    EXPECT_EQ(films(), QStringList({ "Éruption.mp4", "Séisme.mp4" }));
}

TEST_F(Importing, CanBeTriedAgainWhenItFails)
{
    // A plain file takes the name of the folder, so nothing can be written beneath it.
    const auto folder = path("userfiles");
    QDir(folder).removeRecursively();
    runtime::writeFile(folder, "in the way");
    import("Éruption.mp4");
    // The wait only tells whether the button came, so it is looked up again; after a timeout the
    // pointer is null and the test ends before the click.
    const auto* retry = QTest::qWaitFor([&] { return stage->overlay().find("retryBtn"); }, 30'000)
        ? stage->overlay().find("retryBtn")
        : nullptr;
    ASSERT_TRUE(retry);
    EXPECT_TRUE(films().isEmpty());

    // With the obstacle gone, the retry button alone must bring the film in, without a second
    // import.
    QFile::remove(folder);
    stage->update();
    stage->click(*retry);
    EXPECT_TRUE(QTest::qWaitFor([&] { return films().size() == 1; }, 30'000));
}

} // namespace
} // namespace engine
