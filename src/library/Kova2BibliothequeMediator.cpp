/*
 * Chooses the screen to push and changes the user kept in the facade, in answer to notifications
 * and to clicks in the header and its menu. Startup and sign-in lead to the library or the login
 * screen; a sign-out passes through a popup and a LOGOUT notification, whose answer comes back as
 * another notification. The administration mode puts an administrator in the place of currentUser
 * and parks the real user in lastConnectedUser, who has to be put back before a sign-out. The menu
 * is made late, so its state is derived again from the fields whenever they change.
 */
#include "library/Kova2BibliothequeMediator.h"

#include "library/ApplicationFacade.h"
#include "library/ErrorMessage.h"
#include "library/LoginCommand.h"
#include "library/NetworkMonitor.h"
#include "library/NotificationList.h"
#include "library/ProductVo.h"
#include "library/UserProxy.h"

namespace library {

namespace {
const QString AlreadyConnected = QStringLiteral("Un utilisateur est déjà connecté. Autologin impossible.");
const QString EnterAdministration = QStringLiteral("Administrer l'appareil");
const QString LeaveAdministration = QStringLiteral("Retour à la bibliothèque");

bool isAdministrator(const std::shared_ptr<UserVo>& user)
{
    return user && user->profil == UserProxy::PROFIL_ADMIN;
}

// No user is no pupil either, so a false answer doesn't prove that somebody is signed in.
bool isPupil(const std::shared_ptr<UserVo>& user)
{
    return user && user->profil == UserProxy::PROFIL_ELEVE;
}
} // namespace

// The network state is read once here, because NETWORK_CHANGE tells only of later changes. It is
// read through _facade, which therefore has to stay declared before _networkEnabled.
Kova2BibliothequeMediator::Kova2BibliothequeMediator(IApplication& application)
    : MediatorBase(MEDIATOR_NAME)
    , _facade(ApplicationFacade::getInstance())
    , _view(application)
    , _networkEnabled(_facade.networkAvailable)
{
}

void Kova2BibliothequeMediator::onRegister()
{
    using Me = Kova2BibliothequeMediator;
    _view.gridBtn().listen(runtime::pointer::Click, this, &Me::onGridClick);
    _view.listBtn().listen(runtime::pointer::Click, this, &Me::onListClick);
    _view.refreshBtn().listen(runtime::pointer::Click, this, &Me::onRefreshClick);
    _view.profilBtn().listen(runtime::pointer::Click, this, &Me::onProfilClick);
    _view.menuBtn().listen(runtime::pointer::Click, this, &Me::onMenuClick);
}

void Kova2BibliothequeMediator::onRemove()
{
    // The buttons belong to the application, so they have to be freed of this listener. A button
    // added in onRegister() belongs in this list too.
    for (auto* button :
        { &_view.gridBtn(), &_view.listBtn(), &_view.refreshBtn(), &_view.profilBtn(), &_view.menuBtn() })
        button->unlistenAll(this);
}

QStringList Kova2BibliothequeMediator::listNotificationInterests() const
{
    using namespace NotificationList;
    // Each of these names has its branch in handleNotification(); keep the two in step.
    return { STARTUP_FAILED, STARTUP_SUCCESS, NETWORK_CHANGE, LOGIN_SUCCESS, LOGOUT_SUCCESS, LOGOUT_FAILED,
        AUTO_LOGIN, DISABLE_APP, READ_PRODUCT, BACK_TO_LIBRARY, LOGIN_FAILED };
}

void Kova2BibliothequeMediator::handleNotification(const Notification& notification)
{
    using namespace NotificationList;
    // What the body holds depends on the name: a flag, a text or a product. For DISABLE_APP a true
    // flag means disabled, hence the negation below.
    const auto& [name, body] = notification;
    if (name == STARTUP_SUCCESS)
        onStartupSuccess();
    else if (name == STARTUP_FAILED)
        _facade.showErrorPopup(ErrorMessage::ERRROR_1);
    else if (name == NETWORK_CHANGE)
        _networkEnabled = body.flag();
    else if (name == LOGIN_SUCCESS)
        onLoginSuccess();
    else if (name == LOGIN_FAILED)
        onLoginFailed();
    else if (name == AUTO_LOGIN)
        autoLogin();
    else if (name == LOGOUT_SUCCESS)
        onLogoutSuccess();
    else if (name == LOGOUT_FAILED)
        onLogoutFailed(body.text());
    else if (name == DISABLE_APP)
        _view.setEnabled(!body.flag());
    else if (name == READ_PRODUCT)
        readProduct(body);
    else if (name == BACK_TO_LIBRARY)
        backToLibrary();
}

// ---- Who is signed in

void Kova2BibliothequeMediator::onStartupSuccess()
{
    // A stored user wins over the launch address: autoLogin() then only reports that somebody is
    // connected, and the library opens for the stored one. Without a stored user the login screen
    // is shown while the automatic sign-in is under way.
    _facade.currentUser = _facade.retrieveProxy<UserProxy>()->getCurrentUserData();
    if (_facade.hasAutoLogin())
        autoLogin();

    if (!_facade.currentUser)
        return showLogin();
    _couldAdmin = !isPupil(_facade.currentUser);
    _view.setConnected(true);
    refreshAdministrationMode();
    showLibrary(_view.gridMode());
}

void Kova2BibliothequeMediator::autoLogin()
{
    if (_facade.currentUser) {
        // Put off so that the library screen, which onStartupSuccess() pushes right after this
        // call, comes first and the popup after it.
        runtime::FrameClock::instance().callLater(
            *this, [this] { _facade.showErrorPopup(AlreadyConnected); });
        return;
    }

    sendNotification(NotificationList::LOGIN,
        LoginCommand::paramsFor(_facade.autoLogin, _facade.autoPassword, _facade.autoProfil));
}

void Kova2BibliothequeMediator::onLoginSuccess()
{
    _view.setConnected(true);
    // Who signs in as an administrator starts in the administration mode directly, with nobody
    // parked in lastConnectedUser.
    _administrationMode = isAdministrator(_facade.currentUser);
    _couldAdmin = !isPupil(_facade.currentUser);
    refreshAdministrationMode();
    // A new sign-in starts with the grid, whereas startup and the return from a book keep the mode
    // the view already has.
    showLibrary(true);
}

void Kova2BibliothequeMediator::onLoginFailed()
{
    // A second press on "connect" is refused once the first one has signed its user in.
    if (!_facade.currentUser)
        _facade.showErrorPopup(LoginCommand::WRONG_IDS);
}

void Kova2BibliothequeMediator::onProfilClick()
{
    if (_view.activeScreen() != Screen::Library)
        return _facade.showErrorPopup(ErrorMessage::ERRROR_14);
    // Once the network is found, this method runs again from its top, so the screen is checked
    // anew before the popup opens.
    if (!_networkEnabled)
        return askForNetwork(&Kova2BibliothequeMediator::onProfilClick, ErrorMessage::ERRROR_13);

    auto popup = _view.makeLogoutPopup();
    popup->listen(runtime::popup::Close, this, &Kova2BibliothequeMediator::onLogoutPopupClose);
    _facade.showPopup(popup);
}

void Kova2BibliothequeMediator::onLogoutPopupClose(const runtime::Event& event)
{
    if (!event.info()["commit"].toBool())
        return;

    // Who manages the device as a teacher leaves as that teacher: he is the one who is stored.
    if (_facade.lastConnectedUser)
        leaveAdministrationMode();

    // Has to come after the parked user is back. A teacher in administration mode is a teacher
    // again here and goes on to LOGOUT; only someone who signed in as administrator takes the
    // short way.
    if (isAdministrator(_facade.currentUser))
        return onLogoutSuccess(); // nothing of him is stored

    // Locked until the answer: onLogoutSuccess() and onLogoutFailed() both unlock it.
    _view.setEnabled(false);
    sendNotification(NotificationList::LOGOUT);
}

void Kova2BibliothequeMediator::onLogoutSuccess()
{
    // The flags and the user are cleared before refreshAdministrationMode(), which reads them to
    // hide the label and the menu entry.
    _couldAdmin = false;
    _administrationMode = false;
    _view.setConnected(false);
    _facade.currentUser.reset();
    _facade.forgetAutoLogin(); // or the next launch address signs him in again
    refreshAdministrationMode();
    _view.setEnabled(true);
    showLogin();
}

void Kova2BibliothequeMediator::onLogoutFailed(const QString& reason)
{
    _view.setEnabled(true);
    _facade.showErrorPopup(reason.isEmpty() ? ErrorMessage::ERRROR_7 : reason);
    // The library may still show the books of the device, or a list that is no longer stored.
    sendNotification(NotificationList::REFRESH_PRODUCTS);
}

// ---- The screens

void Kova2BibliothequeMediator::showLogin()
{
    _view.push(Screen::Login);
}

void Kova2BibliothequeMediator::showLibrary(bool grid)
{
    _view.setGridMode(grid);
    _view.push(Screen::Library, grid);
}

void Kova2BibliothequeMediator::switchDisplayMode(bool grid)
{
    _view.setGridMode(grid);
    // The notification counts the other way round from setGridMode(): true stands for the list, so
    // a click on the grid button sends false.
    sendNotification(NotificationList::SWITCH_DISPLAY_MODE, !grid);
}

void Kova2BibliothequeMediator::onRefreshClick()
{
    if (_networkEnabled)
        sendNotification(NotificationList::REFRESH_PRODUCTS);
    else
        askForNetwork(&Kova2BibliothequeMediator::onRefreshClick, ErrorMessage::ERRROR_12);
}

void Kova2BibliothequeMediator::askForNetwork(
    void (Kova2BibliothequeMediator::*act)(), const QString& refusal)
{
    // The answer may come late, so the screen of the click is remembered: if the user has gone
    // from the library to the help by then, neither the action nor the refusal follows.
    const auto go = [this, act, refusal, screen = _view.activeScreen()](bool isOnline) {
        if (_view.activeScreen() != screen)
            return; // the user has turned to something else
        if (isOnline)
            (this->*act)();
        else
            _facade.showErrorPopup(refusal);
    };
    NetworkMonitor::getInstance().askAgain(*this, go);
}

void Kova2BibliothequeMediator::readProduct(const Payload& product)
{
    // Checked before anything changes, or a body without a product would leave the header hidden
    // with no book open.
    if (!product.object<ProductVo>())
        return;
    _view.setHeaderVisible(false);
    _view.push(Screen::Reader, product);
}

void Kova2BibliothequeMediator::backToLibrary()
{
    // Undoes what readProduct() hid.
    _view.setHeaderVisible(true);
    showLibrary(_view.gridMode());
}

// ---- The menu

void Kova2BibliothequeMediator::onMenuClick()
{
    if (!_menu) {
        _menu = _view.makeMenu();
        _menu->listen(runtime::popup::Close, this, &Kova2BibliothequeMediator::onMenuClose);
        // Earlier refreshes found no menu and skipped it, so the new one has to catch up with the
        // current state.
        refreshAdministrationMode();
    }
    if (_menu->isOpen())
        _menu->close();
    else
        _menu->open(_view.menuBtn());
}

void Kova2BibliothequeMediator::onMenuClose(const runtime::Event& event)
{
    // Without a commit the choice stays empty and matches no entry.
    const auto choice = event.info()["commit"].toBool() ? event.info()["data"].toText() : QString();
    if (choice == "adminBtn")
        toggleAdministrationMode();
    else if (choice == "aboutBtn")
        _view.push(Screen::About);
    else if (choice == "helpBtn")
        _view.push(Screen::Help);
}

// ---- The administration mode

void Kova2BibliothequeMediator::toggleAdministrationMode()
{
    // The library screen goes before the user is exchanged, so that nobody registered for it lives
    // through the change; showLibrary() then pushes a new one for the other user.
    if (_view.activeScreen() == Screen::Library)
        _view.popAll();
    if (_administrationMode)
        leaveAdministrationMode();
    else
        enterAdministrationMode();
    showLibrary(_view.gridMode());
}

void Kova2BibliothequeMediator::enterAdministrationMode()
{
    _administrationMode = true;
    // The menu exists here, because this mode is entered only by choosing one of its entries.
    _menu->setAdminLabel(LeaveAdministration);
    // With a teacher signed in, currentUser goes from the teacher to the administrator and
    // lastConnectedUser from null to the teacher. leaveAdministrationMode() turns both back.
    _facade.lastConnectedUser = std::exchange(_facade.currentUser, UserVo::administrator());
    refreshAdministrationMode();
}

void Kova2BibliothequeMediator::leaveAdministrationMode()
{
    _administrationMode = false;
    _menu->setAdminLabel(EnterAdministration);
    _facade.currentUser = std::exchange(_facade.lastConnectedUser, nullptr);
    refreshAdministrationMode();
}

void Kova2BibliothequeMediator::refreshAdministrationMode()
{
    _view.setAdminLabelVisible(_administrationMode);
    // An administrator who signed in as such has no library of his own to go back to.
    const bool hasOtherSide = !_administrationMode || _facade.lastConnectedUser;
    // A teacher sees the entry in both modes, since lastConnectedUser is set while he administers.
    // For a direct administrator the mode is on and lastConnectedUser is null, so it is hidden;
    // for a pupil _couldAdmin is already false.
    if (_menu)
        _menu->adminVisible(_couldAdmin && hasOtherSide);
}

} // namespace library
