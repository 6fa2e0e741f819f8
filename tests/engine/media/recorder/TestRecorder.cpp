/*
 * Runs the recorder with a made-up microphone and checks its takes, its events and how it copes
 * with failures. The fixture puts a Tape in the microphone's place; the recorder's button starts a
 * hearing, and the test then pushes sound into the listener that the tape was given. Encoding goes
 * on in workers, so tests wait for the save button or an event rather than for a fixed time.
 * Events and the last MP3 are kept by the fixture and carry over when open() brings in another
 * recorder.
 */
#include "engine/media/TimeUtils.h"
#include "engine/media/recorder/Recorder2.h"
#include "runtime/events/Background.h"
#include "runtime/system/FileAddress.h"
#include "runtime/views/Stage.h"
#include "support/FullDisk.h"

#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

using namespace runtime;
using namespace engine;

namespace {

// Hears a tone for as long as the test says.
class Tape : public Microphone {
public:
    // Null stands for a microphone that isn't there. Otherwise the hearing lasts as long as the
    // returned object lives, and a later call replaces the listener.
    std::unique_ptr<Hearing> listen(Listener listener) override
    {
        if (!isPlugged)
            return nullptr;
        this->listener = std::move(listener);
        return std::make_unique<Running>(*this);
    }
    // Hands over the whole length in one call, so no real time passes. Samples are 16 bits, two
    // bytes each: half a second is Rate / 2 samples, or Rate bytes. There must have been a
    // listen() before, as that is where the listener comes from.
    void play(double seconds)
    {
        QByteArray samples(qsizetype(seconds * Rate) * 2, '\0');
        auto* sample = reinterpret_cast<qint16*>(samples.data());
        for (int i = 0; i < samples.size() / 2; ++i)
            sample[i] = qint16(8000 * std::sin(i * 2 * M_PI * 440 / Rate));
        listener.heard(samples);
    }

    bool isPlugged = true;
    // Hearings that are still alive: 0 means that the recorder has let go of the microphone.
    int hearings = 0;
    Listener listener;

private:
    // Refers back to the tape and counts itself out at its end, so the tape must outlive it.
    struct Running : Hearing {
        explicit Running(Tape& tape)
            : tape(tape)
        {
            tape.hearings++;
        }
        ~Running() override { tape.hearings--; }
        Tape& tape;
    };
};

// Fails at the first piece of sound, not when it is made.
class BrokenEncoder : public SoundEncoder {
    QByteArray encode(const QByteArray&) override { throw std::runtime_error("broken"); }
    QByteArray finish() override { return {}; }
};

class RecorderTest : public testing::Test {
protected:
    RecorderTest()
    {
        Microphone::replace(std::make_unique<Tape>());
        open(std::make_shared<Recorder2>());
    }
    // The order matters: removing the recorder ends its hearing, which still refers to the tape,
    // and the workers have to be done before the tape is replaced.
    ~RecorderTest() override
    {
        recorder->removeFromParent();
        workers().waitForDone();
        Microphone::replace();
    }
    static Tape& tape() { return dynamic_cast<Tape&>(Microphone::current()); }

    // Takes the former recorder off the stage first, so that press() and sees() find the buttons
    // of the new one. The events so far are kept.
    void open(std::shared_ptr<Recorder2> opened)
    {
        if (recorder)
            recorder->removeFromParent();
        recorder = stage->content().add(std::move(opened));
        recorder->fillParent();
        recorder->listen(Recorder2Event::MP3_COMPLETE, stage.get(), [this](Event& event) {
            events << "mp3Complete";
            mp3 = event.info()["data"];
        });
        for (const auto& type : { Recorder2Event::ERROR, Recorder2Event::PLAYBACK_COMPLETE })
            recorder->listen(type, stage.get(), [this](Event& event) { events << event.type().text(); });
        stage->update();
    }
    // A missing button ends just this call, not the test that made it.
    void press(const char* button)
    {
        auto* view = stage->find(button);
        ASSERT_TRUE(view) << button;
        stage->click(*view);
        stage->update();
    }
    bool sees(const char* button)
    {
        stage->update();
        return stage->find(button);
    }
    // The same button starts and ends a take.
    void record(double seconds)
    {
        press("recorderButton");
        tape().play(seconds);
        press("recorderButton");
    }
    bool canBeSaved()
    {
        return QTest::qWaitFor([&] { return sees("saveButton"); });
    }

    std::shared_ptr<Stage> stage = Stage::create({ 800, 600 });
    std::shared_ptr<Recorder2> recorder;
    QStringList events;
    Value mp3;
};

} // namespace

TEST_F(RecorderTest, givesAnMp3OnceTheTakeIsKept)
{
    record(2.5);
    EXPECT_EQ(tape().hearings, 0);
    ASSERT_TRUE(canBeSaved());
    EXPECT_TRUE(events.isEmpty()) << "nobody gets it before";
    press("saveButton");
    EXPECT_EQ(events, QStringList({ "mp3Complete" }));

    const QTemporaryDir folder;
    QFile file(folder.filePath("take.mp3"));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    // The file has to be closed before the player opens it, or its last bytes might not be written
    // yet.
    file.write(mp3.toBytes());
    file.close();
    MediaPlayer player;
    player.open(fileAddress(file.fileName()));
    ASSERT_TRUE(QTest::qWaitFor([&] { return player.isReady(); }));
    // At 128000 bits a second, 2.5 seconds make 40000 bytes.
    EXPECT_NEAR(file.size(), 2.5 * 128000 / 8, 1000);
}

