#include "engine/text/TagConverter.h"

#include <QRegularExpression>

namespace engine {
namespace {

using runtime::RichText;
using runtime::TextParagraph;
using runtime::TextStyle;
using Shift = TextStyle::Shift;

QRegularExpression pattern(const char16_t* text)
{
    return QRegularExpression(QString::fromUtf16(text),
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption
            | QRegularExpression::UseUnicodePropertiesOption);
}

struct Rule {
    QRegularExpression pattern;
    void (*apply)(TextStyle&);
};

// The first one that is found in a piece counts. Only the beginning of the word is looked at.
const std::vector<Rule>& rules()
{
    static const std::vector<Rule> rules{
        { pattern(u"<\\s*i.*?>"),
            [](TextStyle& style) {
                style.isItalic = true;
            } },
        { pattern(u"<\\s*/\\s*i\\s*.*?>"),
            [](TextStyle& style) {
                style.isItalic.reset();
            } },
        { pattern(u"<\\s*b.*?>"),
            [](TextStyle& style) {
                style.isBold = true;
            } },
        { pattern(u"<\\s*/\\s*b\\s*.*?>"),
            [](TextStyle& style) {
                style.isBold.reset();
            } },
        { pattern(u"<\\s*math.*?>"),
            [](TextStyle& style) {
                style.family = "Math";
            } },
        { pattern(u"<\\s*/\\s*math\\s*.*?>"),
            [](TextStyle& style) {
                style.family.reset();
            } },
        { pattern(u"§\\s*sup.*?§"),
            [](TextStyle& style) {
                style.shift = Shift::Superscript;
            } },
        { pattern(u"§\\s*/\\s*sup\\s*.*?§"),
            [](TextStyle& style) {
                style.shift.reset();
            } },
        { pattern(u"§\\s*sub.*?§"),
            [](TextStyle& style) {
                style.shift = Shift::Subscript;
            } },
        { pattern(u"§\\s*/\\s*sub\\s*.*?§"),
            [](TextStyle& style) {
                style.shift.reset();
            } },
    };
    return rules;
}

// Texts and markers in turn; the first and the last piece are texts, empty ones too.
QStringList piecesOf(const QString& text)
{
    static const auto marker = pattern(u"[<§]\\s*[^<^§]+?\\s*[§>]");
    QStringList pieces;
    qsizetype end = 0;
    for (auto found = marker.globalMatch(text); found.hasNext();) {
        const auto match = found.next();
        pieces << text.mid(end, match.capturedStart() - end) << match.captured();
        end = match.capturedEnd();
    }
    return pieces << text.mid(end);
}

} // namespace

std::optional<RichText> TagConverter::getTextFlowFromString(const QString& text)
{
    if (text.isNull())
        return std::nullopt;

    TextParagraph paragraph;
    TextStyle style; // what isn't marked is as the label says
    for (const auto& piece : piecesOf(text)) {
        const auto rule = std::find_if(rules().begin(), rules().end(),
            [&](const Rule& rule) { return rule.pattern.match(piece).hasMatch(); });
        if (rule == rules().end())
            paragraph.spans.push_back({ piece, style });
        else
            rule->apply(style);
    }
    return RichText{ { std::move(paragraph) } };
}

} // namespace engine
