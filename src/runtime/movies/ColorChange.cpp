/*
 * Reads, combines and applies linear changes of colour. A change read from the movie can be joined
 * with the one around it by multiplication, and the result then serves single colours and whole
 * pictures alike. Both ways end in changed(), which keeps each part within 0 to 255.
 */
#include "ColorChange.h"

#include <cmath>

namespace runtime::movies {

ColorChange ColorChange::read(BitReader& reader, bool hasAlpha)
{
    ColorChange change;
    reader.align();
    const bool hasAddends = reader.flag(), hasFactors = reader.flag();
    const int width = int(reader.bits(4));
    // Without alpha only three parts are stored, and alpha keeps its factor of 1 and addend of 0.
    const int parts = hasAlpha ? Parts : Alpha;
    // All factors come before all addends. A factor is stored in 256ths, so 128 halves a part.
    for (int part = 0; hasFactors && part < parts; ++part)
        change._factors[size_t(part)] = reader.signedBits(width) / 256.0;
    for (int part = 0; hasAddends && part < parts; ++part)
        change._addends[size_t(part)] = reader.signedBits(width);
    reader.align();
    return change;
}

ColorChange ColorChange::opaque()
{
    ColorChange change;
    change._addends[Alpha] = 255;
    return change;
}

ColorChange ColorChange::white()
{
    ColorChange change;
    change._addends = { 255, 255, 255, 0 };
    return change;
}

bool ColorChange::isOpacityOnly() const
{
    // With the alpha factor reset, nothing else may differ from no change at all. A factor above 1
    // is refused because opacity() would cut it to 1.
    auto plain = *this;
    plain._factors[Alpha] = 1;
    return plain.isNone() && _factors[Alpha] <= 1;
}

QColor ColorChange::operator()(const QColor& color) const
{
    return QColor(changed(Red, color.red()), changed(Green, color.green()), changed(Blue, color.blue()),
        changed(Alpha, color.alpha()));
}

QImage ColorChange::operator()(const QImage& picture) const
{
    // A part has only 256 values, so each result is worked out once and then looked up per pixel.
    std::array<std::array<quint8, 256>, Parts> results;
    for (int part = 0; part < Parts; ++part) {
        for (int value = 0; value < 256; ++value)
            results[size_t(part)][size_t(value)] = quint8(changed(Part(part), value));
    }

    // The change applies to plain colours, so the alpha must not be multiplied in until all parts
    // have been changed.
    auto pixels = picture.convertToFormat(QImage::Format_ARGB32);
    for (int y = 0; y < pixels.height(); ++y) {
        auto* line = reinterpret_cast<QRgb*>(pixels.scanLine(y));
        std::transform(line, line + pixels.width(), line, [&](QRgb pixel) {
            return qRgba(results[Red][size_t(qRed(pixel))], results[Green][size_t(qGreen(pixel))],
                results[Blue][size_t(qBlue(pixel))], results[Alpha][size_t(qAlpha(pixel))]);
        });
    }
    return std::move(pixels).convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

ColorChange ColorChange::operator*(const ColorChange& outer) const
{
    ColorChange both;
    for (size_t part = 0; part < Parts; ++part) {
        both._factors[part] = _factors[part] * outer._factors[part];
        // The outer factor also scales the inner addend: half plus 10, then double plus 5, gives
        // the value times 1 plus 25.
        both._addends[part] = _addends[part] * outer._factors[part] + outer._addends[part];
    }
    return both;
}

int ColorChange::changed(Part part, int value) const
{
    return int(std::lround(std::clamp(value * _factors[part] + _addends[part], 0.0, 255.0)));
}

} // namespace runtime::movies
