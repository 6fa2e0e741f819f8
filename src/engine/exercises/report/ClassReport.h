#pragma once

#include "engine/exercises/activity/ItemDisplay.h"

namespace engine {

class BadgeLayer;

// How a class did in an exercise, shown on it by badges: one for all of it, and one beside each item that the
// report knows. They go with this object.
class ClassReport {
public:
    static constexpr double BadgeRoom = 40; // at the left of an item

    ClassReport(runtime::Value report, runtime::View& container);
    ~ClassReport();

    bool knows(const ItemDisplay& item) const;
    void addBadge(ItemDisplay& item);
    bool hasBadges() const;

private:
    runtime::Value dataOf(const runtime::Value& average, const runtime::Value& results) const;

    runtime::Value _report;
    std::shared_ptr<BadgeLayer> _badges;
};

} // namespace engine
