#pragma once

#include "runtime/views/View.h"

namespace library {

// The header's menu. Sends "close" with an info of {commit, data}; with a commit, the data is the id of
// the chosen entry: "adminBtn", "aboutBtn" or "helpBtn".
class IGlobalMenu {
public:
    virtual ~IGlobalMenu() = default;

    virtual runtime::EventDispatcher& events() = 0;
    virtual void open(runtime::View& owner) = 0;
    virtual void close() = 0; // without a choice; nothing happens when it isn't open
    virtual void adminVisible(bool visible) = 0;
    virtual void setAdminLabel(const QString& label) = 0;
};

} // namespace library
