/*
 * Turns the blocks of a page into pieces, whose height is known at once and whose painting waits
 * until a place is found. make() chooses a method by the kind of block; figures with a caption,
 * boxes and tables stack smaller pieces. Breaking lines and measuring happen at once, while the
 * painting functions hold copies of what they need, so they don't depend on the maker. The maker
 * keeps two counters, so headings and questions are numbered in the order in which make() is
 * called.
 */
#include "Pieces.h"

#include "Drawing.h"

#include <QPainter>

#include <cmath>
#include <numeric>

namespace samplebook {
namespace {

constexpr qreal Corner = 8;

void fillBox(QPainter& painter, const QRectF& place, const QColor& color, qreal corner = Corner)
{
    painter.setPen(Qt::NoPen);
    painter.setBrush(color);
    painter.drawRoundedRect(place, corner, corner);
}

// Pieces one below the other.
Piece stack(std::vector<Piece> pieces, qreal gap)
{
    // One gap fewer than pieces: three of 20 with a gap of 5 give -5 + 3 * 25 = 70.
    qreal height = pieces.empty() ? 0 : -gap;
    for (const auto& piece : pieces)
        height += piece.height + gap;
    return { height, [pieces = std::move(pieces), gap](QPainter& painter, QPointF place) {
                for (const auto& piece : pieces) {
                    piece.paint(painter, place);
                    place.ry() += piece.height + gap;
                }
            } };
}

} // namespace

Piece textPiece(const QString& text, const TextStyle& style, qreal width)
{
    Paragraph paragraph(text, style, width);
    return { paragraph.height(), [paragraph](QPainter& painter, QPointF place) {
                paragraph.paint(painter, place);
            } };
}

Piece PieceMaker::make(const Block& block, qreal width, qreal sign)
{
    // In a column of 350 with a sign of 74, plain text is broken at 276. Figures and tables keep
    // the full 350, and a box does so for its ground but narrows its text.
    switch (block.kind) {
    case BlockKind::Heading:
        return heading(block, width - sign);
    case BlockKind::Point:
        return point(block.text, width - sign, _style.body);
    case BlockKind::Question:
        return question(block, width - sign);
    case BlockKind::Answer:
        return answer(block, width - sign);
    case BlockKind::Figure:
        return figure(block, width);
    case BlockKind::Box:
        return box(block, width, sign);
    case BlockKind::Table:
        return table(block, width);
    case BlockKind::Paragraph:
        break;
    }
    return textPiece(block.text, _style.body, width - sign);
}

Piece PieceMaker::heading(const Block& block, qreal width)
{
    // Questions start again at 1 below each heading.
    _question = 0;
    const auto color = _style.palette.strong;
    if (!_style.hasNumberedHeadings)
        return textPiece(
            block.text, { .size = 19, .weight = QFont::Bold, .color = color, .leading = 1.2 }, width);

    constexpr qreal Disc = 28;
    constexpr qreal Indent = Disc + 10;
    Paragraph number(QString::number(++_heading),
        { .size = 16, .weight = QFont::Black, .color = Qt::white, .alignment = Qt::AlignHCenter }, Disc);
    Paragraph title(block.text,
        { .size = 17, .weight = QFont::Bold, .color = _style.palette.dark, .leading = 1.2 }, width - Indent);
    // A title of one line is 20.4 high and is centred on the disc of 28; a longer one sets the
    // height and the disc stays at the top.
    const qreal height = std::max(Disc, title.height());
    return { height, [=](QPainter& painter, QPointF place) {
                fillBox(painter, { place, QSizeF(Disc, Disc) }, color, Disc / 2);
                number.paint(painter, place + QPointF(0, (Disc - number.height()) / 2));
                title.paint(painter, place + QPointF(Indent, (height - title.height()) / 2));
            } };
}

Piece PieceMaker::point(const QString& text, qreal width, const TextStyle& style) const
{
    constexpr qreal Indent = 16;
    constexpr qreal Dot = 6;
    Paragraph paragraph(text, style, width - Indent);
    // Half the height of the first line, 11.2 for 16 and 1.4, so the dot stands beside it however
    // many lines follow.
    const qreal middle = style.size * style.leading / 2;
    // The colour is copied by name, since using _style inside would hold a pointer to the maker.
    return { paragraph.height(), [=, color = _style.palette.strong](QPainter& painter, QPointF place) {
                fillBox(painter, { place + QPointF(1, middle - Dot / 2), QSizeF(Dot, Dot) }, color, Dot / 2);
                paragraph.paint(painter, place + QPointF(Indent, 0));
            } };
}

Piece PieceMaker::question(const Block& block, qreal width)
{
    constexpr qreal Indent = 22;
    Paragraph number(QString("%1.").arg(++_question),
        { .size = _style.body.size, .weight = QFont::Black, .color = _style.palette.strong }, Indent);
    Paragraph text(block.text, _style.body, width - Indent);
    return { text.height(), [=](QPainter& painter, QPointF place) {
                number.paint(painter, place);
                text.paint(painter, place + QPointF(Indent, 0));
            } };
}

// Lines to write on, as many as the answer needs; "___" asks for three and has no answer.
Piece PieceMaker::answer(const Block& block, qreal width) const
{
    constexpr qreal Indent = 22;
    constexpr qreal Line = 24;
    // Underscores alone ask for as many lines as there are of them. An empty text passes too and
    // gives no line.
    const bool isOpen = block.text.count('_') == block.text.size();
    // Leading of 24 / 15 makes a line of text exactly as high as a line to write on, so the answer
    // sits on the dots.
    const TextStyle style{ .size = 15, .color = "#e5005b", .leading = Line / 15, .isItalic = true };
    const Paragraph text(isOpen ? QString() : block.text, style, width - Indent);
    // The answer is measured even when it stays hidden, so a page has the same layout with and
    // without answers. Two lines are 48 high and 48 / 24 = 2; rounding takes up small errors in
    // the sum.
    const int lines = isOpen ? int(block.text.size()) : int(std::lround(text.height() / Line));
    return { lines * Line + 2, [=, isShown = _style.showsAnswers](QPainter& painter, QPointF place) {
                painter.setPen(QPen(QColor("#b9bfc6"), 1.2, Qt::DotLine, Qt::RoundCap));
                for (int line = 1; line <= lines; ++line) {
                    const qreal y = line * Line - 2;
                    painter.drawLine(place + QPointF(Indent, y), place + QPointF(width, y));
                }
                if (isShown)
                    text.paint(painter, place + QPointF(Indent, 0));
            } };
}

Piece PieceMaker::drawing(const QString& files, qreal width, qreal corner) const
{
    const Drawing drawing(_style.drawings, files);
    // Keeps the proportions: 400 by 300 at a width of 350 becomes 262.5 high.
    const QSizeF size = drawing.size() * (width / drawing.size().width());
    return { size.height(), [=](QPainter& painter, QPointF place) {
                QPainterPath frame;
                frame.addRoundedRect({ place, size }, corner, corner);
                // The clip must not outlast this piece, or the next ones would be cut off by it.
                painter.save();
                painter.setClipPath(frame);
                drawing.paint(painter, { place, size });
                painter.restore();
            } };
}

Piece PieceMaker::figure(const Block& block, qreal width) const
{
    auto picture = drawing(block.drawing, width, Corner);
    if (block.text.isEmpty())
        return picture;
    const TextStyle style{ .size = 13, .color = "#4a4f55", .leading = 1.3 };
    return stack({ std::move(picture), textPiece(block.text, style, width) }, 7);
}

Piece PieceMaker::box(const Block& block, qreal width, qreal sign) const
{
    constexpr qreal Padding = 14;
    const auto& palette = _style.palette;
    const TextStyle title{ .size = 13,
        .weight = QFont::Black,
        .color = block.isStrong ? QColor(Qt::white) : palette.strong,
        .leading = 1.3 };
    TextStyle text = _style.body;
    if (block.isStrong)
        text.color = Qt::white;

    const qreal inner = width - 2 * Padding - sign;
    std::vector<Piece> pieces{ textPiece(block.title.toUpper(), title, inner) };
    for (const auto& line : block.text.split('\n', Qt::SkipEmptyParts)) {
        // In a strong box the dot would have the colour of its ground, so the line stays text with
        // its dash.
        pieces.push_back(line.startsWith("- ") && !block.isStrong ? point(line.mid(2), inner, text)
                                                                  : textPiece(line, text, inner));
    }
    const auto content = stack(std::move(pieces), 5);
    // Leaves 12 above the content, where it is painted, and 12 below.
    const qreal height = content.height + 2 * Padding - 4;
    return { height,
        [=, ground = block.isStrong ? palette.strong : _style.boxes](QPainter& painter, QPointF place) {
            fillBox(painter, { place, QSizeF(width, height) }, ground);
            content.paint(painter, place + QPointF(Padding, Padding - 2));
        } };
}

// Columns are as wide as their longest text asks; the first row is the head.
Piece PieceMaker::table(const Block& block, qreal width) const
{
    std::vector<QStringList> rows;
    std::vector<qreal> widths;
    for (const auto& line : block.text.split('\n')) {
        // Bars at the ends add no cell. A blank cell needs a space between its bars, as an empty
        // one is dropped and the rest of the row moves left.
        const auto& cells = rows.emplace_back(line.split('|', Qt::SkipEmptyParts));
        widths.resize(std::max(widths.size(), std::size_t(cells.size())), 0);
        // Measured on 10000 pixels, to get the width before wrapping. The size differs from that
        // in the row, but just the proportions count: wishes of 100 and 300 in a width of 728
        // become 182 and 546.
        for (int i = 0; i < cells.size(); ++i)
            widths[i] = std::max(widths[i], Paragraph(cells[i].trimmed(), _style.body, 10000).width());
    }
    const qreal wished = std::accumulate(widths.begin(), widths.end(), 0.0);
    for (auto& column : widths)
        column *= width / wished;

    std::vector<Piece> pieces;
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const auto& palette = _style.palette;
        const auto ground = row == 0 ? palette.strong : row % 2 ? palette.pale : QColor(Qt::white);
        pieces.push_back(tableRow(rows[row], widths, row == 0, ground));
    }
    return stack(std::move(pieces), 0);
}

Piece PieceMaker::tableRow(
    const QStringList& texts, const std::vector<qreal>& widths, bool isHead, const QColor& ground) const
{
    constexpr qreal Padding = 8;
    TextStyle style = _style.body;
    style.size = 13;
    if (isHead) {
        style.weight = QFont::Bold;
        style.color = Qt::white;
    }
    std::vector<Piece> cells;
    qreal height = 0;
    for (const auto& text : texts) {
        // The number of cells so far is the index of this one's column. The text starts 8 in and
        // may run to the column's right edge.
        cells.push_back(textPiece(text.trimmed(), style, widths[cells.size()] - Padding));
        height = std::max(height, cells.back().height + Padding);
    }
    return { height, [=](QPainter& painter, QPointF place) {
                const qreal width = std::accumulate(widths.begin(), widths.end(), 0.0);
                fillBox(painter, { place, QSizeF(width, height) }, ground, 0);
                for (std::size_t i = 0; i < cells.size(); ++i) {
                    cells[i].paint(painter, place + QPointF(Padding, Padding / 2));
                    place.rx() += widths[i];
                }
            } };
}

} // namespace samplebook
