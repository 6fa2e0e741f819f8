/*
 * Lets the user join tiles by lines and compares these links with the solutions. A line drawn from
 * a tile reaches link(), which finds the tile beneath the finger and adds a link to _links;
 * solution lines are kept apart in _solutionLines. Checking and showing solutions both count pairs
 * by meaningOf(), so that tiles which look alike can stand in for each other in columns.
 */
#include "engine/exercises/match/MatchActivity.h"

namespace engine {

using namespace runtime;

namespace {

std::pair<QString, QString> inOrder(const QString& one, const QString& other) // either way round
{
    // The result holds copies, so it outlives the strings passed in, which may be temporary.
    return std::minmax(one, other);
}

} // namespace

MatchActivity::MatchActivity(MatchContent content)
    : DisplaysOf("matchActivity", content.linked)
    , _singleMatching(content.singleMatching)
    , _solutions(std::move(content.solutions))
{
    for (auto& item : content.items) {
        auto display = std::make_shared<MatchDisplay>(std::move(item));
        display->listen(MatchDisplay::LineDrawn, this, [this, tile = display.get()] { link(*tile); });
        addDisplay(std::move(display));
    }
}

// ---- Where the tiles lie

void MatchActivity::renderContent(View& container)
{
    _paper = container.make<TilePaper>([this] { return places(); }, [this] { followTiles(); });
    DisplaysOf::renderContent(*_paper);
    for (const auto& tile : displays())
        tile->setRotation(0); // those of other kinds may be turned
}

void MatchActivity::arrangeBelow(QPointF corner)
{
    constexpr double ColumnWidth = 250, Left = 40; // which leaves room for the badges of a class

    // The left column spans x 40 to 290 and the right one starts at 490, which leaves 200 between
    // them for the lines.
    _columns = { Left, corner.y() + 20 };
    for (const auto& tile : displays())
        tile->setWidth(ColumnWidth);
    // Comes after the widths are set, because places() asks each tile for its preferred size.
    _paper->arrangeAgain();
}

TilePaper::Places MatchActivity::places() const
{
    constexpr double RightColumn = 450, Gap = 10;

    TilePaper::Places places;
    double left = 0, right = 0; // ends of the columns
    for (const auto& tile : displays()) {
        const auto size = tile->preferredSize();
        // Until arrangeBelow() has set columns, tiles stay where they are and only get their size.
        if (!_columns) {
            places.emplace_back(tile.get(), QRectF({ tile->x(), tile->y() }, size));
            continue;
        }
        const bool isLeft = tile->item().groupId == "gr01";
        // Each column grows by itself: after a left tile 30 high, the next left one starts at 40,
        // while the right column stays where it was.
        auto& end = isLeft ? left : right;
        places.emplace_back(tile.get(), QRectF(*_columns + QPointF(isLeft ? 0 : RightColumn, end), size));
        end += size.height() + Gap;
    }
    return places;
}

void MatchActivity::followTiles()
{
    for (const auto* links : { &_links, &_solutionLines }) {
        for (const auto& link : *links)
            link->reDrawMatch();
    }
}

// ---- Links

void MatchActivity::link(MatchDisplay& pressed)
{
    auto* found = tileBeneathFinger(pressed);
    if (!found)
        return;
    const auto &from = pressed.item(), &to = found->item();
    // It is enough that one of the two tiles admits the other's group, as a line may be drawn from
    // either side.
    if (!from.isAdmittedLink(to.groupId) && !to.isAdmittedLink(from.groupId))
        return;
    // Asked last, because it can erase a link: a line that is refused for its groups must not cost
    // the user an older one.
    if (_singleMatching && !makesRoom(*found, pressed))
        return;
    addLink(*found, pressed, Feedback::None);
    pressed.tellAnswerChanged();
}

MatchDisplay* MatchActivity::tileBeneathFinger(const MatchDisplay& pressed) const
{
    const auto found = std::ranges::find_if(displays(),
        [&](const auto& tile) { return tile->item().id != pressed.item().id && isBeneathFinger(*tile); });
    return found == displays().end() ? nullptr : found->get();
}

// A tile has one link: the older one goes, unless it was found right.
bool MatchActivity::makesRoom(const MatchDisplay& found, const MatchDisplay& pressed)
{
    const auto older = std::ranges::find_if(
        _links, [&](const Link& link) { return link->joins(found) || link->joins(pressed); });
    if (older == _links.end())
        return true;
    if (!(*older)->canBeErased())
        return false;
    erase(**older);
    return true;
}

void MatchActivity::addLink(MatchDisplay& match1, MatchDisplay& match2, Feedback status)
{
    auto link = _paper->make<MatchLinkObject>(match1, match2, status);
    link->listen(MatchLinkObject::Erased, this, [this, link = link.get()] {
        // The tile is taken before the link goes, since it has to tell of the change afterwards.
        auto& tile = link->match1();
        erase(*link);
        tile.tellAnswerChanged();
    });
    link->reDrawMatch();
    _links.push_back(std::move(link));
}

void MatchActivity::erase(const MatchLinkObject& link)
{
    // The link must be in _links, as the result is used without a test. Solution lines have no
    // Erased listener and so don't come here.
    const auto found = std::ranges::find(_links, &link, &Link::get);
    (*found)->removeFromParent();
    _links.erase(found);
}

// ---- Right and wrong

// A link may stand for a solution that reads the same, unless that was linked as well. What was found right
// stays so.
void MatchActivity::check()
{
    if (_solutions.empty())
        return;
    QHash<Pair, int> missing; // by what they say
    // Counted, because several solutions can read the same; each of them admits one link.
    for (const auto& [id1, id2] : _solutions)
        ++missing[meaningOf(id1, id2)];

    // A sorted copy, so that _links keeps the user's order. Links found right earlier come first,
    // then exact solutions, then those that only read the same, and each takes from the count in
    // that order.
    auto links = _links;
    const auto others = std::ranges::stable_partition(
        links, [](const Link& link) { return link->status() == Feedback::Correct; });
    std::ranges::stable_partition(others, [this](const Link& link) { return isSolution(*link); });
    QSet<Pair> found;
    for (const auto& link : links) {
        const auto &id1 = link->match1().item().id, &id2 = link->match2().item().id;
        const auto tiles = inOrder(id1, id2);
        // If R1 and R2 look alike in columns and the solution is L1 with R1, then L1 with R2 is
        // right when it stands alone. With both drawn at the first check, the exact one takes the
        // count and the other is wrong. The same two tiles linked twice get the same verdict
        // without using the count again.
        if (!found.contains(tiles) && missing[meaningOf(id1, id2)]-- > 0)
            found << tiles;
        link->setStatus(found.contains(tiles) ? Feedback::Correct : Feedback::Wrong);
    }
}

bool MatchActivity::isSolution(const MatchLinkObject& link) const
{
    const auto &id1 = link.match1().item().id, &id2 = link.match2().item().id;
    return std::ranges::any_of(_solutions,
        [&](const auto& pair) { return pair == std::pair(id1, id2) || pair == std::pair(id2, id1); });
}

// Tiles in columns are told apart only by what they show, others also by their places.
MatchActivity::Pair MatchActivity::meaningOf(const QString& id1, const QString& id2) const
{
    const auto meaning = [this](const QString& id) {
        const auto* tile = _columns ? display(id) : nullptr;
        // The group is part of the meaning, so that equal looks in different groups stay
        // different.
        return tile ? tile->item().groupId + '\n' + lookOf(tile->item()) : id;
    };
    return inOrder(meaning(id1), meaning(id2));
}

bool MatchActivity::hasLink(Feedback status) const
{
    return std::ranges::any_of(_links, [&](const Link& link) { return link->status() == status; });
}

void MatchActivity::showSolutions()
{
    hideSolutions();
    QHash<Pair, int> found; // between other tiles that say the same
    for (const auto& link : _links) {
        // Exact solutions aren't counted here: their line is drawn below, and the user's link is
        // brought in front of it.
        if (checkClicked() && link->status() == Feedback::Correct && !isSolution(*link))
            ++found[meaningOf(link->match1().item().id, link->match2().item().id)];
    }
    for (const auto& [id1, id2] : _solutions) {
        auto *match1 = display(id1), *match2 = display(id2);
        // A right link between tiles that look the same stands for this solution, so no second
        // line is drawn. Lowering the count lets each such link replace just one.
        if (!match1 || !match2 || found[meaningOf(id1, id2)]-- > 0)
            continue;
        _solutionLines.push_back(_paper->make<MatchLinkObject>(*match1, *match2, Feedback::Solution));
        _solutionLines.back()->reDrawMatch();
    }
    for (const auto& link : _links) {
        // Before a check the user's links are all hidden, so that none is given away as right or
        // wrong.
        link->setVisible(checkClicked() && link->status() == Feedback::Correct);
        link->bringToFront();
    }
    disable();
}

void MatchActivity::showAnswers()
{
    hideSolutions();
    disable();
}

void MatchActivity::hideSolutions()
{
    // The list is emptied first, so that followTiles() no longer finds lines that are being
    // removed.
    for (const auto& line : std::exchange(_solutionLines, {}))
        line->removeFromParent();
    for (const auto& link : _links)
        link->setVisible(true);
}

// ---- Saved answers

Value MatchActivity::records() const
{
    auto records = Value::list();
    for (const auto& link : _links) {
        records.append(Value::object({ { "match1", link->match1().item().id },
            { "match2", link->match2().item().id }, { "status", statusName(link->status()) } }));
    }
    return records;
}

bool MatchActivity::restore(const Value& records)
{
    for (const auto& record : records.items()) {
        auto *match1 = display(record["match1"].toText()), *match2 = display(record["match2"].toText());
        // Records that name an unknown tile, join a tile with itself or lack a status are passed
        // over; the others are still restored.
        if (!match1 || !match2 || match1 == match2 || !record.has("status"))
            continue;
        const auto status = statusNamed(record["status"].toText());
        // What was shown as a solution was the user's own right link.
        addLink(*match1, *match2, status == Feedback::Solution ? Feedback::Correct : status);
    }
    return !_links.empty();
}

void MatchActivity::reset()
{
    hideSolutions();
    // Removes the links directly, without the Erased listener, so no changed answer is told from
    // here.
    for (const auto& link : std::exchange(_links, {}))
        link->removeFromParent();
    for (const auto& tile : displays())
        tile->setAnswerable(true);
}

} // namespace engine
