/*
 * Breaks the paragraphs of a document into lines, in one column or through a series of boxes, and
 * finds and paints what stands in them. documentChanged() leads: breakLines() fills the paragraphs
 * concerned and leaves an Extent at each, from which measureAll() takes the size of the document.
 * Places are counted in depth, the way down through the boxes as if they stood on top of each
 * other; columns() relates it to the page. Carets, ranges, hits, inline boxes and drawing read the
 * finished lines, so they depend on that pass.
 */
#include "runtime/text/FlowLayout.h"

#include "runtime/text/RichDocument.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QTextBlock>
#include <QTextDocument>
#include <QTextLayout>

#include <cmath>

namespace runtime {
namespace {

// As 64ths these are 64 million, which a 32-bit number still holds.
constexpr double Endless = 1e6; // pixels; a text layout counts in 64ths of them

// What a paragraph took up when it was broken into lines.
struct Extent : QTextBlockUserData {
    // In depth, so it includes what was left empty at the end of a box.
    double height = 0;
    // Of the widest line, with the indent of a bullet.
    double naturalWidth = 0;
};

// The cast relies on nobody else setting user data on these blocks. One that was never broken into
// lines counts as empty.
const Extent& extentOf(const QTextBlock& block)
{
    static const Extent none;
    const auto* extent = static_cast<const Extent*>(block.userData());
    return extent ? *extent : none;
}

// A bullet looks like the first letters after it; an empty paragraph has only the format of the
// block.
QTextCharFormat firstFormat(const QTextBlock& block)
{
    return block.begin().atEnd() ? block.charFormat() : block.begin().fragment().charFormat();
}

struct Bullet {
    explicit Bullet(const QTextBlock& block)
        : format(firstFormat(block))
        , font(format.font().resolve(block.document()->defaultFont()))
    {
    }
    static bool isAt(const QTextBlock& block)
    {
        return block.blockFormat().boolProperty(document::HasBullet);
    }
    // Needs a font sized in pixels, since one in points reports -1. At 16 pixels the indent is 20.
    double room() const { return std::ceil(1.25 * font.pixelSize()); }
    void draw(QPainter& painter, QPointF baseline, QColor color) const // before a text that begins there
    {
        painter.save();
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(format.hasProperty(QTextFormat::ForegroundBrush) ? format.foreground() : color);
        const auto radius = 0.13 * font.pixelSize();
        // At 20 pixels the dot has a radius of 2.6. Its middle lies 15 to the left of the text and
        // half the height of an "x" above the baseline.
        painter.drawEllipse(
            baseline - QPointF(0.75 * font.pixelSize(), QFontMetricsF(font).xHeight() / 2), radius, radius);
        painter.restore();
    }

    QTextCharFormat format;
    QFont font;
};

// Room for a view: in the middle of the letters beside it, or from their line down if it is as high as
// several.
struct InlineRoom {
    InlineRoom(const QTextFormat& format, const QTextDocument& document)
        : size(format.property(document::BoxSize).toSizeF())
    {
        constexpr double Beside = 24; // for an indent or a number before it

        const double letters = document.defaultFont().pixelSize();
        // With letters of 16 pixels, a view 40 high reaches round(20 - 4.8) = 15 below the
        // baseline and 25 above it. One of 100 is higher than 64, so 84 go below and 16 stay
        // above. One of 8 stands on the line.
        below = size.height() > 4 * letters ? size.height() - letters
                                            : std::max(0.0, std::round(size.height() / 2 - 0.3 * letters));
        // Only the width gives way: in a text 300 wide a view gets at most 276, and in a very
        // narrow one still 24.
        if (document.textWidth() > 0)
            size.setWidth(std::min(size.width(), std::max(Beside, document.textWidth() - Beside)));
    }

