/*
 * Builds the link form in code and keeps its buttons in step with what is typed. Each change in a
 * field runs enableButtons(), so saving is possible only with both a title and an address. The
 * popup stores nothing itself: it dispatches how it ended, and the listener reads title() and
 * url() before it calls reset().
 */
#include "engine/viewer/additions/LinkResourcePopup.h"

#include "engine/viewer/additions/AdditionSkins.h"
#include "runtime/system/OtherApplications.h"

using namespace runtime;

namespace engine {

LinkResourcePopup::LinkResourcePopup()
    : Plate(theme::Paper, theme::Corner, { theme::Hairline })
{
    // Comes before makePopupButton(), which refers to the looks by name.
    addAdditionSkins();
    setFilters({ PopupShadow });
    resizeTo(500, 180);
    setLayout(column({ .gap = theme::Step, .padding = { 16, 16, 16, 16 } }));

    const auto line = [this] {
        auto line = make<View>();
        line->wish({ .percentWidth = 100 });
        line->setLayout(row({ .gap = theme::Step, .across = Align::Center }));
        return line;
    };
    const auto field = [this](View& line, const char* name, const char* prompt) {
        auto field = line.make<TextInput>();
        field->setName(name);
        field->setPrompt(prompt);
        field->wish({ .percentWidth = 100 });
        field->listen(text::Change, this, &LinkResourcePopup::enableButtons);
        return field;
    };
    LinkResourceTextInput = field(*line(), "LinkResourceTextInput", "Titre du lien");
    auto address = line();
    URLResourceTextInput = field(*address, "URLResourceTextInput", "Adresse, par exemple www.musee.fr");
    checkBtn = makePopupButton(*address, "checkBtn", "Vérifier");
    auto answers = line();
    auto hint = answers->make<Label>(
        "Le lien sera ajouté à vos ressources.", theme::SmallText, theme::SecondaryText);
    hint->wish({ .percentWidth = 100 });
    cancelBtn = makePopupButton(*answers, "cancelBtn", "Annuler");
    saveBtn = makePopupButton(*answers, "saveBtn", "Enregistrer");

    // Calling url() here also writes a missing scheme into the field, so the user sees the address
    // that is opened.
    checkBtn->listen(pointer::Click, this, [this] { OtherApplications::current().openInBrowser(url()); });
    saveBtn->listen(pointer::Click, this, [this] { dispatch(Complete); });
    cancelBtn->listen(pointer::Click, this, [this] { dispatch(Cancel); });
    // Sets the first state, with both fields empty. It dereferences both buttons, so it has to
    // follow their creation.
    enableButtons();
}

QString LinkResourcePopup::url()
{
    // Changes the field as well as reading it, hence not const. An empty field stays empty, so
    // enableButtons() still sees that there is no address.
    const auto typed = URLResourceTextInput->text();
    if (!typed.isEmpty() && !typed.startsWith("http://") && !typed.startsWith("https://"))
        URLResourceTextInput->setText("http://" + typed);
    return URLResourceTextInput->text();
}

void LinkResourcePopup::reset()
{
    LinkResourceTextInput->setText("");
    URLResourceTextInput->setText("");
    enableButtons();
}

void LinkResourcePopup::enableButtons()
{
    const bool hasAddress = !URLResourceTextInput->text().isEmpty();
    checkBtn->setEnabled(hasAddress);
    // An address alone is enough to check the link, but saving also needs a title.
    saveBtn->setEnabled(hasAddress && !title().isEmpty());
}

} // namespace engine
