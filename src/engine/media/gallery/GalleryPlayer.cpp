/*
 * Shows a list of pictures one at a time. setData() and turn() set the index and _hasTurned, then
 * leave the rest to commitProperties(), which has the loader show the picture, sizes it and writes
 * the caption. Once the loader has read the picture, its Complete event calls resize() again, now
 * with the real size at hand.
 */
#include "engine/media/gallery/GalleryPlayer.h"

#include "engine/media/gallery/GallerySkins.h"

using namespace runtime;

namespace engine {
namespace {

constexpr QSizeF Around{ 140, 4 }; // for the buttons beside the picture

} // namespace

GalleryPlayer::GalleryPlayer()
{
    addGallerySkins();
}

// An empty list changes nothing; dispose() is what empties the player.
void GalleryPlayer::setData(std::vector<Picture> pictures)
{
    if (pictures.empty())
        return;
    _pictures = std::move(pictures);
    _index = 0;
    std::vector<Value> sources;
    for (const auto& picture : _pictures)
        sources.push_back(picture.source);
    loader->setSources(std::move(sources));
    _hasTurned = true;
    invalidateProperties();
}

void GalleryPlayer::partAdded(const PartSlot& part)
{
    if (part == prevButton)
        prevButton->listen(pointer::Click, this, [this] { turn(-1); });
    else if (part == nextButton)
        nextButton->listen(pointer::Click, this, [this] { turn(1); });
    else if (part == resizeButton)
        resizeButton->listen(pointer::Click, this, &GalleryPlayer::resize);
    else if (part == captionButton)
        captionButton->listen(pointer::Click, this, &GalleryPlayer::showCaption);
    else if (part == loader) {
        loader->listen(picture::Complete, this, &GalleryPlayer::resize);
        loader->listen(picture::Error, this, [this] { missingLabel->setVisible(true); });
    }
}

void GalleryPlayer::turn(int step)
{
    const int next = _index + step;
    if (next < 0 || next >= int(_pictures.size()))
        return;
    _index = next;
    _hasTurned = true;
    invalidateProperties();
}

void GalleryPlayer::commitProperties()
{
    Component::commitProperties();
    const int count = int(_pictures.size());
    for (View* part :
        std::initializer_list<View*>{ prevButton.get(), nextButton.get(), navigatorLabel.get() })
        part->setVisible(count > 1);
    resizeButton->setVisible(count > 0);
    prevButton->setEnabled(_index > 0);
    nextButton->setEnabled(_index < count - 1);
    navigatorLabel->setText(QString("%1 / %2").arg(_index + 1).arg(count));
    if (std::exchange(_hasTurned, false)) {
        // Hidden before show(), which dispatches picture::Error itself for an empty source; the
        // other order would hide the label just shown.
        missingLabel->setVisible(false);
        loader->show(_index);
        resize();
    }
    showCaption();
}

void GalleryPlayer::showCaption()
{
    const auto caption = _pictures.empty() ? QString() : _pictures[std::size_t(_index)].caption;
    captionLabel->setText(caption);
    const bool hasCaption = !caption.trimmed().isEmpty();
    captionButton->setVisible(hasCaption);
    captionGroup->setVisible(hasCaption && captionButton->isSelected());
}

void GalleryPlayer::resize()
{
    // A player of 800 x 600 leaves 660 x 596; one narrower than 140 gets 0, not a negative width.
    const auto room = (size() - Around).expandedTo({ 0, 0 });
    const auto& picture = loader->shown()->picture();
    if (resizeButton->isSelected() || !picture) {
        scroller->wish({ .width = room.width(), .height = room.height() });
        loader->resizeTo(room);
        return;
    }
    const auto own = picture->size();
    // A picture of 1200 x 800 in that room is seen through 660 x 596 and scrolled; one of 300 x
    // 200 gets a scroller of just that size.
    const auto seen = own.boundedTo(room);
    scroller->wish({ .width = seen.width(), .height = seen.height() });
    loader->resizeTo(own);
    // Later, as the scroller's furthest position depends on the sizes just wished for.
    callLater([this] { showMiddle(); });
}

void GalleryPlayer::showMiddle()
{
    const auto most = scroller->mostPosition();
    scroller->scrollTo(most / 2);
}

void GalleryPlayer::dispose()
{
    loader->setSources({});
    _pictures.clear();
    // With no sources left, show() would index past their end in the next commitProperties().
    _hasTurned = false;
    missingLabel->setVisible(false);
    invalidateProperties(); // neither its buttons nor its caption stay
}

} // namespace engine
