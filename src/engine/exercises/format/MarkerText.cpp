#include "engine/exercises/format/MarkerText.h"

#include "runtime/text/RichText.h"

#include <QRegularExpression>

#include <algorithm>
#include <utility>

namespace engine {

using Token = MarkerObject::Token;

namespace {

// The last digits alone: from the thousandth word on, ids come again.
QString digits(int count, int places)
{
    const int one = places == 3 ? 1000 : 100;
    return QString::number(count + one).mid(1, places);
}

// As it is shown: the document keeps its markup, and may break lines within a word.
QString shown(QString text)
{
    text.replace('\n', ' ').replace('\t', ' ');
    const bool isMarkup = text.contains('&') || text.contains('<');
    return isMarkup ? runtime::RichText::fromMarkup(text).textWithSmallSigns() : text;
}

constexpr QChar Unseen(0x1F); // a blank or a quote within a tag, which cuts words only for the count

QString withShortTags(const QString& text)
{
    static const QRegularExpression LongTag(R"re(<(?!select|(?i)br)(\w+)\s[^<>]*>)re");
    QString result;
    qsizetype end = 0;
    for (auto found = LongTag.globalMatch(text); found.hasNext();) {
        const auto tag = found.next();
        result += text.mid(end, tag.capturedStart() - end);
        result += QString(tag.captured().count(' ') + tag.captured().count('"'), Unseen);
        result += '<' + tag.captured(1) + '>';
        end = tag.capturedEnd();
    }
    return result + text.mid(end);
}

} // namespace

void MarkerText::addParagraph(const QString& written, const MarkerObject& model)
{
    static const QRegularExpression solution(
        R"re(<select\s+type\s*=\s*["']([^"']+)["']\s*>((?:[^<]++|<(?!/?select))*+)</select>)re");

    _model = model;
    _goesOn = false;
    const auto text = withShortTags(written);
    qsizetype end = 0;
    for (auto found = solution.globalMatch(text); found.hasNext();) {
        const auto match = found.next();
        addPlain(text.mid(end, match.capturedStart() - end));
        addSolution(match.captured(1), match.captured(2));
        end = match.capturedEnd();
    }
    addPlain(text.mid(end));
    if (!_content.items.empty() && _content.items.back().token == Token::Blank)
        _content.items.pop_back();
}

// A solution of a type that isn't there, or has no colour, can't be found: its words are like all others.
void MarkerText::addSolution(const QString& type, const QString& text)
{
    if (text.isEmpty())
        return;
    ++_solutions;
    const auto& types = _content.linkedItems;
    const auto place = std::ranges::find(types, type, &MarkerType::id) - types.begin();
    const auto color = _content.markerColors.value(place, MarkerObject::NoHilight);
    if (std::size_t(place) < types.size() && color != MarkerObject::NoHilight) {
        _model.selectId = "sel" + digits(_solutions, 2);
        _model.solution = color;
    }
    if (text.contains('<')) { // with tags in it, its words count as those around it
        addPlain(text);
    } else {
        const auto words = shown(text).split(' ');
        for (qsizetype index = 0; index < words.size(); ++index) {
            add(Token::Tile, words[index], "marker_" + digits(++_words, 3));
            countBlank(index + 1 < words.size());
        }
        _goesOn = false;
    }
    _model.selectId.clear();
    _model.solution.clear();
}

void MarkerText::addPlain(const QString& text)
{
    static const QRegularExpression separator(
        R"re([ "\x1F]|\s*<\s*/?\s*br\s*/?\s*>\s*)re", QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression strayTag("</?select[^>]*>");

    if (text.isEmpty())
        return;
    if (std::exchange(_goesOn, true)) { // the last word before it was counted already
        --_words;
        --_blanks;
    }
    const auto plain = QString(text).remove(strayTag);
    const auto addWord = [&](const QString& written, const QString& next = {}) {
        ++_words;
        if (const auto word = shown(written); !word.isEmpty())
            add(Token::Tile, word, "marker_" + digits(_words, 3));
        countBlank(!next.isEmpty(), next == " " ? next : QString());
    };
    qsizetype end = 0;
    for (auto found = separator.globalMatch(plain); found.hasNext();) {
        const auto match = found.next();
        addWord(plain.mid(end, match.capturedStart() - end), match.captured());
        end = match.capturedEnd();

        ++_words;
        const auto sign = match.captured();
        if (sign == "\"") {
            add(Token::Tile, sign, "marker_" + digits(_words, 3));
        } else if (sign != " " && sign != Unseen) {
            add(Token::LineBreak, {}, "line_br_" + digits(++_lineBreaks, 3));
            _content.items.back().selectId.clear(); // whoever marks each line has found both
            countBlank(true);
        }
    }
    addWord(plain.mid(end));
}

void MarkerText::add(Token token, const QString& text, const QString& id)
{
    auto& word = _content.items.emplace_back(_model);
    word.id = id;
    word.token = token;
    word.text = text;
}

void MarkerText::countBlank(bool isShown, const QString& text)
{
    ++_blanks;
    if (!isShown)
        return;
    add(Token::Blank, text, "space_" + digits(_blanks, 3));
    _content.items.back().selectId.clear();
    _content.items.back().solution.clear();
}

} // namespace engine
