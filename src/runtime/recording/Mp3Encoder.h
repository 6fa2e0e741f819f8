#pragma once

#include <QByteArray>

#include <memory>

namespace runtime {

// Makes an MP3 file of samples of 16 bits, one channel, piece by piece. Any thread may use it, one at a time.
class SoundEncoder {
public:
    virtual ~SoundEncoder() = default;
    // What can be written so far; they throw std::runtime_error.
    virtual QByteArray encode(const QByteArray& samples) = 0;
    virtual QByteArray finish() = 0;
};

class Mp3Encoder : public SoundEncoder {
public:
    explicit Mp3Encoder(int samplesPerSecond);
    ~Mp3Encoder() override;

    QByteArray encode(const QByteArray& samples) override;
    QByteArray finish() override;

private:
    QByteArray encodeWhole(); // frames: what is left waits for more

    void* _shine; // its own type
    QByteArray _waiting;
};

} // namespace runtime
