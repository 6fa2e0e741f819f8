/*
 * Shows a film in the skin's player or, if the skin has none, asks by notices for a web view to
 * open or close.
 */
#include "engine/players/video/VideoView.h"

#include "engine/players/video/MediaWindowSkins.h"

using namespace runtime;

namespace engine {

VideoView::VideoView()
{
    addMediaWindowSkins();
}

void VideoView::showData()
{
    const auto source = data()["source"].toText();
    if (mediaPlayer) {
        mediaPlayer->setVisible(!source.isEmpty());
        // An empty source is passed on too, so that it replaces the film before.
        mediaPlayer->setSource(source);
    } else if (!source.isEmpty()) {
        dispatch(BookApplicationEvent(notice::OpenWebView, data(), true));
    } else {
        dispatchBubbling(notice::CloseWebView);
    }
}

void VideoView::clickClose()
{
    dispose();
    dispatchBubbling(notice::CloseWebView);
    WindowView::clickClose();
}

void VideoView::dispose()
{
    if (mediaPlayer)
        mediaPlayer->dispose();
}

} // namespace engine
