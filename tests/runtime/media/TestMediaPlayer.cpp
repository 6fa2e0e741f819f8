/*
 * Plays short films and sounds made for the purpose and checks time, picture and events of the
 * player. The fixture writes down the name of each event it hears; a test acts on the player, lets
 * the event loop run until an event or a state arrives, and then looks. Events reach the list only
 * while that loop runs, which some tests use to have an end reported late.
 */
#include "runtime/media/MediaPlayer.h"
#include "support/MediaFiles.h"

#include <gtest/gtest.h>

#include <QElapsedTimer>
#include <QTest>
#include <QThread>

namespace runtime {
namespace {

class Media : public testing::Test {
protected:
    void SetUp() override
    {
        for (const auto& type : { media::Ready, media::End, media::Error })
            player.listen(type, &player, [this, type] { heard << type.text(); });
    }
    testing::AssertionResult hears(const EventType& type)
    {
        // Also true at once for an event that came before the call. The list is emptied
        // afterwards, with whatever else it held, so that the next question is about new events
        // only.
        const bool isHeard = QTest::qWaitFor([&] { return heard.contains(type.text()); }, 30'000);
        heard.clear();
        return isHeard ? testing::AssertionSuccess() : testing::AssertionFailure() << qPrintable(type.text());
    }
    void open(const QString& address)
    {
        player.open(address);
        ASSERT_TRUE(hears(media::Ready));
    }
    bool isRed() const
    {
        // The middle of a picture of 160 by 120.
        const QColor middle = player.picture().pixelColor(80, 60);
        return middle.red() > 200 && middle.blue() < 50;
    }

    static tests::MediaFiles& files()
    {
        // Made at the first use and shared by the tests that follow.
        static tests::MediaFiles files;
        return files;
    }
    MediaPlayer player;
    QStringList heard;
};

TEST_F(Media, StandsAtTheFirstPictureOfAFilm)
{
    // The accent, the space and the percent sign must survive the way into an address and back.
    open(files().film(2, "été 100%.mp4"));
    EXPECT_EQ(player.pictureSize(), QSize(160, 120));
    EXPECT_NEAR(player.duration(), 2, 0.1);
    EXPECT_EQ(player.time(), 0);
    EXPECT_FALSE(player.isPlaying());
    EXPECT_TRUE(isRed());
}

TEST_F(Media, PlaysInTimeToItsEndAndAgain)
{
    open(files().sound(1));
    EXPECT_TRUE(player.pictureSize().isEmpty());
    // The second round starts from the end that the first one reached: play has to begin anew
    // there.
    for (int round = 0; round < 2; ++round) {
        QElapsedTimer clock;
        clock.start();
        player.play();
        EXPECT_TRUE(player.isPlaying());
        ASSERT_TRUE(hears(media::End));
        EXPECT_GT(clock.elapsed(), 850); // a sound without a device has nothing to wait for but the clock
        EXPECT_FALSE(player.isPlaying());
        EXPECT_NEAR(player.time(), 1, 0.1);
    }
}

TEST_F(Media, GoesWhereTheLastSeekLeads)
{
    open(files().film(4));
    // No event loop runs between these, so each seek comes while the one before may still be under
    // way.
    for (const double goal : { 3.2, 0.4, 3.9, 1.0, 3.0 })
        player.seek(goal);
    // The goal counts as the time at once, before its picture is there.
    EXPECT_EQ(player.time(), 3.0);
    EXPECT_TRUE(QTest::qWaitFor([&] { return !isRed(); }));
    EXPECT_NEAR(player.time(), 3.0, 0.05);

    player.play();
    player.seek(0.5);
    EXPECT_TRUE(QTest::qWaitFor([&] { return isRed(); }));
    EXPECT_TRUE(QTest::qWaitFor([&] { return player.time() > 0.7; }));
    // Tells that it went on from 0.5 and not from 3.
    EXPECT_LT(player.time(), 2);
    EXPECT_TRUE(player.isPlaying());
}

TEST_F(Media, StandsAtTheVeryEndAndComesBack)
{
    for (const auto& source : { files().film(1), files().sound(1), files().sound(1, "sound.m4a") }) {
        open(source);
        // Behind the end of a source of one second, so it must come to stand at 1.
        player.seek(2);
        QTest::qWait(200);
        EXPECT_NEAR(player.time(), 1, 0.1) << qPrintable(source);
        player.seek(0.5);
        QTest::qWait(200);
        EXPECT_NEAR(player.time(), 0.5, 0.05) << qPrintable(source);
    }
}

TEST_F(Media, RestsWhereItIsPutAfterItsEnd)
{
    open(files().sound(1));
    player.seek(0.9);
    player.play();
    ASSERT_TRUE(hears(media::End));
    player.seek(0.2);
    QTest::qWait(300);
    EXPECT_NEAR(player.time(), 0.2, 0.05);
}

TEST_F(Media, PlaysOnFromWhereASeekLeadsThoughItsEndIsReportedLate)
{
    open(files().sound(1));
    player.seek(0.9);
    player.play();
    ASSERT_TRUE(QTest::qWaitFor([&] { return player.time() > 0.9; }));
    // Sleeping blocks this thread and its event loop, while a wait by QTest would deliver the end.
    QThread::msleep(400); // the end is reached and waits to be told
    player.seek(0.3);
    ASSERT_TRUE(QTest::qWaitFor([&] { return player.time() > 0.35; }));
    EXPECT_LT(player.time(), 0.9);
    EXPECT_TRUE(player.isPlaying());
    // The end that was overtaken by the seek must not be told any more. The one heard next is that
    // of the sound played on from 0.3.
    EXPECT_EQ(heard, QStringList());
    EXPECT_TRUE(hears(media::End));
}

TEST_F(Media, SaysWhatItCannotPlay)
{
    const auto noise = files().write("noise.mp4", QByteArray("this is no film").repeated(100));
    // A file that isn't there, one that is no film, and an address on the net.
    for (const auto& address : { files().address("nowhere.mp4"), noise, QString("http://x/y") }) {
        player.open(address);
        EXPECT_TRUE(hears(media::Error)) << qPrintable(address);
        EXPECT_FALSE(player.isReady());
    }
    // After three failures the same player must still open a good source.
    open(files().sound(1));
}

TEST_F(Media, MayBeClosedAtAnyTime)
{
    const auto film = files().film(2);
    // Twenty waits from 0 to 57 milliseconds, to close the film at different stages of its
    // opening.
    for (int wait = 0; wait < 60; wait += 3) {
        player.open(film);
        player.play();
        player.seek(1);
        QTest::qWait(wait);
        player.open({});
    }
    // What was heard while a film was open is of no interest; from here on silence is expected.
    heard.clear();
    QTest::qWait(100);
    EXPECT_EQ(heard, QStringList());
}

} // namespace
} // namespace runtime
