/*
 * Lays out a page from top to bottom and answers the places on it that open something. paint()
 * chooses by the look of the text: a cover is placed on its own, while other pages get a head or
 * opener that answers the height where text begins, then the text, then the foot. For the text,
 * bands() breaks the blocks into pieces and measures them, paintText() checks that they fit and
 * shares out the free room, and paintColumn() paints and records the links. The pieces must be
 * made in the order of the blocks, because the maker counts headings and questions.
 */
#include "PagePainter.h"

#include <QPainter>

#include <cmath>
#include <stdexcept>

namespace samplebook {
namespace {

constexpr qreal Margin = 56;
constexpr qreal Gutter = 28;
constexpr qreal Width = 840 - 2 * Margin;
constexpr qreal ColumnWidth = (Width - Gutter) / 2;
constexpr qreal Bottom = 1046; // no text below
constexpr qreal BandGap = 18;
constexpr qreal ElasticGap = 14; // gaps from this size on may grow, so that columns end together
constexpr qreal MostStretch = 14;

void fill(QPainter& painter, const QRectF& place, const QBrush& brush)
{
    painter.setPen(Qt::NoPen);
    painter.setBrush(brush);
    painter.drawRect(place);
}

// Air above a block.
qreal gapBefore(BlockKind kind, BlockKind before)
{
    // The order of the tests matters: the first that holds decides, so a box right below a heading
    // gets 6, not 14.
    if (kind == BlockKind::Heading)
        return 18;
    if (before == BlockKind::Heading)
        return 6;
    if (kind == before && kind == BlockKind::Point)
        return 4;
    if (kind == BlockKind::Answer)
        return 2;
    return kind == BlockKind::Figure || kind == BlockKind::Box ? 14 : 10;
}

constexpr qreal Sign = 74; // of what a block opens, in its upper right corner

} // namespace

// Keeps references to text and frame, which must outlive it. _palette has to stand before _pieces
// in the class, since the style of the pieces is filled from it.
PagePainter::PagePainter(QPainter& painter, const PageText& text, const PageFrame& frame)
    : _painter(painter)
    , _text(text)
    , _frame(frame)
    , _palette(paletteOf(frame.unitNumber))
    , _pieces({ .palette = _palette,
          .boxes = text.look == "summary" ? QColor(Qt::white) : _palette.pale,
          .body = { .size = text.look == "opener" ? 18.0 : 16.0 },
          .drawings = frame.drawings,
          .hasNumberedHeadings = text.look == "exercises",
          .showsAnswers = frame.showsAnswers })
{
}

std::vector<LinkedArea> PagePainter::paint()
{
    if (_text.look == "cover") {
        paintCover();
    } else {
        if (_text.look == "summary")
            fill(_painter, { {}, PageSize }, _palette.pale);
        paintText(_text.look == "opener" ? paintOpener() : paintHead());
        paintFoot();
    }
    // Moves the areas out, so one painter serves one call.
    return std::move(_areas);
}

// A picture over the whole page, the title on it, and lines of text at its foot.
void PagePainter::paintCover()
{
    const auto& blocks = _text.blocks;
    _pieces.drawing(blocks.at(0).drawing, PageSize.width()).paint(_painter, {});
    const auto title = textPiece(
        _text.title, { .size = 86, .weight = QFont::Black, .color = Qt::white, .leading = 1 }, Width);
    title.paint(_painter, { Margin, Margin });

    constexpr qreal BesideSmoke = 310;
    qreal y = Margin + title.height + 18;
    for (std::size_t i = 1; i + 1 < blocks.size(); ++i) {
        const auto line = textPiece(
            blocks[i].text, { .size = 26, .weight = QFont::Medium, .color = Qt::white }, BesideSmoke);
        line.paint(_painter, { Margin, y });
        y += line.height;
    }
    const auto last
        = textPiece(blocks.back().text, { .size = 20, .weight = QFont::Medium, .color = Qt::white }, Width);
    last.paint(_painter, { Margin, PageSize.height() - 30 - last.height });
}

qreal PagePainter::paintOpener()
{
    const auto picture = _pieces.drawing(_text.blocks.at(0).drawing, PageSize.width());
    picture.paint(_painter, {});
    // bands() starts here, so the picture isn't laid out again as a block of the text.
    _firstBlock = 1;

    constexpr qreal Tab = 118;
    fill(_painter, { Margin, picture.height - Tab, Tab, Tab + 26 }, _palette.strong);
    textPiece("CHAPITRE",
        { .size = 13, .weight = QFont::Bold, .color = Qt::white, .alignment = Qt::AlignHCenter }, Tab)
        .paint(_painter, { Margin, picture.height - Tab + 14 });
    textPiece(QString::number(_frame.unitNumber),
        { .size = 84,
            .weight = QFont::Black,
            .color = Qt::white,
            .leading = 1,
            .alignment = Qt::AlignHCenter },
        Tab)
        .paint(_painter, { Margin, picture.height - Tab + 32 });
    const auto title = textPiece(_text.title,
        { .size = 62, .weight = QFont::Black, .color = _palette.dark, .leading = 1 }, Width - Tab);
    title.paint(_painter, { Margin + Tab + 24, picture.height + 14 });
    return picture.height + 14 + title.height + 20;
}

qreal PagePainter::paintHead()
{
    const bool isFilled = _text.look != "lesson" && _text.look != "summary";
    const auto title = textPiece(_text.title,
        { .size = 33,
            .weight = QFont::Black,
            .color = isFilled ? QColor(Qt::white) : _palette.dark,
            .leading = 1.12 },
        Width);
    constexpr qreal Top = 62;
    const qreal bottom = Top + title.height + 18;
    if (isFilled)
        fill(_painter, { 0, 0, PageSize.width(), bottom }, _palette.strong);
    title.paint(_painter, { Margin, Top });

    if (!_text.label.isEmpty()) {
        // A Paragraph rather than a piece, because the tab behind it must be as wide as the text
        // and a piece doesn't tell its width.
        Paragraph label(_text.label.toUpper(),
            { .size = 13, .weight = QFont::Black, .color = isFilled ? _palette.strong : QColor(Qt::white) },
            Width);
        fill(_painter, { Margin, 0, label.width() + 28, 42 }, isFilled ? QColor(Qt::white) : _palette.strong);
        label.paint(_painter, { Margin + 14, 16 });
    }
    return bottom + (isFilled ? 24 : 2);
}

void PagePainter::paintFoot()
{
    if (_frame.number.isEmpty())
        return;
    constexpr qreal Tab = 64;
    constexpr qreal Top = 1074;
    // Even pages have their tab at the left edge: 12 starts at x = 0, 13 at 840 - 64 = 776.
    const bool isLeft = _frame.number.toInt() % 2 == 0;
    const qreal x = isLeft ? 0 : PageSize.width() - Tab;
    fill(_painter, { x, Top, Tab, 28 }, _palette.strong);
    textPiece(_frame.number,
        { .size = 15, .weight = QFont::Black, .color = Qt::white, .alignment = Qt::AlignHCenter }, Tab)
        .paint(_painter, { x, Top + 3 });
    textPiece(_frame.unit,
        { .size = 12, .color = "#6a727a", .alignment = isLeft ? Qt::AlignLeft : Qt::AlignRight },
        PageSize.width() - 2 * (Tab + 14))
        .paint(_painter, { Tab + 14, Top + 5 });
}

// Whether it opens something, or stands beside the sign of a block above.
bool PagePainter::isUnderSign(const std::vector<Placed>& above, const Block& block, qreal gap)
{
    // How far the last sign still hangs below the block before this one. A linked block 50 high
    // leaves 74 - 50 = 24, so a block after a gap of 10 must keep clear; if that one is 30 high
    // and has no link, 24 - 10 - 30 = -16 remains and the next has its full width.
    qreal reach = 0;
    for (const auto& placed : above)
        reach = (placed.block->link.isEmpty() ? reach - placed.gap : Sign) - placed.piece.height;
    return !block.link.isEmpty() || reach > gap;
}

std::vector<PagePainter::Band> PagePainter::bands()
{
    std::vector<Band> bands;
    for (std::size_t i = _firstBlock; i < _text.blocks.size(); ++i) {
        const auto& block = _text.blocks[i];
        const bool isWide = block.column == Column::Both;
        // A band ends where the text changes between full width and columns. The test for the
        // first block comes first, as there may be no block before it.
        if (i == _firstBlock || isWide != (_text.blocks[i - 1].column == Column::Both))
            bands.emplace_back();
        auto& column = block.column == Column::Right ? bands.back().right : bands.back().left;
        // The gap depends on the block above in the same column, which needn't be the one before
        // it in the text.
        const qreal gap = column.empty() ? 0 : gapBefore(block.kind, column.back().block->kind);
        column.push_back({ .block = &block,
            .piece
            = _pieces.make(block, isWide ? Width : ColumnWidth, isUnderSign(column, block, gap) ? Sign : 0),
            .gap = gap });
    }
    const auto heightOf = [](const std::vector<Placed>& column) {
        qreal height = 0;
        for (const auto& placed : column)
            height += placed.gap + placed.piece.height;
        return height;
    };
    for (auto& band : bands)
        band.height = std::max(heightOf(band.left), heightOf(band.right));
    return bands;
}

void PagePainter::paintText(qreal top)
{
    const auto all = bands();
    // The loop takes off a gap for each band, though none follows the last, hence one more here.
    // With top at 200 and bands of 300 and 400, 864 - 318 - 418 = 128 pixels are free.
    qreal free = Bottom - top + BandGap;
    for (const auto& band : all)
        free -= band.height + BandGap;
    if (free < 0)
        throw std::runtime_error(
            qPrintable(QString("%1: the text is %2 pixels too long").arg(_text.code).arg(std::ceil(-free))));

    const qreal stretch = std::min(MostStretch, free / qreal(std::max<std::size_t>(all.size(), 1)));
    for (const auto& band : all) {
        // With the right side empty the left one has a block, so front() is valid here; its column
        // tells a wide band from one with a left column alone.
        const bool isWide = band.right.empty() && band.left.front().block->column == Column::Both;
        paintColumn(band.left, { Margin, top }, isWide ? Width : ColumnWidth, band.height);
        paintColumn(band.right, { Margin + ColumnWidth + Gutter, top }, ColumnWidth, band.height);
        top += band.height + BandGap + stretch;
    }
}

void PagePainter::paintColumn(const std::vector<Placed>& column, QPointF place, qreal width, qreal height)
{
    for (const auto& placed : column)
        height -= placed.gap + placed.piece.height;
    const auto canStretch = [](const Placed& placed) {
        return placed.gap >= ElasticGap;
    };
    const auto elastic = std::count_if(column.begin(), column.end(), canStretch);
    // Spare room of 20 with two elastic gaps adds 10 to each and the column ends with its band;
    // beyond 14 for each gap the rest stays empty at its foot.
    const qreal stretch = elastic ? std::min(MostStretch, height / qreal(elastic)) : 0;
    for (const auto& placed : column) {
        place.ry() += placed.gap + (canStretch(placed) ? stretch : 0);
        placed.piece.paint(_painter, place);
        if (!placed.block->link.isEmpty())
            _areas.push_back({ placed.block->link, { place, QSizeF(width, placed.piece.height) } });
        place.ry() += placed.piece.height;
    }
}

} // namespace samplebook
