/*
 * Turns the body of a shape tag into a finished Shape, for a morph by mixing its two forms at a
 * ratio. A StyleReader takes the fills and lines, then an EdgeReader goes on with the same
 * BitReader and yields steps for a ShapeBuilder. They share one position, so the calls must keep
 * the order of the bytes. A morph has a second reader besides, set to where its end edges begin.
 */
#include "ShapeReader.h"

#include "EdgeReader.h"
#include "ShapeBuilder.h"
#include "StyleReader.h"

#include <cmath>

namespace runtime::movies {
namespace {

using Step = EdgeReader::Step;

// DefineMorphShape falls to 1 by the default, as DefineShape does, so a number has its meaning
// only beside the family of its tag.
int generationOf(Tag tag)
{
    switch (tag) {
    case Tag::DefineShape2:
    case Tag::DefineMorphShape2:
        return 2;
    case Tag::DefineShape3:
        return 3;
    case Tag::DefineShape4:
        return 4;
    default:
        return 1;
    }
}

// Where only one of two edges is straight, it bends like the other, by its middle.
void alignCurves(Step& start, QPoint startPlace, Step& end, QPoint endPlace)
{
    // A control on the starting place marks a straight edge. From (0, 0) to (100, 0) it moves to
    // (50, 0), which draws the same line but mixes evenly with a curve.
    const bool isStartStraight = start.control == startPlace, isEndStraight = end.control == endPlace;
    if (isStartStraight && !isEndStraight)
        start.control = (startPlace + start.to) / 2;
    else if (isEndStraight && !isStartStraight)
        end.control = (endPlace + end.to) / 2;
}

Step between(const Step& start, const Step& end, qreal ratio)
{
    auto mixed = [ratio](QPoint one, QPoint other) {
        return (QPointF(one) * (1 - ratio) + QPointF(other) * ratio).toPoint();
    };
    // All but the two points comes from the start, its kind too.
    Step step = start;
    step.control = mixed(start.control, end.control);
    step.to = mixed(start.to, end.to);
    return step;
}

} // namespace

std::shared_ptr<const Shape> readShape(const Dictionary::Definition& definition, Dictionary& dictionary)
{
    const int generation = generationOf(definition.tag);
    BitReader reader(definition.body);
    reader.u16(); // its number
    reader.rect();
    auto rule = Qt::OddEvenFill;
    if (generation == 4) {
        reader.rect(); // without the lines
        reader.bits(5);
        rule = reader.flag() ? Qt::WindingFill : Qt::OddEvenFill;
        reader.bits(2); // how lines grow, which each says for itself
    }

    StyleReader styles(reader, dictionary, generation);
    ShapeBuilder builder(rule);
    builder.setStyles(styles.read());
    EdgeReader edges(reader, dictionary.allowance(), generation);
    for (auto step = edges.next(); step.kind != Step::Kind::End; step = edges.next()) {
        if (step.hasNewStyles) {
            // New styles stand amid the edges, and the widths behind them; in another order the
            // bits that follow would be misread.
            builder.setStyles(styles.read());
            edges.readWidths();
        }
        builder.add(step);
    }
    return builder.finish();
}

std::shared_ptr<const Shape> readMorph(
    const Dictionary::Definition& definition, Dictionary& dictionary, qreal ratio)
{
    const int generation = generationOf(definition.tag);
    BitReader reader(definition.body);
    reader.u16(); // its number
    const int boxes = generation == 1 ? 2 : 4;
    for (int i = 0; i < boxes; ++i)
        reader.rect();
    if (generation == 2)
        reader.u8(); // how lines grow, which each says for itself
    // Counted from just behind itself. Held to what is left, a damaged one gives an empty reader,
    // not a slice beyond the data.
    const auto offset = qsizetype(reader.u32());
    BitReader endReader(reader.rest().sliced(std::min(offset, reader.rest().size())));

    ShapeBuilder builder(Qt::OddEvenFill);
    builder.setStyles(StyleReader::ofMorph(reader, dictionary, generation, ratio).read());
    EdgeReader startEdges(reader, dictionary.allowance()), endEdges(endReader, dictionary.allowance());

    // Both have the same edges, but each may change its place where the other just goes on.
    auto start = startEdges.next(), end = endEdges.next();
    QPoint startPlace, endPlace;
    while (start.kind != Step::Kind::End) {
        // When start has an edge and end a change, start is held back and a change to its own
        // place stands in for it. Any other difference holds end back, so an end that runs out
        // early rests at its last place.
        const bool startWaits = start.kind == Step::Kind::Edge && end.kind == Step::Kind::Change;
        const bool endWaits = !startWaits && end.kind != start.kind;
        auto from = startWaits ? Step{ Step::Kind::Change, startPlace, startPlace } : start;
        auto to = endWaits ? Step{ Step::Kind::Change, endPlace, endPlace } : end;
        if (from.kind == Step::Kind::Edge)
            alignCurves(from, startPlace, to, endPlace);
        builder.add(between(from, to, ratio));
        startPlace = from.to;
        endPlace = to.to;
        start = startWaits ? start : startEdges.next();
        end = endWaits ? end : endEdges.next();
    }
    return builder.finish();
}

} // namespace runtime::movies
