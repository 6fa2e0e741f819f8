#pragma once

#include "runtime/popups/Callout.h"

namespace library {

// The header's menu. Closes with a commit and the id of the chosen entry: "adminBtn", "aboutBtn" or
// "helpBtn".
class IGlobalMenu : public runtime::Callout {
public:
    using Callout::Callout;

    virtual void adminVisible(bool visible) = 0; // the entry of the administration, with its lines
    virtual void setAdminLabel(const QString& label) = 0;
};

} // namespace library
