/*
 * Writes a movie as bytes. The constructor starts the body with stage, rate and frame count, tags
 * are appended in the order of the calls, and plain() or packed() put a head before it. No tag is
 * added unasked.
 */
#include "MovieFile.h"

#include "BitWriter.h"
#include "Twips.h"

namespace runtime::movies {
namespace {
constexpr int FrameRate = 24;
constexpr int ShortLimit = 0x3f; // a length from here on has a field of its own

QByteArray zlibPacked(const QByteArray& bytes)
{
    return qCompress(bytes).mid(4); // without the length that Qt puts before it
}
} // namespace

MovieFile::MovieFile(QSizeF pixels, int version, int frames)
    : _version(version)
{
    BitWriter start;
    start.rect(QRectF(QPointF(), pixels * TwipsPerPixel));
    start.u16(FrameRate << 8);
    start.u16(frames);
    _body = start.data();
}

void MovieFile::add(Tag tag, QByteArrayView body)
{
    append(_body, tag, body);
}

void MovieFile::addTags(QByteArrayView tags)
{
    _body.append(tags);
}

void MovieFile::append(QByteArray& tags, Tag tag, QByteArrayView body)
{
    const bool isLong = body.size() >= ShortLimit;
    BitWriter head;
    // The number takes the upper ten bits and the length the lower six: tag 9 with 3 bytes gives 9
    // * 64 + 3 = 579. From 63 bytes on, these six bits are all set and the length follows.
    head.u16(int(tag) << 6 | (isLong ? ShortLimit : int(body.size())));
    if (isLong)
        head.u32(quint32(body.size()));
    tags.append(head.data()).append(body);
}

QByteArray MovieFile::plain() const
{
    return head('F') + _body;
}

QByteArray MovieFile::packed() const
{
    return head('C') + zlibPacked(_body);
}

QByteArray MovieFile::head(char packing) const
{
    constexpr int HeadSize = 8;
    BitWriter head;
    head.bytes(QByteArray(1, packing) + "WS");
    head.u8(_version);
    // The unpacked size, even when the body is packed.
    head.u32(quint32(HeadSize + _body.size()));
    return head.data();
}

} // namespace runtime::movies
