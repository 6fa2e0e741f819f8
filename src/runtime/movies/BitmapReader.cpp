/*
 * Turns the picture tags of a movie into Bitmaps. read() picks the way by tag, and readFile() goes
 * on by the first bytes of the data. Each way learns the size first and takes its share of the
 * Allowance, and only then hands a decoding function to start(); without room there is no bitmap.
 * The bitmap is returned with its declared size, and its pixels come through setImage() when the
 * function runs.
 */
#include "BitmapReader.h"

#include "Unpacking.h"

#include <QBuffer>
#include <QImageReader>
#include <QtEndian>

namespace runtime::movies {
namespace {

constexpr quint8 Mark = 0xff, Start = 0xd8, End = 0xd9, Scan = 0xda;

qint64 pixelsOf(QSize size)
{
    // Widened before multiplying: 65535 x 65535 is more than an int holds.
    return qint64(size.width()) * size.height();
}

qint64 bytesFor(QSize size)
{
    // Four bytes a pixel; the halves add a quarter, a sixteenth and so on, together a third. 300
    // pixels count as 1600 bytes.
    return 4 * pixelsOf(size) * 4 / 3; // with its halves
}

QSize sizeOf(const QByteArray& file, const char* format)
{
    QBuffer buffer;
    buffer.setData(file);
    // Asks the reader for the size alone, so that the allowance can be checked before the pixels
    // are decoded.
    return QImageReader(&buffer, format).size();
}

// Photographs come in several pieces, each with its own start and end; together they make one file.
QByteArray joinedJpeg(QByteArrayView tables, QByteArrayView picture)
{
    QByteArray joined("\xff\xd8");
    for (auto piece : { tables, picture }) {
        // Four bytes are needed for a mark, its kind and the length that follows.
        while (piece.size() >= 4 && quint8(piece[0]) == Mark) {
            const auto kind = quint8(piece[1]);
            // What follows a scan's header is packed data without a length, so the rest is taken
            // as it is, its end mark included. The break leaves this piece only.
            if (kind == Scan) {
                joined += piece;
                break;
            }
            // Starts and ends within the pieces are dropped, as one start stands in front already.
            // Of two marks in a row the first is filling, so only one byte goes.
            if (kind == Start || kind == End || kind == Mark) {
                piece = piece.sliced(kind == Mark ? 1 : 2);
                continue;
            }
            // The length counts its own two bytes but not the mark, hence the 2. It is cut to what
            // is there, and as it is at least 2 the loop moves on.
            const auto size
                = std::min<qsizetype>(2 + qFromBigEndian<quint16>(piece.data() + 2), piece.size());
            joined += piece.first(size);
            piece = piece.sliced(size);
        }
    }
    return joined;
}

// Old writers let colours be brighter than their alpha allows.
void setAlpha(QImage& image, QByteArrayView packed, QSize size)
{
    QImage alpha(size, QImage::Format_Alpha8);
    // One byte a pixel, at the declared size. If there are too few, the picture stays as it was
    // decoded.
    const auto bytes = unpackedZlib(packed, pixelsOf(size));
    if (alpha.isNull() || bytes.size() < pixelsOf(size))
        return;
    // Row by row, as QImage pads its rows to four bytes and the unpacked ones have no gaps.
    for (int y = 0; y < size.height(); ++y)
        std::copy_n(bytes.constData() + qsizetype(y) * size.width(), size.width(), alpha.scanLine(y));
    // The photograph may have been decoded at a half or less, and the loop below needs an alpha
    // for each of its pixels.
    if (image.size() != size)
        alpha = alpha.scaled(image.size(), Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                    .convertToFormat(QImage::Format_Alpha8);

    image.convertTo(QImage::Format_RGB32);
    // The colours are multiplied by their alpha already; converting instead of relabelling would
    // treat them as plain colours.
    image.reinterpretAsFormat(QImage::Format_ARGB32_Premultiplied);
    for (int y = 0; y < image.height(); ++y) {
        auto* line = reinterpret_cast<QRgb*>(image.scanLine(y));
        std::transform(line, line + image.width(), alpha.constScanLine(y), line, [](QRgb pixel, int alpha) {
            // A premultiplied colour may not exceed its alpha: 200 with an alpha of 128 becomes
            // 128.
            return qRgba(std::min(qRed(pixel), alpha), std::min(qGreen(pixel), alpha),
                std::min(qBlue(pixel), alpha), alpha);
        });
    }
}

// Rows of one byte a pixel, behind the colours that they count.
QImage indexed(QByteArrayView packed, int colors, QSize size, bool hasAlpha)
{
    const int colorSize = hasAlpha ? 4 : 3;
    // Rows are filled up to four bytes: a width of 5 takes 8.
    const auto rowSize = (size.width() + 3) & ~3;
    auto bytes = unpackedZlib(packed, colorSize * colors + qsizetype(rowSize) * size.height());
    // Brought to the full length, so that the table and the rows below stay within the array even
    // if less was unpacked.
    bytes.resize(colorSize * colors + qsizetype(rowSize) * size.height());

    BitReader table(bytes);
    // Has a place for every value of a byte, so an index beyond the declared colours finds 0 and
    // not foreign memory.
    std::array<QRgb, 256> palette{};
    for (int i = 0; i < colors; ++i)
        palette[size_t(i)] = table.color(hasAlpha).rgba();
    const auto* rows = reinterpret_cast<const uchar*>(bytes.constData()) + colorSize * colors;
    QImage image(size, hasAlpha ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    for (int y = 0; y < size.height(); ++y) {
        const auto* row = rows + qsizetype(y) * rowSize;
        std::transform(row, row + size.width(), reinterpret_cast<QRgb*>(image.scanLine(y)),
            [&](uchar index) { return palette[index]; });
    }
    return image;
}

// Rows of two bytes a pixel, with five bits a colour.
QImage coarse(QByteArrayView packed, QSize size)
{
    // Filled up to four bytes here too: 3 pixels are 6 bytes and take 8.
    const auto rowSize = (2 * size.width() + 3) & ~3;
    auto bytes = unpackedZlib(packed, qsizetype(rowSize) * size.height());
    bytes.resize(qsizetype(rowSize) * size.height());
    // Swapped in place, from the highest byte first to the order of this machine, which QImage
    // expects.
    qFromBigEndian<quint16>(bytes.constData(), bytes.size() / 2, bytes.data());
    // This image only borrows the bytes; the conversion gives the result pixels of its own before
    // they go.
    return QImage(reinterpret_cast<const uchar*>(bytes.constData()), size.width(), size.height(), rowSize,
        QImage::Format_RGB555)
        .convertToFormat(QImage::Format_RGB32);
}

QImage whole(QByteArrayView packed, QSize size, bool hasAlpha)
{
    QImage image(size, hasAlpha ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    // Unpacks straight into the image. That works because rows of four bytes a pixel need no
    // filling, so all of them are one run. What is missing at the end becomes zero.
    const auto count = unpackZlib(packed, image.bits(), image.sizeInBytes());
    std::fill(image.bits() + count, image.bits() + image.sizeInBytes(), uchar(0));
    // The bytes lie as alpha, red, green, blue; read as one number, the highest first, they make a
    // QRgb.
    qFromBigEndian<quint32>(image.constBits(), pixelsOf(size), image.bits());
    return image;
}

} // namespace

BitmapReader::BitmapReader(Allowance& allowance)
    : _allowance(allowance)
{
}

BitmapPtr BitmapReader::read(Tag tag, QByteArrayView body)
{
    BitReader reader(body);
    reader.u16(); // its number
    switch (tag) {
    case Tag::DefineBits:
        return readJpeg(joinedJpeg(_jpegTables, reader.rest()));
    case Tag::DefineBitsJpeg2:
        return readFile(reader.rest());
    case Tag::DefineBitsJpeg3:
    case Tag::DefineBitsJpeg4: {
        // The length of the picture comes first, as the packed alpha follows right behind it. The
        // picture has to be taken before rest() is asked for.
        const auto size = qsizetype(reader.u32());
        if (tag == Tag::DefineBitsJpeg4)
            reader.u16(); // how to hide the blocks of a poor one
        const auto picture = reader.bytes(size);
        return readFile(picture, reader.rest());
    }
    case Tag::DefineBitsLossless:
    case Tag::DefineBitsLossless2:
        return readLossless(reader, tag == Tag::DefineBitsLossless2);
    default:
        return nullptr;
    }
}

BitmapPtr BitmapReader::readFile(QByteArrayView bytes, QByteArrayView alpha)
{
    constexpr int BytesPerPixel = 12; // some have 16 bits a colour
    // The data decides and not the tag, since these tags may hold any of the three formats. The
    // separate alpha is used for JPEG only.
    const char* format = bytes.startsWith("\x89PNG\r\n") ? "png" : bytes.startsWith("GIF8") ? "gif" : nullptr;
    if (!format)
        return readJpeg(joinedJpeg({}, bytes), alpha);

    // A copy that the decoding function can own.
    const auto file = bytes.toByteArray();
    const auto size = sizeOf(file, format);
    if (!_allowance.takePicture(pixelsOf(size), BytesPerPixel * pixelsOf(size)))
        return nullptr;
    return start(size, [=] { return QImage::fromData(file, format); });
}

BitmapPtr BitmapReader::readJpeg(const QByteArray& jpeg, QByteArrayView alpha)
{
    constexpr qint64 MostPixelsKept = 8 * 1024 * 1024;
    const auto size = sizeOf(jpeg, "jpeg");
    const auto pixels = pixelsOf(size);

    // Some draw the photograph again and again, each time a little finer, and keep all of it at hand.
    const auto scans = QByteArrayView(jpeg).count("\xff\xda");
    // A million pixels in 10 scans count as 3.5 million, even if fewer are kept.
    const auto work = scans > 1 ? pixels + pixels / 4 * scans : pixels;
    const auto notes = scans > 1 ? 6 * pixels : 0;

    // By halves, which the format gives almost for nothing.
    auto kept = size;
    // 6000 x 4000 is over the limit and becomes 3000 x 2000. Rounding up keeps a side from
    // reaching 0. The notes don't shrink along: if they alone are too much, this ends at one pixel
    // and the allowance refuses.
    while (pixelsOf(kept) > MostPixelsKept
        || (pixelsOf(kept) > 1 && bytesFor(kept) + notes > _allowance.bytesLeft()))
        kept = { (kept.width() + 1) / 2, (kept.height() + 1) / 2 };
    if (!_allowance.takePicture(work, bytesFor(kept) + notes))
        return nullptr;

    // The bitmap keeps the full size, and level() makes up for the fewer pixels. The function owns
    // the JPEG but only views the alpha, whose bytes must last until it has run.
    return start(size, [=] {
        QBuffer buffer;
        buffer.setData(jpeg);
        QImageReader reader(&buffer, "jpeg");
        if (kept != size)
            reader.setScaledSize(kept);
        auto image = reader.read();
        if (!alpha.isEmpty() && !image.isNull())
            setAlpha(image, alpha, size);
        return image;
    });
}

BitmapPtr BitmapReader::readLossless(BitReader& reader, bool hasAlpha)
{
    enum Kind { Indexed = 3, Coarse = 4, Whole = 5 };
    const int kind = reader.u8();
    // Braces evaluate from left to right, so the width is read before the height.
    const QSize size{ reader.u16(), reader.u16() };
    // Stored as one less: 255 means 256 colours.
    const int colors = kind == Indexed ? reader.u8() + 1 : 0;
    const auto packed = reader.rest();
    // Two bytes a pixel for unpacked rows, as the coarse kind needs, besides the image and its
    // halves.
    if (!_allowance.takePicture(pixelsOf(size), 2 * pixelsOf(size) + bytesFor(size)))
        return nullptr;
    // Here too packed is only a view, and the movie's bytes must outlast the decoding. A kind
    // other than 3 and 4 is read as whole.
    return start(size, [=] {
        return kind == Indexed ? indexed(packed, colors, size, hasAlpha)
            : kind == Coarse   ? coarse(packed, size)
                               : whole(packed, size, hasAlpha);
    });
}

BitmapPtr BitmapReader::start(QSize size, std::function<QImage()> decode)
{
    auto bitmap = std::make_shared<Bitmap>(size);
    // The function shares the bitmap, which thus lives until it is decoded even if the caller has
    // let go of it.
    _decoders.start([bitmap, decode = std::move(decode)] { bitmap->setImage(decode()); });
    return bitmap;
}

} // namespace runtime::movies
