/*
 * Keeps a movie's fonts by number and finds them by number or by name. Adding a font only stores
 * its tag and a view of its body, which must stay alive; the first lookup opens it and fills in
 * its name and typeface. Lists by name are built once and then kept, so fonts should be added
 * before text asks for their name.
 */
#include "FontBook.h"

#include "MovieFont.h"
#include "SystemFont.h"

#include <tuple>
#include <utility>

namespace runtime::movies {
namespace {

QString text(QByteArrayView bytes)
{
    return QString::fromUtf8(bytes).remove(QChar()); // some end in a zero
}

} // namespace

bool FontName::operator<(const FontName& other) const
{
    return std::tie(family, isBold, isItalic) < std::tie(other.family, other.isBold, other.isItalic);
}

FontBook::FontBook(Allowance& allowance)
    : _allowance(allowance)
{
}

void FontBook::add(Tag tag, QByteArrayView body)
{
    BitReader reader(body);
    const int id = reader.u16();
    if (tag != Tag::DefineFontInfo && tag != Tag::DefineFontInfo2) {
        // The first font with a number stays; emplace ignores later ones.
        _entries.emplace(id, Entry{ tag, body });
        return;
    }

    const auto entry = _entries.find(id);
    // The information names a font that must have been added before it.
    if (entry == _entries.end())
        return;
    auto& name = entry->second.name;
    name.family = text(reader.bytes(reader.u8()));
    reader.bits(5); // the old encodings
    name.isItalic = reader.flag();
    name.isBold = reader.flag();
}

FontBook::Entry* FontBook::find(int id)
{
    const auto found = _entries.find(id);
    if (found == _entries.end())
        return nullptr;
    // Marked before it is opened, so that a font without glyphs isn't opened again at each lookup.
    if (!std::exchange(found->second.isOpen, true))
        open(found->second);
    return &found->second;
}

void FontBook::open(Entry& entry)
{
    BitReader reader(entry.body);
    reader.u16(); // its number
    if (entry.tag == Tag::DefineFont4) {
        reader.bits(5);
        const bool hasFile = reader.flag();
        entry.name.isItalic = reader.flag();
        entry.name.isBold = reader.flag();
        entry.name.family = text(reader.text());
        // Without a file the typeface stays null, and fontsOf() passes over the entry.
        if (hasFile)
            entry.font = std::make_shared<SystemFont>(reader.rest().toByteArray());
        return;
    }

    entry.font = std::make_shared<MovieFont>(entry.tag, entry.body, _allowance);
    // The oldest kind has no name in its body; it keeps the one that add() took from the font
    // information.
    if (entry.tag == Tag::DefineFont)
        return;
    reader.bits(6);
    entry.name.isItalic = reader.flag();
    entry.name.isBold = reader.flag();
    reader.u8(); // language
    entry.name.family = text(reader.bytes(reader.u8()));
}

TypefacePtr FontBook::font(int id)
{
    const auto* entry = find(id);
    return entry ? entry->font : nullptr;
}

FontName FontBook::nameOf(int id)
{
    const auto* entry = find(id);
    return entry ? entry->name : FontName();
}

const std::vector<TypefacePtr>& FontBook::fontsOf(const FontName& name)
{
    constexpr size_t MostParts = 8; // of a font whose glyphs lie apart
    auto& fonts = _fonts[name];
    // A finished list is never empty, as the system's font is always in it, so an empty one is
    // new.
    if (!fonts.empty())
        return fonts;
    for (const auto& [id, entry] : _entries) {
        // font() has to come before the comparison, because opening the entry is what may fill in
        // its name.
        if (fonts.size() < MostParts && font(id) && entry.name == name)
            fonts.push_back(entry.font);
    }
    fonts.push_back(std::make_shared<SystemFont>(name));
    return fonts;
}

} // namespace runtime::movies
