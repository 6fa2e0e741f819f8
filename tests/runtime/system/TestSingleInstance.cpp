/*
 * Checks that one SingleInstance at a time holds a folder and that later ones hand it their
 * message. start() returns true for the holder and false for a later one, whose texts reach the
 * holder as a MESSAGE event. The second program is played by a thread, so the test's own thread
 * can run the holder's event loop. Other tests delete the socket, look at its permissions or kill
 * the holder.
 */
#include "runtime/system/SingleInstance.h"

#include <QDir>
#include <QLocalServer>
#include <QTemporaryDir>
#include <QTest>
#include <gtest/gtest.h>

#include <csignal>
#include <future>

using namespace runtime;

namespace {

class SingleInstanceTest : public testing::Test {
protected:
    // Another program, as far as the first one can tell.
    std::future<bool> startAnother(const QStringList& message) const
    {
        // The thread reads path through this, so path must not change before the future is done.
        return std::async(
            std::launch::async, [this, message] { return SingleInstance(path).start(message); });
    }
    static bool hasEnded(const std::future<bool>& start)
    {
        // Polls without blocking, so that qWaitFor() can go on serving the event loop.
        return start.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    }

    QTemporaryDir folder;
    QString path = folder.path();
};

TEST_F(SingleInstanceTest, ALaterStartHandsItsMessageOverAndEnds)
{
    // On Linux a socket's path has room for 108 bytes, which the 150 letters alone exceed.
    for (const auto& below : { QString("short"), QString(150, 'x') }) { // too long for a socket
        path = folder.filePath(below);
        QDir().mkpath(path);
        SingleInstance first(path);
        ASSERT_TRUE(first.start({}));
        QStringList heard;
        first.listen(SingleInstance::MESSAGE, &first, [&](Event& event) {
            for (const auto& text : event.info().items())
                heard << text.toText();
        });

        const QStringList message{ "tessaro://login=Zoé", "" };
        auto second = startAnother(message);
        EXPECT_TRUE(QTest::qWaitFor([&] { return hasEnded(second) && heard == message; }));
        EXPECT_FALSE(second.get());
    }
}

TEST_F(SingleInstanceTest, ABusyProgramKeepsItsFolder)
{
    SingleInstance first(path);
    ASSERT_TRUE(first.start({}));
    QStringList heard;
    first.listen(
        SingleInstance::MESSAGE, &first, [&](Event& event) { heard << event.info().at(0).toText(); });
    // get() blocks this thread, so the holder handles no events. The later start must end all the
    // same, and its message is heard once the loop runs.
    EXPECT_FALSE(startAnother({ "later" }).get()); // while this one answers nobody
    EXPECT_TRUE(QTest::qWaitFor([&] { return heard == QStringList("later"); }));
}

TEST_F(SingleInstanceTest, KeepsItsFolderWhenItsSocketIsDeleted)
{
    auto first = std::make_unique<SingleInstance>(path);
    ASSERT_TRUE(first->start({}));
    // Without the socket a newcomer cannot reach the holder, yet the folder stays taken until the
    // holder is destroyed.
    ASSERT_TRUE(QFile::remove(folder.filePath("instance")));
    EXPECT_FALSE(SingleInstance(path).start({}));
    first.reset();
    EXPECT_TRUE(SingleInstance(path).start({}));
}

TEST_F(SingleInstanceTest, OnlyThisUserFindsIt)
{
    SingleInstance first(path);
    first.start({});
    const auto others = QFile::ReadGroup | QFile::WriteGroup | QFile::ReadOther | QFile::WriteOther;
    EXPECT_EQ(QFile::permissions(folder.filePath("instance")) & others, 0);
}

TEST_F(SingleInstanceTest, TakesOverFromAProgramThatWasKilled)
{
    // The statement runs in a child process. SIGKILL lets no destructor run, so the socket file is
    // left behind, and the next start must succeed in spite of it.
    EXPECT_EXIT(
        {
            SingleInstance killed(path);
            killed.start({});
            ::raise(SIGKILL);
        },
        testing::KilledBySignal(SIGKILL), "");
    ASSERT_TRUE(QFileInfo::exists(folder.filePath("instance")));
    SingleInstance next(path);
    EXPECT_TRUE(next.start({ "x" }));
    auto later = startAnother({});
    EXPECT_TRUE(QTest::qWaitFor([&] { return hasEnded(later); }));
    EXPECT_FALSE(later.get());
}

} // namespace
