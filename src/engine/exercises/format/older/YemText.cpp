/*
 * Cuts and rewrites the texts of the older format as strings, with patterns that find tags, line
 * breaks, slashes and underscores. Converters use it to remove or restyle tags, to part lines and
 * alternatives, and to put something else where the answers stood.
 */
#include "engine/exercises/format/older/YemText.h"

#include "runtime/text/RichText.h"

#include <QHash>
#include <QRegularExpression>

namespace engine::yem {
namespace {

using Pattern = QRegularExpression;

constexpr auto AnyCase = Pattern::CaseInsensitiveOption;

// An opening or closing tag, up to the next ">" of the line.
Pattern tag(const QString& name)
{
    return Pattern("<\\s*/?\\s*" + name + "[^>\\n]*>");
}

Pattern openingTag(const QString& name)
{
    return Pattern("<\\s*" + name + "[^>\\n]*>", AnyCase);
}

Pattern closingTag(const QString& name)
{
    return Pattern("<\\s*/\\s*" + name + "[^>\\n]*>", AnyCase);
}

// Nothing but blanks may follow the name, so removing b leaves the br tags that part the lines.
Pattern plainTag(const QString& name)
{
    return Pattern("<\\s*/?" + name + "\\s*>", AnyCase);
}

} // namespace

QString without(QString text, const QStringList& tags)
{
    static const QHash<QString, Pattern> Patterns{
        { "b", plainTag("b") },
        { "i", plainTag("i") },
        { "u", plainTag("u") },
        { "co", tag("co") },
        { "em", tag("em") },
        { "strong", tag("strong") },
        { "span", tag("span") },
        { "quest", tag("quest") },
        { "tab", tag("tab=") },
    };
    for (const auto& name : tags)
        text.remove(Patterns[name]);
    return text;
}

QString plain(const QString& text)
{
    return runtime::RichText::fromMarkup(text).textWithSmallSigns();
}

QString restyled(QString text, const QStringList& tags)
{
    struct Style {
        Pattern opening, closing;
        QString name;
    };
    static const QHash<QString, Style> Styles{
        { "num", { openingTag("num"), closingTag("num"), "b" } },
        { "strong", { openingTag("strong"), closingTag("strong"), "b" } },
        { "em", { openingTag("em"), closingTag("em"), "i" } },
    };
    for (const auto& tag : tags) {
        // The name must be in the table: for another, find() gives the end, which can't be
        // dereferenced.
        const auto& [opening, closing, name] = *Styles.find(tag);
        text.replace(opening, '<' + name + '>').replace(closing, "</" + name + '>');
    }
    return text;
}

QStringList lines(const QString& text)
{
    static const Pattern Break(R"(<\s*/?\s*br\s*/?\s*>)", AnyCase);
    auto lines = text.split(Break);
    for (qsizetype at = 0; at < lines.size(); ++at) {
        auto& line = lines[at];
        qsizetype begin = 0, end = line.size();
        // The start of the first line and the end of the last touch no break, so they keep their
        // blanks.
        while (at > 0 && begin < end && line[begin].isSpace())
            ++begin;
        while (at + 1 < lines.size() && end > begin && line[end - 1].isSpace())
            --end;
        line = line.mid(begin, end - begin);
    }
    return lines;
}

QStringList rawLines(const QString& text)
{
    static const Pattern Break(R"(<br\s*/*>)", AnyCase);
    return text.split(Break);
}

QStringList continued(const QString& line, const QStringList& tags)
{
    const auto isIn = [&](const QString& tag) {
        return line.contains('<' + tag);
    };
    // This also catches an empty list of tags, for which the pattern below would split at any
    // opening tag.
    if (std::ranges::none_of(tags, isIn))
        return { line };
    return line.split(openingTag("(?:" + tags.join('|') + ")"));
}

// A closing or self-closing tag is matched whole and then given up by SKIP and FAIL, so the search
// goes on behind it and its slash is never found. Slashes outside such tags match the second
// branch. The possessive repeats keep a failed match from being tried again in pieces.
QStringList alternatives(const QString& text)
{
    // Not that of "</b>" or "<br/>". A bare "<" or ">" begins and ends no tag.
    static const Pattern Slash(
        R"re(<(?:/[a-z]+|[a-z](?:[^<>"'/_]++|"[^"]*"|'[^']*')*+/)\s*>(*SKIP)(*FAIL)|/)re", AnyCase);
    return text.split(Slash);
}

QString replaceAnswers(const QString& text, const std::function<QString(const QString& answer)>& replace)
{
    static const Pattern Answer("_([^_]+)_");
    QString result;
    qsizetype read = 0;
    // A match takes both underscores, so in _a_b_ only a is an answer. An answer has at least one
    // character. Converters number their gaps inside replace, which therefore must run once for
    // each answer.
    for (auto all = Answer.globalMatch(text); all.hasNext();) {
        const auto answer = all.next();
        result += text.mid(read, answer.capturedStart() - read) + replace(answer.captured(1));
        read = answer.capturedEnd();
    }
    return result + text.mid(read);
}

} // namespace engine::yem
