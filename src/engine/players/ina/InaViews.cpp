/*
 * Joins the panel about a clip to the windows that play it. The video window has two skins: one
 * with a player of its own, and one with just the panel, for which showData() asks the host to
 * play the film. The sound window stacks panel and player without a bar. Both views fill the panel
 * first and start the media after it.
 */
#include "engine/players/ina/InaViews.h"

#include "engine/players/frame/WindowSkin.h"
#include "engine/players/video/MediaWindowSkins.h"
#include "runtime/components/StyleSheet.h"

using namespace runtime;

namespace engine {
namespace {

class InaVideoSkin : public VideoViewDefaultSkin {
public:
    InaVideoSkin()
        : VideoViewDefaultSkin(InaPanel::Height)
    {
    }

private:
    void build() override
    {
        // Made before the base builds, because placeHead() uses it without a check.
        _panel = std::make_shared<InaPanel>();
        VideoViewDefaultSkin::build();
        insert(1, _panel); // below the close button
        // Its place comes from placeHead() alone, not from the layout.
        _panel->wish({ .inLayout = false });
        offer("inaPanel", _panel);
    }
    void placeHead(const QRectF& area) override { place(*_panel, area); }

    std::shared_ptr<InaPanel> _panel;
};

// The host plays the film below the panel.
class InaVideoWebView : public WindowSkin {
    void build() override
    {
        WindowSkin::build();
        auto panel = content().make<InaPanel>();
        panel->wish({ .left = 20, .right = 20, .top = 0 });
        offer("inaPanel", panel);
    }
};

constexpr double PlayerWidth = 360; // however long the title of a clip is

class InaAudioSkin : public Skin {
    void build() override
    {
        part<InaPanel>("inaPanel")
            ->wish({ .left = 0, .right = theme::Gap, .top = theme::Gap, .maxWidth = PlayerWidth });
        // Starts where the panel ends: the same gap from the top plus the panel's height.
        part<TovAudioPlayer>("mediaPlayer")
            ->wish({ .left = 0, .right = theme::Gap, .top = theme::Gap + InaPanel::Height, .bottom = 0 });
        auto close = part<Button>("closeButton");
        close->setSkinName("AudioViewCloseButton");
        close->wish({ .right = 0, .top = 0 });
    }
};

void addInaSkins()
{
    once([] {
        skins::add<InaVideoSkin>("InaVideoSkin");
        // Has no default below, so a style sheet must name it to put it in use.
        skins::add<InaVideoWebView>("InaVideoWebView");
        skins::add<InaAudioSkin>("InaAudioSkin");
        StyleSheet::shared().addDefaults(
            { { "InaVideoView", "InaVideoSkin" }, { "InaAudioView", "InaAudioSkin" } });
    });
}

} // namespace

InaVideoView::InaVideoView()
{
    addInaSkins();
}

void InaVideoView::showData()
{
    inaPanel->setInaData(InaVO(data()));
    // A skin with a player leaves the film to the base. So does a clip without a source, for which
    // no web view is opened.
    if (mediaPlayer || !data()["source"].isTruthy())
        return VideoView::showData();
    // The padding of 50 keeps the panel visible above the film.
    dispatch(BookApplicationEvent(notice::OpenWebView,
        Value::object({ { "source", data()["source"] }, { "paddingTop", InaPanel::Height } }), true));
}

InaAudioView::InaAudioView()
{
    addInaSkins();
}

void InaAudioView::showData()
{
    inaPanel->setInaData(InaVO(data()));
    // The sound goes straight to the player, as the panel already shows the title.
    mediaPlayer->setSource(data()["source"].toText());
}

} // namespace engine
