#pragma once

#include "library/ProductVo.h"
#include "runtime/components/TextInput.h"
#include "runtime/popups/Dialog.h"

namespace library {

// Asks whether a book may go from the device. Who isn't its administrator types login and password again.
class RemovePopUp : public runtime::Dialog {
public:
    RemovePopUp(const ProductVo& product, bool needAuthent);

private:
    void onYes();
    void onValidate();
    void askWho();

    bool _needAuthent;
    std::shared_ptr<runtime::View> _question;
    std::shared_ptr<runtime::TextInput> _loginTI; // from the second step on
    std::shared_ptr<runtime::TextInput> _pwdTI;
    std::shared_ptr<runtime::Label> _infoMsg;
};

} // namespace library
