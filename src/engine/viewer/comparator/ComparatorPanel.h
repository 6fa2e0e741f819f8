#pragma once

#include "runtime/components/Component.h"

namespace engine {

// Takes pictures that are dropped on it, and opens the comparator.
class ComparatorPanel : public runtime::Component {
public:
    QStringList styleClasses() const override { return { "ComparatorPanel" }; }
};

} // namespace engine
