#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/Icon.h"
#include "runtime/components/Skin.h"
#include "runtime/popups/Callout.h"

namespace engine {

class FavoriteButton;

// A bookmark, full when the page in view has one. While the button is expanded, a menu offers to set or take
// it, and to see all of them.
class FavoriteButtonSkin : public runtime::Skin {
    void build() override;
    void stateApplied() override;

    FavoriteButton& button() const;
    std::shared_ptr<runtime::Button> addEntry(const char* name, void (FavoriteButtonSkin::*act)());
    void showFavorite();
    void showMenu();
    void onMenuClosed(runtime::Event& event);
    void toggleFavorite();
    void showBookmarks();

    std::shared_ptr<runtime::Icon> _sign;
    std::shared_ptr<runtime::Callout> _menu
        = std::make_shared<runtime::Callout>(runtime::Callout::Side::Start, runtime::Callout::Side::Before);
    std::shared_ptr<runtime::Button> _toggleBtn;
};

} // namespace engine
