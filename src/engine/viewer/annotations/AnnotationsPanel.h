#pragma once

#include "runtime/components/Component.h"

namespace engine {

// Chooses the set of drawings that the pages show.
class AnnotationsPanel : public runtime::Component {
public:
    QStringList styleClasses() const override { return { "AnnotationsPanel" }; }

    void setData(const runtime::Value& sets) { } // of { id, name, selected }
};

} // namespace engine
