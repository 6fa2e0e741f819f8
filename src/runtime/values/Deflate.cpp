#include "runtime/values/Deflate.h"

#include <zlib.h>

#include <algorithm>
#include <limits>

namespace runtime::deflate {

namespace {
constexpr int RawFormat = -MAX_WBITS;
constexpr qsizetype ChunkLimit = std::numeric_limits<uInt>::max(); // zlib counts in 32 bits

// Gives zlib the rest of the input, as much as it can count.
void feed(z_stream& stream, QByteArrayView input, qsizetype& position)
{
    if (stream.avail_in > 0)
        return;
    const auto size = std::min(input.size() - position, ChunkLimit);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(input.data() + position));
    stream.avail_in = static_cast<uInt>(size);
    position += size;
}

// Makes room behind what has been written; false once the limit is reached.
bool makeRoom(z_stream& stream, QByteArray& output, qsizetype limit)
{
    if (stream.avail_out > 0)
        return true;
    const auto written = output.size();
    const auto size = std::min({ std::max(written, qsizetype(16 * 1024)), limit - written, ChunkLimit });
    if (size <= 0)
        return false;
    output.resize(written + size);
    stream.next_out = reinterpret_cast<Bytef*>(output.data() + written);
    stream.avail_out = static_cast<uInt>(size);
    return true;
}
} // namespace

QByteArray pack(QByteArrayView bytes)
{
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, RawFormat, MAX_MEM_LEVEL, Z_DEFAULT_STRATEGY)
        != Z_OK)
        qBadAlloc();

    QByteArray packed;
    qsizetype position = 0;
    int state = Z_OK;
    while (state != Z_STREAM_END) {
        feed(stream, bytes, position);
        makeRoom(stream, packed, std::numeric_limits<qsizetype>::max());
        state = ::deflate(&stream, position == bytes.size() ? Z_FINISH : Z_NO_FLUSH);
    }
    packed.chop(stream.avail_out);
    deflateEnd(&stream);
    return packed;
}

std::optional<QByteArray> unpack(QByteArrayView packed, qsizetype limit)
{
    z_stream stream{};
    if (inflateInit2(&stream, RawFormat) != Z_OK)
        qBadAlloc();

    QByteArray bytes;
    qsizetype position = 0;
    int state = Z_OK;
    while (state == Z_OK) {
        feed(stream, packed, position);
        // One byte more than allowed tells a text that ends at the limit from a longer one.
        if (!makeRoom(stream, bytes, limit + 1))
            break;
        state = inflate(&stream, Z_NO_FLUSH);
    }
    bytes.chop(stream.avail_out);
    inflateEnd(&stream);
    if (state != Z_STREAM_END || bytes.size() > limit)
        return std::nullopt;
    return bytes;
}

} // namespace runtime::deflate
