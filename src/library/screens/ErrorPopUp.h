/*
 * Shows the given message in a dialog with a single answer, "Fermer".
 */
#pragma once

#include "runtime/popups/Dialog.h"

namespace library {

class ErrorPopUp : public runtime::Dialog {
public:
    explicit ErrorPopUp(const QString& message)
        : Dialog(QString(), message)
    {
        addAnswer("Fermer", false).setName("closeBtn");
    }
};

} // namespace library
