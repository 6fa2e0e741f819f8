#include "engine/core/tabroApplication.h"

#include "engine/events/BookApplicationEvent.h"
#include "runtime/components/Button.h"
#include "runtime/components/Icon.h"
#include "runtime/components/Label.h"
#include "runtime/components/Plate.h"

using namespace runtime;

namespace engine {

tabroApplication::tabroApplication()
{
    make<Plate>(theme::Backdrop)->fill();
    auto notice = make<View>();
    notice->fill();
    notice->setLayout(column({ .gap = theme::Margin, .along = Align::Center, .across = Align::Center }));
    notice->make<Icon>("library", 64, theme::SecondaryText);
    notice->make<Label>("Ce livre n’a pas encore de lecteur.", theme::HeadingText);
    auto back = notice->make<Button>("Retour à la bibliothèque", "accent");
    back->setName("closeReaderBtn");
    back->listen(pointer::Click, this, [this](Event&) { dispatchBubbling(notice::CloseReaderClick); });
}

void tabroApplication::setConfigData(const Value&)
{
}

void tabroApplication::openBookReader()
{
    dispatchBubbling(notice::HideLoadingProgress);
}

void tabroApplication::playResource(const Value&)
{
}

void tabroApplication::dispose()
{
    dispatchBubbling(notice::DisposeComplete);
}

} // namespace engine
