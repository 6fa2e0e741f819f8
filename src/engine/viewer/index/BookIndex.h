#pragma once

#include "runtime/components/Component.h"

namespace engine {

// The table of contents. TOGGLE_INDEX { selected: false } asks the screen to close it.
class BookIndex : public runtime::Component {
public:
    QStringList styleClasses() const override { return { "BookIndex" }; }

    void setBookTitle(const QString& title) { }
    void setBookStructure(const runtime::Value& sections) { } // each with its pages
    void setLeftParts(const runtime::Value& parts) { } // not yet downloaded
};

} // namespace engine
