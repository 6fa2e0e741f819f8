#pragma once

#include "runtime/components/Button.h"

namespace engine {

// Says whether the page in view is a bookmark. A click opens and closes what its skin offers: to set or take
// the bookmark, and to see all of them.
class FavoriteButton : public runtime::Button {
public:
    static inline const runtime::EventType IsFavoriteChange = "isFavoriteChange";
    static inline const runtime::EventType ExpandedChange = "expandedChange";

    FavoriteButton();
    QStringList styleClasses() const override { return { "FavoriteButton" }; }

    bool isFavorite() const { return _isFavorite; }
    void setIsFavorite(bool isFavorite);
    bool expanded() const { return _expanded; }
    void setExpanded(bool expanded);

private:
    bool _isFavorite = false;
    bool _expanded = false;
};

} // namespace engine
