#pragma once

#include "runtime/components/ToggleButton.h"

namespace engine::players {

// On while the resource in its window is a favourite of the user. A tap says ADD_FAVORITE or REMOVE_FAVORITE,
// which climbs to the window's mediator.
class FavoriteButton : public runtime::ToggleButton {
public:
    FavoriteButton();

    bool isFavorite() const { return isSelected(); }
    void setIsFavorite(bool isFavorite) { setSelected(isFavorite); }
};

} // namespace engine::players
