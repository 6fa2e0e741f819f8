#pragma once

#include "runtime/components/Button.h"

namespace engine {

// Calculator, concept maps, lessons, glossary and the capture of a part of the page.
class BookToolsBar : public runtime::Component {
public:
    runtime::SkinPart<runtime::Button> glossaryButton{ *this, "glossaryButton" };

    QStringList styleClasses() const override { return { "BookToolsBar" }; }
};

} // namespace engine
