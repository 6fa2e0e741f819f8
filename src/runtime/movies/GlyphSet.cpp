#include "GlyphSet.h"

#include "BitWriter.h"
#include "OutlineWriter.h"
#include "Twips.h"

namespace runtime::movies {
namespace {
constexpr int EmSize = 1024; // pixels; the outlines themselves count in their twentieths
constexpr int FirstCode = 0xe000; // private ones: static text names glyphs by their place, not by code

QByteArray outline(const QPainterPath& path)
{
    BitWriter writer;
    OutlineWriter edges(writer, 1, 0);
    edges.add(QTransform::fromScale(TwipsPerPixel, TwipsPerPixel).map(path));
    edges.end();
    return writer.data();
}
} // namespace

GlyphSet::GlyphSet(const QRawFont& font, int id)
    : _font(font)
    , _id(id)
{
    _font.setPixelSize(EmSize);
}

bool GlyphSet::isOf(const QRawFont& font) const
{
    return font.familyName() == _font.familyName() && font.styleName() == _font.styleName()
        && font.weight() == _font.weight() && font.style() == _font.style();
}

int GlyphSet::indexOf(quint32 glyph)
{
    auto known = _indexes.constFind(glyph);
    if (known != _indexes.constEnd())
        return *known;
    _glyphs.append(glyph);
    return *_indexes.insert(glyph, int(_glyphs.size()) - 1);
}

QByteArray GlyphSet::written() const
{
    const QByteArray name = _font.familyName().toUtf8().left(255);
    BitWriter writer;
    writer.u16(_id);
    writer.bits(0, 4); // no layout, no old Japanese code, no small text, no ANSI
    writer.flag(true); // wide offsets
    writer.flag(true); // wide codes
    writer.flag(_font.style() != QFont::StyleNormal);
    writer.flag(_font.weight() >= QFont::Bold);
    writer.u8(0); // language
    writer.u8(int(name.size()));
    writer.bytes(name);
    writer.u16(int(_glyphs.size()));

    // Offsets count from the first of them.
    QByteArray outlines;
    const auto tableSize = 4 * (_glyphs.size() + 1);
    for (auto glyph : _glyphs) {
        writer.u32(quint32(tableSize + outlines.size()));
        outlines += outline(_font.pathForGlyph(glyph));
    }
    writer.u32(quint32(tableSize + outlines.size()));
    writer.bytes(outlines);
    for (int i = 0; i < _glyphs.size(); ++i)
        writer.u16(FirstCode + i);
    return writer.data();
}

} // namespace runtime::movies
