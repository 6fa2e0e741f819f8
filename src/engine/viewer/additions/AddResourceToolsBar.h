#pragma once

#include "runtime/components/Component.h"

namespace engine {

// Adds files, web links and recordings of the user's own to the book.
class AddResourceToolsBar : public runtime::Component {
public:
    QStringList styleClasses() const override { return { "AddResourceToolsBar" }; }
};

} // namespace engine
