#pragma once

#include "runtime/components/ToggleButton.h"

namespace runtime {

// One of several toggles is on: when the user switches one on, the others go off before anybody hears it.
//
//     for (const auto& toggle : { thin, medium, thick })
//         _weights.add(*toggle);
class ToggleGroup : private Owner {
public:
    // The one that is on stays on when it is pressed again; with setStaysOn(false) it goes off.
    void add(ToggleButton& toggle);

    ToggleButton* selected() const; // none: all are off
    void select(const ToggleButton* toggle); // none: all go off; sends nothing

private:
    std::vector<std::weak_ptr<Owner>> _toggles;
};

} // namespace runtime
