/*
 * Shows one book as a tile with cover, file size, at most one action box and signs on the cover's
 * corners. refreshBtnVisibility() chooses the action from the book's state, layOut() places the
 * boxes, and placeCorners() follows the cover, again whenever that reports LOADED. A tap on the
 * cover dispatches READ_PRODUCT, unless onHold() has shown the remove and info signs before it.
 */
#include "library/screens/GridItemRenderer.h"

#include "library/screens/LibraryView.h"
#include "library/screens/NewMark.h"
#include "runtime/views/InputEvents.h"

using namespace runtime;

namespace library {
namespace {

constexpr FrameClock::Milliseconds HoldTime{ 1000 };
constexpr double ReferenceWidth = 490; // of a tile whose signs have their own size
constexpr double SignSize = 92;
constexpr double SignBesideMark = 48; // where the mark of a new book has its own size
constexpr double Inset = 16;
constexpr double ActionHeight = theme::Touch;

} // namespace

GridItemRenderer::GridItemRenderer()
{
    add(_image);
    _image->setAlign(Qt::AlignHCenter | Qt::AlignBottom);
    add(_filesizeLbl);
    _filesizeLbl->setAlign(Qt::AlignCenter);

    _btnDL = addControl(*this, "btnDL", "DownloadButton", "Télécharger", productEvent::DOWNLOAD_PRODUCT);
    _btnUpdate
        = addControl(*this, "btnUpdate", "UpdateButton", "Mettre à jour", productEvent::UPDATE_PRODUCT);
    _progressBox = make<View>();
    _progressBox->setLayout(row({ .gap = theme::Step, .across = Align::Center }));
    _progressBox->add(_progressBar)->wish({ .percentWidth = 100 });
    _progressBox->add(_progressLbl);

    _newBitmap = make<NewMark>();
    _removeBtn = addControl(*this, "removeBtn", "RemoveBadge", {}, productEvent::REMOVE_PRODUCT);
    _infoBtn = addControl(*this, "infoBtn", "InfoBadge", {}, productEvent::INFO_PRODUCT);

    _image->listen(pointer::Click, this, &GridItemRenderer::onTap);
    _image->listen(CoverView::LOADED, this, &GridItemRenderer::placeCorners);
    listen(pointer::Press, this, [this] {
        // A further press while the timer runs doesn't start it anew.
        if (!_hold.isRunning())
            _hold.start(HoldTime);
    });
    listen(pointer::Release, this, &GridItemRenderer::onRelease);
    listen(pointer::RollOut, this, [this] { _hold.stop(); });
}

void GridItemRenderer::fill(ProductVo&)
{
    // A tile filled anew must not inherit a running hold or an ignored tap.
    _noTap = false;
    _hold.stop();
}

void GridItemRenderer::refreshBtnVisibility()
{
    if (!product())
        return;
    const bool canLoad = !isDownloaded() && !isDownloading();
    _btnDL->setVisible(canLoad);
    _progressBox->setVisible(isDownloading());
    // Not loadable and not downloading leaves only a downloaded book. So the three boxes, which
    // share one place, never show together.
    _btnUpdate->setVisible(!canLoad && !isDownloading() && product()->hasUpdate);
    _image->setFaded(!isDownloaded());
    placeCorners();
    hideBtn();
}

void GridItemRenderer::hideBtn()
{
    _infoBtn->setVisible(false);
    _removeBtn->setVisible(false);
}

void GridItemRenderer::layOut(QSizeF size)
{
    // A tile 490 wide gives 92 and one 245 wide gives 46, unless theme::Touch is larger.
    const auto sign = std::max(theme::Touch, SignSize * size.width() / ReferenceWidth);
    const auto top = sign / 2 + 4;
    // Reckoned from the bottom up; the cover gets the height that is left, and 0 on a tile too low
    // for it.
    const auto actionTop = size.height() - ActionHeight - 12;
    const auto sizeTop = actionTop - 24;
    place(*_image, { Inset, top, size.width() - 2 * Inset, std::max(0.0, sizeTop - top - 8) });
    place(*_filesizeLbl, { Inset, sizeTop, size.width() - 2 * Inset, 20 });

    const auto width = std::min(200.0, size.width() - 2 * Inset);
    const QRectF action((size.width() - width) / 2, actionTop, width, ActionHeight);
    for (const auto& box : std::initializer_list<std::shared_ptr<View>>{ _btnDL, _btnUpdate, _progressBox })
        place(*box, action);
    for (const auto& button : { _removeBtn, _infoBtn }) {
        // The size stays fixed and the scale makes the sign. placeCorners() multiplies the two to
        // get the sign's size back, so it has to run after this loop.
        button->resizeTo(theme::Touch, theme::Touch);
        button->setScale(sign / theme::Touch);
    }
    placeCorners();
}

void GridItemRenderer::placeCorners()
{
    // From the cover view's own coordinates to those of the tile.
    const auto corners = _image->coverArea().translated(_image->x(), _image->y());
    const auto sign = _infoBtn->width() * _infoBtn->scaleX();

    // The signs stand on the top corners of what is shown, and inside the tile.
    const auto top = std::max(0.0, corners.top() - sign * 0.4);
    // With a sign of 46 on a tile 245 wide and a cover from 16 to 229, the left sign would start
    // at -7 and is kept at 0; the right one would start at 206 and is kept at 199.
    _removeBtn->moveTo(std::max(0.0, corners.left() - sign / 2), top);
    _infoBtn->moveTo(std::min(width() - sign, corners.right() - sign / 2), top);

    const auto scale = sign / SignBesideMark;
    const auto mark = _newBitmap->preferredSize();
    _newBitmap->setScale(scale);
    place(*_newBitmap,
        { corners.right() - mark.width() * scale - 8, corners.top() - mark.height() * scale / 2, mark.width(),
            mark.height() });
    // Waits until the cover has come or is known to be missing, as its area may change until then.
    _newBitmap->setVisible(product() && product()->isNew && _image->isLoaded());
}

void GridItemRenderer::onHold()
{
    _removeBtn->setVisible(canBeRemoved());
    _infoBtn->setVisible(true);
    // Makes onTap() ignore the next click, so that letting go after a hold doesn't open the book.
    _noTap = true;
    if (auto* library = ancestor<LibraryView>())
        library->removeOtherButton(this);
}

void GridItemRenderer::onRelease(Event& event)
{
    _hold.stop();
    // Further up a release hides these signs in all tiles.
    if (hasExtraButtons())
        event.stopPropagation();
}

void GridItemRenderer::onTap(Event& event)
{
    if (std::exchange(_noTap, false))
        return;
    event.stopPropagation();
    dispatch(productEvent::READ_PRODUCT);
}

} // namespace library
