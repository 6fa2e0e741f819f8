/*
 * Replays the tags that place, change and remove things on a map from depth to placement. Placing
 * at a depth replaces what was there, while a change alters only the fields that it brings. The
 * frame counter stamps new arrivals, so endFrame() has to be called between the tags of one frame
 * and the next.
 */
#include "DisplayList.h"

namespace runtime::movies {

void DisplayList::apply(Tag tag, QByteArrayView body)
{
    BitReader reader(body);
    switch (tag) {
    case Tag::PlaceObject:
        place(reader);
        break;
    case Tag::PlaceObject2:
    case Tag::PlaceObject3:
    case Tag::PlaceObject4: // ends with notes for programs
        change(reader, tag != Tag::PlaceObject2);
        break;
    case Tag::RemoveObject:
        reader.u16(); // what was there
        [[fallthrough]];
    case Tag::RemoveObject2:
        _placements.erase(reader.u16());
        break;
    default:
        break;
    }
}

void DisplayList::place(BitReader& reader)
{
    Placement placement{ .id = reader.u16(), .since = _frame };
    const int depth = reader.u16();
    placement.matrix = reader.matrix();
    // The colours are optional here and have no flag: they are present if bytes are left.
    if (!reader.isAtEnd())
        placement.change = ColorChange::read(reader, false);
    add(depth, std::move(placement));
}

void DisplayList::change(BitReader& reader, bool isRich)
{
    enum { Change = 1, HasId = 2, HasMatrix = 4, HasColors = 8, HasRatio = 16, HasName = 32, HasClip = 64 };
    enum { HasFilters = 1, HasBlend = 2, HasCache = 4, HasClass = 8, HasVisible = 32 };
    // The flags come first and the fields follow in a fixed order, so even unused ones, such as
    // names, must be read to reach the next.
    const int flags = reader.u8(), richFlags = isRich ? reader.u8() : 0;
    const int depth = reader.u16();
    if (richFlags & HasClass)
        reader.text();

    // This must come before the lookup below, which would create an empty placement at that depth.
    if (!(flags & Change) && !(flags & HasId))
        return;
    auto& placement = _placements[depth];
    // Without Change the thing is new and starts from defaults. With both flags it gets another id
    // but keeps its matrix, colours and the rest unless they are given too.
    if (!(flags & Change))
        placement = {};
    if (flags & HasId) {
        placement.id = reader.u16();
        // Only a new id restarts the count, so a thing that merely moves keeps the frame it came
        // with.
        placement.since = _frame;
    }
    if (flags & HasMatrix)
        placement.matrix = reader.matrix();
    if (flags & HasColors)
        placement.change = ColorChange::read(reader, true);
    // Scaled to the range 0 to 1, with 65535 as the end of the morph.
    if (flags & HasRatio)
        placement.ratio = reader.u16() / 65535.0;
    if (flags & HasName)
        reader.text();
    if (flags & HasClip)
        placement.clipDepth = reader.u16();
    if (richFlags & HasFilters)
        placement.filters = readFilters(reader);
    if (richFlags & HasBlend)
        placement.blend = Blend(reader.u8());
    if (richFlags & HasCache)
        reader.u8();
    if (richFlags & HasVisible)
        placement.isVisible = reader.u8();
}

} // namespace runtime::movies
