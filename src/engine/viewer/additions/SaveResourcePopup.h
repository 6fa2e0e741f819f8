#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/Icon.h"
#include "runtime/components/Plate.h"
#include "runtime/components/TextInput.h"

namespace engine {

// Asks for the name of what is being added. Whoever shows it listens to its buttons, and to Enter in its
// field.
class SaveResourcePopup : public runtime::Plate {
public:
    SaveResourcePopup();

    void setTitle(const QString& title) { _title->setText(title); }
    void setSubtitle(const QString& subtitle) { _subtitle->setText(subtitle); }
    void setShowCrop(bool isCrop); // or something else of the user's
    void propose(const QString& name); // the first letter that is typed replaces it

    std::shared_ptr<runtime::TextInput> saveResourceTextInput;
    std::shared_ptr<runtime::Button> saveBtn, cancelBtn;

private:
    std::shared_ptr<runtime::Icon> _icon;
    std::shared_ptr<runtime::Label> _title, _subtitle;
};

} // namespace engine
