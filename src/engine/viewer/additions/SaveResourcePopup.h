#pragma once

#include "runtime/components/TextInput.h"

namespace engine {

// Asks for the name of what is being saved.
class SaveResourcePopup : public runtime::Component {
public:
    runtime::SkinPart<runtime::TextInput> saveResourceTextInput{ *this, "saveResourceTextInput" };

    QStringList styleClasses() const override { return { "SaveResourcePopup" }; }
};

} // namespace engine
