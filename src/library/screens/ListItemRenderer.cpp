/*
 * Lays out one product as a row: cover, texts, progress and buttons sit in _body, which is scaled
 * as a whole once the row is wider than the reference. ProductRenderer's setItem drives it,
 * calling fill for the texts and then refreshBtnVisibility for the state. Layout has two passes:
 * measure answers from the scale last set, and layOut sets the scale anew from the width really
 * given. fitTo is the one place where scale and cover size change, so the two stay in step.
 */
#include "library/screens/ListItemRenderer.h"

#include "runtime/components/Icon.h"
#include "runtime/views/InputEvents.h"
#include "runtime/views/Stage.h"

#include <QPainter>

using namespace runtime;

namespace library {
namespace {

constexpr double ReferenceWidth = 1024; // of a row that shows all in its own size; in wider ones it grows

} // namespace

ListItemRenderer::ListItemRenderer()
{
    _body->setLayout(row({ .gap = theme::Gap, .padding = { 24, 16, 24, 16 }, .across = Align::Center }));
    _body->add(_image);

    auto texts = _body->make<View>();
    texts->setLayout(column({ .gap = theme::Step }));
    texts->wish({ .percentWidth = 100 });
    _titleLbl = texts->make<Label>(QString(), theme::HeadingText);
    _titleLbl->setWeight(QFont::Bold);
    _titleLbl->setMaxLines(2);
    _authorsLbl = texts->make<Label>(QString(), theme::SmallText, theme::SecondaryText);
    for (const auto& label : { _titleLbl, _authorsLbl })
        label->wish({ .percentWidth = 100 });

    auto facts = texts->make<View>();
    facts->setLayout(row({ .gap = theme::Step, .across = Align::Center }));
    facts->make<Icon>("weight", 18, theme::SecondaryText);
    facts->add(_filesizeLbl);
    _pictoNouveau = facts->make<NewMark>();
    _pictoNouveau->setName("pictoNouveau");

    _progressBox = _body->make<View>();
    _progressBox->setLayout(row({ .gap = theme::Step, .across = Align::Center }));
    _progressBox->add(_progressBar)->setWidth(200);
    _progressBox->add(_progressLbl)->setWidth(44);

    _btnDL = addControl(*_body, "btnDL", "DownloadButton", "Télécharger", productEvent::DOWNLOAD_PRODUCT);
    _btnUpdate
        = addControl(*_body, "btnUpdate", "UpdateButton", "Mettre à jour", productEvent::UPDATE_PRODUCT);
    _btnRemove = addControl(*_body, "btnRemove", "RemoveRowButton", {}, productEvent::REMOVE_PRODUCT);
    _infoBtn = addControl(*_body, "infoBtn", "InfoRowButton", {}, productEvent::INFO_PRODUCT);
    // A click on the row itself asks to read. The buttons stop their own clicks, so pressing one
    // doesn't open the book as well.
    asks(*this, productEvent::READ_PRODUCT);
}

void ListItemRenderer::joinedStage()
{
    ProductRenderer::joinedStage();
    _coverWidth = stage()->width() > 1200 ? 300 : 150;
    // The list is as wide. Rows out of sight count as long as the first one, measured before it has a place.
    fitTo(stage()->width());
}

// The cover is divided by the scale that the body then multiplies, so it keeps its width on the
// screen. At a width of 1536 the scale is 1.5: a cover of 300 is laid out 200 wide and shown 300
// by 400. Up to 1024 the scale stays 1.
void ListItemRenderer::fitTo(double width)
{
    const auto scale = std::max(1.0, width / ReferenceWidth);
    _image->resizeTo(_coverWidth / scale, _coverWidth / scale * 4 / 3);
    _body->setScale(scale);
}

QSizeF ListItemRenderer::measure()
{
    return _body->preferredSize() * _body->scaleX();
}

void ListItemRenderer::layOut(QSizeF size)
{
    fitTo(size.width());
    // The body is laid out in its own units, the reverse of measure: a row 1536 wide at scale 1.5
    // gives it 1024.
    place(*_body, { QPointF(), size / _body->scaleX() });
}

void ListItemRenderer::fill(ProductVo& product)
{
    _titleLbl->setText(product.title);
    _authorsLbl->setText(product.authors);
    _authorsLbl->show(!product.authors.isEmpty());
}

void ListItemRenderer::refreshBtnVisibility()
{
    // A row has no product until setItem has run.
    if (!product())
        return;
    const bool isIdle = !isDownloading();
    const bool canBeRemoved = this->canBeRemoved(); // looking at the package may find an update
    _pictoNouveau->show(product()->isNew);
    _btnDL->show(isIdle && !isDownloaded());
    _btnUpdate->show(isIdle && product()->hasUpdate);
    _btnRemove->show(isIdle && canBeRemoved);
    _progressBox->show(!isIdle);
    _image->setFaded(!isDownloaded());
}

void ListItemRenderer::draw(QPainter& painter)
{
    painter.fillRect(box(), theme::Paper);
    painter.fillRect(QRectF(0, height() - 1, width(), 1), theme::Hairline);
}

} // namespace library
