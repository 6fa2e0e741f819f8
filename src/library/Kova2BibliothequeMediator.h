#pragma once

#include "library/IApplication.h"
#include "library/MediatorBase.h"

#include <functional>

namespace library {

class ApplicationFacade;

// The shell of the library: decides which screen is shown, answers the buttons of the header and its
// menu, and turns the administration mode of the device on and off.
class Kova2BibliothequeMediator : public MediatorBase {
public:
    inline static const QString MEDIATOR_NAME = QStringLiteral("Kova2BibliothequeMediator");

    explicit Kova2BibliothequeMediator(IApplication& application);

    QStringList listNotificationInterests() const override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;
    void onRemove() override;

private:
    using Screen = IApplication::Screen;

    void onStartupSuccess();
    void onLoginSuccess();
    void onLoginFailed();
    void onLogoutSuccess();
    void onLogoutFailed(const QString& reason);
    void readProduct(const Payload& product);
    void backToLibrary();

    void autoLogin();
    void showLibrary(bool grid);
    void showLogin();

    void onGridClick() { switchDisplayMode(true); }
    void onListClick() { switchDisplayMode(false); }
    void switchDisplayMode(bool grid);
    // Before the user reads that there is no network, it is asked for once more.
    void askForNetwork(void (Kova2BibliothequeMediator::*act)(), const QString& refusal);
    void onRefreshClick();
    void onProfilClick();
    void onLogoutPopupClose(const runtime::Event& event);

    void onMenuClick();
    void onMenuClose(const runtime::Event& event);

    void toggleAdministrationMode();
    void enterAdministrationMode();
    void leaveAdministrationMode();
    void refreshAdministrationMode();

    ApplicationFacade& _facade;
    IApplication& _view;
    std::shared_ptr<IGlobalMenu> _menu; // from its first use on
    bool _administrationMode = false;
    bool _couldAdmin = false; // the user may manage the books of the device
    bool _networkEnabled;
};

} // namespace library
