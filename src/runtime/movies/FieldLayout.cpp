/*
 * Sets paragraphs line by line into runs of glyphs. Each paragraph is cut by fitting(), each line
 * is measured and aligned by addLine(), and addLetters() groups its letters by look. The height
 * reached so far is kept between calls, so paragraphs must be added from top to bottom.
 */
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
    constexpr qreal BulletIndent = 18 * TwipsPerPixel, ListIndent = 36 * TwipsPerPixel;
    using Align = FieldText::Align;
    const auto& block = paragraph.block;
    const qreal start = block.left + (paragraph.bullet ? ListIndent : 0);
    Letters rest = paragraph.letters;
    qreal left = start + block.indent;
    const qreal top = _y;
    // The body runs at least once, so an empty paragraph still takes up a line.
    do {
        const qreal width = _form.box.width() - left - block.right;
        const auto letters = rest.first(fitting(rest, width));
        rest = rest.subspan(letters.size());
        // The last line of a justified paragraph is not stretched.
        const bool isEnd = rest.empty() && block.align == Align::Justify;
        addLine({ letters, left, width, isEnd ? Align::Left : block.align });
        // Only the first line starts at the paragraph's first letter. The bullet needs the ascent
        // that addLine() has just set, to stand on the same baseline.
        if (paragraph.bullet && letters.data() == paragraph.letters.data())
            addLetters(
                { &*paragraph.bullet, 1 }, { _form.box.left() + block.left + BulletIndent, top + _ascent });
        _y += block.leading;
        left = start;
    } while (!rest.empty());
}

// Up to the last blank before the end of the line; a word that is too long for it is cut.
size_t FieldLayout::fitting(Letters letters, qreal width) const
{
    if (!_form.breaksLines)
        return letters.size();
    constexpr qreal Rounding = 1;
    size_t words = 0;
    // Blanks may hang over the edge and never cause a break. With advances of 40, 40, 10 for a
    // blank and 40 in a width of 100, the last letter overflows and 3 is returned. The first
    // letter is accepted however wide it is, so add() always gets ahead.
    for (size_t i = 0; i < letters.size(); ++i) {
        width -= letters[i].advance;
        if (letters[i].isBlank())
            words = i + 1;
        else if (width < -Rounding && i > 0)
            return words > 0 ? words : i;
    }
    return letters.size();
}

void FieldLayout::addLine(Line line)
{
    auto& letters = line.letters;
    if (!letters.empty())
        _ascent = _descent = 0;
    for (const auto& letter : letters) {
        _ascent = std::max(_ascent, letter.ascent);
        _descent = std::max(_descent, letter.descent);
    }
    const qreal top = _y;
    _y += _ascent + _descent;
    // Leaves only after moving _y on, so the lines after a hidden one keep their places.
    if (!_form.grows && top > _form.box.bottom())
        return;

    // Blanks at the end would push right-aligned or centred text off its place and take a share of
    // the spread.
    while (!letters.empty() && letters.back().isBlank())
        letters = letters.first(letters.size() - 1);
    qreal room = line.width;
    int blanks = 0;
    for (const auto& letter : letters) {
        room -= letter.advance;
        blanks += letter.isBlank();
    }
    // In a growing field the room may be negative, which shifts the text left past the box: wholly
    // when aligned right, by half when centred.
    if (!_form.grows)
        room = std::max(0.0, room); // what is too long is seen from its start
    const qreal shift = line.align == FieldText::Align::Right ? room
        : line.align == FieldText::Align::Center              ? room / 2
                                                              : 0;
    // The room left is shared among the blanks: 30 over 3 blanks widens each by 10.
    const bool isSpread = line.align == FieldText::Align::Justify && blanks > 0;
    addLetters(
        letters, { _form.box.left() + line.left + shift, top + _ascent }, isSpread ? room / blanks : 0);
}

void FieldLayout::addLetters(Letters letters, QPointF place, qreal spread)
{
    while (!letters.empty()) {
        const auto& first = letters.front();
        const auto start = place;
        Text::Run run{ first.color, first.scale };
        // The first letter always matches itself, so each run takes at least one and the outer
        // loop ends.
        while (!letters.empty() && letters.front().color == first.color
            && letters.front().scale == first.scale && letters.front().isUnderlined == first.isUnderlined) {
            const auto& letter = letters.front();
            run.places.push_back({ letter.glyph, place });
            place.rx() += letter.advance + (letter.isBlank() ? spread : 0);
            letters = letters.subspan(1);
        }
        _text->add(std::move(run));
        if (first.isUnderlined)
            addRule(first, start, place.x());
    }
}

void FieldLayout::addRule(const FieldText::Letter& letter, QPointF start, qreal end)
{
    // The line fills the middle third of the descent: with a descent of 60 it reaches from 20 to
    // 40 below the baseline. It is added as a glyph at scale 1, since its path is already in the
    // field's units.
    const qreal third = letter.descent / 3, length = end - start.x();
    QPainterPath path;
    path.addRect(0, third, length, third);
    _text->add({ letter.color, 1, { { std::make_shared<Glyph>(path, length), start } } });
}

} // namespace runtime::movies
