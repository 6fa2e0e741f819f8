/*
 * Reads a text tag into a Text, record by record, until flags of zero or the end of the allowance.
 * Font, size, colour and place outlast a record, so each one states only what changes.
 */
#include "TextReader.h"

namespace runtime::movies {

std::shared_ptr<const Text> readText(
    const Dictionary::Definition& definition, FontBook& fonts, Allowance& allowance)
{
    BitReader reader(definition.body);
    reader.u16(); // its number
    reader.rect();
    auto text = std::make_shared<Text>(reader.matrix());
    const int indexWidth = std::min(reader.u8(), 32), advanceWidth = std::min(reader.u8(), 32);

    TypefacePtr font;
    QColor color = Qt::black;
    QPointF place;
    qreal size = 0;
    for (int flags = reader.u8(); flags && allowance.take(); flags = reader.u8()) {
        enum { HasX = 1, HasY = 2, HasColor = 4, HasFont = 8 };
        if (flags & HasFont)
            font = fonts.font(reader.u16());
        if (flags & HasColor)
            color = reader.color(definition.tag == Tag::DefineText2);
        if (flags & HasX)
            place.setX(reader.s16());
        if (flags & HasY)
            place.setY(reader.s16());
        // The size belongs to the font but stands behind the place, hence the second test.
        if (flags & HasFont)
            size = reader.u16();

        // A size of 240 in a font of 1024 units an em gives 0.234375.
        Text::Run run{ color, font ? size / font->emSize() : 0 };
        for (int i = reader.u8(); i > 0 && !reader.isFailed() && allowance.take(); --i) {
            const int index = int(reader.bits(indexWidth));
            // Without a font or an outline, as for a space, nothing is drawn, but the advance is
            // still read and moves the place.
            const auto glyph = font ? font->glyph(index) : nullptr;
            if (glyph && !glyph->outline.isEmpty())
                run.places.push_back({ glyph, place });
            place.rx() += reader.signedBits(advanceWidth);
        }
        // Glyphs are packed in bits; the next flags start on a whole byte.
        reader.align();
        if (!run.places.empty())
            text->add(std::move(run));
    }
    return text;
}

} // namespace runtime::movies
