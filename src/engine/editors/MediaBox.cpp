/*
 * Shows a resource as a picture, a crop or a line of text, and tells once that it is ready.
 * setResource() clears the box and chooses; every way leads to finish(), at once or when loading
 * has ended or failed. Layout then fits the crop into the room, while a picture follows its
 * margins.
 */
#include "engine/editors/MediaBox.h"

#include "engine/editors/EditorSkins.h"
#include "runtime/components/Plate.h"

#include <bit>

using namespace runtime;

namespace engine::editors {

void MediaBox::setResource(const Value& resource)
{
    // What the last resource left goes first, and the reset flag lets Ready be told again for the
    // new one.
    removeChildren();
    _picture = nullptr;
    _crop = nullptr;
    _isReady = false;
    _isMissing = resource.isNothing();
    const auto preview = resource["previewUrl"];
    // A resource without a preview counts as a sign even if it has no icon either; then the box is
    // ready and empty.
    _isSign = !_isMissing && !preview.isTruthy();

    if (_isMissing)
        say("Cette ressource n’est pas dans ce livre.");
    else if (preview.isObject())
        showCrop(preview);
    else if (preview.isTruthy() || resource["iconUrl"].isTruthy())
        showPicture(preview.isTruthy() ? preview : resource["iconUrl"]);
    else
        finish();
}

void MediaBox::showPicture(const Value& source)
{
    if (_isSign) // they are white
        make<Plate>(theme::Graphite, theme::Corner)->fillParent();
    _picture = make<PictureView>();
    _picture->setPressable(false);
    const auto margin = _isSign ? theme::Step : 0;
    _picture->wish({ .left = margin, .right = margin, .top = margin, .bottom = margin });
    _picture->listen(picture::Complete, this, &MediaBox::finish);
    _picture->listen(picture::Error, this, [this] { say("Cette image est illisible."); });
    askForPixels(size().isEmpty() && parent() ? parent()->size() : size()); // it may not be laid out yet
    _picture->setSource(source);
}

// At least two for each unit across and down, as printers and dense screens show them. In steps: while a
// finger pulls the box larger, its picture is seldom read again.
void MediaBox::askForPixels(QSizeF room)
{
    // Twice across and twice down make the 4. A box of 300 by 200 needs 240000 pixels and asks for
    // 262144, as does every box above 32768 and up to 65536 square units.
    _picture->setMostPixels(qint64(std::bit_ceil(quint64(4 * room.width() * room.height()))));
}

void MediaBox::showCrop(const Value& crop)
{
    if (!crop["displayAreaSource"].isTruthy())
        return say("Cette image est illisible.");
    _crop = make<ResizableDisplayArea>();
    _crop->setSkinName(CropSkinName);
    _crop->setPressable(false, false);
    _crop->listen(picture::Complete, this, &MediaBox::finish);
    _crop->listen(picture::Error, this, [this] { say("Cette image est illisible."); });
    auto data = crop.deepCopy(); // the area writes into it
    for (const auto* place : { "containerPosX", "containerPosY" })
        data.set(place, 0);
    _crop->setData(data);
}

void MediaBox::say(const QString& reason)
{
    removeChildren();
    // With both gone, naturalSize() is empty and layOut() has no failed picture or crop to handle.
    _picture = nullptr;
    _crop = nullptr;
    auto text = make<Label>(reason, 12, theme::SecondaryText);
    text->setMaxLines(0);
    text->setAlign(Qt::AlignCenter);
    text->fillParent();
    finish();
}

void MediaBox::finish()
{
    invalidateLayout();
    // A second call, such as an error after completion, lays out again but doesn't repeat Ready.
    if (!std::exchange(_isReady, true))
        dispatch(Ready);
}

QSizeF MediaBox::naturalSize() const
{
    if (_crop && _isReady)
        return _crop->mainContainer->size();
    return _picture && _picture->picture() ? _picture->picture()->size() : QSizeF();
}

void MediaBox::layOut(QSizeF size)
{
    View::layOut(size);
    if (_picture)
        askForPixels(size);
    const auto natural = naturalSize();
    if (!_crop || natural.isEmpty())
        return;
    // The smaller ratio lets the whole crop fit, and the rest is halved to centre it: 400 by 200
    // in a room of 200 by 200 gives a scale of 0.5 and a margin of 50 above and below.
    const auto scale = std::min(size.width() / natural.width(), size.height() / natural.height());
    const auto rest = (size - natural * scale) / 2;
    _crop->setScale(scale);
    place(*_crop, { QPointF(rest.width(), rest.height()), natural });
}

} // namespace engine::editors
