/*
 * Lays out the popup that asks for a resource's name: an icon with two texts above, the field and
 * its buttons below. It attaches no listeners of its own; UserResources connects the buttons and
 * the Enter key, and fills in the texts each time before it shows the popup.
 */
#include "engine/viewer/additions/SaveResourcePopup.h"

#include "engine/viewer/additions/AdditionSkins.h"

using namespace runtime;

namespace engine {

SaveResourcePopup::SaveResourcePopup()
    : Plate(theme::Paper, theme::Corner, { theme::Hairline })
{
    addAdditionSkins();
    setFilters({ PopupShadow });
    resizeTo(500, 165);
    setLayout(column({ .gap = theme::Step, .padding = { 16, 14, 16, 14 } }));

    auto heading = make<View>();
    heading->fillParent();
    heading->setLayout(row({ .gap = theme::Gap }));
    // Empty until setShowCrop() picks the pictogram, as are the two texts until their setters run.
    _icon = heading->make<Icon>("", 40);
    auto texts = heading->make<View>();
    texts->fillParent();
    texts->setLayout(column({ .gap = 4 }));
    _title = texts->make<Label>("", theme::HeadingText);
    _subtitle = texts->make<Label>("", theme::SmallText, theme::SecondaryText);
    _subtitle->setMaxLines(2);
    _subtitle->wish({ .percentWidth = 100 });

    auto line = make<View>();
    line->wish({ .percentWidth = 100 });
    line->setLayout(row({ .gap = theme::Step }));
    saveResourceTextInput = line->make<TextInput>();
    saveResourceTextInput->setName("saveResourceTextInput");
    // The field asks for the full width of the row, which it shares with the two buttons.
    saveResourceTextInput->wish({ .percentWidth = 100 });
    cancelBtn = makePopupButton(*line, "cancelBtn", "Annuler");
    saveBtn = makePopupButton(*line, "saveBtn", "Enregistrer");
}

void SaveResourcePopup::setShowCrop(bool isCrop)
{
    _icon->setPictogram(isCrop ? "capture" : "file");
}

void SaveResourcePopup::propose(const QString& name)
{
    // The text goes in before it is selected, so that the user's first key replaces the whole
    // proposal while Enter keeps it.
    saveResourceTextInput->setText(name);
    saveResourceTextInput->takeFocus();
    saveResourceTextInput->selectAll();
}

} // namespace engine
