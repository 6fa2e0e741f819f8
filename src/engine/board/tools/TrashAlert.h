#pragma once

#include "engine/dialogs/CloseAlert.h"

namespace engine {

// Asks whether everything on a board is to be deleted.
class TrashAlert : public CloseAlert {
public:
    // While one page of a spread is shown, the board also holds what lies on the other.
    explicit TrashAlert(bool holdsHiddenPage)
    {
        setQuestion(holdsHiddenPage
                ? "Effacer toutes les annotations de la double page, y compris celles de la page voisine, "
                  "qui n'est pas affichée ?"
                : "Effacer toutes les annotations ?");
    }
};

} // namespace engine
