/*
 * Ties the library together through one object made on first use. Construction registers proxies
 * and commands and starts watching the network; startup() then brings in the application,
 * registers its mediator and sends the first notification. Before that, popup requests do nothing
 * and launch values are only stored.
 */
#include "library/ApplicationFacade.h"

#include "library/Kova2BibliothequeMediator.h"
#include "library/LaunchAddress.h"
#include "library/LoadProductCommand.h"
#include "library/LoginCommand.h"
#include "library/LogoutCommand.h"
#include "library/NetworkMonitor.h"
#include "library/NotificationList.h"
#include "library/ProductProxy.h"
#include "library/StartupCommand.h"
#include "library/UserProxy.h"
#include "runtime/system/Settings.h"

namespace library {

namespace {
ApplicationFacade* theFacade = nullptr;

const QString Landscape = QStringLiteral("landscape");
const QString Portrait = QStringLiteral("portrait");
} // namespace

ApplicationFacade& ApplicationFacade::getInstance()
{
    if (!theFacade)
        theFacade = new ApplicationFacade;
    return *theFacade;
}

void ApplicationFacade::release()
{
    delete theFacade; // mediators may still ask for it when they are removed
    // Cleared only after the delete: were it null during destruction, a call to getInstance()
    // would build a second facade.
    theFacade = nullptr;
    NetworkMonitor::release();
}

ApplicationFacade::ApplicationFacade()
    : PLAX_PUBLIC_URL_PPROD(
        runtime::serverSetting("TESSARO_SERVICE_URL", "https://service.tessaro.example") + "/plax.php")
    , _store(runtime::storageFolder() + "/store")
{
    initializeModel();
    initializeController();

    auto& monitor = NetworkMonitor::getInstance();
    monitor.listen(NetworkMonitor::CHANGE, this, &ApplicationFacade::onNetworkChange);
    monitor.setUrlMonitor(PLAX_PUBLIC_URL_PPROD);
}

ApplicationFacade::~ApplicationFacade()
{
    shutDown();
}

void ApplicationFacade::initializeModel()
{
    // Both proxies work on the same _store, which exists by now because members are initialised
    // before the constructor's body runs.
    registerProxy(std::make_shared<UserProxy>(_store));
    registerProxy(std::make_shared<ProductProxy>(_store));
}

void ApplicationFacade::initializeController()
{
    registerCommand<StartupCommand>(NotificationList::STARTUP);
    registerCommand<LoginCommand>(NotificationList::LOGIN);
    registerCommand<LogoutCommand>(NotificationList::LOGOUT);
    registerCommand<LoadProductCommand>(NotificationList::LOAD_PRODUCT);
}

void ApplicationFacade::startup(IApplication& application)
{
    // Set before the mediator and the first notification, since showErrorPopup() and showPopup()
    // silently do nothing without it.
    _application = &application;
    registerMediator(std::make_shared<Kova2BibliothequeMediator>(application));
    sendNotification(NotificationList::STARTUP);
}

void ApplicationFacade::invoke(const QStringList& arguments)
{
    if (arguments.isEmpty())
        return;

    const LaunchAddress address(arguments.first());
    // A value the address lacks keeps its earlier setting: an address with only "login" replaces
    // the login and leaves password and profile as they were.
    autoLogin = address.value("login").value_or(autoLogin);
    autoPassword = address.value("password").value_or(autoPassword);
    autoProfil = address.value("profil").value_or(autoProfil);
    // Before the start the first screen looks at the three values itself.
    if (_application && address.isReadable() && hasAutoLogin())
        sendNotification(NotificationList::AUTO_LOGIN);
}

void ApplicationFacade::onNetworkChange()
{
    // Updated before the notification goes out, so a receiver reading the field finds the same
    // value as in the message.
    networkAvailable = NetworkMonitor::getInstance().isOnline();
    sendNotification(NotificationList::NETWORK_CHANGE, networkAvailable);
}

QString ApplicationFacade::aspect() const
{
    // Without a stage the answer is landscape.
    return !stage() || stage()->isLandscape() ? Landscape : Portrait;
}

void ApplicationFacade::showErrorPopup(const QString& text)
{
    if (!_application)
        return;
    // One popup per text: an open one with the same words is closed before its successor appears.
    // The weak pointer yields nothing once the earlier popup is gone.
    if (const auto same = _errorPopups.value(text).lock())
        same->close();
    auto popup = _application->makeErrorPopup(text);
    _errorPopups[text] = popup;
    // A third of the stage in landscape, half in portrait: 1200 wide gives 400, and so does a
    // portrait stage of 800.
    popup->setWidth(stage()->width() / (aspect() == Landscape ? 3 : 2));
    showPopup(popup);
}

void ApplicationFacade::showPopup(const std::shared_ptr<runtime::Popup>& popup, bool modal)
{
    if (_application)
        popup->open(stage()->content(), modal);
}

} // namespace library
