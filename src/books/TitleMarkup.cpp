/*
 * Splits titles with markup into texts and marks, and makes the plain forms that are shown and
 * searched. titlePieces() cuts a title at whatever looks like a mark and has pieceOf() decide
 * which one it is; titleAsRead() joins the texts that remain. searchable() passes that on to
 * searchableTyped(), which also serves for what a user types, so both sides of a comparison are
 * folded alike.
 */
#include "books/TitleMarkup.h"

#include <QRegularExpression>

#include <algorithm>

namespace books {
namespace {

QRegularExpression pattern(const char16_t* text)
{
    return QRegularExpression(QString::fromUtf16(text),
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption
            | QRegularExpression::UseUnicodePropertiesOption);
}

struct Rule {
    QRegularExpression pattern;
    TitlePiece::Mark mark;
    bool isEnd = false;
};

// The first one that is found in a piece counts. Only the beginning of the word is looked at.
const std::vector<Rule>& rules()
{
    // An opening pattern wants its letter right behind the bracket, blanks aside, so "</i>" passes
    // it by and reaches the closing one. Longer words count by their beginning: "<br>" is taken as
    // bold.
    static const std::vector<Rule> rules{
        { pattern(u"<\\s*i.*?>"), TitlePiece::Italic },
        { pattern(u"<\\s*/\\s*i\\s*.*?>"), TitlePiece::Italic, true },
        { pattern(u"<\\s*b.*?>"), TitlePiece::Bold },
        { pattern(u"<\\s*/\\s*b\\s*.*?>"), TitlePiece::Bold, true },
        { pattern(u"<\\s*math.*?>"), TitlePiece::Math },
        { pattern(u"<\\s*/\\s*math\\s*.*?>"), TitlePiece::Math, true },
        { pattern(u"§\\s*sup.*?§"), TitlePiece::Superscript },
        { pattern(u"§\\s*/\\s*sup\\s*.*?§"), TitlePiece::Superscript, true },
        { pattern(u"§\\s*sub.*?§"), TitlePiece::Subscript },
        { pattern(u"§\\s*/\\s*sub\\s*.*?§"), TitlePiece::Subscript, true },
    };
    return rules;
}

// Spares titles without either sign the regular expressions.
bool mayHaveMarks(const QString& title)
{
    return title.contains(u'<') || title.contains(u'§');
}

TitlePiece pieceOf(const QString& text)
{
    const auto rule = std::find_if(rules().begin(), rules().end(),
        [&](const Rule& rule) { return rule.pattern.match(text).hasMatch(); });
    // What no rule knows stays a text, brackets included: "<u>" is read as it stands.
    if (rule == rules().end())
        return { text };
    return { {}, rule->mark, rule->isEnd };
}

// How a sign is typed that is printed in another way, where Unicode doesn't know it; else null.
const char* typed(QChar sign)
{
    switch (sign.unicode()) {
    case u'’':
    case u'‘':
        return "'";
    case u'œ':
        return "oe";
    case u'æ':
        return "ae";
    default:
        return nullptr;
    }
}

} // namespace

std::vector<TitlePiece> titlePieces(const QString& title)
{
    if (!mayHaveMarks(title))
        return { { title } };

    // A mark is the shortest run from an opening sign to the next "§" or ">" with no other "<" or
    // "§" between. A lone "<", as in "a < b", therefore stays in the text.
    static const auto marker = pattern(u"[<§]\\s*[^<^§]+?\\s*[§>]");
    std::vector<TitlePiece> pieces;
    qsizetype end = 0;
    // Each round adds the text before a mark, then the mark: "x§sup§2§/sup§" gives "x", the
    // beginning of a superscript, "2", its end and, after the loop, an empty text.
    for (auto found = marker.globalMatch(title); found.hasNext();) {
        const auto match = found.next();
        pieces.push_back(pieceOf(title.mid(end, match.capturedStart() - end)));
        pieces.push_back(pieceOf(match.captured()));
        end = match.capturedEnd();
    }
    pieces.push_back(pieceOf(title.mid(end)));
    return pieces;
}

QString titleAsRead(const QString& title)
{
    if (!mayHaveMarks(title))
        return title;
    QString read;
    // Marks have an empty text, so joining all pieces leaves them out: "x§sup§2§/sup§" is read as
    // "x2".
    for (const auto& piece : titlePieces(title))
        read += piece.text;
    return read;
}

QString searchable(const QString& title)
{
    return searchableTyped(titleAsRead(title));
}

QString searchableTyped(const QString& text)
{
    QString found;
    found.reserve(text.size());
    // The decomposition splits "é" into "e" and an accent, which isMark() then drops. Case folding
    // has to come before typed(), which knows only the small ligatures: "Œuvre d’été" becomes
    // "oeuvre d'ete".
    for (const auto sign : text.normalized(QString::NormalizationForm_KD).simplified().toCaseFolded()) {
        if (sign.isMark())
            continue;
        if (const auto* letters = typed(sign))
            found += QLatin1String(letters);
        else
            found += sign;
    }
    return found;
}

} // namespace books
