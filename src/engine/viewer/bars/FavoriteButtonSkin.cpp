/*
 * Draws the bookmark button and runs its menu. The button holds the state: its change events lead
 * to showFavorite and showMenu, and the entries of the menu act by sending events from the button
 * and setting its flags. Opening and closing therefore go through setExpanded, and a menu that
 * closes by itself reports back through onMenuClosed.
 */
#include "engine/viewer/bars/FavoriteButtonSkin.h"

#include "engine/events/BookApplicationEvent.h"
#include "engine/events/BookNavigationEvent.h"
#include "engine/viewer/bars/FavoriteButton.h"

using namespace runtime;

namespace engine {

FavoriteButton& FavoriteButtonSkin::button() const
{
    return dynamic_cast<FavoriteButton&>(host());
}

void FavoriteButtonSkin::build()
{
    wish({ .minWidth = theme::Touch, .minHeight = theme::Touch });
    _sign = make<Icon>();
    _sign->centerInParent();

    _menu->content().setLayout(column({ .gap = 0 }));
    _toggleBtn = addEntry("toggleBtn", &FavoriteButtonSkin::toggleFavorite);
    auto showBtn = addEntry("showBtn", &FavoriteButtonSkin::showBookmarks);
    showBtn->setSkinName("ShowBookmarksEntry");
    showBtn->setLabel("Voir les signets");
    _menu->listen(popup::Close, this, &FavoriteButtonSkin::onMenuClosed);

    button().listen(FavoriteButton::IsFavoriteChange, this, &FavoriteButtonSkin::showFavorite);
    button().listen(FavoriteButton::ExpandedChange, this, &FavoriteButtonSkin::showMenu);
    // Nothing has changed yet, so no event would fill in the sign and the entry. Both must exist
    // by now.
    showFavorite();
}

std::shared_ptr<Button> FavoriteButtonSkin::addEntry(const char* name, void (FavoriteButtonSkin::*act)())
{
    auto entry = _menu->content().make<Button>();
    entry->setName(name);
    entry->wish({ .percentWidth = 100 });
    entry->listen(pointer::Click, this, act);
    return entry;
}

void FavoriteButtonSkin::stateApplied()
{
    const bool isDisabled = isIn("disabled");
    setAlpha(isDisabled ? 0.5 : 1);
    _sign->setColor(isDisabled ? theme::Hairline : theme::OnGraphite);
    _sign->setAlpha(isIn("up") ? 0.7 : 1);
}

void FavoriteButtonSkin::showFavorite()
{
    const bool isFavorite = button().isFavorite();
    _sign->setPictogram(isFavorite ? "bookmarkFull" : "bookmark");
    _toggleBtn->setSkinName(isFavorite ? "RemoveBookmarkEntry" : "AddBookmarkEntry");
    _toggleBtn->setLabel(isFavorite ? "Retirer le signet" : "Marquer la page");
}

void FavoriteButtonSkin::showMenu()
{
    // When folding the button closes the menu, onMenuClosed may set expanded to false once more;
    // as it is false already, no second event follows.
    button().expanded() ? _menu->open(button()) : _menu->close();
}

// For the bookmarks the button stays expanded: the screen folds it when it hides them.
void FavoriteButtonSkin::onMenuClosed(Event& event)
{
    if (!event.info()["commit"].toBool())
        button().setExpanded(false);
}

// Shown at once; the reader says it again with each page.
void FavoriteButtonSkin::toggleFavorite()
{
    // Read before the flag is turned, because it decides which event goes out: for a marked page
    // REMOVE_FAVORITE is sent, and then the flag becomes false.
    const bool isFavorite = button().isFavorite();
    button().dispatch(BookNavigationEvent(
        isFavorite ? BookApplicationEvent::REMOVE_FAVORITE : BookApplicationEvent::ADD_FAVORITE, nullptr,
        true));
    button().setIsFavorite(!isFavorite);
    button().setExpanded(false);
}

void FavoriteButtonSkin::showBookmarks()
{
    button().dispatch(BookNavigationEvent(BookNavigationEvent::TOGGLE_BOOKMARKS, nullptr, true));
    // Closing with true marks the close as a commit, which keeps onMenuClosed from folding the
    // button.
    _menu->close(true);
}

} // namespace engine
