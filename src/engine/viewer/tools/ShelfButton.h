#pragma once

#include "runtime/looks/ButtonLook.h"

namespace engine {

// A button of the bars that open above the bottom bar: its sign, and the label beside it. One that is on
// glows between two lines.
struct ShelfButton {
    QString name;
    QString pictogram;
    runtime::Filters signShadow{}; // except at rest
    runtime::Fill disabled{}; // its plate; none: as at rest
    bool hidesDisabledSign = false;
};
runtime::ButtonLook shelfButton(const ShelfButton& button);

} // namespace engine
