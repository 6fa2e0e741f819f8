/*
 * Feeds Recorder2 a minute and then half an hour of made-up speech, and reports how long the
 * longer one takes from the stop until its save button is there, and how much more memory it
 * leaves in use. A Tape takes the place of the microphone: it keeps the callback it is given, and
 * record() pushes the seconds through it as fast as the workers keep up.
 */
#include "Burden.h"
#include "Floor.h"

#include "engine/media/recorder/Recorder2.h"
#include "runtime/events/Background.h"
#include "runtime/views/Stage.h"

#include <QApplication>
#include <QElapsedTimer>

#include <cmath>

using namespace runtime;
using engine::Recorder2;

namespace {

// 3600 seconds of 16,000 bytes make 57.6 megabytes. The product is an int up to the 1e6 and
// reaches 460,800,000, which still fits.
constexpr double TwiceTheMp3 = 2 * 30 * 60 * 128'000 / 8 / 1e6; // megabytes

class Tape : public Microphone {
public:
    std::unique_ptr<Hearing> listen(Listener listener) override
    {
        // Empty until something listens, so record() may call it only after the click that starts
        // the recorder.
        heard = std::move(listener.heard);
        return std::make_unique<Hearing>();
    }
    std::function<void(const QByteArray&)> heard;
};

QByteArray secondOfSpeech()
{
    QByteArray samples(2 * Microphone::Rate, '\0');
    auto* sample = reinterpret_cast<qint16*>(samples.data());
    for (int i = 0; i < Microphone::Rate; ++i)
        sample[i] = qint16(9000 * std::sin(i / 17.0) * std::sin(i / 900.0) + std::rand() % 800);
    return samples;
}

struct Result {
    double wait = 0; // seconds from the stop until it can be saved
    double memory = 0;
};

// As time goes by: the encoder is never further behind than by a second.
Result record(Stage& stage, Tape& tape, int seconds)
{
    const auto speech = secondOfSpeech();
    auto recorder = stage.content().make<Recorder2>();
    recorder->fillParent();
    stage.update();
    stage.click(*recorder->recorderButton);
    for (int second = 0; second < seconds; ++second) {
        tape.heard(speech);
        do
            QCoreApplication::processEvents();
        while (workers().activeThreadCount() > 0);
    }
    QElapsedTimer clock;
    clock.start();
    stage.click(*recorder->recorderButton);
    while (!recorder->find("saveButton")) {
        QCoreApplication::processEvents();
        stage.update();
    }
    // Read before the recorder is removed, so that what it holds is counted.
    const Result result{ double(clock.elapsed()) / 1000, bench::megabytesInUse() };
    recorder->removeFromParent();
    return result;
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    Microphone::replace(std::make_unique<Tape>());
    auto& tape = static_cast<Tape&>(Microphone::current());
    auto stage = Stage::create();
    // The minute comes first, since its memory is the base for the half hour.
    const auto minute = record(*stage, tape, 60), half = record(*stage, tape, 30 * 60);
    bench::report("30 minutes recorded: seconds until they can be saved", half.wait, 2);
    bench::report("30 minutes recorded: memory beyond a minute's, in megabytes", half.memory - minute.memory,
        TwiceTheMp3);
}
