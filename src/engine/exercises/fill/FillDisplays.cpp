/*
 * Shows the gaps of a fill exercise and keeps what is typed into them. makeFillDisplay() picks the
 * kind by the place and options of the gap: in the running text, over a picture, or as a box that
 * scrolls or moves. All three share one text field, whose changes go through typed() into the
 * item's userText, while setText() alone only changes what is seen. The constructors derive line
 * height, number of lines and room from the boxes and the letters, and the drawing and placing
 * later rely on these.
 */
#include "engine/exercises/fill/FillDisplays.h"

#include "engine/exercises/activity/ItemText.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/PlatePainter.h"
#include "runtime/views/Stage.h"

#include <QPainter>

#include <algorithm>
#include <cmath>

using namespace runtime;

namespace engine {
namespace {

constexpr double Padding = 4;
constexpr double EditingMargin = 8; // a larger field for tablets has its letters above those of the gap
constexpr double LongestLine = 600; // a longer gap gets two

class GapFieldSkin : public Skin {
    void build() override { part<View>("textDisplay")->fillParent(); }
};

// Each GapField calls this in its constructor; once() keeps the skin from being registered again.
void addSkin()
{
    once([] {
        skins::add<GapFieldSkin>("GapFieldSkin");
        StyleSheet::shared().addDefaults({ { "GapField", "GapFieldSkin" } });
    });
}

// Just the exact words "bold" and "italic" count; another value leaves the letters plain.
TextStyle letters(const StyleOptions& style)
{
    return { .isBold = style.fontWeight == "bold", .isItalic = style.fontStyle == "italic" };
}

qsizetype longestOf(const QStringList& texts)
{
    qsizetype longest = 0;
    for (const auto& text : texts)
        longest = std::max(longest, text.size());
    return longest;
}

} // namespace

GapField::GapField()
{
    addSkin();
}

bool GapField::hits(QPointF point) const
{
    // The margin widens a gap only above and below, so that neighbours in the same line don't
    // overlap: one 20 high can be pressed over 32.
    constexpr double TouchMargin = 6;
    const auto isNear = [&](const QRectF& area) {
        return area.adjusted(0, -TouchMargin, 0, TouchMargin).contains(point);
    };
    return _areas.empty() ? isNear(box()) : std::ranges::any_of(_areas, isNear);
}

// ---- What all gaps share

IFillDisplay::IFillDisplay(FillObject gap)
    : DisplayOf(std::move(gap))
{
    const auto& style = item().styleOptions;
    _field->setTextSize(style.fontSize);
    _field->setTextColor(theme::rgb(style.fontColor));
    _field->setAlign(alignOf(style));
    _field->setKeepsSelection(true); // where the keypad goes on
    _field->fillParent();
    _field->listen(text::Change, this, &IFillDisplay::typed);
    // Passed on as the gap's own event, since the activity listens to the display and not to the
    // field within.
    _field->listen(focus::In, this, [this] { dispatch(focus::In); });
    setText(item().userText);
}

// Doesn't touch userText, which is why solutions can be shown and the user's answer put back
// afterwards.
void IFillDisplay::setText(const QString& text)
{
    auto rich = RichText::plain(text);
    const auto style = letters(item().styleOptions);
    for (auto& paragraph : rich.paragraphs) {
        for (auto& span : paragraph.spans)
            span.style = style;
    }
    _field->setRichText(rich);
    _field->setStyle(_field->selection(), style); // of what is typed next
}

void IFillDisplay::insertText(const QString& text)
{
    if (!isAnswerable())
        return;
    _field->insert(text);
    typed();
}

void IFillDisplay::typed()
{
    // Stored before the change is told, so that whoever hears of it reads the new answer.
    item().userText = _field->text();
    tellAnswerChanged();
}

void IFillDisplay::answer(const QString& text)
{
    setText(text);
    // Takes what the field now holds, which may be less than the given text. EditingBox compares
    // the two afterwards and falls back to the shorter one.
    typed();
}

QRectF IFillDisplay::editingArea() const
{
    // Wider on both sides, but higher only below: a gap of 80 x 30 at (100, 50) gets 96 x 46 at
    // (92, 50).
    return { x() - EditingMargin, y(), width() + 2 * EditingMargin, height() + 2 * EditingMargin };
}

void IFillDisplay::setFocused(bool focused)
{
    if (std::exchange(_focused, focused) != focused)
        redraw();
}

double IFillDisplay::lineHeight() const
{
    return 1.2 * item().styleOptions.fontSize;
}

void IFillDisplay::draw(QPainter& painter)
{
    drawBox(painter);
    drawFocus(painter, box());
}

void IFillDisplay::drawFocus(QPainter& painter, const QRectF& box) const
{
    if (_focused)
        drawPlate(painter, box, {}, item().styleOptions.borderRadius, { theme::rgb(0x00FFFF, 128), 4 });
}

// ---- In the running text

FillLayoutDisplay::FillLayoutDisplay(FillObject gap, int letters)
    : IFillDisplay(std::move(gap))
{
    const auto& shown = item();
    // A negative number means the gap's own longest solution, with one letter to spare. Five
    // letters of size 20 give 6 * 20 + 8 = 128 in width and 24 + 4 = 28 in height. Forty letters
    // would need 828, so they get two lines of 600, 52 high.
    const auto count = letters >= 0 ? letters : int(longestOf(shown.solution)) + 1;
    const auto natural = std::max(2, count) * shown.styleOptions.fontSize + 2 * Padding;
    const int lines = natural > LongestLine ? 2 : 1;
    _room = { std::min(natural, LongestLine), std::ceil(lines * lineHeight()) + Padding };
    field().setMaxLines(lines);
    field().setPadding({ Padding, Padding / 2, Padding, Padding / 2 });
}

// ---- Over a picture

namespace {

int linesOf(const FillField& field, double lineHeight, bool saysLines)
{
    // Without a given number the height decides: a box of 50 with lines of 24 holds 2. Once one
    // field of the gap gives its number, a field without one counts as a single line.
    return std::max(1, saysLines ? field.lines : int(field.box.height() / lineHeight));
}

bool saysLines(const FillObject& gap)
{
    return std::ranges::any_of(gap.fields, [](const FillField& field) { return field.lines > 0; });
}

// What is right has to fit, or nobody can type it.
FillObject withFittingLetters(FillObject gap)
{
    constexpr int Least = 6;

    // The narrowest field sets the limit, as any part of the text may come to stand there. A box
    // of 100 leaves 91. There has to be at least one field, which makeFillDisplay() sees to.
    double width = std::numeric_limits<double>::infinity();
    for (const auto& field : gap.fields)
        width = std::min(width, field.box.width() - 2 * Padding - 1); // beside the caret
    // Depends on the font, because smaller letters may bring more lines into the same boxes.
    const auto height = [&](const QFont& font) {
        int lines = 0;
        for (const auto& field : gap.fields)
            lines += linesOf(field, 1.2 * font.pixelSize(), saysLines(gap));
        return lines * QFontMetricsF(font).lineSpacing();
    };
    auto& style = gap.styleOptions;
    const auto usual = style.fontSize;
    // Each solution starts from the size the one before has left, so the letters only shrink and
    // end at the size for the most demanding one. Gaps that aren't judged keep their size.
    for (const auto& solution : gap.options.correctable ? gap.solution : QStringList())
        style.fontSize = std::min<double>(
            style.fontSize, fontThatFits(style, solution, width, height, Least).font.pixelSize());

    // A box of one line stays one, with the smaller letters in its middle.
    const QFontMetricsF letters(fontOf(style));
    const auto isShort = [&](const QString& solution) {
        return letters.horizontalAdvance(solution) <= width;
    };
    auto& first = gap.fields.front();
    // Counted with the usual size, since smaller letters would seem to make room for more: a box
    // of 30 holds one line at size 20 (30 / 24), but two at size 10 (30 / 12).
    const bool isLine = gap.fields.size() == 1 && linesOf(first, 1.2 * usual, saysLines(gap)) == 1;
    if (style.fontSize < usual && isLine && std::ranges::all_of(gap.solution, isShort))
        first.lines = 1;
    return gap;
}

} // namespace

FillDisplay::FillDisplay(FillObject gap)
    : IFillDisplay(withFittingLetters(std::move(gap)))
{
    // One line height serves all boxes. A field that gives its number of lines overrules the
    // letters: 60 high with 3 lines makes 20. If several do, the last one counts.
    double height = lineHeight();
    for (const auto& field : item().fields) {
        _area |= field.box;
        if (field.lines > 0)
            height = field.box.height() / field.lines;
    }

    std::vector<QRectF> columns;
    int allLines = 0;
    for (const auto& field : item().fields) {
        const auto box = field.box.translated(-_area.topLeft());
        const int lines = linesOf(field, height, saysLines(item()));
        const auto free = std::max(0.0, box.height() - lines * height);
        // A single line stands in the middle: 40 high with a line of 24 starts at 8. Several lines
        // start near the top, at most Padding below it: 70 high with two of 24 leaves 22, and they
        // start at 4, not 11.
        const auto top = lines == 1 ? free / 2 : std::min(free / 2, Padding);
        _boxes.push_back(box);
        columns.emplace_back(box.x() + Padding, box.y() + top, box.width() - 2 * Padding, lines * height);
        allLines += lines;
    }
    // The whole boxes can be pressed, though the text runs only in the narrower columns.
    field().setAreas(_boxes);
    field().setBoxes(std::move(columns));
    field().setLineHeight(height);
    field().setMaxLines(allLines);
    field().setAccepts([this](const QString& typed) {
        // What is selected will be replaced, so it doesn't count: of 10 letters with 3 selected, 7
        // are kept.
        const auto selection = field().selection();
        return accepts(typed, field().text().size() - (selection.to - selection.from));
    });
}

bool FillDisplay::accepts(const QString& typed, qsizetype kept) const
{
    const auto& options = item().options;
    const auto isValid = [&](QChar letter) {
        return (options.validChars.isEmpty() || options.validChars.contains(letter))
            && !options.invalidChars.contains(letter);
    };
    // The typed text is taken or refused as a whole: with 4 kept and at most 5 allowed, "ab" is
    // refused. A limit of 0 or less means none.
    return std::ranges::all_of(typed, isValid)
        && (options.maxChars <= 0 || kept + typed.size() <= options.maxChars);
}

// As high as its lines are long: they become one column.
QRectF FillDisplay::editingArea() const
{
    // Two boxes of 300 x 24, one below the other, become one field of 300 x 48, and with the
    // margin 316 x 64.
    const auto& first = _boxes.front();
    const auto width = std::max(first.width(), _area.width());
    return QRectF(x() + _boxes.front().x(), y() + first.y(), width, double(_boxes.size()) * first.height())
        .adjusted(-EditingMargin, -EditingMargin, EditingMargin, EditingMargin);
}

void FillDisplay::placeByStyle()
{
    moveTo(_area.topLeft());
    resizeTo(_area.size());
}

// Its first box takes the place.
void FillDisplay::placeInText(const QRectF& place)
{
    // This view begins at the corner of all boxes together, so the first one's offset is taken
    // off. The size of the place isn't used.
    moveTo(place.topLeft() - _boxes.front().topLeft());
}

bool FillDisplay::hits(QPointF point) const
{
    // Points between the boxes don't belong to the gap, though they lie within its view.
    return std::ranges::any_of(_boxes, [&](const QRectF& box) { return box.contains(point); });
}

void FillDisplay::draw(QPainter& painter)
{
    constexpr double LeastVisible = 0.1;

    const auto& style = item().styleOptions;
    const auto outline = outlineOf(_boxes, style.borderRadius);
    auto ground = boxColor();
    if (feedback() == Feedback::None && style.backgroundColor == 0)
        ground.setRgb(0xDD, 0xDD, 0xDD, ground.alpha()); // black means that none is given
    // Even a ground given as transparent keeps a trace of colour, so that the gap can be found.
    ground.setAlphaF(std::max(float(LeastVisible), float(ground.alphaF())));
    auto edge = theme::rgb(style.borderColor == 0 ? 0x999999 : style.borderColor);
    edge.setAlphaF(style.borderAlpha);

    painter.fillPath(outline.fill, theme::Paper); // what lies in the picture doesn't disturb the text
    painter.fillPath(outline.fill, ground);
    if (style.borderWeight > 0)
        painter.strokePath(outline.border, QPen(edge, style.borderWeight));
    if (isFocused()) {
        // Half of the line's width of 8 falls outside the figure and is cut off, which leaves a
        // frame of 4 within.
        painter.setClipPath(outline.fill, Qt::IntersectClip);
        painter.strokePath(outline.border, QPen(theme::rgb(0x00FFFF, 128), 8));
    }
}

// ---- For longer answers

constexpr QMarginsF Handle{ 20, 30, 20, 30 };

FillScrollDisplay::FillScrollDisplay(FillObject gap)
    : IFillDisplay(std::move(gap))
{
    const auto& options = item().options;
    if (options.draggable)
        _drag.emplace(*this, [this](QPointF point) { return !paper().contains(point); });
    field().setPadding({ Padding, Padding / 2, Padding, Padding / 2 });
    field().setLineHeight(lineHeight());
    // For a box of 200 with lines of 24: fixed, 196 hold 8 lines; with the handle, 136 hold 5. One
    // that scrolls gets no limit.
    auto height = item().fields.front().box.height() - Padding;
    if (options.draggable) {
        height -= Handle.top() + Handle.bottom();
        field().wish({ .left = Handle.left(),
            .right = Handle.right(),
            .top = Handle.top(),
            .bottom = Handle.bottom(),
            .percentWidth = Unset,
            .percentHeight = Unset });
    }
    if (!options.scrollable)
        field().setMaxLines(std::max(1, int(height / lineHeight())));
}

void FillScrollDisplay::refresh()
{
    IFillDisplay::refresh();
    placeByStyle(); // wherever it was moved
}

void FillScrollDisplay::setAnswerable(bool isAnswerable)
{
    // The flag is kept here and the field just becomes read-only, so that the box can still be
    // scrolled or moved. A focus within it is dropped, if it is on a stage at all.
    _isAnswerable = isAnswerable;
    field().setEditable(isAnswerable);
    if (!isAnswerable && stage() && contains(stage()->focus()))
        stage()->setFocus(nullptr);
}

void FillScrollDisplay::placeByStyle()
{
    const auto& box = item().fields.front().box;
    moveTo(box.topLeft());
    resizeTo(box.size());
}

void FillScrollDisplay::placeInText(const QRectF& place)
{
    // The place is stored as the item's box, to which refresh() returns. The same place given
    // again changes nothing, so a box the user has moved stays where it is.
    if (std::exchange(item().fields.front().box, place) != place)
        placeByStyle();
}

QRectF FillScrollDisplay::paper() const
{
    // With the handle, a box of 300 x 200 leaves a paper of 260 x 140.
    return item().options.draggable ? box().marginsRemoved(Handle) : box();
}

void FillScrollDisplay::draw(QPainter& painter)
{
    if (item().options.draggable)
        drawPlate(painter, box(), theme::Backdrop, theme::Corner, { theme::Hairline });
    drawBox(painter, paper(), item().styleOptions.borderRadius);
    drawFocus(painter, paper());
}

std::shared_ptr<IFillDisplay> makeFillDisplay(FillObject gap, int longestSolution)
{
    // Has to come first: the other two kinds read the first field without asking whether there is
    // one.
    if (gap.fields.empty()) {
        // With unifBox all gaps get the width of the exercise's longest solution, so that it
        // doesn't hint at the answer; -1 leaves each to its own.
        const int letters = gap.options.unifBox ? longestSolution : -1;
        return std::make_shared<FillLayoutDisplay>(std::move(gap), letters);
    }
    if (gap.options.draggable || gap.options.scrollable)
        return std::make_shared<FillScrollDisplay>(std::move(gap));
    return std::make_shared<FillDisplay>(std::move(gap));
}

} // namespace engine
