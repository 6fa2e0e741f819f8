#include "engine/players/karaoke/KaraokeView.h"

#include "engine/players/frame/WindowSkin.h"
#include "engine/players/sets/FavoriteButton.h"
#include "runtime/components/StyleSheet.h"

using namespace runtime;

namespace engine {
namespace {

class KaraokeViewDefaultSkin : public WindowSkin {
    void build() override
    {
        WindowSkin::build();
        offer("favoriteButton", tools().make<players::FavoriteButton>());
        auto karaoke = content().make<KaraokeComponent>();
        karaoke->wish(
            { .left = 0, .right = 0, .top = 0, .bottom = 48 }); // some looks have their controls below
        offer("karaokeComp", karaoke);
    }
};

void addKaraokeWindow()
{
    static const bool isAdded = [] {
        skins::add<KaraokeViewDefaultSkin>("KaraokeViewDefaultSkin");
        StyleSheet::shared().add({ { "KaraokeView", "KaraokeViewDefaultSkin" } });
        return true;
    }();
    Q_UNUSED(isAdded);
}

} // namespace

KaraokeView::KaraokeView()
{
    addKaraokeWindow();
}

void KaraokeView::dispose()
{
    if (karaokeComp)
        karaokeComp->dispose();
}

} // namespace engine
