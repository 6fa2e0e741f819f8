#include "engine/exercises/report/ClassReport.h"

#include "engine/exercises/report/ReportDisplay.h"

using namespace runtime;

namespace engine {

ClassReport::ClassReport(Value report, View& container)
    : _report(std::move(report))
    , _badges(container.make<View>())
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
    constexpr double Beside = 40;

    if (!hasBadges())
        _badges
            ->make<ReportDisplay>(
                ReportDisplay::Size::Exercise, dataOf(_report["reportExeClass"], _report["reportExeUser"]))
            ->setName("report");
    const auto& id = item.item().id;
    auto badge = _badges->make<ReportDisplay>(
        ReportDisplay::Size::Item, dataOf(_report["reportItemClass"][id], _report["reportItemUser"][id]));
    badge->setName("report_" + id);
    const auto follow = [badge = badge.get(), &item] {
        const auto corner = badge->parent()->fromStage(item.toStage({}));
        badge->moveTo(std::max(0.0, corner.x() - Beside), corner.y());
    };
    item.parent()->listen(view::UpdateComplete, badge.get(), follow); // it has arranged its items
    follow();
}

Value ClassReport::dataOf(const Value& average, const Value& results) const
{
    auto usersList = Value::list();
    for (const auto& user : _report["users"].items()) {
        usersList.append(Value::object({ { "nome", user["nome"] }, { "cognome", user["cognome"] },
            { "report", results.at(usersList.size()) } }));
    }
    return Value::object({ { "itemAverage", average }, { "usersList", usersList } });
}

} // namespace engine