TEST_F(RecorderTest, letsATakeBeHeardAndDiscarded)
{
    QByteArray wav;
    recorder->listen(Recorder2Event::WAV_COMPLETE, stage.get(),
        [&](Event& event) { wav = event.info()["data"].toBytes(); });
    record(0.4);
    ASSERT_TRUE(canBeSaved());
    // A header of 44 bytes, then two bytes for each sample.
    EXPECT_EQ(wav.size(), 44 + 2 * qsizetype(0.4 * Microphone::Rate));
    press("playStopButton");
    EXPECT_TRUE(QTest::qWaitFor([&] { return events.contains("playbackComplete"); }));
    // In milliseconds: most of the 400 that were recorded.
    EXPECT_GE(recorder->timeRecorded(), 300);
    press("discardButton");
    // Discarding also sends "mp3Complete", but with null as its data, so a listener must look at
    // the data before it takes the take as kept.
    EXPECT_EQ(events, QStringList({ "playbackComplete", "mp3Complete" }));
    EXPECT_TRUE(mp3.isNull());
}

TEST_F(RecorderTest, mayBeClosedByWhoeverTakesAFile)
{
    for (const auto& file : { Recorder2Event::WAV_COMPLETE, Recorder2Event::MP3_COMPLETE }) {
        open(std::make_shared<Recorder2>());
        // Removes the recorder while its own event is still being dispatched. The fixture's
        // pointer keeps the object alive meanwhile.
        recorder->listen(file, stage.get(), [this] { recorder->removeFromParent(); }, { .priority = 2 });
        record(0.1);
        EXPECT_TRUE(QTest::qWaitFor([this] { return !recorder->stage(); })) << file.text().toStdString();
    }
}

TEST_F(RecorderTest, saysWhatIsMissingAndGoesOn)
{
    tape().isPlugged = false;
    press("recorderButton");
    EXPECT_EQ(events, QStringList({ "error" }));
    tape().isPlugged = true;
    press("recorderButton");
    press("recorderButton");
    EXPECT_EQ(events.size(), 2) << "nothing was heard";

    bool isBroken = true;
    // Asked for an encoder again at a later take, so changing isBroken is enough to mend this same
    // recorder.
    open(std::make_shared<Recorder2>([&]() -> std::unique_ptr<SoundEncoder> {
        if (isBroken)
            return std::make_unique<BrokenEncoder>();
        return std::make_unique<Mp3Encoder>(Microphone::Rate);
    }));
    press("recorderButton");
    tape().play(0.1);
    // The two events from before are still in the list, so this is the third.
    EXPECT_TRUE(QTest::qWaitFor([&] { return events.size() == 3; }));
    EXPECT_EQ(tape().hearings, 0);
    isBroken = false;
    record(0.1);
    EXPECT_TRUE(canBeSaved());
}

TEST_F(RecorderTest, endsTheTakeWhenNothingMoreCanBeRecorded)
{
    press("recorderButton");
    tape().play(0.5);
    // Copied first, so that the function that runs isn't the tape's own member while the recorder
    // ends the take.
    const auto lost = tape().listener.lost;
    lost();
    EXPECT_TRUE(canBeSaved());

    open(std::make_shared<Recorder2>());
    press("recorderButton");
    {
        // The disk is full just within this block, and the take is saved after it.
        const FullDisk disk(1000);
        tape().play(0.5);
        EXPECT_TRUE(canBeSaved());
    }
    press("saveButton");
    // The half second would be 8000 bytes; more than 6400 must have been kept.
    EXPECT_GT(mp3.toBytes().size(), 0.4 * 128000 / 8);
    EXPECT_FALSE(events.contains("error"));
}

TEST_F(RecorderTest, isFreeAndSilentOnceItIsClosed)
{
    press("recorderButton");
    tape().play(0.5);
    recorder->removeFromParent();
    EXPECT_EQ(tape().hearings, 0);
    workers().waitForDone();
    // Lets the event loop run once the workers are done, so that a late result would still show up
    // in events.
    QTest::qWait(20);
    EXPECT_TRUE(events.isEmpty());
}

TEST(TimeUtils, countsToTheNearestSecond)
{
    // Takes milliseconds and rounds: 499 is still 0, 500 is 1 second, and 59'500 carries into the
    // minutes. Minutes go past 60, as 3'700'000 is 61 * 60 + 40 seconds. A negative time is
    // rounded by its size and gets its sign in front.
    const std::pair<int, const char*> cases[]
        = { { 0, "00:00" }, { 499, "00:00" }, { 500, "00:01" }, { 59'499, "00:59" }, { 59'500, "01:00" },
              { 3'659'400, "60:59" }, { 3'700'000, "61:40" }, { -59'500, "-01:00" } };
    for (const auto& [time, text] : cases)
        EXPECT_EQ(TimeUtils::toTimeCode(time), text);
}
