/*
 * Converts three kinds of text: a free answer, gaps to type into, and words to mark. In the first
 * two, places in the layout refer to activity items by id; the text to be marked stands in the
 * activity itself, with the types of words listed behind it. Gaps and marks are found by
 * replaceAnswers(), whose callback returns what takes their place.
 */
#include "engine/exercises/format/older/YemKinds.h"
#include "engine/exercises/format/older/YemText.h"
#include "runtime/text/RichText.h"
#include "runtime/values/Value.h"

namespace engine::yem {

using runtime::RichText;

// A question with room for an answer of one's own.
bool parseFree(Conversion& exercise)
{
    auto& list = add(exercise.layout, "list", { { "style", exercise.listStyle() } });
    add(add(list, "item"), "head", {}, exercise.text(u"text"));
    // The ref must equal the id of the item below, which holds the field and its texts.
    add(add(list, "item"), "option", { { "ref", "Free_1" } });

    add(exercise.activity, "proposed", {}, "true");
    add(exercise.activity, "correctable", {}, "false");
    auto& gap = add(exercise.activity, "item", { { "id", "Free_1" }, { "scrollable", "true" } });
    add(gap, "field", { { "x", "0" }, { "y", "0" }, { "width", "700" }, { "height", "300" } });
    const auto addText = [&](const QString& name, const QString& text) {
        QStringList shown;
        for (const auto& line : lines(text))
            shown << plain(line);
        if (!text.isEmpty())
            add(gap, name, {}, shown.join('\n'));
    };
    addText("solution", exercise.text(u"suggest"));
    addText("text", exercise.text(u"precomp").remove('\r').replace('\n', ' ')); // only tags break lines
    return true;
}

// A text with gaps to type into.
bool parseDigit(Conversion& exercise)
{
    const auto width = exercise.body(u"unifbox");
    const auto hasOneWidth = width && width->text().toLower() == "true" ? "true" : "false";
    exercise.activity.setAttribute("unifbox", hasOneWidth);
    if (const auto isCaseSensitive = exercise.text(u"casesense"); !isCaseSensitive.isEmpty())
        add(exercise.activity, "caseSensitive", {}, isCaseSensitive);

    auto& list = add(exercise.layout, "textlist", { { "unifbox", hasOneWidth }, { "layout_width", "960" } });
    // These tags go for good, strong and em included, before num is turned into bold.
    const auto text = without(exercise.bodyText(), { "strong", "em", "quest", "tab", "co" });
    int number = 0;
    for (const auto& line : rawLines(restyled(text, { "num" }))) {
        const auto withPlaces = replaceAnswers(line, [&](const QString& written) {
            // What ends in a sign of its own is there from the start.
            const auto sign = written.indexOf("##+#");
            const auto text = RichText::fromMarkup(written.first(sign < 0 ? written.size() : sign));
            const auto answer = text.textWithSmallSigns();
            // If the two readings of an answer differ, both become solutions. The slash between
            // them turns into a bar below, like those between written alternatives: cat/dog gives
            // cat|dog.
            auto solution = answer;
            if (const auto typed = text.text(); typed != answer) // few keyboards have small signs
                solution += '/' + typed;

            const auto id = QString("fill_%1").arg(++number);
            auto& gap = add(exercise.activity, "item", { { "id", id } });
            add(gap, "solution", {}, solution.replace('/', '|'));
            // In _Rome##+#_ the gap shows Rome from the start and still has it as its solution.
            if (sign >= 0) {
                gap.setAttribute("showsolution", "true");
                add(gap, "text", {}, answer);
            }
            return place(id);
        });
        addLine(list, withPlaces, { "acapo", "linea" });
    }
    return number > 0;
}

// A text in which words are marked, in a colour for each type of words.
bool parseMarker(Conversion& exercise)
{
    add(add(exercise.layout, "marker"), "dummy");
    const auto data = exercise.source.child(u"exe");
    const auto sizes = data ? data->child(u"exedata") : nullptr;
    const auto given = runtime::Value(sizes ? sizes->childText(u"width") : QString()).toNumber();
    // What isn't above 0 ends as 650, and so does NaN, since comparing it gives false.
    const auto width = runtime::Value(given > 0 ? given : 650).toText();

    auto text = without(exercise.text(u"text"), { "b", "i", "u", "span" }).replace('\t', ' ');
    text = replaceAnswers(text, [](const QString& answer) {
        // The last character is the type: _house2_ becomes house in a select of type t02. If it is
        // no digit, the underscores are put back. The pattern of replaceAnswers() guarantees the
        // character that back() needs.
        const int type = answer.back().unicode() - '0';
        return type < 0 || type > 9
            ? '_' + answer + '_'
            : "<select type='t" + digits(type) + "'>" + answer.chopped(1) + "</select>";
    });
    int number = 0;
    for (auto line : lines(text)) {
        // Empty lines get no item and no number, so the ids run on without a gap.
        if (!line.isEmpty()) {
            auto& item
                = add(exercise.activity, "item", { { "id", "m_" + digits(++number) }, { "w", width } });
            add(item, "text", {}, line.remove("<small>").remove("</small>"));
        }
    }

    auto& types = add(exercise.activity, "types", { { "singleButton", "true" } });
    int type = 0;
    // Labels count from 1, so the first is t01, the type of words marked with 1.
    for (const auto& name : alternatives(exercise.text(u"labels")))
        add(types, "type", { { "id", 't' + digits(++type) } }, plain(name));
    return number > 0;
}

} // namespace engine::yem
