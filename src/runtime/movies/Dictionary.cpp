/*
 * Keeps the definitions of a movie as undecoded bytes, and converts them when they are asked for.
 * Adding a tag reads little more than its number, while tables and fonts go straight to their
 * readers. A figure or bitmap is then made once and shared by later requests, except for morphs,
 * which depend on the ratio. The stored bodies are views, so the bytes of the movie must outlive
 * the dictionary.
 */
#include "Dictionary.h"

#include "FieldReader.h"
#include "ShapeReader.h"
#include "TextReader.h"
#include "Twips.h"

namespace runtime::movies {
namespace {

using Kind = Dictionary::Kind;

Kind kindOf(Tag tag)
{
    switch (tag) {
    case Tag::DefineShape:
    case Tag::DefineShape2:
    case Tag::DefineShape3:
    case Tag::DefineShape4:
        return Kind::Shape;
    case Tag::DefineMorphShape:
    case Tag::DefineMorphShape2:
        return Kind::Morph;
    case Tag::DefineBits:
    case Tag::DefineBitsJpeg2:
    case Tag::DefineBitsJpeg3:
    case Tag::DefineBitsJpeg4:
    case Tag::DefineBitsLossless:
    case Tag::DefineBitsLossless2:
        return Kind::Picture;
    case Tag::DefineText:
    case Tag::DefineText2:
        return Kind::Text;
    case Tag::DefineEditText:
        return Kind::Field;
    case Tag::DefineSprite:
        return Kind::Sprite;
    case Tag::DefineButton:
    case Tag::DefineButton2:
        return Kind::Button;
    default:
        return Kind::None;
    }
}

// A picture may be placed by itself, in its own size.
FigurePtr shapeOf(const BitmapPtr& bitmap)
{
    // A picture that could not be read has no figure either.
    if (!bitmap)
        return nullptr;
    // Shapes are measured in twips, so the rectangle and the picture in it are scaled up by the
    // same matrix.
    const auto toShape = QTransform::fromScale(TwipsPerPixel, TwipsPerPixel);
    QPainterPath path;
    path.addRect(toShape.mapRect(QRectF(QPointF(), bitmap->size())));
    auto shape = std::make_shared<Shape>();
    shape->add(Shape::Area{ path, {}, PictureFill{ bitmap, toShape } });
    return shape;
}

} // namespace

// The bitmap reader is the last member and so the first to be destroyed. Its thread pool waits
// there for running decoders, while the other members still exist.
Dictionary::Dictionary(Allowance& allowance)
    : _allowance(allowance)
    , _fonts(allowance)
    , _bitmapReader(allowance)
{
}

void Dictionary::add(Tag tag, QByteArrayView body)
{
    switch (tag) {
    case Tag::JpegTables:
        _bitmapReader.setJpegTables(body);
        break;
    case Tag::DefineButtonColors:
        // The whole body is kept, its leading number included, which readButton() skips. The first
        // entry for a number wins.
        _buttonColors.emplace(BitReader(body).u16(), body);
        break;
    case Tag::DefineFont:
    case Tag::DefineFont2:
    case Tag::DefineFont3:
    case Tag::DefineFont4:
    case Tag::DefineFontInfo:
    case Tag::DefineFontInfo2:
        _fonts.add(tag, body);
        break;
    default:
        // As emplace() leaves an existing entry alone, a second definition with the same number is
        // ignored.
        if (const auto kind = kindOf(tag); kind != Kind::None)
            _definitions.emplace(BitReader(body).u16(), Definition{ kind, tag, body });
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
    // A morph looks different at each ratio, so it is read anew and never stored under its number
    // alone.
    if (definition.kind == Kind::Morph)
        return readMorph(definition, *this, ratio);
    // The entry exists before it is read, so a null result is remembered and not tried again. The
    // iterator must survive the reading: whatever read() calls must not add to _figures, since a
    // rehash would invalidate it.
    const auto [place, isNew] = _figures.try_emplace(id);
    if (isNew)
        place->second = read(id);
    return place->second;
}

FigurePtr Dictionary::read(int id)
{
    const auto definition = find(id);
    switch (definition.kind) {
    case Kind::Shape:
        return readShape(definition, *this);
    case Kind::Text:
        return readText(definition, _fonts, _allowance);
    case Kind::Field:
        return readField(definition, _fonts, _allowance);
    case Kind::Picture:
        return shapeOf(bitmap(id));
    default:
        return nullptr;
    }
}

BitmapPtr Dictionary::bitmap(int id)
{
    // Shared by pictures placed by themselves and any other caller, so one number leads to one
    // bitmap. Here too a failure stays null.
    const auto [place, isNew] = _bitmaps.try_emplace(id);
    if (isNew) {
        const auto definition = find(id);
        place->second = _bitmapReader.read(definition.tag, definition.body);
    }
    return place->second;
}

QByteArrayView Dictionary::buttonColors(int id) const
{
    const auto found = _buttonColors.find(id);
    return found == _buttonColors.end() ? QByteArrayView() : found->second;
}

} // namespace runtime::movies
