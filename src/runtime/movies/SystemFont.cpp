/*
 * Gives the outlines and measures of a Qt font, found by name or loaded from a file. The font is
 * set at 1024 pixels an em, so its pixels serve as the units of all measures.
 */
#include "SystemFont.h"

namespace runtime::movies {
namespace {

constexpr int EmSize = 1024;

QFont::StyleHint kindOf(const QString& family)
{
    return family == "_serif" ? QFont::Serif : family == "_typewriter" ? QFont::Monospace : QFont::SansSerif;
}

} // namespace

SystemFont::SystemFont(const FontName& name)
{
    QFont font(name.family);
    font.setStyleHint(kindOf(name.family));
    font.setBold(name.isBold);
    font.setItalic(name.isItalic);
    font.setPixelSize(EmSize);
    // Hinting would bend outlines to the pixels of this one size, but they are drawn at others.
    font.setHintingPreference(QFont::PreferNoHinting);
    _font = QRawFont::fromFont(font);
}

SystemFont::SystemFont(const QByteArray& file)
    : _font(file, EmSize, QFont::PreferNoHinting)
{
}

qreal SystemFont::emSize() const
{
    return EmSize;
}

GlyphPtr SystemFont::glyph(int index)
{
    // Made when first asked for, then shared.
    auto& glyph = _glyphs[index];
    if (!glyph)
        glyph = std::make_shared<Glyph>(_font.pathForGlyph(quint32(index)), EmSize);
    return glyph;
}

int SystemFont::indexOf(char32_t code) const
{
    const auto indexes = _font.glyphIndexesForString(QString::fromUcs4(&code, 1));
    // Glyph 0 is the font's sign for a missing character.
    return indexes.isEmpty() || indexes[0] == 0 ? -1 : int(indexes[0]);
}

qreal SystemFont::advance(int index) const
{
    return _font.advancesForGlyphIndexes({ quint32(index) }).value(0).x();
}

} // namespace runtime::movies
