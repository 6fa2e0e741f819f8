/*
 * Appends numbers, text and shapes to a byte array. bits() fills the last byte from its highest
 * bit down, and _free counts what is left of it; align() gives up that remainder. Whole numbers
 * and bytes align first, so later bits never land in them. Shapes store a shared bit count ahead
 * of their numbers, found by signedWidth().
 */
#include "BitWriter.h"

#include <bit>
#include <cmath>

namespace runtime::movies {

void BitWriter::bits(quint32 value, int count)
{
    while (count > 0) {
        if (_free == 0) {
            _data.append('\0');
            _free = 8;
        }
        int taken = std::min(count, _free);
        // Takes the highest bits that are still to be written. With 3 bits free, 10011 puts 100
        // into this byte, and 11 into the top of the next, which becomes 0xc0.
        auto part = (value >> (count - taken)) & ((1u << taken) - 1);
        _data.back() = char(quint8(_data.back()) | part << (_free - taken));
        _free -= taken;
        count -= taken;
    }
}

void BitWriter::u8(int value)
{
    align();
    _data.append(char(value));
}

void BitWriter::u16(int value)
{
    u8(value);
    u8(value >> 8);
}

void BitWriter::u32(quint32 value)
{
    u16(int(value & 0xffff));
    u16(int(value >> 16));
}

void BitWriter::bytes(QByteArrayView bytes)
{
    align();
    _data.append(bytes);
}

void BitWriter::text(const QString& text)
{
    bytes(text.toUtf8());
    u8(0);
}

void BitWriter::color(const QColor& color)
{
    for (int part : { color.red(), color.green(), color.blue(), color.alpha() })
        u8(part);
}

void BitWriter::rect(const QRectF& twips)
{
    // Rounded outwards, so that the whole rectangle stays inside: a left edge of -3.5 becomes -4,
    // a right one of 3.5 becomes 4.
    auto left = qint32(std::floor(twips.left())), right = qint32(std::ceil(twips.right()));
    auto top = qint32(std::floor(twips.top())), bottom = qint32(std::ceil(twips.bottom()));
    int count = signedWidth({ left, right, top, bottom });

    align();
    bits(quint32(count), 5);
    for (auto edge : { left, right, top, bottom })
        bits(quint32(edge), count);
    align();
}

void BitWriter::matrix(const QTransform& matrix)
{
    auto pair = [this](qint32 first, qint32 second) {
        int count = signedWidth({ first, second });
        bits(quint32(count), 5);
        bits(quint32(first), count);
        bits(quint32(second), count);
    };
    auto fixed = [](qreal value) {
        return qint32(std::lround(value * 65536));
    };

    align();
    // Scale and turn are always written, even for a plain move, so both flags are on. 1.5 is
    // stored as 98304.
    flag(true);
    pair(fixed(matrix.m11()), fixed(matrix.m22()));
    flag(true);
    pair(fixed(matrix.m12()), fixed(matrix.m21()));
    pair(qint32(std::lround(matrix.dx())), qint32(std::lround(matrix.dy())));
    align();
}

int BitWriter::signedWidth(std::initializer_list<qint32> values)
{
    int count = 0;
    // A negative number needs as many bits as its complement, and one for the sign: -4 has 3 as
    // complement and takes 3 bits, 7 takes 4, and 0 takes 1.
    for (auto value : values)
        count = std::max(count, width(quint32(value < 0 ? ~value : value)) + 1);
    return count;
}

int BitWriter::width(quint32 value)
{
    return int(std::bit_width(value));
}

} // namespace runtime::movies
