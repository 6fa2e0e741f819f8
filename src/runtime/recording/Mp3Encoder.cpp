/*
 * Cuts a stream of samples into the frames that shine takes and gathers the MP3 bytes that come
 * back. encode() adds to the waiting bytes and encodes what is whole; finish() fills up the rest
 * and empties the encoder, so it comes last.
 */
#include "runtime/recording/Mp3Encoder.h"

#include <stdexcept>

extern "C" {
#include <shine/layer3.h>
}

namespace runtime {

Mp3Encoder::Mp3Encoder(int samplesPerSecond)
{
    shine_config_t config{};
    shine_set_config_mpeg_defaults(&config.mpeg);
    config.mpeg.mode = MONO;
    config.wave = { PCM_MONO, samplesPerSecond };
    _shine = shine_initialise(&config);
    if (!_shine)
        throw std::runtime_error("The sound can't be encoded");
}

Mp3Encoder::~Mp3Encoder()
{
    shine_close(shine_t(_shine));
}

QByteArray Mp3Encoder::encode(const QByteArray& samples)
{
    _waiting += samples;
    return encodeWhole();
}

QByteArray Mp3Encoder::encodeWhole()
{
    const auto frame = shine_samples_per_pass(shine_t(_shine)) * int(sizeof(qint16));
    QByteArray file;
    qsizetype at = 0;
    // With frames of 2304 bytes, 5000 waiting bytes give two frames and leave 392.
    for (; at + frame <= _waiting.size(); at += frame) {
        int size = 0;
        auto* samples = reinterpret_cast<qint16*>(_waiting.data() + at);
        const auto* bytes = shine_encode_buffer_interleaved(shine_t(_shine), samples, &size);
        file.append(reinterpret_cast<const char*>(bytes), size);
    }
    _waiting.remove(0, at);
    return file;
}

QByteArray Mp3Encoder::finish()
{
    const auto frame = shine_samples_per_pass(shine_t(_shine)) * int(sizeof(qint16));
    // Less than one frame waits here, since every encode() takes out the whole ones, so the number
    // of zeros is positive.
    if (!_waiting.isEmpty())
        _waiting.append(frame - _waiting.size(), '\0'); // silence
    auto file = encodeWhole();
    int size = 0;
    const auto* bytes = shine_flush(shine_t(_shine), &size);
    return file.append(reinterpret_cast<const char*>(bytes), size);
}

} // namespace runtime
