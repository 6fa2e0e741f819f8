/*
 * Leaves the reader in different ways, by the book, the back key, the system, a removed view or a
 * killed process, and checks that the user's work is in res.json afterwards. SetUp() adds the note
 * "a" and counts the exits that the host reports. saved() reads the file itself, press() answers
 * dialogs, and ends() runs the event loop to see whether the application quits. Some tests hold
 * the frame clock to move time by hand. The last two let a separate program work in the same
 * folder until it is killed, then open the book there.
 */
#include "reader/Asker.h"
#include "reader/OpenBook.h"

#include "engine/dialogs/CloseAlert.h"
#include "runtime/values/Json.h"

#include <QProcess>
#include <QRandomGenerator>
#include <QThread>
#include <QTimer>

#include <sys/resource.h>

using namespace runtime;
using namespace std::chrono_literals;
using engine::BookApplicationEvent;
using reader::BookApp;

namespace {

// A note that no timer has saved yet, and a way out.
class Leaving : public tests::OpenBook {
protected:
    void SetUp() override
    {
        OpenBook::SetUp();
        addNote("a");
        host->listen(BookApp::EXIT_READER, host.get(), [this] { ++exits; });
    }

    void addNote(const char* title)
    {
        engine().make<tests::Asker>()->ask(BookApplicationEvent::ADD_RESOURCE,
            Value::object({ { "resource_type", "graphic_annotation" }, { "title", title } }));
    }

    // The titles in the user's file; what the engine keeps there for itself has none.
    QString saved() const
    {
        QFile file(path("res.json"));
        if (!file.open(QIODevice::ReadOnly))
            return {};
        QStringList titles;
        // A missing or unreadable file counts as nothing saved and gives an empty text.
        const auto rows = json::parse(file.readAll()).value_or(Value());
        for (const auto& row : rows.items())
            titles << row["title"].toText();
        titles.removeAll("");
        return titles.join(',');
    }

    void press(const char* button)
    {
        stage->update();
        stage->click(*stage->find(button));
    }

    // True when the application ends by what is done in its event loop.
    bool ends(const std::function<void()>& work) const
    {
        // If the application hasn't ended after two seconds, the limit ends the loop with 1, so a
        // failure can't hang the tests. A proper end gives 0.
        QTimer limit;
        QObject::connect(&limit, &QTimer::timeout, [] { QCoreApplication::exit(1); });
        limit.start(2000);
        // Runs only once exec() is running, because a request to quit before that would have no
        // effect.
        QTimer::singleShot(0, work); // also while the clock is held
        return QCoreApplication::exec() == 0;
    }

    int exits = 0;
};

} // namespace

TEST_F(Leaving, byTheBookSavesIt)
{
    // As the engine does it: a copy goes up before the event itself.
    const auto& root = host->bookManager()->component();
    for (const char* type : { "CLOSE_READER_CLICK", "DISPOSE_COMPLETE" }) {
        // The listener holds a plain pointer to its own view; a shared one would keep the view
        // alive through its own listener.
        root->listen(type, root.get(), [root = root.get()](Event& event) {
            // Has to come before the clone is sent from the same view, or this listener would hear
            // it again without end.
            root->unlistenAll(event.type(), root);
            root->dispatch(*event.clone());
        });
    }
    // Stops the reader while the event is still being handled.
    host->listen(BookApp::EXIT_READER, host.get(), [this] { host->stopReader(); });
    root->dispatchBubbling("CLOSE_READER_CLICK");
    EXPECT_EQ(exits, 1);
    EXPECT_EQ(saved(), "a");
    EXPECT_FALSE(stage->back()); // the library's again
}

TEST_F(Leaving, withoutAWordSavesIt)
{
    stage->content().removeChildren();
    EXPECT_EQ(saved(), "a");
    EXPECT_EQ(exits, 0); // whoever took it away has gone elsewhere
}

TEST_F(Leaving, byTheBackKeyAsksFirst)
{
    EXPECT_TRUE(stage->back());
    // The back key is taken also while the question is open, but brings up no second one, as the
    // search after "cancelButton" shows.
    EXPECT_TRUE(stage->back());
    EXPECT_FALSE(stage->mayClose()); // the window's button asks the same
    press("cancelButton");
    EXPECT_FALSE(stage->find("cancelButton")) << "it is asked once";
    // Nothing has been saved up to here, so the note found at the end was saved by leaving.
    EXPECT_EQ(saved(), "");

    EXPECT_TRUE(ends([this] {
        stage->back();
        press("confirmButton");
    }));
    EXPECT_EQ(saved(), "a");
}

TEST_F(Leaving, waitsForAnEngineThatStillWorksButNotForEver)
{
    const auto neverAnswers = [](Event& event) {
        event.stopImmediatePropagation();
    };
    // With its higher priority this listener comes first and stops the event, so the host doesn't
    // learn that the engine is done.
    host->bookManager()->listen("DISPOSE_COMPLETE", host.get(), neverAnswers, { .priority = 1 });
    auto& clock = FrameClock::instance();
    clock.hold();
    engine().dispatchBubbling("CLOSE_READER_CLICK");
    // The exit must not come after 3400 ms but must have come after 3400 + 200 = 3600 ms, so the
    // limit of the wait lies between the two.
    clock.step(3400ms);
    EXPECT_EQ(exits, 0);
    addNote("b"); // the engine's last
    clock.step(200ms);
    EXPECT_EQ(exits, 1);
    clock.release();
    // The exit is only a message to the owner. What was added during the wait has to be in the
    // file once the reader is stopped.
    host->stopReader();
    EXPECT_EQ(saved(), "a,b");
}

