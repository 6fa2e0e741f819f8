/*
 * Converts the exercises in which an answer is picked: tables of statements, questions with their
 * own options, and texts with gaps to choose for. Each converter fills two trees side by side, the
 * layout with what is shown and the activity with ids and solutions, and the two meet through
 * equal ids. Where options are shuffled, their ids come from the written order, so the solution
 * doesn't depend on what is shown first.
 */
#include "engine/exercises/format/older/YemKinds.h"
#include "engine/exercises/format/older/YemText.h"

namespace engine::yem {

// Statements, and a column for each answer. One is right, or several in the type "MMC".
bool parseTF(Conversion& exercise)
{
    const bool isMultiple = exercise.type == "MMC";
    const auto columns = alternatives(exercise.text(u"labels"));
    const auto rows = lines(exercise.text(u"text"));
    // Checked before the table is added, since a cell is made for each pair of line and column.
    if (rows.size() * columns.size() > MostOptions)
        return false;
    auto& table = exercise.addTable(100, columns);

    int number = 0;
    bool hasItems = false;
    for (const auto& line : rows) {
        // The number grows before a line is skipped, so ids follow the lines as written: if the
        // first has no underscore, the next is still MMC_2.
        const auto id = QString("%1_%2").arg(exercise.type).arg(++number);
        if (isMultiple && !line.contains('_'))
            continue;
        hasItems = true;

        // A line ends in its answer, the number of a column; or has them between underscores.
        const auto statement = isMultiple ? line : line.trimmed();
        const auto answers
            = isMultiple ? line.section('_', 1, 1).split('/') : QStringList(statement.right(1));
        auto& row = add(table, "item");
        add(row, "head", {}, isMultiple ? line.section('_', 0, 0) : statement.chopped(answers[0].size()));

        auto& group = add(exercise.activity, "group", { { "id", id } });
        if (isMultiple)
            group.setAttribute("multiple", "true");
        for (int column = 1; column <= columns.size(); ++column) {
            const auto option = QString("%1_%2").arg(id).arg(column);
            add(row, "option", { { "ref", option } });
            add(group, "item", { { "id", option } });
        }
        // In MMC, a first line "Birds_1/3_" gives the solution MMC_1_1|MMC_1_3. An answer of 0
        // means that no column is right, and the group gets no solution.
        if (answers != QStringList("0"))
            add(group, "solution", {}, id + '_' + answers.join('|' + id + '_'));
    }
    return hasItems;
}

// Questions with options of their own. The first one written is right.
bool parseMC(Conversion& exercise)
{
    auto& list = add(exercise.layout, "list", { { "style", exercise.listStyle() } });
    if (const auto labels = exercise.text(u"etichette"); !labels.isEmpty())
        add(list, "etichette", {}, labels);

    int number = 0;
    bool hasItems = false;
    for (const auto& line : lines(restyled(exercise.text(u"text"), { "num" }))) {
        const auto id = QString("MC_%1").arg(++number);
        if (!line.contains('_'))
            continue;
        hasItems = true;

        auto& question = add(list, "item");
        auto& group = add(exercise.activity, "group", { { "id", id } });
        add(question, "head", {}, line.section('_', 0, 0));
        const auto options = alternatives(line.section('_', 1, 1));
        // An id keeps the place where its option was written, from 0, so the right one is _0
        // wherever it is shown.
        for (const int at : shuffled(options.size())) {
            const auto option = QString("%1_%2").arg(id).arg(at);
            add(question, "option", { { "ref", option } }, options[at]);
            add(group, "item", { { "id", option } });
        }
        add(group, "solution", {}, id + "_0");
    }
    return hasItems;
}

// A text whose gaps are filled from lists. The first option written is right.
bool parseTend(Conversion& exercise)
{
    auto& text = add(exercise.layout, "textlist");
    int number = 0;
    for (const auto& line : lines(restyled(exercise.bodyText(), { "strong", "em" }))) {
        // The callback adds the gap to the activity while its place goes into the text, so both
        // run in the same order. The number counts on across lines.
        const auto withPlaces = replaceAnswers(without(line, { "co" }), [&](const QString& answer) {
            const auto id = QString("tend_%1").arg(++number);
            auto& gap = add(exercise.activity, "item", { { "id", id } });
            const auto options = alternatives(answer);
            for (const int at : shuffled(options.size())) {
                // These ids count from 1, unlike those of parseMC, so the solution ends in _1.
                auto& option = add(gap, "option", { { "id", QString("%1_%2").arg(id).arg(at + 1) } });
                add(option, "text", {}, plain(options[at]));
            }
            add(gap, "solution", {}, id + "_1");
            return place(id);
        });
        add(text, "item", {}, withPlaces);
    }
    return number > 0;
}

} // namespace engine::yem
