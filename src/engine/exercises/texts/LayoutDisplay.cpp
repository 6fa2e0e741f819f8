/*
 * Builds the text of an exercise from its XML layout, once, in the constructor: title and
 * assignment, a strip for pictures, and below it a column filled with whichever kinds of text the
 * layout holds. Lists and tables make a place for each option by its ref, while start positions
 * and lines have their places inside the running text. For those, textWithPlaces() turns marks
 * into boxes with ids, and addText() gives the label that shows them.
 */
#include "engine/exercises/texts/LayoutDisplay.h"

#include "engine/exercises/format/Reading.h"
#include "engine/exercises/texts/ItemTable.h"

#include <QRegularExpression>

#include <algorithm>

using namespace runtime;

namespace engine {

using reading::markup;

namespace {

constexpr double TextSize = 16;
constexpr QSizeF InLine{ 25, 5 };
constexpr QSizeF Alone{ 25, 25 };

QString bold(const QString& text)
{
    return "<b>" + text + "</b>";
}

// "1" counts in digits, another style in letters.
QString numberText(int number, const QString& style)
{
    // Letters end at z: with style "a", 3 gives "c" and 27 gives "27".
    return style == "1" || number > 26 ? QString::number(number) : QString(QChar('a' + number - 1));
}

} // namespace

LayoutDisplay::LayoutDisplay(const Xml& layout, RoomFor roomFor)
    : PlacedText(std::move(roomFor))
{
    setLayout(column({ .gap = 4, .padding = { 20, 16, 40, 0 }, .across = Align::Stretch }));
    addText(*this, markup(layout, u"title"), 18);
    addText(*this, markup(layout, u"assignement"), TextSize);
    _images = make<View>();
    // The strip is there even without pictures, with no height, so that its position can be asked
    // for.
    _images->wish({ .height = layout.child(u"images") ? 50 : 0 });
    _items = make<View>();
    _items->setLayout(column({ .gap = 12, .padding = { 0, 20, 0, 20 }, .across = Align::Stretch }));

    const bool showsNumbers = layout.childText(u"shownum") == "true";
    if (const auto start = layout.child(u"startposition"))
        addStartPosition(*start);
    if (const auto list = layout.child(u"list"))
        addList(*list);
    if (const auto table = layout.child(u"table"))
        addTable(*table, showsNumbers);
    if (const auto lines = layout.child(u"textlist"))
        addLines(*lines, showsNumbers);
}

QPointF LayoutDisplay::getItemcontainerPos() const
{
    return { _items->x(), _items->y() };
}

QPointF LayoutDisplay::getImagesContainerPos() const
{
    return { _images->x(), _images->y() };
}

// ---- Kinds of texts

void LayoutDisplay::addStartPosition(const Xml& start)
{
    // The label is made empty and filled afterwards, as addText() takes markup and the text with
    // boxes is already read.
    auto text = addText(*_items, {}, TextSize);
    text->setText(textWithPlaces(markup(start), { "drag" }));
}

void LayoutDisplay::addList(const Xml& list)
{
    const auto style = list.attribute(u"style");
    const bool isNumbered = style == "1" || style == "a";
    // "A/B/C" gives the first three options of each item the labels A, B and C; a further one gets
    // an empty label, as value() returns an empty string past the end.
    const auto labels = list.childText(u"etichette").split('/', Qt::SkipEmptyParts);
    int number = 0;
    for (const auto& item : list.elements(u"item")) {
        const auto head = markup(*item, u"head");
        const bool hasHead = !head.isEmpty();
        if (hasHead)
            addText(*_items, isNumbered ? bold(QString::number(++number)) + ". " + head : head, TextSize);

        int place = 0;
        for (const auto& option : item->elements(u"option")) {
            const auto id = option->attribute(u"ref");
            const auto words = markup(*option);
            auto line = _items->make<View>();
            line->setLayout(row({ .across = Align::Center }));
            if (words.isEmpty()) { // room for an answer of one's own, to what stands above
                makePlace(*line, id, Alone);
                // It counts as a place too, so the next option takes the next label and no number.
                ++place;
                continue;
            }
            if (!hasHead && isNumbered) {
                // Without a head, the number stands at the first option. The others get an empty
                // text of the same width, which keeps their places in line below it.
                const auto text = place == 0 ? QString::number(++number) + '.' : QString();
                addText(*line, bold(text), TextSize)->wish({ .width = 20 });
            }
            if (!labels.isEmpty())
                addText(*line, bold(labels.value(place)), TextSize);
            makePlace(*line, id, Alone);
            auto text = addText(*line, words, TextSize);
            text->wish({ .percentWidth = 100 });
            standsFor(id, text);
            ++place;
        }
    }
}

void LayoutDisplay::addTable(const Xml& xml, bool showsNumbers)
{
    constexpr double SortingGap = 50;

    const auto labels = xml.child(u"labels");
    // Both rows, the names and the places, are folded together: with 5 columns and room for 3, the
    // names 4 and 5 stand below the first places, each above its own.
    const bool isForSorting = labels && xml.elements(u"item").size() == 1; // a place below each name
    auto table = isForSorting
        ? _items->make<ItemTable>(SortingGap, ItemTable::Narrow::Fold)
        : _items->make<ItemTable>(
            std::max(0.0, Value(xml.attribute(u"gap")).toNumber()), ItemTable::Narrow::Break);
    if (labels) {
        table->beginRow();
        for (const auto& label : labels->elements()) {
            const bool isColumn = label->name() == "option_name";
            auto text = addText(*table, isColumn ? bold(markup(*label)) : markup(*label), TextSize);
            isColumn ? table->addCell(text) : table->setHead(text);
        }
    }
    const auto style = xml.attribute(u"style");
    int number = 0;
    for (const auto& item : xml.elements(u"item")) {
        ++number;
        // An empty style means no numbers here, while addLines() then counts in digits.
        const auto numbered = showsNumbers && !style.isEmpty()
            ? bold(numberText(number, style) + '.') + "&nbsp;&nbsp;&nbsp;"
            : "";
        table->beginRow();
        table->setHead(addText(*table, numbered + markup(*item, u"head"), TextSize));
        for (const auto& option : item->elements(u"option"))
            table->addCell(makePlace(*table, option->attribute(u"ref"), Alone));
    }
}

void LayoutDisplay::addLines(const Xml& lines, bool showsNumbers)
{
    const auto style = lines.attribute(u"style", "1");
    int number = 0;
    for (const auto& item : lines.elements(u"item")) {
        // A further line of the same number stands below its text.
        const bool goesOn = item->attribute(u"acapo") == u"true";
        auto text = textWithPlaces(markup(*item), { "target_", "fill_", "tend_" });
        if (showsNumbers && !text.paragraphs.empty()) {
            // Only lines with a number of their own count: a first line, a further one and another
            // begin with "1. ", four spaces and "2. ".
            const auto begin = goesOn ? QString(4, QChar::Nbsp)
                                      : numberText(++number, style.isEmpty() ? "1" : style) + ". ";
            auto& spans = text.paragraphs.front().spans;
            spans.insert(spans.begin(), TextSpan{ begin, { .isBold = true } });
        }
        addText(*_items, {}, TextSize)->setText(std::move(text));
    }
}

// ---- Texts

std::shared_ptr<RichLabel> LayoutDisplay::addText(View& parent, const QString& markup, double size)
{
    auto label = parent.make<RichLabel>(RichText::fromMarkup(markup), size);
    hasPlaces(label);
    return label;
}

RichText LayoutDisplay::textWithPlaces(const QString& markup, const QStringList& words) const
{
    static const QRegularExpression LineBreak(
        R"(\s*<\s*/?br\s*/?>\s*)", QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression Place(
        R"re(<tov_item\s+ref\s*=\s*"([^"]+)"\s*/>)re", QRegularExpression::CaseInsensitiveOption);
    constexpr QChar Sign = QChar::ObjectReplacementCharacter;

    // Styles may reach across a place, so it is a sign of its own while the text is read.
    auto source = markup;
    // Signs that the source itself brings would be taken for places below and shift the ids, so
    // they go first.
    source.remove(Sign).replace(LineBreak, " ");
    QString text;
    QStringList ids;
    qsizetype read = 0;
    for (auto found = Place.globalMatch(source); found.hasNext();) {
        const auto mark = found.next();
        const auto id = mark.captured(1);
        // An id counts when it contains a word anywhere, so "target_3" is a place. Other names are
        // escaped, because they are read as markup afterwards.
        const bool isPlace
            = std::ranges::any_of(words, [&](const QString& word) { return id.contains(word); });
        text
            += source.mid(read, mark.capturedStart() - read) + (isPlace ? QString(Sign) : id.toHtmlEscaped());
        if (isPlace)
            ids << id;
        read = mark.capturedEnd();
    }
    text += source.mid(read);

    auto rich = RichText::fromMarkup(text);
    // Places are met again in the order of the source, so one counter over all paragraphs gives
    // each box its id.
    int next = 0;
    for (auto& paragraph : rich.paragraphs) {
        std::vector<TextSpan> spans;
        for (const auto& span : paragraph.spans) {
            // One sign parts a span into two pieces, with a box before each piece but the first:
            // "a", sign, "b" gives "a", box, "b". A span that is only a sign gives two empty
            // pieces, so just the box is left.
            const auto pieces = span.text.split(Sign);
            for (int at = 0; at < pieces.size(); ++at) {
                if (at > 0)
                    spans.push_back(box(ids.value(next++), InLine));
                if (!pieces[at].isEmpty())
                    spans.push_back({ pieces[at], span.style });
            }
        }
        paragraph.spans = std::move(spans);
    }
    return rich;
}

} // namespace engine
