/*
 * Reads a font tag: where the outlines lie and, if the tag has a layout, codes, advances and
 * kerning. The constructor only notes the outlines; glyph() converts one when first asked and
 * keeps it. Until then they are views into the tag's bytes, so these and the allowance must
 * outlast the font.
 */
#include "MovieFont.h"

#include "ShapeBuilder.h"
#include "Twips.h"

namespace runtime::movies {
namespace {

GlyphPtr converted(QByteArrayView outline, qreal emSize, Allowance& allowance)
{
    BitReader reader(outline);
    EdgeReader edges(reader, allowance);
    ShapeBuilder builder(Qt::WindingFill);
    // Only the outline of the finished shape is used, so any paint will do.
    builder.setStyles({ .fills = { Paint() } });
    for (auto step = edges.next(); step.kind != EdgeReader::Step::Kind::End; step = edges.next())
        builder.add(step);
    return std::make_shared<Glyph>(builder.finish()->outline(), emSize);
}

} // namespace

MovieFont::MovieFont(Tag tag, QByteArrayView body, Allowance& allowance)
    : _allowance(allowance)
{
    BitReader reader(body);
    reader.u16(); // its number
    if (tag == Tag::DefineFont) {
        // This tag does not state a count. The offsets take two bytes each and the first points
        // just behind them, so 20 means 10 glyphs. A second reader peeks at it, as readOffsets()
        // has to read it again.
        const int count = BitReader(reader.rest()).u16() / 2; // the first offset is the size of them all
        readOffsets(reader, count, false);
        return;
    }

    if (tag == Tag::DefineFont3)
        _emSize *= TwipsPerPixel;
    const bool hasLayout = reader.flag();
    reader.bits(3); // the old encodings
    const bool hasWideOffsets = reader.flag(), hasWideCodes = reader.flag();
    reader.skip(1); // language
    reader.skip(reader.u8()); // name
    const int count = reader.u16();
    // Offsets count from here, the beginning of their own table, so this is kept before any is
    // read.
    const auto table = reader.rest();
    readOffsets(reader, count, hasWideOffsets);
    if (hasLayout && count > 0) {
        // The offset of the codes comes right behind those of the glyphs and has the same width.
        const auto codes = hasWideOffsets ? qsizetype(reader.u32()) : reader.u16();
        BitReader layout(table.sliced(std::min(codes, table.size())));
        readLayout(layout, hasWideCodes);
    }
}

void MovieFont::readOffsets(BitReader& reader, int count, bool isWide)
{
    const auto table = reader.rest();
    for (int i = 0; i < count && !reader.isFailed() && _allowance.take(); ++i) {
        const auto offset = isWide ? qsizetype(reader.u32()) : reader.u16();
        // Each view runs to the end of the table, as the edges themselves tell where they stop. An
        // offset beyond the table gives an empty view.
        _outlines.push_back(table.sliced(std::min(offset, table.size())));
    }
    _glyphs.resize(_outlines.size());
}

void MovieFont::readLayout(BitReader& reader, bool isWide)
{
    const int count = int(_outlines.size());
    auto code = [&] {
        return char32_t(isWide ? reader.u16() : reader.u8());
    };
    // If a code occurs twice, the first glyph keeps it.
    for (int i = 0; i < count; ++i)
        _indexes.emplace(code(), i);
    _ascent = reader.u16();
    _descent = reader.u16();
    reader.s16(); // between lines, which texts say for themselves
    for (int i = 0; i < count; ++i)
        _advances.push_back(reader.s16());
    // These have to be read though nobody uses them: their length varies, and the kerning comes
    // behind them.
    for (int i = 0; i < count; ++i)
        reader.rect(); // of its outline
    for (int i = reader.u16(); i > 0 && !reader.isFailed() && _allowance.take(); --i) {
        const auto first = code(), next = code();
        // A pair that occurs twice keeps the later value, unlike a code.
        _kerning[{ first, next }] = reader.s16();
    }
}

GlyphPtr MovieFont::glyph(int index)
{
    // Covers the -1 that indexOf() gives for an unknown letter.
    if (index < 0 || size_t(index) >= _glyphs.size())
        return nullptr;
    auto& glyph = _glyphs[size_t(index)];
    if (!glyph)
        glyph = converted(_outlines[size_t(index)], _emSize, _allowance);
    return glyph;
}

int MovieFont::indexOf(char32_t code) const
{
    const auto found = _indexes.find(code);
    return found == _indexes.end() ? -1 : found->second;
}

qreal MovieFont::kerning(char32_t code, char32_t next) const
{
    const auto found = _kerning.find({ code, next });
    return found == _kerning.end() ? 0 : found->second;
}

} // namespace runtime::movies
