/*
 * Makes, joins and saves sounds held as 16-bit samples. Nature sounds are computed sample by
 * sample: a function of time shapes the loudness and the pitch of filtered noise, and ofNature()
 * fades and limits the result. Speech comes from espeak-ng, and MP3 files are made by ffmpeg,
 * which gets the bare samples through its input.
 */
#include "Sound.h"

#include "Files.h"
#include "Program.h"

#include <QDataStream>
#include <QIODevice>

#include <cmath>
#include <cstring>
#include <random>
#include <stdexcept>

namespace samplebook {
namespace {

constexpr int WavHeader = 44;
constexpr double Turn = 2 * M_PI;

// Noise without the tones above a frequency, by two filters in a row.
class DeepNoise {
public:
    // Moves both filters on by one sample, so it must be called once for each sample, in order.
    // The frequency may change from call to call.
    double next(double frequency)
    {
        // The part of the way each filter goes towards its input: about 0.036 for 130 Hz. The
        // lower the frequency, the smaller the step and the weaker the result, which the division
        // below makes up for.
        const double share = 1 - std::exp(-Turn * frequency / Sound::Rate);
        _once += share * (_noise(_random) - _once);
        _twice += share * (_once - _twice);
        return _twice / std::sqrt(share); // as loud at any frequency
    }

private:
    // A fixed seed: the same name and length give the same sound at each run.
    std::minstd_rand _random{ 7 };
    std::uniform_real_distribution<double> _noise{ -1, 1 };
    double _once = 0;
    double _twice = 0;
};

// A rumble that swells and dies away, with a blast now and then.
double eruption(double time, DeepNoise& noise)
{
    const double swell = 0.35 + 0.25 * std::sin(time * 0.9) * std::sin(time * 2.3);
    // A blast comes at 0, 3.1, 6.2 seconds and so on. After one second about a ninth of it is
    // left, and the noise has sunk from 590 Hz towards 90.
    const double sinceBlast = std::fmod(time, 3.1);
    const double blast = std::exp(-sinceBlast * 2.2);
    return (swell + 0.9 * blast) * noise.next(90 + 500 * blast);
}

// The first waves, then the second, stronger ones.
double earthquake(double time, DeepNoise& noise)
{
    const double first = time > 1 ? 0.25 * std::exp(-(time - 1) / 3) : 0;
    const double second = time > 4 ? 0.9 * std::exp(-(time - 4) / 3.5) : 0;
    return (0.01 + first + second) * noise.next(130) * (1 + 0.4 * std::sin(time * 40));
}

// Waves come every five seconds; each breaks, then draws back over the pebbles.
double sea(double time, DeepNoise& noise)
{
    const double phase = std::fmod(time, 5.0) / 5;
    // The exponent 0.6 puts the peak early, at about 1.6 of the 5 seconds, so a wave rises faster
    // than it falls. The cube leaves a calm stretch between waves.
    const double height = std::pow(std::sin(M_PI * std::pow(phase, 0.6)), 3);
    return (0.08 + 0.5 * height) * noise.next(400 + 2600 * height);
}

} // namespace

Sound Sound::silence(double seconds)
{
    Sound sound;
    sound._samples.resize(std::size_t(seconds * Rate));
    return sound;
}

Sound Sound::speech(const QString& text, int voice)
{
    static const char* const voices[] = { "fr+f2", "fr+m3", "fr+f4", "fr+m7" };
    const auto wav = runProgram(
        "espeak-ng", { "-v", voices[std::size_t(voice) % std::size(voices)], "-s", "140", "--stdout", text });
    Sound sound;
    // Output with no more than a header gives an empty sound. The length comes from the bytes
    // received, not from the header.
    if (wav.size() > WavHeader) {
        sound._samples.resize(std::size_t(wav.size() - WavHeader) / 2);
        std::memcpy(sound._samples.data(), wav.constData() + WavHeader, sound._samples.size() * 2);
    }
    return sound;
}

Sound Sound::ofNature(const QString& name, double seconds)
{
    const auto wave = name == "eruption" ? eruption
        : name == "seisme"               ? earthquake
        : name == "vagues"               ? sea
                                         : nullptr;
    if (!wave)
        throw std::runtime_error(qPrintable(name + ": no such sound"));

    constexpr double Fade = 0.8;
    DeepNoise noise;
    auto sound = silence(seconds);
    for (std::size_t i = 0; i < sound._samples.size(); ++i) {
        const double time = double(i) / Rate;
        // Rises from 0 to 1 in the first 0.8 seconds and falls likewise at the end. A sound of one
        // second gets no further than 0.625, in its middle.
        const double fade = std::min({ 1.0, time / Fade, (seconds - time) / Fade });
        // tanh stays within -1 and 1, so loud peaks are rounded off and the result fits into 16
        // bits.
        sound._samples[i] = qint16(32000 * std::tanh(1.4 * fade * wave(time, noise)));
    }
    return sound;
}

void Sound::append(const Sound& other)
{
    _samples.insert(_samples.end(), other._samples.begin(), other._samples.end());
}

QByteArray Sound::bytes() const
{
    return { reinterpret_cast<const char*>(_samples.data()), qsizetype(_samples.size() * 2) };
}

void Sound::saveWav(const QString& path) const
{
    const auto samples = bytes();
    QByteArray file;
    QDataStream wav(&file, QIODevice::WriteOnly);
    wav.setByteOrder(QDataStream::LittleEndian);
    wav.writeRawData("RIFF", 4);
    // Counts what follows the first eight bytes: 44,136 for a second of sound.
    wav << quint32(WavHeader - 8 + samples.size());
    wav.writeRawData("WAVEfmt ", 8);
    wav << quint32(16) << quint16(1) << quint16(1) << quint32(Rate) << quint32(Rate * 2) << quint16(2)
        << quint16(16);
    wav.writeRawData("data", 4);
    wav << quint32(samples.size());
    writeFile(path, file + samples);
}

void Sound::saveMp3(const QString& path) const
{
    // The input has no header, so the options before "-i" must describe it; those after it are for
    // the MP3.
    runProgram("ffmpeg",
        { "-v", "error", "-y", "-f", "s16le", "-ar", QString::number(Rate), "-ac", "1", "-i", "-", "-b:a",
            "56k", path },
        [this](QIODevice& input) { input.write(bytes()); });
}

} // namespace samplebook
