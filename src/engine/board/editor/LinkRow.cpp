/*
 * Holds the address field of the link tool and turns typing, Enter, loss of focus and the two
 * buttons into a single event, Set. _typed has a value only while an edit waits to be applied, and
 * showLink() drops it when the row turns to another selection. The owner must therefore call
 * applyTyped() before showLink(), or the edit is lost.
 */
#include "engine/board/editor/LinkRow.h"

#include "engine/board/editor/EditorLooks.h"

using namespace runtime;

namespace engine {
namespace {

const QString Hint = QStringLiteral("Sélectionnez le texte sur lequel vous posez le lien. ");

}

LinkRow::LinkRow()
{
    addEditorLooks();
    setLayout(row({ .across = Align::Center }));
    _field = make<TextInput>();
    _field->wish({ .percentWidth = 100 });
    _field->setName("linkTextInput");
    auto button = [this](const QString& name, const QString& look, const QString& tip) {
        auto made = make<Button>();
        made->setName(name);
        made->setSkinName(look);
        made->setToolTip(tip);
        made->resizeTo(36, 36);
        return made;
    };
    _confirm = button("confirmLinkButton", "RichTextConfirmLinkButton", "Poser le lien");
    _remove = button("removeLinkButton", "RichTextDeleteLinkButton", "Supprimer le lien");

    _field->listen(text::Change, this, [this] { _typed = _field->text(); });
    _field->listen(text::Enter, this, [this] { apply(_field->text()); });
    _field->listen(text::Commit, this, &LinkRow::applyTyped);
    _confirm->listen(pointer::Click, this, &LinkRow::confirm);
    _remove->listen(pointer::Click, this, [this] { apply({}); });
}

void LinkRow::setDefaultProtocol(const QString& protocol)
{
    _defaultProtocol = protocol;
    _field->setText(protocol);
}

void LinkRow::showLink(const QString& address, bool hasSelection)
{
    _typed.reset();
    _address = address;
    _field->setEnabled(hasSelection);
    // A linked selection shows its address, an unlinked one the protocol to type on from, and no
    // selection an empty field.
    _field->setText(!address.isEmpty() ? address : hasSelection ? _defaultProtocol : QString());
    _field->setPrompt(hasSelection ? QString() : Hint); // no text of the field, so never taken for an address
}

void LinkRow::applyTyped()
{
    if (_typed)
        apply(*_typed);
}

void LinkRow::apply(QString address)
{
    // Cleared before the event goes out, because the editor's answer to Set refreshes its tools
    // and calls applyTyped() again.
    _typed.reset();
    const auto trimmed = address.trimmed();
    dispatch(Set, trimmed == _defaultProtocol ? QString("") : trimmed);
}

// The field may have lost the focus to the button, and what was typed is applied already.
void LinkRow::confirm()
{
    apply(_typed.value_or(_address));
}

} // namespace engine
