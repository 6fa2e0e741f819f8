#pragma once

#include "runtime/components/Label.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"

namespace reader {

// A dark plate with an arrow at its end, and the button's caption.
class CreditsButtonSkin : public runtime::Skin {
protected:
    void build() override;
    void stateApplied() override;

private:
    std::shared_ptr<runtime::Plate> _plate;
};

} // namespace reader
