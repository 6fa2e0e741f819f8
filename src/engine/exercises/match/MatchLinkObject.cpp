/*
 * Joins two tiles by the shortest line between the middles of their sides, and can be hit only
 * while it may be erased. The constructor sets no line, so reDrawMatch() has to be called once the
 * tiles have their places.
 */
#include "engine/exercises/match/MatchLinkObject.h"

#include "runtime/views/Distance.h"

namespace engine {

using namespace runtime;

namespace {

// Where lines may touch a tile, in the units of what it lies in.
std::vector<QPointF> anchorsOf(const MatchDisplay& tile)
{
    const auto& side = tile.item().linkSide;
    const auto width = tile.width(), height = tile.height();
    std::vector<QPointF> anchors;
    // "vertical" leaves the left and right middles, "horizontal" the upper and lower ones; with
    // another value both tests hold and there are four.
    if (side != "horizontal")
        anchors = { { 0, height / 2 }, { width, height / 2 } };
    if (side != "vertical")
        anchors.insert(anchors.end(), { { width / 2, 0 }, { width / 2, height } });
    for (auto& anchor : anchors)
        anchor = tile.parent()->fromStage(tile.toStage(anchor));
    return anchors;
}

} // namespace

MatchLinkObject::MatchLinkObject(MatchDisplay& match1, MatchDisplay& match2, Feedback status)
    : MatchLine(status)
    , _match1(match1)
    , _match2(match2)
{
    setStatus(status);
    // The link only tells of the click and stays in its parent until a listener removes it.
    listen(pointer::Click, this, [this] { dispatch(Erased); });
}

void MatchLinkObject::reDrawMatch()
{
    QLineF shortest;
    for (const auto& from : anchorsOf(_match1)) {
        for (const auto& to : anchorsOf(_match2)) {
            if (shortest.isNull() || QLineF(from, to).length() < shortest.length())
                shortest = { from, to };
        }
    }
    setLine(shortest);
}

void MatchLinkObject::setStatus(Feedback status)
{
    MatchLine::setStatus(status);
    setPointerPicture(canBeErased() ? std::optional(QCursor(Qt::PointingHandCursor)) : std::nullopt);
}

bool MatchLinkObject::hits(QPointF point) const
{
    constexpr double Reach = 3.5;
    return canBeErased() && distanceToLine(point, line()) <= Reach;
}

} // namespace engine
