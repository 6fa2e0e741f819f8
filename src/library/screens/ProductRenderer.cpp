/*
 * Keeps the product of a tile or row together with its download state, and turns clicks into
 * product events. setItem takes over everything at once; the setters change one part while a
 * download runs. Both end in the subclass, through fill and refreshBtnVisibility.
 */
#include "library/screens/ProductRenderer.h"

#include "library/ApplicationFacade.h"
#include "runtime/views/InputEvents.h"

using namespace runtime;

namespace library {

ProductRenderer::ProductRenderer()
    : _filesizeLbl(std::make_shared<Label>(QString(), theme::SmallText, theme::SecondaryText))
    , _progressLbl(std::make_shared<Label>(QString(), theme::SmallText, theme::SecondaryText))
{
    setHighlighted(false);
    _image->setName("image");
    _filesizeLbl->setName("filesizeLbl");
    _progressBar->setName("progressBar");
}

// The product must not be null. The flags are set before refreshBtnVisibility, which reads them;
// otherwise a reused row would show the buttons of its previous product.
void ProductRenderer::setItem(const std::shared_ptr<ProductVo>& product)
{
    _product = product;
    _isDownloading = product->isDownloading;
    _isDownloaded = product->downloaded();
    setDownloadProgress(int(product->downloadProgress()));
    _image->setCover(product->image, product->title);
    _filesizeLbl->setText(product->filesize());
    fill(*product);
    refreshBtnVisibility();
}

void ProductRenderer::setIsDownloading(bool isDownloading)
{
    _isDownloading = isDownloading;
    refreshBtnVisibility();
}

void ProductRenderer::setIsDownloaded(bool isDownloaded)
{
    _isDownloaded = isDownloaded;
    refreshBtnVisibility();
}

void ProductRenderer::setDownloadProgress(int percent)
{
    // The bar takes a fraction, the label the number itself: 45 gives 0.45 and "45 %".
    _progressBar->setValue(percent / 100.0);
    _progressLbl->setText(QString("%1 %").arg(percent));
}

bool ProductRenderer::canBeRemoved() const
{
    // Asks the product itself instead of the copied _isDownloaded.
    return _product && _product->downloaded() && ApplicationFacade::getInstance().hasRemoveRight();
}

void ProductRenderer::asks(View& control, EventType what)
{
    control.listen(pointer::Click, this, [this, what](Event& event) {
        // Without this a click on a button inside a row would also reach the row's own listener
        // and ask a second thing.
        event.stopImmediatePropagation();
        dispatch(what);
    });
}

std::shared_ptr<BitmapButton> ProductRenderer::addControl(
    View& parent, const QString& name, const QString& look, const QString& label, EventType what)
{
    auto button = parent.make<BitmapButton>(name, look, label);
    asks(*button, what);
    return button;
}

} // namespace library
