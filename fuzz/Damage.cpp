/*
 * Makes broken variants of sound files: next() copies a random seed and once() changes it one to
 * six times, by flipping, overwriting, removing, inserting or cutting bytes. Positions and lengths
 * come from upTo(), which answers 0 to count - 1.
 */
#include "Damage.h"

#include <cstring>

namespace fuzz {

Damage::Damage(std::vector<QByteArray> seeds)
    : _seeds(std::move(seeds))
{
}

QByteArray Damage::next()
{
    // Needs at least one seed.
    auto bytes = _seeds[size_t(upTo(qsizetype(_seeds.size())))];
    for (auto times = 1 + upTo(6); times > 0; --times)
        once(bytes);
    return bytes;
}

qsizetype Damage::upTo(qsizetype count)
{
    return count > 0 ? std::uniform_int_distribution<qsizetype>(0, count - 1)(_random) : 0;
}

QByteArrayView Damage::piece(const QByteArray& bytes)
{
    const auto start = upTo(bytes.size());
    // With 10 bytes and start 7, the length is 0 to 3; it never passes 255.
    return QByteArrayView(bytes).sliced(start, upTo(std::min<qsizetype>(bytes.size() - start + 1, 256)));
}

void Damage::once(QByteArray& bytes)
{
    // Readers stumble over counts and sizes at the limits of their fields.
    constexpr quint32 Limits[] = { 0, 1, 0x7f, 0x80, 0xff, 0x7fff, 0x8000, 0xffff, 0x7fffffff, 0xffffffff };
    const auto place = upTo(bytes.size());
    switch (upTo(7)) {
    case 0:
        if (!bytes.isEmpty())
            bytes[place] = char(bytes[place] ^ (1 << upTo(8)));
        break;
    case 1:
        if (!bytes.isEmpty())
            bytes[place] = char(upTo(256));
        break;
    case 2: {
        const auto limit = Limits[upTo(std::size(Limits))];
        // One, two or four bytes, cut off at the end of the file.
        const auto width = std::min(qsizetype(1) << upTo(3), bytes.size() - place);
        std::memcpy(bytes.data() + place, &limit, size_t(width));
        break;
    }
    case 3:
        bytes.remove(place, upTo(256));
        break;
    case 4:
        // The piece is a view into a copy, which lives until the insertion is done.
        bytes.insert(place, piece(QByteArray(bytes)).toByteArray());
        break;
    case 5: {
        const auto other = piece(_seeds[size_t(upTo(qsizetype(_seeds.size())))]);
        bytes.replace(place, other.size(), other.toByteArray());
        break;
    }
    default:
        if (upTo(8) == 0)
            bytes.truncate(place);
    }
}

} // namespace fuzz
