#include "FieldReader.h"

#include "FieldFrame.h"
#include "FieldLayout.h"
#include "Group.h"
#include "Shape.h"
#include "Twips.h"

namespace runtime::movies {
namespace {

QPainterPath pathOf(const QRectF& box)
{
    QPainterPath path;
    path.addRect(box);
    return path;
}

FigurePtr clipped(FigurePtr figure, const QRectF& box)
{
    auto window = std::make_shared<Shape>();
    window->add(Shape::Area{ pathOf(box), {}, Paint(Qt::black) });
    auto mask = std::make_shared<Group>();
    mask->add(std::move(window), {}, {});
    auto group = std::make_shared<Group>();
    group->add(std::move(figure), {}, {});
    group->setMask(std::move(mask));
    return group;
}

} // namespace

FigurePtr readField(const Dictionary::Definition& definition, FontBook& fonts, Allowance& allowance)
{
    BitReader reader(definition.body);
    reader.u16(); // its number
    const auto bounds = reader.rect();
    const bool hasText = reader.flag(), breaksLines = reader.flag();
    reader.flag(); // whether somebody may type several lines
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
    form.breaksLines = breaksLines;
    form.grows = grows;
    if (hasLayout) {
        auto& block = style.block;
        block.align = FieldText::Align(std::min(reader.u8(), 3));
        block.left = reader.u16();
        block.right = reader.u16();
        block.indent = reader.s16(); // a hanging one begins left of the other lines
        block.leading = reader.s16();
    }
    reader.text(); // the variable that it would follow

    if (hasMarkup)
        style.font.isBold = style.font.isItalic = false; // which it says for itself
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
        field->add(std::make_shared<FieldFrame>(bounds), {}, {});
    const auto letters = layout.text();
    const QRectF seen(form.box.left(), bounds.top(), form.box.width(), bounds.height());
    const bool isWhole = grows || bounds.contains(letters->bounds());
    field->add(isWhole ? letters : clipped(letters, seen), {}, {});
    return field;
}

} // namespace runtime::movies
