#include "library/ApplicationFacade.h"

#include "library/Addresses.h"
#include "library/Kova2BibliothequeMediator.h"
#include "library/LaunchAddress.h"
#include "library/LoadProductCommand.h"
#include "library/LoginCommand.h"
#include "library/LogoutCommand.h"
#include "library/NetworkMonitor.h"
#include "library/NotificationList.h"
#include "library/ProductProxy.h"
#include "library/Settings.h"
#include "library/StartupCommand.h"
#include "library/UserProxy.h"

#include <QGuiApplication>

namespace library {

namespace {
ApplicationFacade* theFacade = nullptr;

const runtime::EventType PopupOpen = "open";
const runtime::EventType PopupClose = "close";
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
    theFacade = nullptr;
    NetworkMonitor::release();
}

ApplicationFacade::~ApplicationFacade()
{
    shutDown();
}

ApplicationFacade::ApplicationFacade()
    : PLAX_PUBLIC_URL_PPROD(Addresses::service())
    , _store(storageFolder() + "/store")
{
    initializeModel();
    initializeController();

    auto& monitor = NetworkMonitor::getInstance();
    monitor.listen(NetworkMonitor::CHANGE, this, &ApplicationFacade::onNetworkChange);
    monitor.setUrlMonitor(PLAX_PUBLIC_URL_PPROD);
}

void ApplicationFacade::initializeModel()
{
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
    _application = &application;
    registerMediator(std::make_shared<Kova2BibliothequeMediator>(application));
    sendNotification(NotificationList::STARTUP);

    QObject::connect(qGuiApp, &QGuiApplication::applicationStateChanged, &_platform, [this](auto state) {
        if (state == Qt::ApplicationActive)
            checkOrientation();
    });
}

void ApplicationFacade::invoke(const QStringList& arguments)
{
    if (arguments.isEmpty())
        return;

    const LaunchAddress address(arguments.first());
    autoLogin = address.value("login").value_or(autoLogin);
    autoPassword = address.value("password").value_or(autoPassword);
    autoProfil = address.value("profil").value_or(autoProfil);
    // Before the start the first screen looks at the three values itself.
    if (_application && address.isReadable() && hasAutoLogin())
        sendNotification(NotificationList::AUTO_LOGIN);
}

void ApplicationFacade::onNetworkChange()
{
    networkAvailable = NetworkMonitor::getInstance().isOnline();
    sendNotification(NotificationList::NETWORK_CHANGE, networkAvailable);
}

QString ApplicationFacade::aspect() const
{
    return !stage() || stage()->isLandscape() ? QStringLiteral("landscape") : QStringLiteral("portrait");
}

void ApplicationFacade::showErrorPopup(const QString& text)
{
    if (!_application)
        return;
    auto popup = _application->makeErrorPopup(text);
    popup->setWidth(stage()->width() / (stage()->isLandscape() ? 3 : 2));
    showPopup(popup);
}

void ApplicationFacade::showPopup(std::shared_ptr<runtime::View> popup, bool modal)
{
    if (!_application)
        return;
    _currentPopup = popup;
    stage()->listen(runtime::view::Resize, this, &ApplicationFacade::checkOrientation);
    popup->listen(PopupOpen, this, &ApplicationFacade::onPopupOpen);
    popup->listen(PopupClose, this, &ApplicationFacade::onPopupClose);
    popup->setVisible(false); // nobody sees it before it is centred
    _application->openPopup(popup, modal);
}

void ApplicationFacade::onPopupOpen(const runtime::Event& event)
{
    auto* popup = event.targetAs<runtime::View>();
    center(*popup);
    popup->setVisible(true);
}

void ApplicationFacade::onPopupClose(const runtime::Event& event)
{
    if (event.target() != _currentPopup.get())
        return;
    _currentPopup.reset();
    stage()->unlisten(runtime::view::Resize, this, &ApplicationFacade::checkOrientation);
}

void ApplicationFacade::checkOrientation()
{
    if (std::exchange(_aspectRatio, aspect()) != _aspectRatio && _currentPopup)
        center(*_currentPopup);
}

void ApplicationFacade::center(runtime::View& popup) const
{
    popup.moveTo((stage()->width() - popup.width()) / 2, (stage()->height() - popup.height()) / 2);
}

} // namespace library
