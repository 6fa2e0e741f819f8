#pragma once

#include <QByteArray>
#include <QColor>
#include <QRectF>
#include <QTransform>

#include <initializer_list>

namespace runtime::movies {

// Writes what movies are made of: numbers of any count of bits, the highest first, and whole ones, the
// lowest byte first. Whole numbers begin at a byte of their own.
class BitWriter {
public:
    void bits(quint32 value, int count);
    void flag(bool on) { bits(on, 1); }
    void align() { _free = 0; }

    void u8(int value);
    void u16(int value);
    void u32(quint32 value);
    void bytes(QByteArrayView bytes);
    void text(const QString& text); // ends with a zero
    void color(const QColor& color); // with its alpha

    void rect(const QRectF& twips);
    void matrix(const QTransform& matrix); // moves in twips

    const QByteArray& data() const { return _data; }

    // The bits that hold every one of these numbers with their sign.
    static int signedWidth(std::initializer_list<qint32> values);
    static int width(quint32 value);

private:
    QByteArray _data;
    int _free = 0; // bits of the last byte
};

} // namespace runtime::movies
