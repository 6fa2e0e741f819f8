/*
 * Converts exercises whose pieces are moved or joined: words dragged into gaps or columns, lines
 * joined in pairs, and words or lines put in order. Ids and solutions come from the written order;
 * where pieces are shuffled, that changes just the order in which they are added. Layout and
 * activity are filled together and refer to each other by id.
 */
#include "engine/exercises/format/older/YemKinds.h"
#include "engine/exercises/format/older/YemText.h"
#include "runtime/values/Value.h"

#include <QRegularExpression>

#include <algorithm>
#include <cmath>

namespace engine::yem {
namespace {

void addTile(Conversion& exercise, const QString& id, const QString& text)
{
    add(add(exercise.activity, "draggable", { { "id", id } }), "text", {}, text);
}

} // namespace

// A text, and its words to be dragged back into it; some belong nowhere.
bool parseDrag(Conversion& exercise)
{
    const auto written = exercise.bodyText();
    const auto text = restyled(without(written.section(u'¦', 0, 0), { "co" }), { "num", "strong", "em" });
    const auto others = written.section(u'¦', 1, 1);

    QStringList answers, tiles;
    const auto withPlaces = replaceAnswers(text, [&](const QString& answer) {
        // The answer is added first, so the count is already the number of its tile and target:
        // the first gives drag_01 and target_01.
        answers << answer;
        tiles << "drag_" + digits(int(answers.size()));
        return place("target_" + digits(int(answers.size())));
    });
    if (answers.isEmpty() || answers.size() > MostItems)
        return false;

    // Added now so that it stands before the textlist; its text is set once the extra tiles are
    // known.
    auto& start = add(exercise.layout, "startposition");
    QString waiting;
    for (const int at : shuffled(answers.size()))
        waiting += place(tiles[at]);

    for (qsizetype at = 0; at < answers.size(); ++at)
        addTile(exercise, tiles[at], answers[at]);
    // For cat, dog, cat the first and third targets both get drag_01|drag_03.
    const auto solutions = namesOfEqual(answers, tiles); // equal words fit into each other's gaps
    for (int at = 0; at < solutions.size(); ++at)
        add(add(exercise.activity, "target", { { "id", "target_" + digits(at + 1) } }), "solution", {},
            solutions[at]);

    if (runtime::Value(others).toNumber() != 0) { // also when it isn't a number
        // Extra ids begin above 100 or above the last answer, whichever is higher, so they never
        // repeat one: after three answers comes drag_101, after 150 drag_151.
        auto number = std::max<qsizetype>(100, answers.size());
        for (const auto& other : others.split('_')) {
            const auto id = QString("drag_%1").arg(++number);
            addTile(exercise, id, other);
            waiting += place(id);
        }
    }
    start.setText(waiting);

    auto& list = add(exercise.layout, "textlist");
    for (const auto& line : lines(withPlaces))
        addLine(list, line, { "acapo" });
    return true;
}

// Words to be dragged into the columns where they belong.
bool parseDragT(Conversion& exercise)
{
    const auto columns = alternatives(exercise.text(u"labels"));
    // One list for each column, with the ids of its tiles. alternatives() gives at least one part
    // even for an empty text, so the maximum below is never taken of nothing.
    std::vector<QStringList> solutions(std::size_t(columns.size()));
    auto& start = add(exercise.layout, "startposition");
    QString waiting;
    int number = 0;
    for (const auto& entry : alternatives(exercise.text(u"text"))) {
        const auto id = "drag_" + digits(++number);
        // A slash left in an entry uses up a number: if the first entry has one, the next tile is
        // drag_03, not drag_02.
        number += int(entry.count('/')); // saved answers count those of tags
        addTile(exercise, id, entry.section('_', 0, 0));
        waiting += place(id);
        const auto column = runtime::Value(entry.section('_', 1, 1)).toNumber();
        // A column that is no whole number from 1 to the last leaves the tile without a place to
        // go. NaN fails these comparisons too.
        if (column >= 1 && column <= double(solutions.size()) && column == std::floor(column))
            solutions[std::size_t(column) - 1] << id;
    }
    start.setText(waiting);

    const auto fullest = std::ranges::max(solutions, {}, &QStringList::size).size();
    const Attributes stacks{ { "container", "true" }, { "container_layout", "vertical" } };
    auto& row = add(exercise.addTable(120, columns), "item");
    add(row, "head");
    for (std::size_t column = 0; column < solutions.size(); ++column) {
        const auto id = "tgtm_" + digits(int(column) + 1);
        add(row, "option", stacks).setAttribute("ref", id);
        auto& target = add(exercise.activity, "target", stacks);
        target.setAttribute("id", id);
        // Every target is as high as the fullest column needs, with room for two more tiles: three
        // tiles give (3 + 2) * 25 = 125.
        target.setAttribute("height", QString::number((fullest + 2) * 25));
        add(target, "solution", {}, solutions[column].join('|'));
    }
    return true;
}

// Two columns whose lines are joined. Those on the right are mixed.
bool parseMatch(Conversion& exercise)
{
    struct Column {
        QString group, other;
        QStringList texts;
        int idsBefore = 0;

        QString id(qsizetype at) const { return "match_" + digits(idsBefore + int(at) + 1); }
    };
    Column left{ "gr01", "gr02" }, right{ "gr02", "gr01" };
    if (const auto texts = exercise.body(u"textSX"))
        left.texts = lines(texts->text());
    if (const auto texts = exercise.body(u"textDX"))
        right.texts = lines(texts->text());
    // Must be set before a right id is made, as those go on after the left ones: with three lines
    // on the left, the first on the right is match_04.
    right.idsBefore = int(left.texts.size());

    auto& table = add(exercise.layout, "matchtable");
    const auto addLine = [&](const Column& column, Xml& list, qsizetype at) {
        // The line goes into both trees, with its id in the activity and a ref to it in the list.
        for (auto* parent : { &exercise.activity, &list }) {
            auto& item
                = add(*parent, "item", { { "group", column.group }, { "admitted_link", column.other } });
            item.setAttribute(parent == &list ? "ref" : "id", column.id(at));
            add(item, "text", {}, column.texts[at]);
        }
    };
    auto& leftList = add(table, "column");
    for (qsizetype at = 0; at < left.texts.size(); ++at)
        addLine(left, leftList, at);
    auto& rightList = add(table, "column");
    for (const int at : shuffled(right.texts.size()))
        addLine(right, rightList, at);

    auto& solutions = add(exercise.activity, "solutions");
    for (qsizetype at = 0; at < left.texts.size(); ++at) {
        // With three lines on the left and two on the right, the third link names match_06, an id
        // that no item has.
        const auto partner = std::min(at, right.texts.size()); // one behind the last: nothing
        add(solutions, "link", { { "item1", left.id(at) }, { "item2", right.id(partner) } });
    }
    return !left.texts.isEmpty() || !right.texts.isEmpty();
}

namespace {

// Tiles in any order, under ids by their right one. Those that read the same may change places.
void addTiles(Conversion& exercise, Xml& group, const QStringList& texts, int before, const Attributes& more)
{
    // With 5 tiles before, the words "the cat the" get the places 6, 7, 8 and the solutions 6|8,
    // 7, 6|8. The id follows the written place, the order the shuffled one.
    QStringList places;
    for (int at = 1; at <= texts.size(); ++at)
        places << QString::number(before + at);
    const auto solutions = namesOfEqual(texts, places);

    int order = before;
    for (const int at : shuffled(texts.size())) {
        auto& tile = add(group, "item", more);
        tile.setAttribute("id", "order_" + digits(before + at + 1));
        tile.setAttribute("order", digits(++order));
        tile.setAttribute("solutionOrder", solutions[at]);
        add(tile, "text", {}, texts[at]);
    }
}

} // namespace

// Sentences whose words are put back in order.
bool parseOrderHorizontal(Conversion& exercise)
{
    add(exercise.layout, "order");
    if (!exercise.source.child(u"exe"))
        return false;
    static const QRegularExpression signs("(?<!&)[#+!]"); // but "&#39;" is an apostrophe
    // A br tag is spared even with a blank before its slash, because rawLines() needs it.
    static const QRegularExpression longTags("<(?!(?i)br)\\w+\\s[^<>]*>"); // whose blanks would cut words
    const auto text = exercise.bodyText().remove(longTags).remove(signs);

    int number = 0, words = 0;
    for (const auto& line : rawLines(text)) {
        const auto texts = line.split(' ');
        if (words + texts.size() > MostItems)
            return false;
        // Braces evaluate from left to right, so y uses the number already raised: 100, then 200.
        auto& group = add(exercise.activity, "group",
            { { "id", "group_" + digits(++number) }, { "layout", "block" }, { "x", "20" },
                { "y", QString::number(100 * number) }, { "w", "600" }, { "stepX", "5" }, { "stepY", "5" } });
        if (exercise.showsNumbers()) {
            group.setAttribute("label", QString("%1.").arg(number));
            group.setAttribute("x", "40");
        }
        addTiles(exercise, group, texts, words, {});
        // Raised after the tiles are made, so that the ids of the next sentence go on from here.
        // The limit above counts the words of the whole exercise.
        words += int(texts.size());
    }
    return true;
}

// Lines that are put back in order.
bool parseOrderVertical(Conversion& exercise)
{
    add(exercise.layout, "order");
    const auto texts = alternatives(exercise.bodyText());
    // A missing body gives an empty text, which still counts as one alternative, so the body
    // itself has to be asked for.
    if (!exercise.body() || texts.size() > MostItems)
        return false;
    auto& group = add(exercise.activity, "group",
        { { "id", "group_" }, { "layout", "vertical" }, { "x", "15" }, { "y", "0" }, { "w", "600" },
            { "stepX", "5" }, { "stepY", "5" } });
    addTiles(exercise, group, texts, 0, { { "width", "685" } });
    return true;
}

} // namespace engine::yem
