#include "FontBook.h"

#include "MovieFont.h"
#include "SystemFont.h"

#include <tuple>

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
        _entries.emplace(id, Entry{ tag, body });
        return;
    }

    const auto entry = _entries.find(id);
    if (entry == _entries.end())
        return;
    auto& name = entry->second.name;
    name.family = text(reader.bytes(reader.u8()));
    reader.bits(5); // the old encodings
    name.isItalic = reader.flag();
    name.isBold = reader.flag();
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
        entry.font = hasFile ? std::make_shared<SystemFont>(reader.rest().toByteArray()) : nullptr;
        return;
    }

    entry.font = std::make_shared<MovieFont>(entry.tag, entry.body, _allowance);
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
    const auto entry = _entries.find(id);
    if (entry == _entries.end())
        return nullptr;
    if (!entry->second.font)
        open(entry->second);
    return entry->second.font;
}

FontName FontBook::nameOf(int id)
{
    return font(id) ? _entries.at(id).name : FontName();
}

const std::vector<TypefacePtr>& FontBook::fontsOf(const FontName& name)
{
    constexpr size_t MostParts = 8; // of a font whose glyphs lie apart
    auto& fonts = _fonts[name];
    if (!fonts.empty())
        return fonts;
    for (auto& [id, entry] : _entries) {
        if (fonts.size() < MostParts && font(id) && entry.name == name)
            fonts.push_back(entry.font);
    }
    fonts.push_back(std::make_shared<SystemFont>(name));
    return fonts;
}

} // namespace runtime::movies
