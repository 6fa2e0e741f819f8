/*
 * Finds the glyph outlines in a font's tag and converts each one when it is first asked for. The
 * constructor only works out where the offset table lies and stores views into the body, which
 * therefore must outlive the font.
 */
#include "Font.h"

#include "ShapeBuilder.h"
#include "Twips.h"

namespace runtime::movies {
namespace {

GlyphPtr converted(QByteArrayView outline)
{
    BitReader reader(outline);
    EdgeReader edges(reader, 1);
    ShapeBuilder builder(Qt::WindingFill);
    builder.setStyles({ .fills = { Paint() } });
    for (auto step = edges.next(); step.kind != EdgeReader::Step::Kind::End; step = edges.next())
        builder.add(step);
    auto glyph = std::make_shared<Glyph>();
    glyph->outline = builder.finish()->outline();
    glyph->bounds = glyph->outline.boundingRect();
    return glyph;
}

} // namespace

Font::Font(Tag tag, QByteArrayView body)
{
    BitReader reader(body);
    reader.u16(); // its number
    if (tag == Tag::DefineFont) {
        // A second reader peeks at the first offset, so that the table still begins at the first
        // one's position. An offset of 20 means ten glyphs of two bytes each.
        const int count = BitReader(reader.rest()).u16() / 2; // the first offset is the size of them all
        readOffsets(reader, count, false);
        return;
    }

    // These outlines are twenty times finer, so the em is 20480 units.
    if (tag == Tag::DefineFont3)
        _emSize *= TwipsPerPixel;
    reader.bits(4);
    const bool isWide = reader.flag();
    reader.bits(3);
    reader.u8(); // language
    reader.skip(reader.u8()); // name
    const int count = reader.u16();
    readOffsets(reader, count, isWide);
}

void Font::readOffsets(BitReader& reader, int count, bool isWide)
{
    // Offsets count from the start of the table, so it is taken before any of them is read.
    const auto table = reader.rest();
    for (int i = 0; i < count && !reader.isFailed(); ++i) {
        const auto offset = isWide ? qsizetype(reader.u32()) : reader.u16();
        // A view reaches to the end of the body, since the outline itself tells where it stops. An
        // offset beyond the end gives an empty view.
        _outlines.push_back(table.sliced(std::min(offset, table.size())));
    }
    _glyphs.resize(_outlines.size());
}

GlyphPtr Font::glyph(int index)
{
    if (index < 0 || size_t(index) >= _glyphs.size())
        return nullptr;
    auto& glyph = _glyphs[size_t(index)];
    if (!glyph)
        glyph = converted(_outlines[size_t(index)]);
    return glyph;
}

} // namespace runtime::movies
