#include "Dictionary.h"

#include "BitmapReader.h"
#include "ShapeReader.h"
#include "TextReader.h"

namespace runtime::movies {

void Dictionary::add(Tag tag, QByteArrayView body)
{
    switch (tag) {
    case Tag::JpegTables:
        _jpegTables = body;
        break;
    case Tag::DefineButtonColors:
        _buttonColors.emplace(BitReader(body).u16(), body);
        break;
    case Tag::DefineShape:
    case Tag::DefineShape2:
    case Tag::DefineShape3:
    case Tag::DefineShape4:
    case Tag::DefineMorphShape:
    case Tag::DefineMorphShape2:
    case Tag::DefineBits:
    case Tag::DefineBitsJpeg2:
    case Tag::DefineBitsJpeg3:
    case Tag::DefineBitsJpeg4:
    case Tag::DefineBitsLossless:
    case Tag::DefineBitsLossless2:
    case Tag::DefineFont:
    case Tag::DefineFont2:
    case Tag::DefineFont3:
    case Tag::DefineFont4:
    case Tag::DefineText:
    case Tag::DefineText2:
    case Tag::DefineEditText:
    case Tag::DefineSprite:
    case Tag::DefineButton:
    case Tag::DefineButton2:
        _definitions.emplace(BitReader(body).u16(), Definition{ tag, body });
        break;
    default:
        break;
    }
}

Dictionary::Definition Dictionary::find(int id) const
{
    const auto found = _definitions.find(id);
    return found == _definitions.end() ? Definition() : found->second;
}

FigurePtr Dictionary::figure(int id, qreal ratio)
{
    const auto definition = find(id);
    if (definition.tag == Tag::DefineMorphShape || definition.tag == Tag::DefineMorphShape2)
        return readMorph(definition, *this, ratio);
    const auto [place, isNew] = _figures.try_emplace(id);
    if (isNew)
        place->second = read(definition);
    return place->second;
}

FigurePtr Dictionary::read(const Definition& definition)
{
    switch (definition.tag) {
    case Tag::DefineShape:
    case Tag::DefineShape2:
    case Tag::DefineShape3:
    case Tag::DefineShape4:
        return readShape(definition, *this);
    case Tag::DefineText:
    case Tag::DefineText2:
        return readText(definition, *this);
    default:
        return nullptr;
    }
}

BitmapPtr Dictionary::bitmap(int id)
{
    const auto [place, isNew] = _bitmaps.try_emplace(id);
    if (isNew)
        place->second = readBitmap(find(id), _jpegTables);
    return place->second;
}

Font* Dictionary::font(int id)
{
    auto known = _fonts.find(id);
    if (known != _fonts.end())
        return &known->second;
    const auto [tag, body] = find(id);
    if (tag != Tag::DefineFont && tag != Tag::DefineFont2 && tag != Tag::DefineFont3)
        return nullptr;
    return &_fonts.emplace(id, Font(tag, body)).first->second;
}

QByteArrayView Dictionary::buttonColors(int id) const
{
    const auto found = _buttonColors.find(id);
    return found == _buttonColors.end() ? QByteArrayView() : found->second;
}

} // namespace runtime::movies
