#include "FieldReader.h"

#include "FieldLayout.h"
#include "Group.h"
#include "Shape.h"
#include "Twips.h"

namespace runtime::movies {
namespace {

// White paper with a thin black border.
std::shared_ptr<const Shape> frame(const QRectF& bounds)
{
    QPainterPath path;
    path.addRect(bounds);
    auto shape = std::make_shared<Shape>();
    shape->add(Shape::Area{ path, {}, Paint(Qt::white) });
    shape->add(Shape::Line{ path, QPen(Qt::black, TwipsPerPixel), Paint(Qt::black) });
    return shape;
}

} // namespace

FigurePtr readField(const Dictionary::Definition& definition, FontBook& fonts, Allowance& allowance)
{
    BitReader reader(definition.body);
    reader.u16(); // its number
    const auto bounds = reader.rect();
    const bool hasText = reader.flag(), breaksLines = reader.flag(), hasLines = reader.flag();
    const bool isSecret = reader.flag();
    reader.flag(); // whether it may be edited
    const bool hasColor = reader.flag(), hasLimit = reader.flag(), hasFont = reader.flag();
    const bool hasFontClass = reader.flag(), grows = reader.flag(), hasLayout = reader.flag();
    reader.flag(); // whether it may be selected
    const bool hasBorder = reader.flag();
    reader.flag(); // whether it was made by an author
    const bool hasMarkup = reader.flag();
    reader.flag(); // whether it keeps to the movie's own fonts

    FieldText::Style style{ .size = 12 * TwipsPerPixel, .color = Qt::black };
    if (hasFont)
        style.font = fonts.nameOf(reader.u16());
    if (hasFontClass)
        reader.text();
    if (hasFont || hasFontClass)
        style.size = reader.u16();
    if (hasColor)
        style.color = reader.color(true);
    if (hasLimit)
        reader.u16();

    constexpr qreal Gap = 2 * TwipsPerPixel; // to the border, also when there is none
    FieldLayout::Form form{ bounds.adjusted(Gap, Gap, -Gap, -Gap) };
    form.breaksLines = breaksLines && hasLines;
    form.grows = grows;
    if (hasLayout) {
        style.align = FieldText::Align(std::min(reader.u8(), 3));
        form.box.setLeft(form.box.left() + reader.u16());
        form.box.setRight(form.box.right() - reader.u16());
        form.indent = reader.u16();
        form.leading = reader.s16();
    }
    reader.text(); // the variable that it would follow

    FieldText text(fonts, allowance, style);
    auto content = hasText ? QString::fromUtf8(reader.text()) : QString();
    if (isSecret)
        content.fill('*');
    hasMarkup && !isSecret ? text.addMarkup(content) : text.add(content);
    FieldLayout layout(form);
    for (const auto& paragraph : text.paragraphs())
        layout.add(paragraph);

    auto field = std::make_shared<Group>();
    if (hasBorder)
        field->add(frame(bounds), {}, {});
    field->add(layout.text(), {}, {});
    return field;
}

} // namespace runtime::movies
