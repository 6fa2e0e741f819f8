#pragma once

#include "library/screens/ViewBase.h"
#include "runtime/components/Button.h"
#include "runtime/components/Label.h"
#include "runtime/components/Spinner.h"
#include "runtime/components/TextInput.h"

namespace library {

// Signs a user in, in two steps: who is it, then login and password.
class LoginView : public ViewBase {
public:
    inline static const runtime::EventType CONNECT_EVENT = "connect"; // both fields are filled

    inline static const QString MISSING_FIELD = QStringLiteral("Les 2 champs sont obligatoires.");
    inline static const QString NETWORK_ERROR
        = QStringLiteral("Désolé vous n'avez pas de connexion a internet");

    LoginView();

    const QString& profil() const { return _profil; } // one of UserProxy's, once one is chosen
    QString login() const { return _loginTI->text(); }
    QString password() const { return _pwdTI->text(); }
    void setMsg(const QString& text) { _infoMsg->setText(text); }
    void setWorking(bool isWorking) { _spinner->setVisible(isWorking); }

    bool back() override; // from the second step to the first

protected:
    std::shared_ptr<MediatorBase> makeMediator() override;
    void joinedStage() override;
    void draw(QPainter& painter) override;

private:
    enum Step { ProfilStep, LoginStep };

    void fitPanel();
    void buildProfileStep();
    void buildLoginStep();
    void choose(const QString& profil);
    void onBack() { back(); }
    void onConnect();
    void goTo(Step step);

    QString _profil;
    Step _step = ProfilStep;
    std::shared_ptr<runtime::Label> _title;
    std::shared_ptr<runtime::View> _panel; // a window onto both steps, which slide
    std::shared_ptr<runtime::View> _profilGroup;
    std::shared_ptr<runtime::View> _loginGroup;
    std::shared_ptr<runtime::TextInput> _loginTI;
    std::shared_ptr<runtime::TextInput> _pwdTI;
    std::shared_ptr<runtime::Label> _infoMsg;
    std::shared_ptr<runtime::Spinner> _spinner;
    bool _wasSeen = false;
};

} // namespace library
