#pragma once

#include "runtime/components/Label.h"
#include "runtime/components/Plate.h"

namespace library {

// Says that a book is new on the device.
class NewMark : public runtime::Plate {
public:
    NewMark()
        : Plate(runtime::theme::Pressed, runtime::Corners(4))
    {
        setLayout(runtime::row({ .padding = { 8, 3, 8, 4 } }));
        make<runtime::Label>("Nouveau", 13, runtime::theme::Paper)->setWeight(QFont::Bold);
        setPressable(false, false);
    }
};

} // namespace library