    QSizeF size;
    double below; // the line on which the letters stand
};

QTextOption optionFor(const QTextBlock& block, bool isEndless)
{
    auto option = block.document()->defaultTextOption();
    // Centred or right-aligned text would end up far out in a column without a real width.
    if (isEndless)
        option.setAlignment(Qt::AlignLeft);
    else if (block.blockFormat().hasProperty(QTextFormat::BlockAlignment))
        option.setAlignment(block.blockFormat().alignment());
    return option;
}

} // namespace

void FlowLayout::setBoxes(std::vector<QRectF> boxes)
{
    if (boxes == _boxes)
        return;
    _boxes = std::move(boxes);
    // Reports the whole document as changed, so every paragraph is broken anew for the new widths.
    documentChanged(0, 0, document()->characterCount());
}

void FlowLayout::setLineHeight(double pixels)
{
    if (std::exchange(_lineHeight, pixels) != pixels)
        documentChanged(0, 0, document()->characterCount());
}

// ---- Lines

std::vector<FlowLayout::Column> FlowLayout::columns() const
{
    const auto margin = document()->documentMargin();
    const auto width = document()->textWidth() > 0 ? document()->textWidth() - 2 * margin : Endless;
    // Without boxes one column takes everything, and its depth begins at the upper margin.
    if (_boxes.empty())
        return { { { margin, margin, width, Endless }, 0 } };
    std::vector<Column> columns;
    double top = 0;
    for (const auto& box : _boxes) {
        // Boxes of 100 and 50 pixels get the tops 0 and 100, so a depth of 120 is 20 pixels into
        // the second.
        columns.push_back({ box.translated(margin, margin), top });
        top += box.height();
    }
    return columns;
}

// Lays out what an edit touched. The paragraphs after it keep their lines and only move, as far as
// they have to.
void FlowLayout::documentChanged(int from, int, int added)
{
    auto block = document()->findBlock(from);
    if (_boxes.size() > 1 || !block.isValid())
        block = document()->begin(); // where a box is full depends on all that stands before
    const auto before = block.previous();
    double depth = 0;
    // Reached only with a single column, where the place of the paragraph before gives the depth
    // directly.
    if (before.isValid())
        depth = before.layout()->position().y() - document()->documentMargin() + extentOf(before).height;

    const auto top = columns().front().at(depth).y();
    for (; block.isValid(); block = block.next()) {
        // After 5 letters were added at 10, a paragraph that begins at 15 is broken again and one
        // at 16 only moves.
        if (_boxes.size() > 1 || block.position() <= from + added) {
            depth = breakLines(block, depth);
            continue;
        }
        const auto place = columns().front().at(depth);
        // The heights further down haven't changed, so one paragraph in its old place proves the
        // rest. measureAll() needs no walk to the end, as it reads places and extents from the
        // blocks.
        if (block.layout()->position() == place)
            break; // all that follows is in its place
        block.layout()->setPosition(place);
        depth += extentOf(block).height;
    }

    const auto sizeBefore = _size;
    measureAll(depth);
    if (_size != sizeBefore)
        Q_EMIT documentSizeChanged(_size);
    // Without boxes nothing above the first paragraph touched is painted again; with boxes
    // everything is.
    Q_EMIT update(_boxes.empty() ? QRectF(0, top, _size.width(), _size.height()) : QRectF(QPointF(), _size));
}

// Fills one paragraph from this depth on and returns the depth where the next one begins.
double FlowLayout::breakLines(const QTextBlock& block, double depth)
{
    const auto columns = this->columns();
    auto column = columns.begin();
    auto goOn = [&] {
        // A loop, because boxes without any height are passed over too. The last box takes all
        // that is left, even beyond its end.
        while (depth >= column->bottom() && column + 1 != columns.end())
            depth = (++column)->top;
    };
    goOn();

    auto heightOf = [&](const QTextLine& line) {
        // A fixed line height goes before the font's own. Negative leading is ignored, or lines
        // would overlap.
        return _lineHeight > 0 ? _lineHeight : line.height() + std::max(0.0, line.leading());
    };
    const auto start = depth;
    // The paragraph's position, from which the places of its lines count, in later boxes too.
    const auto origin = column->at(depth);
    const auto indent = Bullet::isAt(block) ? Bullet(block).room() : 0;
    const bool isEndless = column->box.width() >= Endless;
    double naturalWidth = 0;

    auto& layout = *block.layout();
    layout.setCacheEnabled(true); // or letters are shaped anew whenever they are drawn
    layout.setTextOption(optionFor(block, isEndless));
    layout.setPosition(origin);
    layout.beginLayout();
    for (auto line = layout.createLine(); line.isValid(); line = layout.createLine()) {
        line.setLineWidth(column->box.width() - indent);
        auto height = heightOf(line);
        // Half a pixel is no reason to leave a box.
        if (depth + height > column->bottom() + 0.5 && column + 1 != columns.end()) {
            // In a box that ends at 100, a line from 90 stays with a height of 10.4 and moves on
            // with 10.6. The next box may be wider or narrower, so the line is filled again and
            // its height measured anew.
            depth = (++column)->top;
            line.setLineWidth(column->box.width() - indent);
            height = heightOf(line);
        }
        // Centres the line in its height, on whole pixels: 20 in a fixed 30 begins 5 further down.
        const QPointF inLine(indent, std::ceil((height - line.height()) / 2));
        line.setPosition(column->at(depth) + inLine - origin);
        naturalWidth = std::max(naturalWidth, indent + line.naturalTextWidth());
        depth += height;
        // Moves on as soon as a box is full, so that the next line is made with the width of the
        // box it will stand in.
        goOn();
    }
    layout.endLayout();

    auto extent = std::make_unique<Extent>();
    extent->height = depth - start;
    extent->naturalWidth = naturalWidth;
    // A block is only a handle: the copy, which isn't const, reaches the same paragraph. That one
    // owns the extent from here on and deletes the one before.
    QTextBlock(block).setUserData(extent.release());
    return depth;
}

void FlowLayout::measureAll(double depth)
{
    _naturalWidth = 0;
    // Compared over all paragraphs each time, since the widest one may have become narrower.
    for (auto block = document()->begin(); block.isValid(); block = block.next())
        _naturalWidth = std::max(_naturalWidth, extentOf(block).naturalWidth);

    const auto margin = document()->documentMargin();
    if (!_boxes.empty()) {
        QRectF all;
        for (const auto& box : _boxes)
            all |= box;
        // Boxes are given without the margin, so it is added on both sides.
        _size = { all.right() + 2 * margin, all.bottom() + 2 * margin };
        return;
    }
    const auto last = document()->lastBlock();
    // Without a set width the document is as wide as its widest line.
    const auto width = document()->textWidth() > 0 ? document()->textWidth() : _naturalWidth + 2 * margin;
    // The last position contains the upper margin already, so only the lower one is added.
    _size = { width, last.layout()->position().y() + extentOf(last).height + margin };
}

int FlowLayout::lineCount() const
{
    int count = 0;
    for (auto block = document()->begin(); block.isValid(); block = block.next())
        count += block.layout()->lineCount();
    return count;
}

// ---- Places

QRectF FlowLayout::blockBoundingRect(const QTextBlock& block) const
{
    if (!block.isValid())
        return {};
    // Its corner is where the lines count from, also when the text goes on elsewhere.
    const auto corner = block.layout()->position();
    // The lines may go on in any later box, so the area reaches to the far corner of the document.
    if (_boxes.size() > 1)
        return { corner, QPointF(_size.width(), _size.height()) };
    return { corner, QSizeF(_size.width() - corner.x(), extentOf(block).height) };
}

QRectF FlowLayout::caretBox(int position) const
{
    // The position has to lie in the document, because there is no layout outside it.
    const auto block = document()->findBlock(position);
    const auto& layout = *block.layout();
    const auto line = layout.lineForTextPosition(position - block.position());
    // Before any line is made, a caret of the default font's height stands at the paragraph's
    // corner.
    if (!line.isValid())
        return { layout.position(), QSizeF(1, QFontMetricsF(document()->defaultFont()).height()) };
    return { layout.position() + QPointF(line.cursorToX(position - block.position()), line.y()),
        QSizeF(1, line.height()) };
}

// The smallest rectangle around the letters from `from` up to, but without, `to`; empty when there
// are none.
QRectF FlowLayout::rangeBox(int from, int to) const
{
    QRectF all;
    for (auto block = document()->findBlock(from); block.isValid() && block.position() <= to;
         block = block.next()) {
        const auto& layout = *block.layout();
        for (int i = 0; i < layout.lineCount(); ++i) {
            const auto line = layout.lineAt(i);
            // Counts within the paragraph: for 12 to 30, in one that begins at 10 and whose first
            // line has 15 letters, that line gives 2 to 15.
            const auto start = std::max(from - block.position(), line.textStart());
            const auto end = std::min(to - block.position(), line.textStart() + line.textLength());
            if (start >= end)
                continue;
            const auto left = line.cursorToX(start), right = line.cursorToX(end);
            all |= QRectF(left, line.y(), right - left, line.height()).translated(layout.position());
        }
    }
    return all;
}

std::vector<FlowLayout::PlacedBox> FlowLayout::inlineBoxes() const
{
    std::vector<PlacedBox> boxes;
    for (auto block = document()->begin(); block.isValid(); block = block.next()) {
        for (auto part = block.begin(); !part.atEnd(); ++part) {
            const auto format = part.fragment().charFormat();
            if (format.objectType() != QTextFormat::UserObject)
                continue;
            const auto position = part.fragment().position() - block.position();
            const auto line = block.layout()->lineForTextPosition(position);
            const InlineRoom room(format, *document());
            // From the baseline down by what lies below it, then up by the whole height: with a
            // baseline at 100, a view 40 high with 15 below begins at 75.
            const QPointF corner(
                line.cursorToX(position), line.y() + line.ascent() + room.below - room.size.height());
            boxes.push_back({ format.stringProperty(document::BoxId),
                { block.layout()->position() + corner, room.size } });
        }
    }
    return boxes;
}

// Called by Qt while lines are made. It reckons with the same InlineRoom as inlineBoxes(), so the
// gap in the text fits the view that is put there.
void FlowLayout::resizeInlineObject(QTextInlineObject item, int, const QTextFormat& format)
{
    constexpr double Apart = 2; // from those in the lines above and below

    const InlineRoom room(format, *document());
    item.setWidth(room.size.width());
    // For a view 40 high with 15 below the baseline the line gets 27 above and 17 below.
    item.setAscent(room.size.height() - room.below + Apart);
    item.setDescent(room.below + Apart);
}

// The text position at a point. An exact hit must lie on the text itself, or the result is -1;
// otherwise the nearest line is taken, however far away.
int FlowLayout::hitTest(const QPointF& point, Qt::HitTestAccuracy accuracy) const
{
    auto outside = [](double value, double from, double to) {
        // 0 between the two borders, else the distance to the nearer one.
        return std::max({ from - value, value - to, 0.0 });
    };
    std::pair<double, double> nearest{ Endless, Endless }; // the line's distance, first up or down
    int position = -1;
    for (auto block = document()->begin(); block.isValid(); block = block.next()) {
        const auto& layout = *block.layout();
        const auto inBlock = point - layout.position();
        for (int i = 0; i < layout.lineCount(); ++i) {
            const auto line = layout.lineAt(i);
            const bool isExact = accuracy == Qt::ExactHit;
            const auto area = isExact ? line.naturalTextRect() : line.rect();
            const std::pair distance{ outside(inBlock.y(), area.top(), area.bottom()),
                outside(inBlock.x(), area.left(), area.right()) };
            if (distance >= nearest || (isExact && distance != std::pair(0.0, 0.0)))
                continue;
            nearest = distance;
            // An exact hit means the letter under the point, any other the gap between letters
            // that is closest to it.
            position = block.position()
                + line.xToCursor(
                    inBlock.x(), isExact ? QTextLine::CursorOnCharacter : QTextLine::CursorBetweenCharacters);
        }
    }
    return position;
}

// ---- Drawing

void FlowLayout::draw(QPainter* painter, const PaintContext& context)
{
    const auto color = context.palette.color(QPalette::Text);
    for (auto block = document()->begin(); block.isValid(); block = block.next()) {
        auto& layout = *block.layout();
        // Only the height on the page decides whether a paragraph is skipped. With several boxes
        // none is, as its lines may be spread over them.
        if (context.clip.isValid() && _boxes.size() <= 1
            && !blockBoundingRect(block).adjusted(-Endless, -8, Endless, 8).intersects(context.clip))
            continue;

        QList<QTextLayout::FormatRange> selections;
        for (const auto& selection : context.selections) {
            // Cuts the selection to this paragraph and counts from its start; one that lies
            // elsewhere or is empty ends up with `from` not below `to`.
            const auto from = std::max(selection.cursor.selectionStart() - block.position(), 0);
            const auto to = std::min(selection.cursor.selectionEnd() - block.position(), block.length());
            if (from < to)
                selections.push_back({ from, to - from, selection.format });
        }
        painter->setPen(color);
        // No offset, because the layout carries its own position.
        layout.draw(painter, {}, selections, context.clip);

        if (Bullet::isAt(block) && layout.lineCount() > 0) {
            const auto line = layout.lineAt(0);
            // Starts from the text as it is aligned, so the bullet stays beside a centred first
            // line.
            const auto corner = layout.position() + QPointF(line.naturalTextRect().left(), line.y());
            Bullet(block).draw(*painter, corner + QPointF(0, line.ascent()), color);
        }

        // A caret within what is being composed is given as -2 and below.
        auto caret = context.cursorPosition - block.position();
        // -2 is the start of the composed text and -3 one letter further: -(-3 + 2) = 1.
        if (context.cursorPosition < -1 && !layout.preeditAreaText().isEmpty())
            caret = layout.preeditAreaPosition() - (context.cursorPosition + 2);
        // A caret in another paragraph is negative or too large here, and so is drawn only once.
        // Composed text isn't part of the block's length and has to be added.
        if (caret >= 0 && caret < block.length() + layout.preeditAreaText().size())
            layout.drawCursor(painter, {}, caret);
    }
}

} // namespace runtime
