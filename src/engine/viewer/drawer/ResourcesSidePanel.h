#pragma once

#include "runtime/components/Component.h"

namespace engine {

// The drawer with the resources that the user has put aside.
class ResourcesSidePanel : public runtime::Component {
public:
    QStringList styleClasses() const override { return { "ResourcesSidePanel" }; }

    void setResourceDrawerList(const runtime::Value& rows) { }
    void collapse() { }
    void expand() { }
};

} // namespace engine
