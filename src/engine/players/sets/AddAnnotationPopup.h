#pragma once

#include "runtime/components/MoveHandle.h"
#include "runtime/components/TextInput.h"
#include "runtime/popups/Popup.h"

namespace engine {

// Asks for the name of an annotation set. Closes with the name as its data, which may be empty; a press
// outside cancels.
class AddAnnotationPopup : public runtime::Popup {
public:
    AddAnnotationPopup();
    void ask(runtime::View& owner, const QString& prompt); // the prompt is no text

private:
    void save() { close(true, _name->text()); }

    std::shared_ptr<runtime::TextInput> _name;
    runtime::MoveHandle _handle{ *this };
};

} // namespace engine
