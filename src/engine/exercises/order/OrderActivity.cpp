/*
 * Keeps two sequences of tiles: _own, which the user has made and which is saved, and _shown,
 * which is laid out and may be the solution instead. An index in either is a place, counted
 * through all groups. A new order reaches the screen by arrangeAgain(), for which places() walks
 * _shown group by group. renderContent() has to come before the rest, since it makes the paper and
 * the labels and, by reset(), the first sequence.
 */
#include "engine/exercises/order/OrderActivity.h"

#include "engine/exercises/activity/ItemText.h"
#include "engine/exercises/tiles/AlikeTiles.h"
#include "engine/exercises/tiles/Matching.h"

namespace engine {

using namespace runtime;

namespace {

QString placeText(std::size_t index)
{
    return QString::number(index + 1);
}

// Places are counted from 0 here and from "1" in the document, so index 0 is looked up as "1". A
// tile may be right in several places.
bool isRight(const OrderDisplay* tile, std::size_t place)
{
    return tile->item().solutionsOrder.contains(placeText(place));
}

} // namespace

OrderActivity::OrderActivity(OrderContent content)
    : DisplaysOf("orderActivity", content.linked)
    , _groupOrders(std::move(content.groupOrders))
{
    for (auto& group : _groupOrders) {
        // "fixed" is kept only if each of the group's fixed places has a value.
        const bool isFixed = group.layoutType == "fixed"
            && std::ranges::all_of(group.fixedObjects, [](const auto& place) { return place.has_value(); });
        if (!isFixed && group.layoutType != "vertical")
            group.layoutType = "block"; // also where the document doesn't say where its tiles stand
        // Without a width of its own the group takes what the paper has: places() uses the lesser
        // of the two.
        if (group.layoutWidth <= 0)
            group.layoutWidth = std::numeric_limits<double>::infinity();
    }
    // Tiles of a group that read the same stand for each other, whatever their letters look like.
    QHash<QString, QStringList> places;
    const auto placesOf = [&](const OrderObject& tile) -> QStringList& {
        TileObject plain{ { .id = tile.id } };
        plain.text = RichText::fromMarkup(tile.text).textWithSmallSigns().toHtmlEscaped();
        plain.image = tile.image;
        return places[tile.groupId + '\n' + lookOf(plain)];
    };
    // A pass of its own, since all places must be gathered before a tile gets them. Two tiles
    // "the" of one group with the places "1" and "4" both end up with "1" and "4", so either may
    // stand in either place.
    for (const auto& item : content.items)
        placesOf(item) << item.solutionsOrder;
    for (auto& item : content.items) {
        item.solutionsOrder = placesOf(item);
        auto display = std::make_shared<OrderDisplay>(std::move(item));
        // A tile that is picked up loses its mark, in what is saved as well.
        display->listen(pointer::Press, this, [tile = display.get()] { tile->judge(Feedback::None); });
        display->listen(TileDrag::Dropped, this, [this, tile = display.get()](Event& event) {
            if (event.info().toBool())
                drop(*tile);
            // Also after a drag that changed nothing: a dragged tile is left out of places() and
            // has to be put back.
            _paper->arrangeAgain();
        });
        addDisplay(std::move(display));
    }
}

// ---- Where the tiles lie

void OrderActivity::renderContent(View& container)
{
    _paper = container.make<TilePaper>([this] { return places(); });
    DisplaysOf::renderContent(*_paper);
    const auto style = displays().empty() ? StyleOptions() : displays().front()->item().styleOptions;
    for (const auto& group : _groupOrders) {
        auto label = _paper->make<RichLabel>(RichText::fromMarkup(group.labelText));
        label->setFont(fontOf(style));
        label->setColor(theme::rgb(style.fontColor));
        _labels.push_back(std::move(label));
    }
    // Last, because it lays out the tiles and needs the paper and one label for each group.
    reset();
}

void OrderActivity::arrangeBelow(QPointF corner)
{
    _top = corner.y();
    _paper->arrangeAgain();
}

TilePaper::Places OrderActivity::places() const
{
    constexpr double FromText = 40, BetweenGroups = 80, LeastGap = 24;

    TilePaper::Places places;
    double end = 0; // of the groups so far
    for (std::size_t index = 0; index < _groupOrders.size(); ++index) {
        // A copy, so that the changed position, width and running values hold for this pass only.
        auto group = _groupOrders[index];
        if (_top != 0) {
            // With _top at 100 the first group stands at 140 and the second at 220. If the tiles
            // before it end at 230, the second moves down to 254.
            const auto usual = _top + FromText + BetweenGroups * double(index);
            group.layoutY = index == 0 ? usual : std::max(usual, end + LeastGap);
        }
        const auto width = _paper->widthFrom(group.layoutX + group.stepX);
        group.layoutWidth = std::min(group.layoutWidth, width + group.stepX);
        group.resetRunningValues();
        const auto& label = _labels[index];
        places.emplace_back(
            label.get(), QRectF({ group.layoutX - 20, group.layoutY + 12 }, label->preferredSize()));

        for (auto* tile : _shown) {
            if (tile->item().groupId != group.id)
                continue;
            // The badge's room is at the left of the tile: it is added to the width for which a
            // corner is sought, and the tile is then moved right by as much.
            const auto before = tile->badgeRoom();
            tile->wish({ .maxWidth = width - before });
            const auto size = tile->preferredSize();
            const auto [corner, isUppercase] = group.getRunningCoords(size + QSizeF(before, 0));
            const QRectF area(corner.value_or(QPointF()) + QPointF(before, 0), size);
            end = std::max(end, area.bottom());
            tile->face().setCapital(isUppercase);
            // A dragged tile has already used up its space above, so the others don't close the
            // gap, but it isn't pulled from under the finger.
            if (!tile->isDragged())
                places.emplace_back(tile, area);
        }
    }
    return places;
}

// ---- The order

void OrderActivity::drop(OrderDisplay& tile)
{
    const auto target = std::ranges::find_if(
        _shown, [&](const OrderDisplay* other) { return other != &tile && isBeneathFinger(*other); });
    // Dropped on no other tile, or on one of another group, the tile changes nothing.
    if (target == _shown.end() || (*target)->item().groupId != tile.item().groupId)
        return;
    const auto from = std::ranges::find(_shown, &tile);
    const auto first = std::min(from, target), last = std::max(from, target);
    // The tiles between the two move up by one. Of A B C D, A dropped on C gives B C A D, and D
    // dropped on B gives A D B C.
    from < target ? std::rotate(first, first + 1, last + 1) : std::rotate(first, last, last + 1);
    // Each tile in this range has a new place, for which its earlier mark doesn't hold.
    for (auto moved = first; moved <= last; ++moved)
        (*moved)->judge(Feedback::None);
    _own = _shown;
    tile.tellAnswerChanged();
}

void OrderActivity::show(Sequence sequence)
{
    _shown = std::move(sequence);
    _paper->arrangeAgain();
}

void OrderActivity::showOwn(Sequence sequence)
{
    _own = std::move(sequence);
    show(_own);
}

// From the order of the document, since a place that is written otherwise, as "01", moves no tile.
OrderActivity::Sequence OrderActivity::startOrder() const
{
    Sequence sequence;
    for (const auto& tile : displays())
        sequence.push_back(tile.get());
    // Swaps put one place right after the other. Tiles A B C that start at "2", "3" and "1" become
    // C B A, then C A B. A place that no tile names keeps what lies there, and a tile that already
    // belongs where it is stays.
    for (std::size_t place = 0; place < sequence.size(); ++place) {
        const auto belongsHere = [&](const OrderDisplay* tile) {
            return tile->item().startOrder == placeText(place);
        };
        const auto found = std::ranges::find_if(sequence, belongsHere);
        if (found != sequence.end() && !belongsHere(sequence[place]))
            std::swap(*found, sequence[place]);
    }
    return sequence;
}

void OrderActivity::reset()
{
    auto sequence = startOrder();
    for (auto* tile : sequence) {
        tile->judge(Feedback::None);
        tile->showReport(0);
        tile->setAnswerable(true);
    }
    showOwn(std::move(sequence));
}

// ---- Right and wrong

// The marks of earlier checks come back with the answers, so only a new one judges.
void OrderActivity::check()
{
    for (std::size_t place = 0; place < _shown.size(); ++place) {
        auto* tile = _shown[place];
        // Without a click on check only the marks are hidden; the saved status is left as it was.
        checkClicked() ? tile->judge(isRight(tile, place) ? Feedback::Correct : Feedback::Wrong)
                       : tile->showFeedback(Feedback::None);
    }
}

void OrderActivity::showSolutions()
{
    // Each place offers the tiles that are right there, along with the one the user put there.
    // Choosing the first fitting tile for each place could use up one that a later place needs.
    Matching<OrderDisplay*> matching;
    for (std::size_t place = 0; place < _own.size(); ++place) {
        Sequence fitting;
        std::ranges::copy_if(_own, std::back_inserter(fitting),
            [&](const OrderDisplay* tile) { return isRight(tile, place); });
        matching.addPlace(std::move(fitting), _own[place]);
    }
    auto sequence = matching.solve();
    auto rest = _own; // what is right nowhere, in the user's order
    std::erase_if(rest, [&](auto* tile) { return std::ranges::find(sequence, tile) != sequence.end(); });
    // As long as solve() uses no tile twice, there are as many tiles left over as empty places, so
    // this doesn't run past the end.
    auto next = rest.begin();
    for (auto*& tile : sequence) {
        if (!tile)
            tile = *next++;
    }
    // Only shown, not judged: the user's status stays in the item for showAnswers() and records().
    for (auto* tile : sequence)
        tile->showFeedback(checkClicked() && tile->item().correct ? Feedback::Correct : Feedback::Solution);
    disable();
    show(std::move(sequence));
}

void OrderActivity::showAnswers()
{
    for (auto* tile : _own)
        tile->showFeedback(checkClicked() ? statusOf(tile->item()) : Feedback::None);
    disable();
    show(_own);
}

// ---- Saved answers

// Tiles may lie right from the start: then nobody has to move one.
bool OrderActivity::isBlank() const
{
    if (isAnswered())
        return false;
    for (std::size_t place = 0; place < _own.size(); ++place) {
        if (!isRight(_own[place], place))
            return true;
    }
    return false;
}

Value OrderActivity::records() const
{
    auto records = Value::list();
    for (const auto* tile : _own) {
        const auto& item = tile->item();
        // The size before the record is added, so "sequence" counts from 0.
        records.append(Value::object(
            { { "id", item.id }, { "status", statusName(statusOf(item)) }, { "sequence", records.size() } }));
    }
    return records;
}

// The order of the records is that of the tiles. Those that they don't name come first.
bool OrderActivity::restore(const Value& records)
{
    Sequence named;
    for (const auto& record : records.items()) {
        auto* tile = display(record["id"].toText());
        if (!tile)
            continue;
        // A tile that is named twice counts where it is named last.
        std::erase(named, tile);
        named.push_back(tile);
        const auto status = statusNamed(record["status"].toText());
        tile->judge(status == Feedback::Solution ? Feedback::None : status); // that was never the user's
    }
    // Records without a known tile leave the order alone and count as not restored.
    if (named.empty())
        return false;
    // With A B C D in place and records of C and A, the order becomes B D C A.
    auto sequence = _own;
    std::erase_if(sequence, [&](auto* tile) { return std::ranges::find(named, tile) != named.end(); });
    sequence.insert(sequence.end(), named.begin(), named.end());
    showOwn(std::move(sequence));
    return true;
}

} // namespace engine
