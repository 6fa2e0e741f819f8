/*
 * Keeps two flags and tells of each only when its value really changes, so a listener may set the
 * same value again without starting a loop.
 */
#include "engine/viewer/bars/FavoriteButton.h"

using namespace runtime;

namespace engine {

FavoriteButton::FavoriteButton()
{
    // After whoever else hears the click.
    listen(pointer::Click, this, [this] { setExpanded(!_expanded); }, { .priority = -1 });
}

void FavoriteButton::setIsFavorite(bool isFavorite)
{
    if (std::exchange(_isFavorite, isFavorite) != isFavorite)
        dispatch(IsFavoriteChange);
}

void FavoriteButton::setExpanded(bool expanded)
{
    if (std::exchange(_expanded, expanded) != expanded)
        dispatch(ExpandedChange);
}

} // namespace engine
