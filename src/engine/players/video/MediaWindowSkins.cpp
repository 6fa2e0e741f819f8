/*
 * Builds the skins of the film and sound windows and registers them by name. In the film window,
 * build makes the parts, layOut limits the player to the space there is, and placeAround sets the
 * head and the close button by the player's actual position. placeAround also runs when the player
 * has completed an update, so that both follow a film that changes size.
 */
#include "engine/players/video/MediaWindowSkins.h"

#include "engine/players/frame/WindowSkin.h"
#include "engine/players/video/AudioView.h"
#include "engine/players/video/VideoView.h"
#include "runtime/components/StyleSheet.h"

using namespace runtime;

namespace engine {
namespace {

const QColor Dark = theme::rgb(0x1D1D1E, 235); // the page shines through a little

// A bar alone: the host plays the film below it.
class VideoWebView : public WindowSkin {
public:
    VideoWebView()
        : WindowSkin(Dark)
    {
    }
};

class AudioViewDefaultSkin : public Skin {
    void build() override
    {
        part<TovAudioPlayer>("mediaPlayer")
            ->wish({ .left = 0, .right = theme::Gap, .top = theme::Gap, .bottom = 0 });
        auto close = part<Button>("closeButton");
        close->setSkinName("AudioViewCloseButton");
        close->wish({ .right = 0, .top = 0 });
    }
};

} // namespace

void VideoViewDefaultSkin::build()
{
    make<Plate>(Dark)->fillParent();
    _player = part<TovrinMediaPlayer>("mediaPlayer");
    // Moved down by half the head, so that head and film are centred as one: a head of 40 shifts
    // the player by 20.
    _player->wish({ .horizontalCenter = 0, .verticalCenter = _headHeight / 2 });
    _player->listen(view::UpdateComplete, this, &VideoViewDefaultSkin::placeAround);
    _close = part<Button>("closeButton");
    _close->setSkinName("VideoViewCloseButton");
    // Left out of the layout, because placeAround moves it by hand.
    _close->wish({ .inLayout = false });
    _close->resizeTo(theme::Touch, theme::Touch);
}

void VideoViewDefaultSkin::layOut(QSizeF size)
{
    constexpr double Margins = 60;
    // Set before the base class lays out, so that the limits count in this pass. In 1000 by 700
    // with a head of 40, the film gets at most 940 by 600.
    _player->wish({ .maxWidth = size.width() - Margins, .maxHeight = size.height() - Margins - _headHeight });
    Skin::layOut(size);
    placeAround();
}

void VideoViewDefaultSkin::placeAround()
{
    const QRectF head(_player->x(), _player->y() - _headHeight, _player->videoControls->width(), _headHeight);
    placeHead(head);
    // The button's centre lies on the top right corner of the head; with a head height of 0 that
    // is the film's own corner.
    _close->moveTo(head.right() - _close->width() / 2, head.top() - _close->height() / 2);
}

void addMediaWindowSkins()
{
    once([] {
        looks::add({ cornerClose("VideoViewCloseButton"), cornerClose("AudioViewCloseButton") });
        skins::add<VideoViewDefaultSkin>("VideoViewDefaultSkin");
        skins::add<VideoWebView>("VideoWebView");
        skins::add<AudioViewDefaultSkin>("AudioViewDefaultSkin");
        // VideoWebView is the default of no class here, so it has to be chosen by name.
        StyleSheet::shared().addDefaults({
            { "VideoView", "VideoViewDefaultSkin" },
            { "AudioView", "AudioViewDefaultSkin" },
        });
    });
}

} // namespace engine
