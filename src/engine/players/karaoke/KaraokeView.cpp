/*
 * Shows karaoke in a component that handles both text and sound, except for films on iOS: there
 * the component gets the text alone, and the host plays the film over an area that the skin keeps
 * free. Closing therefore also has to close the host's web view.
 */
#include "engine/players/karaoke/KaraokeView.h"

#include "engine/players/frame/WindowSkin.h"
#include "engine/players/sets/FavoriteButton.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/system/PlatformInfo.h"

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
        // Stays empty: it only marks the place whose box playInWebView() sends to the host.
        auto area = content().make<View>();
        area->wish({ .left = 20, .top = 20, .bottom = 20, .percentWidth = 55 });
        offer("videoArea", area);
    }
};

void addKaraokeWindow()
{
    once([] {
        skins::add<KaraokeViewDefaultSkin>("KaraokeViewDefaultSkin");
        StyleSheet::shared().addDefaults({ { "KaraokeView", "KaraokeViewDefaultSkin" } });
    });
}

} // namespace

KaraokeView::KaraokeView()
{
    addKaraokeWindow();
}

void KaraokeView::showData()
{
    const auto film = data()["media_file"];
    // On iOS "song.mp4" goes to the web view and "song.mp3" stays in the component. A skin without
    // the area keeps films there too.
    const bool isForWebView
        = PlatformInfo::current().isIos() && film.isTruthy() && !film.toText().endsWith("mp3") && videoArea;
    if (!isForWebView)
        return karaokeComp->setData(data());

    // A deep copy, so that taking the film out leaves data() whole. With the film in it, the
    // component would have it as well as the web view.
    auto texts = data().deepCopy();
    texts.set("media_file", nullptr);
    karaokeComp->setData(texts);
    // The film is captured by value, as the call runs after this method has ended.
    callLater([this, film] { playInWebView(film); }); // once its area has a size
}

void KaraokeView::playInWebView(const Value& film)
{
    const auto area = videoArea->stageBox();
    const auto rect = Value::object(
        { { "x", area.x() }, { "y", area.y() }, { "width", area.width() }, { "height", area.height() } });
    dispatch(BookApplicationEvent(
        notice::OpenWebView, Value::object({ { "source", film }, { "rect", rect } }), true));
}

void KaraokeView::clickClose()
{
    // Sent first, while the window is still in place for the event to bubble up from; the base
    // then has the mediator take it away.
    if (PlatformInfo::current().isIos())
        dispatchBubbling(notice::CloseWebView);
    WindowView::clickClose();
}

void KaraokeView::dispose()
{
    // The component is there only once a skin has offered it.
    if (karaokeComp)
        karaokeComp->dispose();
}

} // namespace engine
