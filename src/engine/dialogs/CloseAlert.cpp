#include "engine/dialogs/CloseAlert.h"

#include "runtime/components/Spinner.h"

using namespace runtime;

namespace engine {

CloseAlert::CloseAlert()
{
    fillParent();
    _ground = make<Plate>(theme::Dimming);
    _ground->fillParent();
    _sheet = make<AlertSheet>();
    auto& no = _sheet->addButton("Non");
    auto& yes = _sheet->addButton("Oui");
    no.setName("cancelButton");
    yes.setName("confirmButton");
    _sheet->closeButton().setName("closeButton");

    yes.listen(pointer::Click, this, &CloseAlert::confirm);
    for (auto* button : { &no, &_sheet->closeButton() })
        button->listen(pointer::Click, this, [this] { dispatch(CANCEL); });
}

void CloseAlert::confirm()
{
    const auto hold = weak_from_this().lock(); // its user may drop it
    dispatch(CONFIRM);
    if (_closesApplication)
        showClosing();
}

void CloseAlert::showClosing()
{
    _sheet->removeFromParent();
    _ground->setFill(theme::Graphite);
    auto notice = make<View>();
    notice->setLayout(column({ .gap = theme::Margin, .across = Align::Center }));
    notice->centerInParent();
    notice->make<Label>("Fermeture en cours", theme::HeadingText, theme::OnGraphite);
    notice->make<Spinner>();
}

} // namespace engine
