#pragma once

#include "library/MirtCommand.h"
#include "library/MirtCommandParams.h"

namespace library {

// Signs a user in and announces "loginSucces" or "loginFailed".
class LoginCommand : public MirtCommand {
public:
    inline static const QString WRONG_IDS
        = QStringLiteral("Votre identifiant et (ou) votre mot de passe est incorrect");

    LoginCommand()
        : MirtCommand("LoginCommand")
    {
    }

    // What "loginCommand" carries. The profile is one of UserProxy's.
    static std::shared_ptr<MirtCommandParams> paramsFor(
        const QString& login, const QString& password, const QString& profil);

protected:
    void process() override;

private:
    void authenticate(Sequencer& sequencer);
    void announce(Sequencer& sequencer);
};

} // namespace library
