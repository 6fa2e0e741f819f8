#include "PagePainter.h"

#include <QPainter>
#include <QSvgRenderer>

#include <stdexcept>

namespace samplebook {
namespace {
constexpr qreal Margin = 56;
constexpr qreal Gutter = 28;
constexpr qreal Foot = 1060; // no text below
constexpr qreal Gap = 12; // between blocks
} // namespace

PagePainter::PagePainter(QPainter& painter, const PageText& text, const PageFrame& frame)
    : _painter(painter)
    , _text(text)
    , _frame(frame)
{
}

std::vector<LinkedArea> PagePainter::paint()
{
    Paragraph title(
        _text.title, { .size = 34, .weight = QFont::Black, .leading = 1.15 }, PageSize.width() - 2 * Margin);
    title.paint(_painter, { Margin, Margin });
    paintBlocks(Margin + title.height() + 2 * Gap);
    paintFoot();
    return std::move(_areas);
}

void PagePainter::paintBlocks(qreal top)
{
    const qreal whole = PageSize.width() - 2 * Margin;
    const qreal half = (whole - Gutter) / 2;
    qreal left = top;
    qreal right = top;
    for (const auto& block : _text.blocks) {
        if (block.column == Column::Both)
            left = right = std::max(left, right);
        auto& y = block.column == Column::Right ? right : left;
        const qreal x = block.column == Column::Right ? Margin + half + Gutter : Margin;
        const qreal width = block.column == Column::Both ? whole : half;
        const qreal height = paintBlock(block, { x, y }, width);
        if (!block.link.isEmpty())
            _areas.push_back({ block.link, { x, y, width, height } });
        y += height + Gap;
        if (block.column == Column::Both)
            right = y;
        if (y - Gap > Foot)
            throw std::runtime_error(qPrintable(_text.code + ": too much text, " + block.text.left(40)));
    }
}

qreal PagePainter::paintBlock(const Block& block, QPointF place, qreal width)
{
    if (block.kind == BlockKind::Figure)
        return paintFigure(block, place, width);
    TextStyle style;
    if (block.kind == BlockKind::Heading)
        style = { .size = 19, .weight = QFont::Bold };
    Paragraph text(block.text, style, width);
    text.paint(_painter, place);
    return text.height();
}

qreal PagePainter::paintFigure(const Block& block, QPointF place, qreal width)
{
    QSvgRenderer drawing(_frame.drawings + "/" + block.drawing);
    if (!drawing.isValid())
        throw std::runtime_error(qPrintable(block.drawing + ": no readable drawing"));
    const auto size = drawing.viewBoxF().size() * (width / drawing.viewBoxF().width());
    drawing.render(&_painter, { place, size });
    Paragraph caption(block.text, { .size = 12, .isItalic = true }, width);
    caption.paint(_painter, place + QPointF(0, size.height() + 6));
    return size.height() + 6 + caption.height();
}

void PagePainter::paintFoot()
{
    const bool isLeft = _frame.number.toInt() % 2 == 0;
    Paragraph number(_frame.number,
        { .size = 15, .weight = QFont::Bold, .alignment = isLeft ? Qt::AlignLeft : Qt::AlignRight },
        PageSize.width() - 2 * Margin);
    number.paint(_painter, { Margin, 1072 });
}

} // namespace samplebook
