/*
 * Turns rows of links into a flat list of sections and answers which lies in which. _all and
 * _holders run in parallel: an index from find() counts in both, and _holders leads one level up
 * until -1.
 */
#include "engine/panel/Chapters.h"

#include "books/TitleMarkup.h"

#include <algorithm>

using runtime::Value;

namespace engine::panel {

Chapters::Chapters(const Value& sections, const Value& nesting)
    : _holders(std::size_t(sections.size()), -1)
{
    for (const auto& row : sections.items())
        _all.push_back({ row["resource_id"], books::titleAsRead(row["title"].toText()), {} });
    // Only now, since find() searches the finished list. A link with an unknown end is dropped,
    // and its section stays directly in the book.
    for (const auto& link : nesting.items()) {
        const auto section = find(link["resource_id"]), holder = find(link["target_id"]);
        if (section < 0 || holder < 0)
            continue;
        _holders[std::size_t(section)] = holder;
        _all[std::size_t(section)].holder = _all[std::size_t(holder)].title;
    }
}

int Chapters::find(const Value& id) const
{
    const auto found = std::find_if(
        _all.begin(), _all.end(), [&](const Chapter& chapter) { return chapter.id.isSameId(id); });
    return found == _all.end() ? -1 : int(found - _all.begin());
}

bool Chapters::liesIn(int section, int chapter) const
{
    // No way up is longer than there are sections, whatever a damaged book says.
    for (auto steps = _all.size(); steps > 0 && section >= 0; --steps) {
        // A section lies in itself. With holders { -1, 0, 1 }, section 2 goes 2, 1, 0 and so lies
        // in 0.
        if (section == chapter)
            return true;
        section = _holders[std::size_t(section)];
    }
    return false;
}

Value Chapters::withSections(int chapter) const
{
    // In the order of the list. A chapter of -1 gives an empty list.
    auto ids = Value::list();
    for (int section = 0; section < int(_all.size()); ++section) {
        if (liesIn(section, chapter))
            ids.append(_all[std::size_t(section)].id);
    }
    return ids;
}

} // namespace engine::panel
