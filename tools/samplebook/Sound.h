#pragma once

#include <QString>

#include <vector>

namespace samplebook {

// Sound as numbers: one channel of 22,050 a second.
class Sound {
public:
    static constexpr int Rate = 22050;

    static Sound silence(double seconds);
    // A text read aloud; `voice` tells speakers apart, from 0.
    static Sound speech(const QString& text, int voice);
    // "eruption", "seisme" or "vagues", made of noise.
    static Sound ofNature(const QString& name, double seconds);

    double seconds() const { return double(_samples.size()) / Rate; }
    void append(const Sound& other);

    void saveWav(const QString& path) const;
    void saveMp3(const QString& path) const;

    QByteArray bytes() const; // of 16 bits, the lower one first

private:
    std::vector<qint16> _samples;
};

} // namespace samplebook
