#pragma once

#include <QByteArrayView>
#include <QColor>
#include <QRectF>
#include <QTransform>

namespace runtime::movies {

// Reads what BitWriter writes. Past the end everything is zero, and isFailed() says so.
class BitReader {
public:
    explicit BitReader(QByteArrayView data);

    quint32 bits(int count); // up to 32
    qint32 signedBits(int count);
    bool flag() { return bits(1); }
    void align() { _place = (_place + 7) & ~qint64(7); }

    int u8() { return int(aligned(1)); }
    int u16() { return int(aligned(2)); }
    int s16() { return qint16(aligned(2)); }
    quint32 u32() { return aligned(4); }
    qreal fixed8() { return s16() / 256.0; }
    qreal fixed() { return qint32(u32()) / 65536.0; }
    qreal real(); // of 32 bits
    QByteArrayView bytes(qsizetype count); // fewer when there are fewer
    QByteArrayView text(); // up to a zero

    QColor color(bool hasAlpha);
    QRectF rect(); // in twips, as is the matrix
    QTransform matrix();

    bool isFailed() const { return _isFailed; }
    bool isAtEnd() const { return _place >= 8 * _data.size(); }
    QByteArrayView rest() const;
    void skip(qsizetype count) { bytes(count); }

private:
    quint32 aligned(int bytes);

    QByteArrayView _data;
    qint64 _place = 0; // in bits
    bool _isFailed = false;
};

} // namespace runtime::movies
