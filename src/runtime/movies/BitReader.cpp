/*
 * Takes numbers, text, colours and shapes out of a byte view, with its place counted in bits.
 * Everything goes through bits() or bytes(), which stop at the end and set _isFailed, so a caller
 * can read on and ask once afterwards. The bytes aren't copied: they must outlive the reader and
 * the views that it hands out.
 */
#include "BitReader.h"

#include <QtEndian>

#include <cmath>
#include <cstring>

namespace runtime::movies {

BitReader::BitReader(QByteArrayView data)
    : _data(data)
{
}

quint32 BitReader::bits(int count)
{
    // Without this, the last shift would be by 64, which is undefined.
    if (count == 0)
        return 0;
    if (_place + count > 8 * _data.size()) {
        _isFailed = true;
        _place = 8 * _data.size();
        return 0;
    }

    const auto byte = _place / 8;
    quint64 word = 0;
    // Loads up to eight bytes; near the end the rest stays zero. At most 7 bits are shifted out,
    // so 57 remain for the 32 that may be asked for. At place 3, five bits of 10110011 give 10011,
    // 19.
    std::memcpy(&word, _data.data() + byte, size_t(std::min<qsizetype>(sizeof word, _data.size() - byte)));
    word = qFromBigEndian(word) << (_place % 8);
    _place += count;
    return quint32(word >> (64 - count));
}

qint32 BitReader::signedBits(int count)
{
    if (count == 0)
        return 0;
    // Moves the sign bit to the top and back down: five bits 11101 are 29 unsigned and -3 here.
    return qint32(bits(count) << (32 - count)) >> (32 - count);
}

quint32 BitReader::aligned(int bytes)
{
    align();
    const auto value = bits(8 * bytes);
    // The bytes 34 12 come as 0x3412; swapped they are 0x12340000, and shifted 0x1234.
    return qbswap(value) >> (32 - 8 * bytes);
}

qreal BitReader::real()
{
    const auto bits = u32();
    float value;
    std::memcpy(&value, &bits, sizeof value);
    return std::isfinite(value) ? qreal(value) : 0;
}

QByteArrayView BitReader::bytes(qsizetype count)
{
    const auto all = rest();
    if (count > all.size())
        _isFailed = true;
    const auto taken = all.first(std::clamp<qsizetype>(count, 0, all.size()));
    align();
    _place += 8 * taken.size();
    return taken;
}

QByteArrayView BitReader::text()
{
    const auto all = rest();
    const auto end = all.indexOf('\0');
    const auto text = bytes(end < 0 ? all.size() : end);
    // Steps over the zero. If there was none, nothing is left to skip and the reader fails.
    skip(1);
    return text;
}

QByteArrayView BitReader::rest() const
{
    return _data.sliced(std::min<qsizetype>((_place + 7) / 8, _data.size()));
}

QColor BitReader::color(bool hasAlpha)
{
    const int red = u8(), green = u8(), blue = u8();
    return QColor(red, green, blue, hasAlpha ? u8() : 255);
}

QRectF BitReader::rect()
{
    align();
    const int count = int(bits(5));
    // Read in separate statements, as the order counts: both horizontal edges come before the
    // vertical ones.
    const qreal left = signedBits(count), right = signedBits(count);
    const qreal top = signedBits(count), bottom = signedBits(count);
    align();
    return { left, top, right - left, bottom - top };
}

QTransform BitReader::matrix()
{
    align();
    auto pair = [this](qreal unit) {
        const int count = int(bits(5));
        const qreal first = signedBits(count) / unit;
        return QPointF(first, signedBits(count) / unit);
    };
    constexpr qreal One = 65536;
    // A part whose flag is off takes no bits and leaves the scale at 1 or the turn at 0. A stored
    // 98304 is 1.5.
    const auto scale = flag() ? pair(One) : QPointF(1, 1);
    const auto turn = flag() ? pair(One) : QPointF();
    const auto move = pair(1);
    align();
    return QTransform(scale.x(), turn.x(), turn.y(), scale.y(), move.x(), move.y());
}

} // namespace runtime::movies
