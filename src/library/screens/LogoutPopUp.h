/*
 * Puts a yes-or-no question before a logout, answered by false for "Non" and true for "Oui".
 */
#pragma once

#include "runtime/popups/Dialog.h"

namespace library {

class LogoutPopUp : public runtime::Dialog {
public:
    LogoutPopUp()
        : Dialog("Déconnexion", "Voulez-vous vous déconnecter ?")
    {
        addAnswer("Non", false).setName("noBtn");
        addAnswer("Oui", true).setName("yesBtn");
    }
};

} // namespace library
