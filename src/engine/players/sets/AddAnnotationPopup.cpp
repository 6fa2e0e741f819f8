/*
 * Builds a small callout with a title, one text field and two sign buttons, which can serve one
 * question after another. ask clears the field, places the popup and opens it; Enter and the save
 * button both end in save, which closes with the typed text, while the cancel button closes
 * without it.
 */
#include "engine/players/sets/AddAnnotationPopup.h"

#include "engine/players/sets/SetsLooks.h"
#include "runtime/components/Button.h"

using namespace runtime;

namespace engine {

AddAnnotationPopup::AddAnnotationPopup()
{
    addSetsLooks();
    setClosesOutside(true);
    setSkinName("CalloutSkin");
    // Vertical centring is off because ask places the popup by its top edge.
    wish({ .verticalCenter = Unset, .width = 350, .height = 120 });
    content().setLayout(
        column({ .gap = 12, .padding = { 8, 0, 8, 0 }, .along = Align::Center, .across = Align::Stretch }));
    content().make<Label>("Nom du jeu d’annotations", theme::SmallText, theme::SecondaryText);

    auto line = content().make<View>();
    line->setLayout(row({ .gap = 4, .across = Align::Center }));
    _name = line->make<TextInput>();
    _name->setName("textInput");
    _name->wish({ .percentWidth = 100 });
    _name->listen(text::Enter, this, &AddAnnotationPopup::save);

    const auto button = [&line](const char* name, const char* look, const char* help) {
        auto made = line->make<Button>();
        made->setName(name);
        made->setSkinName(look);
        made->setToolTip(help);
        return made;
    };
    button("saveBtn", "SaveSetNameButton", "Enregistrer")
        ->listen(pointer::Click, this, &AddAnnotationPopup::save);
    button("cancelBtn", "CancelSetNameButton", "Annuler")->listen(pointer::Click, this, [this] { close(); });
}

void AddAnnotationPopup::ask(View& owner, const QString& prompt)
{
    _name->setText({});
    _name->setPrompt(prompt);
    wish({ .top = 100, .horizontalCenter = 0 }); // wherever it was moved the last time
    growLike(owner);
    open(owner);
    // Focus comes after opening, so that the user can type at once.
    _name->takeFocus();
}

} // namespace engine
