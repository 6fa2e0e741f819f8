/*
 * Unpacks zlib and LZMA data up to a size that the caller names. Data that breaks off still yields
 * what came before; an LZMA head that can't be used yields nothing.
 */
#include "Unpacking.h"

#include <lzma.h>
#include <zlib.h>

#include <cstdlib>

namespace runtime::movies {

qsizetype unpackZlib(QByteArrayView packed, uchar* bytes, qsizetype size)
{
    // Whatever ends it, the count tells how far it came.
    auto count = uLongf(size);
    uncompress(bytes, &count, reinterpret_cast<const Bytef*>(packed.data()), uLong(packed.size()));
    return qsizetype(count);
}

QByteArray unpackedZlib(QByteArrayView packed, qsizetype size)
{
    constexpr qsizetype HighestRatio = 1032; // of the format itself
    // A hundred packed bytes can't give more than 103200, so a larger size claims no more memory
    // than that.
    QByteArray bytes(std::min(size, packed.size() * HighestRatio), Qt::Uninitialized);
    bytes.truncate(unpackZlib(packed, reinterpret_cast<uchar*>(bytes.data()), bytes.size()));
    return bytes;
}

QByteArray unpackedLzma(QByteArrayView packed, qsizetype size)
{
    constexpr qsizetype HeadSize = 5;
    if (packed.size() < HeadSize)
        return {};
    const auto* data = reinterpret_cast<const uint8_t*>(packed.data());
    // The second entry only marks the end of the list.
    lzma_filter filters[] = { { LZMA_FILTER_LZMA1, nullptr }, { LZMA_VLI_UNKNOWN, nullptr } };
    if (lzma_properties_decode(filters, nullptr, data, HeadSize) != LZMA_OK)
        return {};
    // With no allocator given, the options come from malloc and are the caller's to free.
    const std::unique_ptr<void, decltype(&std::free)> options(filters[0].options, &std::free);
    // A file may ask for 4 GB to look back into, and needs what it unpacks to at most.
    auto& window = static_cast<lzma_options_lzma*>(filters[0].options)->dict_size;
    // For a size of 1 MB, a window of 4 GB shrinks to 1 MB; the library's minimum still holds.
    window = uint32_t(std::min<qsizetype>(window, std::max<qsizetype>(size, LZMA_DICT_SIZE_MIN)));

    lzma_stream stream = LZMA_STREAM_INIT;
    if (lzma_raw_decoder(&stream, filters) != LZMA_OK)
        return {};
    QByteArray bytes(size, Qt::Uninitialized);
    stream.next_in = data + HeadSize;
    stream.avail_in = size_t(packed.size() - HeadSize);
    stream.next_out = reinterpret_cast<uint8_t*>(bytes.data());
    stream.avail_out = size_t(bytes.size());
    // Ends when the room is full, the data is over or an error comes; the room left over is then
    // cut off.
    while (lzma_code(&stream, LZMA_FINISH) == LZMA_OK && stream.avail_out > 0) { }
    bytes.chop(qsizetype(stream.avail_out));
    lzma_end(&stream);
    return bytes;
}

} // namespace runtime::movies
