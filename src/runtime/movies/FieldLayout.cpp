#include "FieldLayout.h"

#include "Twips.h"

namespace runtime::movies {

FieldLayout::FieldLayout(const Form& form)
    : _form(form)
    , _y(form.box.top())
{
}

void FieldLayout::add(const FieldText::Paragraph& paragraph)
{
    Letters rest = paragraph.letters;
    qreal indent = _form.indent;
    do {
        const auto line = rest.first(fitting(rest, _form.box.width() - indent));
        rest = rest.subspan(line.size());
        const bool isSpread = paragraph.align == FieldText::Align::Justify && !rest.empty();
        addLine(line, indent,
            isSpread || paragraph.align != FieldText::Align::Justify ? paragraph.align
                                                                     : FieldText::Align::Left);
        indent = 0;
    } while (!rest.empty());
}

// Up to the last blank before the end of the line; a word that is too long for it is cut.
size_t FieldLayout::fitting(Letters letters, qreal width) const
{
    if (!_form.breaksLines)
        return letters.size();
    size_t words = 0;
    for (size_t i = 0; i < letters.size(); ++i) {
        width -= letters[i].advance;
        if (letters[i].isBlank)
            words = i + 1;
        else if (width < 0 && i > 0)
            return words > 0 ? words : i;
    }
    return letters.size();
}

void FieldLayout::addLine(Letters line, qreal indent, FieldText::Align align)
{
    qreal ascent = 0, descent = 0;
    for (const auto& letter : line) {
        ascent = std::max(ascent, letter.ascent);
        descent = std::max(descent, letter.descent);
    }
    if (!line.empty())
        _lineHeight = ascent + descent;
    const qreal top = _y;
    _y += _lineHeight + _form.leading;
    if (!_form.grows && top > _form.box.top() && top + _lineHeight > _form.box.bottom() + TwipsPerPixel)
        return;

    while (!line.empty() && line.back().isBlank)
        line = line.first(line.size() - 1);
    qreal room = _form.box.width() - indent;
    int blanks = 0;
    for (const auto& letter : line) {
        room -= letter.advance;
        blanks += letter.isBlank;
    }
    const qreal shift = align == FieldText::Align::Right ? room
        : align == FieldText::Align::Center              ? room / 2
                                                         : 0;
    const bool isSpread = align == FieldText::Align::Justify && blanks > 0;
    addLetters(line, { _form.box.left() + indent + shift, top + ascent }, isSpread ? room / blanks : 0);
}

void FieldLayout::addLetters(Letters line, QPointF place, qreal spread)
{
    while (!line.empty()) {
        Text::Run run{ line.front().color, line.front().scale };
        while (!line.empty() && line.front().color == run.color && line.front().scale == run.scale) {
            const auto& letter = line.front();
            run.places.push_back({ letter.glyph, place });
            place.rx() += letter.advance + (letter.isBlank ? spread : 0);
            line = line.subspan(1);
        }
        _text->add(std::move(run));
    }
}

} // namespace runtime::movies
