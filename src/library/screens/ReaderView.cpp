#include "library/screens/ReaderView.h"

#include "library/ApplicationFacade.h"
#include "library/NotificationList.h"
#include "library/screens/CoverView.h"
#include "runtime/components/Button.h"
#include "runtime/components/Label.h"

using namespace runtime;

namespace library {

ReaderView::ReaderView(const std::shared_ptr<ProductVo>& product)
{
    content().setLayout(column({ .gap = 3 * theme::Step, .along = Align::Center, .across = Align::Center }));
    auto cover = content().make<CoverView>();
    cover->resizeTo(240, 320);
    cover->setCover(product->image, product->title);
    content().make<Label>(product->title, theme::TitleText);
    auto back = content().make<Button>("Retour à la bibliothèque", "accent");
    back->setName("backToLibraryBtn");
    back->listen(pointer::Click, this, [this](Event&) { this->back(); });
}

bool ReaderView::back()
{
    ApplicationFacade::getInstance().sendNotification(NotificationList::BACK_TO_LIBRARY);
    return true;
}

} // namespace library
