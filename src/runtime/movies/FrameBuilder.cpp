#include "FrameBuilder.h"

#include "ButtonReader.h"
#include "TagReader.h"

#include <limits>

namespace runtime::movies {
namespace {

constexpr int DeepestLevel = 64;

// What a sprite shows after a time. It begins again after its last frame.
DisplayList frameOf(QByteArrayView sprite, int time)
{
    BitReader reader(sprite);
    reader.u16(); // its number
    const int frames = std::max(1, reader.u16());
    DisplayList list;
    for (TagReader tags(reader.rest()); list.frame() <= time % frames && tags.next();)
        tags.tag() == Tag::ShowFrame ? list.endFrame() : list.apply(tags.tag(), tags.body());
    return list;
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
    while (next != end && next->first <= depth) {
        const auto& placement = next->second;
        ++next;
        if (placement.clipDepth <= 0) {
            add(group, placement, place);
            continue;
        }
        auto mask = std::make_shared<Group>();
        add(*mask, placement, place);
        auto masked = std::make_shared<Group>();
        next = addUpTo(std::min(depth, placement.clipDepth), *masked, next, end, place);
        masked->setMask(mask);
        if (!masked->isEmpty() && !mask->isEmpty())
            group.add(masked, {}, {});
    }
    return next;
}

void FrameBuilder::add(Group& group, const Placement& placement, const Place& place)
{
    if (!placement.isVisible || place.level > DeepestLevel)
        return;
    const Place inside{ placement.matrix * place.toFrame, placement.change * place.change,
        place.time - placement.since, place.level + 1 };
    if (placement.blend <= Blend::Normal && placement.filters.empty()) {
        if (!inside.change.hidesAll())
            addContent(group, placement, inside);
        return;
    }

    // Such a thing is mixed as a whole, and so are its colours changed.
    auto whole = std::make_shared<Group>();
    whole->setBlend(placement.blend);
    whole->setFilters(placement.filters);
    addContent(*whole, placement, { inside.toFrame, {}, inside.time, inside.level });
    if (!whole->isEmpty())
        group.add(whole, {}, inside.change);
}

void FrameBuilder::addContent(Group& group, const Placement& placement, const Place& place)
{
    const auto definition = _dictionary.find(placement.id);
    if (definition.tag == Tag::DefineSprite) {
        add(group, frameOf(definition.body, place.time), place);
    } else if (definition.tag == Tag::DefineButton || definition.tag == Tag::DefineButton2) {
        add(group, readButton(definition, _dictionary.buttonColors(placement.id)), place);
    } else if (const auto figure = _dictionary.figure(placement.id, placement.ratio)) {
        if (!figure->bounds().isEmpty())
            group.add(figure, place.toFrame, place.change);
    }
}

} // namespace runtime::movies
