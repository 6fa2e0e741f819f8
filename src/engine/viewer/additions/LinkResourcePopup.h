#pragma once

#include "runtime/components/Component.h"

namespace engine {

// Asks for a web link.
class LinkResourcePopup : public runtime::Component {
public:
    QStringList styleClasses() const override { return { "LinkResourcePopup" }; }
};

} // namespace engine
