#include "BitmapReader.h"

#include "BitReader.h"
#include "Unpacking.h"

#include <QBuffer>
#include <QImageReader>
#include <QtEndian>

namespace runtime::movies {
namespace {

constexpr qint64 MostPixels = 64 * 1024 * 1024;
constexpr qint64 MostPixelsKept = 8 * 1024 * 1024;

qint64 pixelsOf(QSize size)
{
    return qint64(size.width()) * size.height();
}

// Photographs come in several pieces, each with its own start and end; together they make one file.
QByteArray joinedJpeg(QByteArrayView tables, QByteArrayView picture)
{
    constexpr quint8 Mark = 0xff, Start = 0xd8, End = 0xd9, Scan = 0xda;
    QByteArray joined("\xff\xd8");
    for (auto piece : { tables, picture }) {
        while (piece.size() >= 4 && quint8(piece[0]) == Mark) {
            const auto kind = quint8(piece[1]);
            if (kind == Scan) {
                joined += piece;
                break;
            }
            if (kind == Start || kind == End || kind == Mark) {
                piece = piece.sliced(kind == Mark ? 1 : 2);
                continue;
            }
            const auto size
                = std::min<qsizetype>(2 + qFromBigEndian<quint16>(piece.data() + 2), piece.size());
            joined += piece.first(size);
            piece = piece.sliced(size);
        }
    }
    return joined;
}

BitmapPtr readFile(const QByteArray& bytes, const char* format, QByteArrayView alpha = {})
{
    QBuffer buffer;
    buffer.setData(bytes);
    buffer.open(QIODevice::ReadOnly);
    QImageReader reader(&buffer, format);
    const auto size = reader.size();
    if (size.isEmpty() || pixelsOf(size) > MostPixels)
        return nullptr;

    // By halves, which a photograph's format gives almost for nothing.
    auto kept = size;
    while (pixelsOf(kept) > MostPixelsKept)
        kept = { (kept.width() + 1) / 2, (kept.height() + 1) / 2 };
    if (kept != size)
        reader.setScaledSize(kept);
    auto image = reader.read();
    if (image.isNull())
        return nullptr;
    return std::make_shared<Bitmap>(std::move(image), size);
}

BitmapPtr readLossless(BitReader& reader, bool hasAlpha)
{
    const int kind = reader.u8();
    const QSize size{ reader.u16(), reader.u16() };
    if (size.isEmpty() || kind != 5)
        return nullptr;
    QImage image(size, hasAlpha ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    image.fill(0);
    unpackZlib(reader.rest(), image.bits(), image.sizeInBytes());
    qFromBigEndian<quint32>(image.constBits(), pixelsOf(size), image.bits());
    return std::make_shared<Bitmap>(std::move(image), size);
}

} // namespace

BitmapPtr readBitmap(const Dictionary::Definition& definition, QByteArrayView jpegTables)
{
    BitReader reader(definition.body);
    reader.u16(); // its number
    switch (definition.tag) {
    case Tag::DefineBitsLossless:
    case Tag::DefineBitsLossless2:
        return readLossless(reader, definition.tag == Tag::DefineBitsLossless2);
    case Tag::DefineBits:
        return readFile(joinedJpeg(jpegTables, reader.rest()), "jpeg");
    case Tag::DefineBitsJpeg2:
        return readFile(joinedJpeg({}, reader.rest()), "jpeg");
    default:
        return nullptr;
    }
}

} // namespace runtime::movies
