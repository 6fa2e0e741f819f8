/*
 * Flattens a display list into a group of figures, going down into sprites and buttons. A Place
 * carries the matrix, colour change, time and depth of nesting from parent to child. Placements
 * are walked in order of depth; a clipping one gathers those it covers into a masked group. Plain
 * things go straight into the group around them, while things with a blend or filters get a group
 * of their own. The allowance and the two limits on depth end the work even when sprites contain
 * themselves.
 */
#include "FrameBuilder.h"

#include "ButtonReader.h"
#include "TagReader.h"

#include <limits>
#include <utility>

namespace runtime::movies {
namespace {

constexpr int DeepestLevel = 64, DeepestPicture = 6;

// What a sprite shows after a time. It begins again after its last frame.
DisplayList frameOf(QByteArrayView sprite, int time, Allowance& allowance)
{
    BitReader reader(sprite);
    reader.u16(); // its number
    // At least one, since the time is divided by it. In a sprite of ten frames, time 23 shows the
    // one with index 3.
    const int frames = std::max(1, reader.u16());
    DisplayList list;
    // The list is built anew from the first tag each time, so late frames of long sprites cost
    // more. Each tag takes from the allowance.
    for (TagReader tags(reader.rest()); list.frame() <= time % frames && tags.next() && allowance.take();)
        tags.tag() == Tag::ShowFrame ? list.endFrame() : list.apply(tags.tag(), tags.body());
    return list;
}

// Movies within movies may grow beyond what can be counted.
bool isMeasurable(const QTransform& matrix)
{
    // The comparison is also false for a value that is not a number, so such a matrix is refused
    // too.
    constexpr qreal Most = 1e9;
    const auto parts = { matrix.m11(), matrix.m12(), matrix.m21(), matrix.m22(), matrix.dx(), matrix.dy() };
    return std::all_of(parts.begin(), parts.end(), [](qreal part) { return std::abs(part) < Most; });
}

} // namespace

FrameBuilder::FrameBuilder(Dictionary& dictionary)
    : _dictionary(dictionary)
{
}

std::shared_ptr<const Group> FrameBuilder::build(const DisplayList& list, int played)
{
    auto frame = std::make_shared<Group>();
    add(*frame, list, { .time = list.frame() + played });
    return frame;
}

void FrameBuilder::add(Group& group, const DisplayList& list, const Place& place)
{
    const auto& placements = list.placements();
    addUpTo(std::numeric_limits<int>::max(), group, placements.begin(), placements.end(), place);
}

FrameBuilder::Iterator FrameBuilder::addUpTo(
    int depth, Group& group, Iterator next, Iterator end, const Place& place)
{
    // Takes placements up to the given depth and returns the first one left over, where the caller
    // goes on. With a mask at depth 2 that clips to 5, the inner call takes 3 to 5 and this loop
    // continues at 6.
    while (next != end && next->first <= depth) {
        const auto& placement = next->second;
        ++next;
        if (placement.clipDepth <= 0 || place.level > DeepestLevel) {
            add(group, placement, place);
            continue;
        }
        auto shape = placement;
        shape.change = {}; // an invisible mask lets things be seen as well
        auto mask = std::make_shared<Group>();
        add(*mask, shape, place);
        auto inside = place;
        ++inside.level;
        // A mask without an outline has to be drawn as a picture, which adds one to those held in
        // memory.
        inside.pictures += mask->outline().isEmpty();
        auto masked = std::make_shared<Group>();
        // The smaller depth wins, so that an inner mask can't take things that lie beyond the
        // outer one.
        next = addUpTo(std::min(depth, placement.clipDepth), *masked, next, end, inside);
        if (!mask->isEmpty()) // an empty one hides nothing
            masked->setMask(mask);
        if (!masked->isEmpty())
            group.add(masked, {}, {});
    }
    return next;
}

void FrameBuilder::add(Group& group, const Placement& placement, const Place& place)
{
    const bool isTooDeep = place.level > DeepestLevel || place.pictures > DeepestPicture;
    if (!_dictionary.allowance().take() || !placement.isVisible || isTooDeep)
        return;
    // The placement's own matrix comes first, then its parent's. Time starts anew for each
    // placement: one that is there since frame 4 is at 6 when its parent is at 10.
    Place inside{ placement.matrix * place.toFrame, placement.change * place.change,
        place.time - placement.since, place.level + 1, place.pictures };
    if (!isMeasurable(inside.toFrame))
        return;
    if (placement.blend <= Blend::Normal && placement.filters.empty()) {
        if (!inside.change.hidesAll())
            addContent(group, placement, inside);
        return;
    }

    // Such a thing is mixed as a whole, and so are its colours changed.
    auto whole = std::make_shared<Group>();
    whole->setBlend(placement.blend);
    whole->setFilters(placement.filters);
    // The contents are built without the change, which then goes to the group as a whole. Left in
    // both places, it would be applied twice. The matrix stays with the contents, so the group
    // itself needs none.
    const auto change = std::exchange(inside.change, {});
    ++inside.pictures;
    addContent(*whole, placement, inside);
    if (!whole->isEmpty())
        group.add(whole, {}, change);
}

void FrameBuilder::addContent(Group& group, const Placement& placement, const Place& place)
{
    const auto definition = _dictionary.find(placement.id);
    if (definition.kind == Dictionary::Kind::Sprite) {
        // The sprite's list goes through the same steps again, with the place that its placement
        // has worked out.
        add(group, frameOf(definition.body, place.time, _dictionary.allowance()), place);
    } else if (definition.kind == Dictionary::Kind::Button) {
        add(group, readButton(definition, _dictionary.buttonColors(placement.id), _dictionary.allowance()),
            place);
    } else if (const auto figure = _dictionary.figure(placement.id, placement.ratio)) {
        // Figures without an area would only cost time when drawn.
        if (!figure->bounds().isEmpty())
            group.add(figure, place.toFrame, place.change);
    }
}

} // namespace runtime::movies