TEST_F(Leaving, atTheSystemsWordAsksNothing)
{
    // dispatch() returns false, which means that the quit was held back, yet the application has
    // to end within the two seconds of ends().
    EXPECT_TRUE(ends([this] { EXPECT_FALSE(stage->dispatch(Event(window::Quit, false, true))); }));
    EXPECT_FALSE(stage->find("confirmButton"));
    EXPECT_EQ(saved(), "a");
}

TEST_F(Leaving, staysUntilTheUserHasReadWhatIsLost)
{
    host->bookManager()->component()->dispatchBubbling(
        engine::notice::WorkStorage, Value::object({ { "name", "votre carte" }, { "isStored", false } }));
    // Confirms the notice about the loss that has just come up. The one expected below appears
    // only when the system wants to quit.
    press("confirmButton");
    EXPECT_TRUE(ends([this] {
        stage->dispatch(Event(window::Quit, false, true));
        stage->update();
        // A failed ASSERT leaves only this lambda. The loop then runs into the limit, and ends()
        // gives false.
        ASSERT_TRUE(stage->find("confirmButton"));
        EXPECT_EQ(exits, 0);
        press("confirmButton");
    }));
    EXPECT_EQ(saved(), "a");
}

TEST_F(Leaving, waitsForATapOnlyWhereSomebodyMayBe)
{
    host->bookManager()->component()->dispatchBubbling(
        engine::notice::WorkStorage, Value::object({ { "name", "votre carte" }, { "isStored", false } }));
    press("confirmButton");
    stage->back();
    press("confirmButton"); // to end the application
    auto& clock = FrameClock::instance();
    clock.hold();
    // After the user's own wish to leave, the message about the loss waits without a limit: a
    // minute later the host is still there. Once the system asks to quit, five seconds are enough
    // without a tap.
    clock.step(60s);
    EXPECT_FALSE(host->children().empty());
    EXPECT_TRUE(ends([&] {
        stage->dispatch(Event(window::Quit, false, true));
        clock.step(5s);
    }));
    clock.release();
}

// In the midst of a change, or of a save. For some hundred times: --gtest_filter=*SuddenEnd*
// --gtest_repeat=30
TEST_F(Leaving, byASuddenEndLosesNothing)
{
    constexpr int Kills = 4, LongestMs = 120;
    close();
    // Written only after close(), which saves and could overwrite it. These 300 pieces have to
    // survive as well.
    tests::writeUserData(path(""), 300);
    QStringList told;
    for (const char* work : { "notes", "map", "lesson" }) {
        for (int kill = 0; kill < Kills; ++kill) {
            QProcess program;
            // Errors go straight to the test's own output, so what is read from the program is
            // only what it tells about its work.
            program.setProcessChannelMode(QProcess::ForwardedErrorChannel);
            program.start(TESSARO_RESTLESS, { path(""), work });
            // Waits for the first output, so that the kill falls into the work and not into the
            // start of the program.
            ASSERT_TRUE(program.waitForReadyRead()) << work;
            // The pause is 0 to 119 ms long, so the kills hit different points of the work. Three
            // kinds of work with four kills each make 12 sudden ends in one run.
            QThread::msleep(QRandomGenerator::global()->bounded(LongestMs));
            program.kill();
            program.waitForFinished();
            told << QString::fromUtf8(program.readAll()).split('\n', Qt::SkipEmptyParts);
        }
    }

    open();
    const auto made = engine().make<tests::Asker>()->ask(
        BookApplicationEvent::GET_RESOURCES, Value::object({ { "user_id", "current" } }));
    QString kept;
    // What the program told may stand in a title or in a content, so both are joined and searched.
    for (const auto& piece : made.items())
        kept += piece["title"].toText() + piece["content"].toText() + '\n';
    EXPECT_GE(made.size(), 300);
    for (const auto& title : told)
        EXPECT_TRUE(kept.contains(title)) << title.toStdString();
    EXPECT_TRUE(QDir(path("")).entryList({ "*.damaged*" }).isEmpty());
}

// The next opening would keep deleted films as long as something damaged lies there.
TEST_F(Leaving, byASuddenEndWhileABookLoadsLeavesNothingDamaged)
{
    close();
    tests::writeUserData(path(""), 300);
    QProcess program;
    // Runs in the child process before the program starts, so the limit doesn't touch the test
    // itself.
    program.setChildProcessModifier([] {
        const rlimit lessThanTheBook{ 100'000, 100'000 }; // what writes more is killed
        setrlimit(RLIMIT_FSIZE, &lessThanTheBook);
    });
    program.start(TESSARO_RESTLESS, { path(""), "notes" });
    ASSERT_TRUE(program.waitForFinished());
    // Makes sure that the program really was killed; had it ended by itself, the rest would prove
    // nothing.
    EXPECT_EQ(program.exitStatus(), QProcess::CrashExit);

    open();
    EXPECT_TRUE(QDir(path("")).entryList({ "*.damaged*" }).isEmpty());
}
