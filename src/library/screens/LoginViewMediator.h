#pragma once

#include "library/MediatorBase.h"

namespace library {

class LoginView;

class LoginViewMediator : public MediatorBase {
public:
    inline static const QString MEDIATOR_NAME = QStringLiteral("LoginViewMediator");

    explicit LoginViewMediator(LoginView& view);

    QStringList listNotificationInterests() const override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;
    void onRemove() override;

private:
    void onConnect();
    void askForNetwork(); // before the user reads that there is none
    void showWork(); // while the service is asked, whoever asked it

    LoginView& _view;
};

} // namespace library
