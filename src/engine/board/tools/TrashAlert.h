#pragma once

#include "engine/dialogs/CloseAlert.h"

namespace engine {

// Asks whether everything on a board is to be deleted.
class TrashAlert : public CloseAlert {
public:
    explicit TrashAlert(bool isPartlyHidden) // the board: more will go than is seen
        : CloseAlert(isPartlyHidden
                ? "Effacer toutes les annotations, y compris celles de la partie qui n’est pas affichée ?"
                : "Effacer toutes les annotations ?")
    {
    }
};

} // namespace engine
