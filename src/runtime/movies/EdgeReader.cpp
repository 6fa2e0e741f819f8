/*
 * Decodes an outline from packed bits into steps with absolute positions. Each call of next()
 * yields an edge or a change, and the end is a default Step. The current place is carried from
 * step to step, as are the bit widths of the style numbers, which must be read again after new
 * styles.
 */
#include "EdgeReader.h"

#include <algorithm>

namespace runtime::movies {

EdgeReader::EdgeReader(BitReader& reader, Allowance& allowance, int generation)
    : _reader(reader)
    , _allowance(allowance)
    , _mayHaveStyles(generation > 1)
{
    readWidths();
}

void EdgeReader::readWidths()
{
    _reader.align();
    _fillWidth = int(_reader.bits(4));
    _lineWidth = int(_reader.bits(4));
}

EdgeReader::Step EdgeReader::next()
{
    // Damaged input and a spent allowance look like a normal end, so callers' loops stop.
    if (_reader.isFailed() || !_allowance.take())
        return {};
    return _reader.flag() ? edge() : change();
}

EdgeReader::Step EdgeReader::change()
{
    const bool hasNewStyles = _reader.flag(), hasLine = _reader.flag();
    const bool hasFill1 = _reader.flag(), hasFill0 = _reader.flag(), isMove = _reader.flag();
    // A change with none of its five flags set marks the end of the outline.
    if (!hasNewStyles && !hasLine && !hasFill1 && !hasFill0 && !isMove)
        return {};

    Step step{ .kind = Step::Kind::Change };
    if (isMove) {
        const int width = int(_reader.bits(5));
        // Moves count from the origin, not from the last place.
        _place = {};
        // Read in a statement of its own, as the order in which arguments are evaluated is not
        // fixed.
        const int x = _reader.signedBits(width);
        moveBy(x, _reader.signedBits(width));
    }
    step.to = _place;
    step.isMove = isMove;
    if (hasFill0)
        step.fill0 = int(_reader.bits(_fillWidth));
    if (hasFill1)
        step.fill1 = int(_reader.bits(_fillWidth));
    if (hasLine)
        step.line = int(_reader.bits(_lineWidth));
    step.hasNewStyles = hasNewStyles && _mayHaveStyles;
    return step;
}

EdgeReader::Step EdgeReader::edge()
{
    Step step{ .kind = Step::Kind::Edge };
    step.control = _place;
    const bool isStraight = _reader.flag();
    // The width is stored less 2, so 0 to 15 stand for 2 to 17 bits.
    const int width = int(_reader.bits(4)) + 2;
    if (!isStraight) {
        const int x = _reader.signedBits(width);
        moveBy(x, _reader.signedBits(width));
        // The end of a curve is given relative to its control point, so the place moves there
        // first.
        step.control = _place;
    }
    // A straight edge has one flag for a slanting line, and if that is unset another that tells
    // vertical from horizontal.
    if (!isStraight || _reader.flag()) {
        const int x = _reader.signedBits(width);
        moveBy(x, _reader.signedBits(width));
    } else if (_reader.flag()) {
        moveBy(0, _reader.signedBits(width));
    } else {
        moveBy(_reader.signedBits(width), 0);
    }
    step.to = _place;
    return step;
}

void EdgeReader::moveBy(int x, int y)
{
    // Steps have at most 31 bits, so adding one to a place within this limit cannot overflow an
    // int.
    constexpr int Farthest = 1 << 24;
    _place = { std::clamp(_place.x() + x, -Farthest, Farthest),
        std::clamp(_place.y() + y, -Farthest, Farthest) };
}

} // namespace runtime::movies
