/*
 * Lays badges over an exercise. ClassReport picks an item's average and the pupils' results from
 * the report by the item's id, and BadgeLayer works out where the badges stand whenever it is laid
 * out. The layer belongs to the container's children, so the destructor has to take it out.
 */
#include "engine/exercises/report/ClassReport.h"

#include "engine/exercises/report/ReportDisplay.h"

using namespace runtime;

namespace engine {

// Keeps each badge beside its item, whatever becomes of the items' places.
class BadgeLayer : public View {
public:
    void addBadge(std::shared_ptr<ReportDisplay> badge, ItemDisplay& item)
    {
        item.parent()->listen(view::UpdateComplete, this, &BadgeLayer::invalidateLayout);
        // The item is held by reference and asked for its place at each layout, so it has to
        // outlive the layer's use of it.
        _places.emplace_back(add(std::move(badge)), item);
    }

protected:
    void layOut(QSizeF size) override
    {
        View::layOut(size);
        if (_places.empty())
            return;
        const auto& all = *children().front(); // of the exercise
        const QRectF taken({ all.x(), all.y() }, all.size());
        for (const auto& [badge, item] : _places) {
            const auto corner = fromStage(item.toStage({}));
            // An item at 100 has its badge at 60; one at 25 has it at 0, not at -15.
            const auto x = std::max(0.0, corner.x() - ClassReport::BadgeRoom);
            const bool isFree = !taken.intersects({ { x, corner.y() }, badge->size() });
            // A badge that would cover that of the whole exercise goes to the right of it, at the
            // same height.
            badge->moveTo(isFree ? x : taken.right() + theme::Step, corner.y());
        }
    }

private:
    std::vector<std::pair<std::shared_ptr<ReportDisplay>, ItemDisplay&>> _places;
};

ClassReport::ClassReport(Value report, View& container)
    : _report(std::move(report))
    , _badges(container.make<BadgeLayer>())
{
    _badges->setName("reportBadges");
    _badges->fillParent();
}

ClassReport::~ClassReport()
{
    _badges->removeFromParent();
}

bool ClassReport::knows(const ItemDisplay& item) const
{
    return _report["reportItemClass"].has(item.item().id);
}

void ClassReport::addBadge(ItemDisplay& item)
{
    // The badge of the whole exercise comes with the first item's and before it: layOut() takes
    // the first child for it.
    if (!hasBadges()) {
        auto all = _badges->make<ReportDisplay>(
            ReportDisplay::Size::Exercise, dataOf(_report["reportExeClass"], _report["reportExeUser"]));
        all->setName("report");
        all->moveTo(theme::Step, theme::Step);
    }
    const auto& id = item.item().id;
    auto badge = std::make_shared<ReportDisplay>(
        ReportDisplay::Size::Item, dataOf(_report["reportItemClass"][id], _report["reportItemUser"][id]));
    badge->setName("report_" + id);
    _badges->addBadge(std::move(badge), item);
}

bool ClassReport::hasBadges() const
{
    return !_badges->children().empty();
}

Value ClassReport::dataOf(const Value& average, const Value& results) const
{
    auto usersList = Value::list();
    for (const auto& user : _report["users"].items()) {
        // Results have no names and belong to the users by position; the list's size so far is the
        // index of this user.
        usersList.append(Value::object({ { "nome", user["nome"] }, { "cognome", user["cognome"] },
            { "report", results.at(usersList.size()) } }));
    }
    return Value::object({ { "itemAverage", average }, { "usersList", usersList } });
}

} // namespace engine
