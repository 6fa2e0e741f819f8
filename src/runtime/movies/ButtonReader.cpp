/*
 * Turns the records of a button into a display list that holds those flagged for its untouched
 * state. Each record is read to its end even when it is dropped, because the next one starts
 * there. Old buttons take one colour change per record from the separate bytes, so both readers
 * must advance in step.
 */
#include "ButtonReader.h"

#include "FilterReader.h"

namespace runtime::movies {

DisplayList readButton(const Dictionary::Definition& definition, QByteArrayView colors, Allowance& allowance)
{
    enum { IsUp = 1, HasFilters = 16, HasBlend = 32 };
    const bool isRich = definition.tag == Tag::DefineButton2;
    BitReader reader(definition.body), changes(colors);
    reader.u16(); // its number
    if (isRich)
        reader.skip(3); // how it takes presses, and what it would run
    // These bytes were stored whole, so they still begin with the button's number.
    changes.u16();

    DisplayList list;
    for (int flags = reader.u8(); flags && allowance.take(); flags = reader.u8()) {
        Placement placement{ .id = reader.u16() };
        const int depth = reader.u16();
        placement.matrix = reader.matrix();
        placement.change = isRich ? ColorChange::read(reader, true) : ColorChange::read(changes, false);
        if (flags & HasFilters)
            placement.filters = readFilters(reader);
        if (flags & HasBlend)
            placement.blend = Blend(reader.u8());
        if (flags & IsUp)
            list.add(depth, std::move(placement));
    }
    return list;
}

} // namespace runtime::movies
