/*
 * Compares typed answers with solutions and shares out solutions among linked gaps. isAnswer
 * brings both texts into the same form through normalised before it compares them. SolutionPools
 * keeps an entry for each linked gap found, and usedBy records which gap holds it: take and
 * solutionFor set it, and release clears it before answers are handed out anew.
 */
#include "engine/exercises/fill/SolutionPools.h"

#include <QRegularExpression>

#include <algorithm>

namespace engine {
namespace {

// Each text that stands for another one, in place of which that one is written.
QString replaced(const QString& text, const QStringList& likes)
{
    QString result;
    for (qsizetype at = 0; at < text.size();) {
        // The first match in list order wins, not the longest, and what was written isn't searched
        // again. With "ss" first and "ß" after it, "Maß" becomes "Mass". An empty entry would
        // match everywhere without moving on, so the loop would never end.
        const auto found = std::find_if(likes.begin() + 1, likes.end(), [&](const QString& like) {
            return !like.isEmpty() && QStringView(text).mid(at).startsWith(like);
        });
        result += found == likes.end() ? QString(text[at]) : likes.first();
        at += found == likes.end() ? 1 : found->size();
    }
    return result;
}

QString normalised(QString text, const FillOptions& options)
{
    static const QRegularExpression Blanks(R"(\s{2,})", QRegularExpression::UseUnicodePropertiesOption);
    static const QRegularExpression Ends(R"(^\s|\s$)", QRegularExpression::UseUnicodePropertiesOption);
    static const QRegularExpression Minus(
        R"(^\s*((?:["()\[\]{}]\s*)*)-\s*(?=\d))", QRegularExpression::UseUnicodePropertiesOption);
    static const QRegularExpression AnyBlank(R"(\p{Zs})");

    // Nobody can see or type another kind of blank, a place to break a word, nor the sign that books set
    // before negative numbers.
    text.replace(AnyBlank, " ").remove(QChar(QChar::SoftHyphen)).replace(QChar(0x2212), '-');
    if (!options.caseSensitive)
        text = text.toLower();
    for (const auto& likes : options.charsEquivalences) {
        if (likes.size() > 1)
            text = replaced(text, likes);
    }
    if (!options.punctuationSensitive) {
        const auto marks = options.punctuationList + options.addCharsToPunctuationList;
        // A minus before a number must outlast the loop below even if "-" is in the list. Blanks
        // around it go too, so "- 5" ends as "-5".
        text.replace(Minus, "\\1\x1F"); // that is no punctuation: it gets a sign that no list has
        for (auto& letter : text) {
            // Marks become blanks instead of vanishing, so "a,b" equals "a b" and not "ab".
            if (marks.contains(letter) && !options.removeCharsFromPunctuationList.contains(letter))
                letter = ' ';
        }
        text.replace('\x1F', '-');
    }
    // Runs have to shrink first, because Ends takes only one blank from each end.
    return options.spaceSensitive ? text : text.replace(Blanks, " ").remove(Ends);
}

} // namespace

bool isAnswer(const QString& typed, const QStringList& solutions, const FillOptions& options)
{
    auto exact = options; // for "+" or a comma, when nothing else is asked for
    exact.punctuationSensitive = true;
    return std::ranges::any_of(solutions, [&](const QString& solution) {
        // If "+" is a listed mark, it would shrink to nothing and an empty answer would match it.
        const bool isMark
            = !solution.trimmed().isEmpty() && normalised(solution, options).trimmed().isEmpty();
        const auto& way = isMark ? exact : options;
        return normalised(solution, way) == normalised(typed, way);
    });
}

SolutionPools::SolutionPools(const FillContent& content)
{
    for (const auto& ids : content.linkedItems) {
        Pool pool{ .gaps = ids };
        for (const auto& id : ids) {
            // An id without an item adds no entry, though it stays among the pool's gaps.
            const auto gap = std::ranges::find(content.items, id, &FillObject::id);
            if (gap != content.items.end())
                pool.entries.push_back({ .solution = gap->solution });
        }
        _pools.push_back(std::move(pool));
    }
}

SolutionPools::Pool* SolutionPools::find(const QString& gapId)
{
    const auto pool
        = std::ranges::find_if(_pools, [&](const Pool& pool) { return pool.gaps.contains(gapId); });
    return pool == _pools.end() ? nullptr : &*pool;
}

bool SolutionPools::take(const FillObject& gap)
{
    // The gap must be in a pool, which holds tells. An entry in use is passed over even if this
    // same gap holds it, so a second call without release can't find it again.
    for (auto& entry : find(gap.id)->entries) {
        if (entry.usedBy || !isAnswer(gap.userText, entry.solution, gap.options))
            continue;
        entry.usedBy = gap.id;
        return true;
    }
    return false;
}

QString SolutionPools::solutionFor(const FillObject& gap)
{
    auto* pool = find(gap.id);
    // Unlike in take, the gap's own entry counts as free here.
    const auto isFree = [&](const Entry& entry) {
        return !entry.usedBy || entry.usedBy == gap.id;
    };
    // Without a pool the iterator is only a filler and is never compared.
    const auto free = pool ? std::ranges::find_if(pool->entries, isFree) : std::vector<Entry>::iterator();
    if (!pool || free == pool->entries.end())
        return gap.solution.value(0);
    free->usedBy = gap.id;
    return free->solution.value(0);
}

void SolutionPools::release()
{
    for (auto& pool : _pools) {
        for (auto& entry : pool.entries)
            entry.usedBy.reset();
    }
}

} // namespace engine
