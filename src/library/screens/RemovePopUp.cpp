/*
 * Asks for a yes before a book is removed and, if the caller wants it, for login and password in
 * the same dialog. onYes either closes with true or lets askWho exchange the question for the two
 * fields, which onValidate compares with the current user. The removal itself is left to whoever
 * receives the answer.
 */
#include "library/screens/RemovePopUp.h"

#include "library/ApplicationFacade.h"
#include "library/LoginCommand.h"
#include "library/screens/CoverView.h"

using namespace runtime;

namespace library {

RemovePopUp::RemovePopUp(const ProductVo& product, bool needAuthent)
    : Dialog("Supprimer ce manuel de l'appareil ?")
    , _needAuthent(needAuthent)
{
    _question = body().make<View>();
    _question->setLayout(row({ .gap = 3 * theme::Step, .across = Align::Center }));
    auto thumb = _question->make<CoverView>();
    thumb->resizeTo(90, 120);
    thumb->setCover(product.image, product.title);
    auto title = _question->make<Label>(product.title, theme::HeadingText);
    title->setMaxLines(0);
    title->wish({ .width = 260 });

    addAnswer("Non", false).setName("noBtn");
    // Made by hand instead of with addAnswer, because this press may lead to the second step and
    // must not always close the dialog.
    auto yes = buttons().make<Button>("Oui", "accent");
    yes->setName("yesBtn");
    yes->listen(pointer::Click, this, &RemovePopUp::onYes);
}

void RemovePopUp::onYes()
{
    if (_needAuthent)
        askWho();
    else
        close(true);
}

// The fields and the message exist from here on, so onValidate is connected here and not in the
// constructor. The old buttons must go too, or "Oui" could call this again and add a second pair
// of fields.
void RemovePopUp::askWho()
{
    setTitle("Confirmez votre identité");
    _question->removeFromParent();
    const auto field = [this](const char* name, const QString& prompt, const QString& look) {
        auto input = body().make<TextInput>();
        input->setName(name);
        input->setSkinName(look);
        input->setPrompt(prompt);
        input->setPadding({ 50, 0, 12, 0 });
        input->setWidth(380);
        return input;
    };
    _loginTI = field("removeLoginTI", "Identifiant", "LoginInputSkin");
    _pwdTI = field("removePwdTI", "Mot de passe", "PasswordInputSkin");
    _pwdTI->setMasked(true);
    _pwdTI->listen(text::Enter, this, &RemovePopUp::onValidate);
    _infoMsg = body().make<Label>(QString(), theme::SmallText, theme::Accent);
    _infoMsg->setName("removeInfoMsg");

    buttons().removeChildren();
    addAnswer("Annuler", false).setName("cancelBtn");
    auto validate = buttons().make<Button>("Valider", "accent");
    validate->setName("validateBtn");
    validate->listen(pointer::Click, this, &RemovePopUp::onValidate);
}

void RemovePopUp::onValidate()
{
    const auto user = ApplicationFacade::getInstance().currentUser;
    // With nobody signed in any entry is refused. After a refusal the dialog stays open with its
    // fields as typed, for another try.
    if (user && _loginTI->text() == user->login && _pwdTI->text() == user->password)
        close(true);
    else
        _infoMsg->setText(LoginCommand::WRONG_IDS);
}

} // namespace library
