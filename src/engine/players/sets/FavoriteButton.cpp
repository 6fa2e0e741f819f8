/*
 * A toggle button whose click bubbles a request chosen by its selection at that moment: selected
 * asks to add the favourite, unselected to remove it.
 */
#include "engine/players/sets/FavoriteButton.h"

#include "engine/events/BookApplicationEvent.h"
#include "engine/players/sets/SetsLooks.h"

using namespace runtime;

namespace engine::players {

FavoriteButton::FavoriteButton()
{
    addSetsLooks();
    setSkinName("FavoriteResourceButtonSkin");
    listen(pointer::Click, this, [this] {
        dispatchBubbling(
            isFavorite() ? BookApplicationEvent::ADD_FAVORITE : BookApplicationEvent::REMOVE_FAVORITE);
    });
}

} // namespace engine::players
