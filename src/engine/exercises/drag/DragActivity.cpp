#include "engine/exercises/drag/DragActivity.h"

#include "engine/exercises/tiles/Matching.h"

namespace engine {

using namespace runtime;

DragActivity::DragActivity(DragContent content)
    : DisplaysOf("dragActivity", content.linked)
{
    for (auto& item : content.items)
        item.isTarget ? addTarget(std::move(item)) : addTile(std::move(item));
    makeRoomInTexts();
}

void DragActivity::addTarget(DragObject target)
{
    auto display = std::make_shared<TargetDisplay>(std::move(target));
    _targets.push_back(display.get());
    addDisplay(std::move(display));
}

void DragActivity::addTile(DragObject tile)
{
    const bool isCopied = tile.options.duplicate;
    _alike.add(tile);
    auto display = std::make_shared<DragDisplay>(std::move(tile));
    if (isCopied) {
        const auto dragCopy = [this, tile = display.get()](Event& press) {
            press.stopImmediatePropagation();
            copyOf(*tile).follow(static_cast<PointerEvent&>(press));
        };
        display->listen(pointer::Press, this, dragCopy, { .priority = 1 });
    }
    listenTo(*display);
    _tiles.push_back(display.get());
    addDisplay(std::move(display));
}

void DragActivity::listenTo(DragDisplay& tile)
{
    tile.listen(TileDrag::Dropped, this, [this, &tile](Event& event) { drop(tile, event.info().toBool()); });
}

// ---- Where the tiles lie

// In a text all tiles are as wide as the widest one, and targets have room for what belongs there.
void DragActivity::makeRoomInTexts()
{
    constexpr double MostWidth = 300;

    QSizeF largest;
    for (auto* tile : _tiles) {
        tile->placeByStyle();
        if (!isSet(tile->item().styleOptions.width))
            tile->wish({ .maxWidth = MostWidth });
        tile->validateNow();
        largest = largest.expandedTo(tile->preferredSize());
    }
    for (auto* tile : _tiles)
        tile->setSizeInText({ largest.width() + 10, tile->preferredSize().height() });

    std::size_t most = 1;
    for (const auto* target : _targets)
        most = std::max(most, std::size_t(target->item().solution.size()));
    for (auto* target : _targets) {
        const auto needed = target->item().options.container
            ? TargetDisplay::heightFor(most, largest.height())
            : largest.height();
        const auto given = target->item().styleOptions.height;
        target->setSizeInText({ largest.width() + 10, isSet(given) ? std::max(given, needed) : needed });
    }
}

void DragActivity::renderContent(View& container)
{
    _paper = container.make<TilePaper>([this] {
        TilePaper::Places places;
        for (const auto* target : _targets)
            target->arrange(places);
        for (auto* tile : _tiles) {
            if (!tile->target() && !tile->isDragged())
                places.emplace_back(tile, tile->home());
        }
        return places;
    });
    DisplaysOf::renderContent(*_paper);
}

// ---- Moving tiles

DragDisplay* DragActivity::tileFor(const QString& id)
{
    const auto found = std::ranges::find_if(_tiles, [&](const auto* tile) { return tile->item().id == id; });
    if (found == _tiles.end())
        return nullptr;
    return (*found)->item().options.duplicate ? &copyOf(**found) : *found;
}

DragDisplay& DragActivity::copyOf(const DragDisplay& tile)
{
    auto item = tile.item();
    setStatus(item, Feedback::None);
    auto copy = _paper->make<DragDisplay>(std::move(item), true);
    const auto home = tile.home();
    copy->setHome(home);
    copy->moveTo(home.topLeft());
    copy->resizeTo(home.size());
    listenTo(*copy);
    _tiles.push_back(copy.get());
    return *copy;
}

void DragActivity::drop(DragDisplay& tile, bool isLifted)
{
    auto* found = tile.target(); // where it stays when something else took the finger
    if (isLifted) {
        const auto target
            = std::ranges::find_if(_targets, [](const auto* target) { return isBeneathFinger(*target); });
        found = target == _targets.end() ? nullptr : *target;
    }
    if (found != tile.target())
        tile.tellAnswerChanged(); // while it is there to tell
    move(tile, found);
}

void DragActivity::move(DragDisplay& tile, TargetDisplay* target)
{
    if (const auto* before = tile.target())
        _userDictionary[before].removeOne(tile.item().id);
    if (target && !target->item().options.container) {
        auto older = target->children();
        std::erase(older, &tile);
        if (!older.empty() && !older.front()->isAnswerable()) {
            target = nullptr; // what was found right stays
        } else {
            for (auto* other : older)
                put(*other, nullptr);
            _userDictionary.remove(target);
        }
    }
    if (target)
        _userDictionary[target] << tile.item().id;
    put(tile, target);
}

void DragActivity::put(DragDisplay& tile, TargetDisplay* target)
{
    tile.setTarget(target);
    if (!target && tile.isCopy()) {
        std::erase(_tiles, &tile);
        tile.removeFromParent();
    }
    if (_paper)
        _paper->arrangeAgain();
}

void DragActivity::putAllHome()
{
    for (auto* tile : std::vector(_tiles))
        put(*tile, nullptr);
}

// ---- Right and wrong

void DragActivity::check()
{
    for (auto* target : _targets) {
        const auto& options = target->item().options;
        const auto right = rightTiles(*target);
        for (auto* tile : target->children()) {
            if (!options.correctable) {
                tile->showFeedback(options.proposed ? Feedback::Proposed : Feedback::None);
                continue;
            }
            const bool isRight = right.contains(tile);
            (isRight ? tile->item().correct : tile->item().wrong) = true;
            if (isRight)
                tile->setAnswerable(false);
            tile->showFeedback(checkClicked() ? feedbackFor(options, isRight) : Feedback::None);
        }
    }
}

// One that belongs elsewhere counts for another that looks the same, unless that lies here as well. What was
// found right stays so.
QSet<const DragDisplay*> DragActivity::rightTiles(TargetDisplay& target) const
{
    auto tiles = target.children();
    const auto others
        = std::ranges::stable_partition(tiles, [](const auto* tile) { return tile->item().correct; });
    std::ranges::stable_partition(others, [&](const auto* tile) { return target.accepts(*tile); });
    QSet<const DragDisplay*> right;
    auto missing = target.item().solution;
    for (const auto* tile : tiles) {
        const auto isFound = [&](const QString& id) {
            return missing.removeOne(id);
        };
        const bool isAnother = tile->isCopy() && target.accepts(*tile); // any number of them is right
        if (std::ranges::any_of(_alike.like({ tile->item().id }), isFound) || isAnother)
            right << tile;
    }
    return right;
}

// Those that each target gets. Some fit several: they go first where the user has been.
DragActivity::Solutions DragActivity::solutions() const
{
    using Tile = std::pair<QString, int>; // the id; of those that are copied, one for each place
    Matching<Tile> matching;
    std::vector<const TargetDisplay*> owners;
    int copies = 0;
    const auto addPlace = [&](const TargetDisplay& target, const QStringList& ids, QStringList& present) {
        std::vector<Tile> fitting;
        for (const auto& id : ids) {
            if (const auto* tile = display(id))
                fitting.emplace_back(id, tile->item().options.duplicate ? ++copies : 0);
        }
        const auto there
            = std::ranges::find_if(fitting, [&](const Tile& tile) { return present.removeOne(tile.first); });
        matching.addPlace(fitting, there == fitting.end() ? Tile() : *there);
        owners.push_back(&target);
    };
    for (const bool hasAnswer : { true, false }) {
        for (auto* target : _targets) {
            if (_userDictionary.contains(target) != hasAnswer)
                continue;
            QStringList present;
            for (const auto* tile : rightTiles(*target))
                present << tile->item().id;
            const auto& ids = target->item().solution;
            if (target->item().options.container) {
                for (const auto& id : ids)
                    addPlace(*target, _alike.like({ id }), present);
            } else {
                addPlace(*target, _alike.like(ids), present);
            }
        }
    }

    Solutions solutions;
    const auto found = matching.solve();
    for (std::size_t place = 0; place < found.size(); ++place) {
        if (!found[place].first.isEmpty())
            solutions[owners[place]] << found[place].first;
    }
    return solutions;
}

void DragActivity::showSolutions()
{
    const auto solutions = this->solutions();
    for (auto* target : _targets) {
        const auto right = rightTiles(*target);
        for (auto* tile : std::vector(target->children())) {
            if (!(tile->isCopy() ? right.contains(tile) : solutions[target].contains(tile->item().id)))
                put(*tile, nullptr);
        }
    }
    for (auto* target : _targets)
        showTargetSolutions(*target, solutions[target]);
    disable();
}

void DragActivity::showTargetSolutions(TargetDisplay& target, QStringList missing)
{
    const auto& options = target.item().options;
    for (auto* tile : target.children()) {
        missing.removeOne(tile->item().id);
        tile->showFeedback(options.correctable ? checkClicked() ? Feedback::Correct : Feedback::Solution
                : options.proposed             ? Feedback::Proposed
                                               : Feedback::None);
    }
    for (const auto& id : missing) {
        auto* tile = tileFor(id);
        put(*tile, &target);
        tile->showFeedback(Feedback::Solution);
    }
}

void DragActivity::showAnswers()
{
    putAllHome();
    for (auto* target : _targets) {
        for (const auto& id : _userDictionary.value(target))
            put(*tileFor(id), target);
    }
    check();
    disable();
}

void DragActivity::disable()
{
    for (auto* tile : _tiles)
        tile->setAnswerable(false);
}

bool DragActivity::hasSolutions() const
{
    return std::ranges::any_of(_targets, [](const auto* target) {
        return target->item().options.correctable || target->item().options.proposed;
    });
}

// ---- Saved answers

bool DragActivity::isAnswered() const
{
    return std::ranges::any_of(_userDictionary, [](const QStringList& tiles) { return !tiles.isEmpty(); });
}

Value DragActivity::records() const
{
    auto records = Value::list();
    for (const auto* target : _targets) {
        auto record = recordOf(target->item());
        auto children = Value::list();
        for (const auto& id : _userDictionary.value(target))
            children.append(Value::object({ { "id", id } }));
        record.set("children", _userDictionary.contains(target) ? children : Value(nullptr));
        records.append(record);
    }
    for (const auto* tile : _tiles) { // others show them from there
        auto record = recordOf(tile->item());
        record.set("x", tile->x());
        record.set("y", tile->y());
        record.set("w", tile->width());
        record.set("h", tile->height());
        records.append(record);
    }
    return records;
}

bool DragActivity::restore(const Value& records)
{
    const auto targetOf = [&](const Value& record) {
        return dynamic_cast<TargetDisplay*>(display(record["id"].toText()));
    };
    if (!std::ranges::any_of(records.items(), targetOf))
        return false;
    for (const auto& record : records.items()) {
        auto* found = display(record["id"].toText());
        if (!found)
            continue;
        readStatus(found->item(), record);
        auto* target = targetOf(record);
        for (const auto& child : record["children"].items()) {
            if (auto* tile = target ? tileFor(child["id"].toText()) : nullptr)
                move(*tile, target);
        }
    }
    return true;
}

void DragActivity::reset()
{
    _userDictionary.clear();
    putAllHome();
    for (const auto& display : displays()) {
        setStatus(display->item(), Feedback::None);
        display->setAnswerable(true);
    }
}

} // namespace engine
