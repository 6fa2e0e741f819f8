#pragma once

#include "runtime/components/Button.h"
#include "runtime/popups/Callout.h"

namespace engine::panel {

// How the panel is used, beside the button that opens it. Comes by itself at the first visit, and then says
// where it can be read again.
class HelpPopup : public runtime::Callout {
public:
    HelpPopup();

    void greet(runtime::ToggleButton& helpButton); // does nothing from the second visit on

private:
    std::shared_ptr<runtime::View> _readAgain;
};

} // namespace engine::panel
