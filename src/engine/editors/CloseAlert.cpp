/*
 * Dims what lies below and shows a card with a spinner and a text; setReady() then swaps the
 * spinner for a button whose click sends Confirm.
 */
#include "engine/editors/CloseAlert.h"

#include "engine/dialogs/Alert.h"
#include "runtime/components/Plate.h"

using namespace runtime;

namespace engine::editors {

CloseAlert::CloseAlert()
{
    // No Alert need have been made before, yet the button of setReady() wears one of these looks.
    addAlertLooks();
    make<Plate>(theme::Dimming)->fillParent();
    _card = make<Plate>(theme::Paper, theme::Corner);
    _card->centerInParent();
    _card->wish({ .minWidth = 320 });
    _card->setLayout(column({ .gap = theme::Gap,
        .padding = { theme::Margin, theme::Margin, theme::Margin, theme::Margin },
        .across = Align::Center }));
    _circle = _card->make<Spinner>();
    _text = _card->make<Label>("Exportation en cours ...");
}

// To be called once, as each call adds another button. The click only sends Confirm; the cover
// doesn't remove itself.
void CloseAlert::setReady()
{
    _circle->removeFromParent();
    _text->setText("Le fichier PDF est prêt.");
    auto button = _card->make<Button>("Enregistrer");
    button->setSkinName("CloseAlertButtonSkin");
    button->setName("confirmBtn");
    button->listen(pointer::Click, this, [this] { dispatch(Confirm); });
}

} // namespace engine::editors
