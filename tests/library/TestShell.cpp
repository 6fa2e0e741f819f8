/*
 * Sends notifications, clicks and launch addresses to the shell and checks what reaches the fake
 * application: screens, error texts, header, menu and popups. No service or network answers here,
 * so a test sends LOGIN_SUCCESS or NETWORK_CHANGE itself, or steps the frame clock until the shell
 * gives up waiting. Tests first call start(), then usually signIn(); a stored user or a launch
 * address that should count at startup has to be there before start().
 */
#include "library/FakeApplication.h"
#include "library/LibraryTest.h"

#include "library/ApplicationFacade.h"
#include "library/ErrorMessage.h"
#include "library/NotificationList.h"
#include "library/ProductVo.h"
#include "library/UserProxy.h"

#include <gtest/gtest.h>

using namespace library;
using Screen = IApplication::Screen;

namespace {

const QString AlreadyConnected = "Un utilisateur est déjà connecté. Autologin impossible.";
const QString WrongIds = "Votre identifiant et (ou) votre mot de passe est incorrect";

// The shell with an application that only writes down what it is told, and with nobody behind the
// commands: the tests answer for them.
class ShellTest : public LibraryTest {
protected:
    void start() { facade().startup(application); }
    void signIn(const QString& profil)
    {
        // LOGIN_SUCCESS is sent without a user, so currentUser has to be set before it goes out.
        facade().currentUser = std::make_shared<UserVo>();
        facade().currentUser->profil = profil;
        facade().sendNotification(NotificationList::LOGIN_SUCCESS);
    }
    void chooseInMenu(const QString& entry)
    {
        // The menu is opened first, then closed with the entry as its answer. A plain close(), as
        // used further down, chooses nothing.
        application.click(application.menuBtn());
        application.menu->close(true, entry);
    }
    void goOnline(bool online) { facade().sendNotification(NotificationList::NETWORK_CHANGE, online); }

    FakeApplication application;
};

TEST_F(ShellTest, ShowsTheLoginWhenNobodyIsStored)
{
    start();
    EXPECT_EQ(application.screens, QList<Screen>{ Screen::Login });
    EXPECT_FALSE(application.isConnected);
}

TEST_F(ShellTest, AStoredUserFindsHisLibrary)
{
    storeUser(UserProxy::PROFIL_PROF);
    application.grid = false;
    facade().invoke({ "t://login=a&password=b&profil=profilEleve" });
    start();

    EXPECT_EQ(application.screens, QList<Screen>{ Screen::Library });
    // The library screen gets the display mode as its data: false here, because grid was switched
    // off before the start.
    EXPECT_FALSE(application.lastData.flag());
    EXPECT_TRUE(application.isConnected);
    // The stored user wins over the one in the launch address. The refusal is shown only a frame
    // later, so there is no error yet.
    EXPECT_TRUE(application.errors.isEmpty());

    nextFrame();
    EXPECT_EQ(application.errors, QStringList(AlreadyConnected));
}

TEST_F(ShellTest, SignsInWithTheLaunchAddress)
{
    struct Case {
        QString profil;
        QString aclType;
    };
    for (const auto& [profil, aclType] : { Case{ "profilProf", "ACL_MORTAVE_DRAVELLE" },
             Case{ "profilEleve", "ACL_VUQ" }, Case{ "profilAdmin", "ACL_VUQ" } }) {
        // Values from launch addresses are kept between calls, so each case needs a new start to
        // begin without those of the case before.
        restart();
        const auto logins = hear(NotificationList::LOGIN);
        facade().invoke({ "t://login=anna&password=p" });
        start();
        // The address names no profil, and without it no login is sent.
        EXPECT_TRUE(logins->empty());

        facade().invoke({ "t://profil=" + profil, "ignored" }); // the earlier values remain
        ASSERT_EQ(logins->size(), 1u);
        // The address says "password" where the command expects "pwd", and acl_type isn't in the
        // address at all but follows from profil: profilProf has a value of its own, the other two
        // share ACL_VUQ.
        const auto params = logins->front().object<MirtCommandParams>();
        EXPECT_EQ(params->getParam("login").text(), "anna");
        EXPECT_EQ(params->getParam("pwd").text(), "p");
        EXPECT_EQ(params->getParam("profil").text(), profil);
        EXPECT_EQ(params->getParam("acl_type").text(), aclType);

        // A lone percent sign is an incomplete escape. It must not lead to a second login.
        facade().invoke({ "t://profil=%" });
        EXPECT_EQ(logins->size(), 1u);
    }
}

TEST_F(ShellTest, AFailedLoginIsToldOnlyWhileNobodyIsSignedIn)
{
    start();
    facade().sendNotification(NotificationList::LOGIN_FAILED);
    EXPECT_EQ(application.errors, QStringList(WrongIds));

    signIn(UserProxy::PROFIL_ELEVE);
    // With a user signed in, the same notification adds nothing: the list still holds the one text
    // from before.
    facade().sendNotification(NotificationList::LOGIN_FAILED);
    EXPECT_EQ(application.errors, QStringList(WrongIds));
}

TEST_F(ShellTest, TheHeaderSwitchesBetweenGridAndList)
{
    start();
    signIn(UserProxy::PROFIL_ELEVE);
    const auto switches = hear(NotificationList::SWITCH_DISPLAY_MODE);

    application.click(application.listBtn());
    EXPECT_FALSE(application.grid);
    application.click(application.gridBtn());
    EXPECT_TRUE(application.grid);
    ASSERT_EQ(switches->size(), 2u);
    // The flag in the notification is the reverse of application.grid: true asks for the list,
    // false for the grid.
    EXPECT_TRUE(switches->front().flag());
    EXPECT_FALSE(switches->back().flag());
}

TEST_F(ShellTest, RefusesWhatNeedsTheNetworkWithItsOwnCode)
{
    start();
    signIn(UserProxy::PROFIL_ELEVE);
    const auto wait = [] { // for an answer that doesn't come
        runtime::FrameClock::instance().step(std::chrono::seconds(3));
    };
    application.click(application.refreshBtn());
    wait();
    application.click(application.profilBtn());
    wait();
    chooseInMenu("aboutBtn");
    application.click(application.profilBtn());
    // Each refused action has its own code: the refresh, the profile button and the about entry.
    // No time passes after the last click, and the list still has three entries.
    EXPECT_EQ(application.errors,
        QStringList({ ErrorMessage::ERRROR_12, ErrorMessage::ERRROR_13, ErrorMessage::ERRROR_14 }));
}

TEST_F(ShellTest, ALateAnswerOfTheNetworkDisturbsNobodyWhoReadsByNow)
{
    start();
    signIn(UserProxy::PROFIL_ELEVE);
    application.click(application.profilBtn());
    facade().sendNotification(NotificationList::READ_PRODUCT, std::make_shared<ProductVo>());
    EXPECT_EQ(application.activeScreen(), Screen::Reader);
    // The same three seconds that bring an error in the library must bring none once a book is
    // open.
    runtime::FrameClock::instance().step(std::chrono::seconds(3));
    EXPECT_EQ(application.errors, QStringList());
}

TEST_F(ShellTest, LogsOutAfterConfirmation)
{
    facade().invoke({ "t://login=anna&password=p&profil=profilEleve" });
    storeUser(UserProxy::PROFIL_ELEVE);
    start();
    signIn(UserProxy::PROFIL_ELEVE);
    goOnline(true);

    application.click(application.profilBtn());
    // Closing the popup with false declines the logout, and the user stays signed in; true
    // confirms it.
    application.popup->close(false);
    EXPECT_TRUE(application.isConnected);

    application.click(application.profilBtn());
    application.popup->close(true);
    EXPECT_EQ(application.screens.last(), Screen::Login);
    EXPECT_FALSE(application.isConnected);
    // After a logout the application has to accept input again, or nobody could use the login
    // screen.
    EXPECT_TRUE(application.isEnabled);
    EXPECT_FALSE(facade().currentUser);
    EXPECT_FALSE(storedUser());

    const auto logins = hear(NotificationList::LOGIN);
    // Kept values complete a later address. Had login, password and profil of the first address
    // outlived the logout, this one could sign anna in again.
    facade().invoke({ "t://book=7" });
    EXPECT_TRUE(logins->empty());
}

TEST_F(ShellTest, WhoIsStillStoredIsNotLoggedOut)
{
    start();
    storeUser(UserProxy::PROFIL_ELEVE);
    signIn(UserProxy::PROFIL_ELEVE);
    goOnline(true);
    const auto entry = runtime::storageFolder() + "/store/" + UserVo::ENCRYPTED_LOCAL_KEY;
    // The file has to go first, as no folder can be made where a file stands. A folder with
    // something in it then takes its place, which can't be deleted like a file, so the stored user
    // can't be removed.
    QFile::remove(entry);
    QDir().mkpath(entry + "/in the way");

    application.click(application.profilBtn());
    application.popup->close(true);
    // If the stored user can't be removed, the logout is given up as a whole: error, library
    // screen and current user all stay consistent with somebody still being signed in.
    EXPECT_EQ(application.errors, QStringList(ErrorMessage::ERRROR_7));
    EXPECT_EQ(application.screens.last(), Screen::Library);
    EXPECT_TRUE(application.isConnected);
    EXPECT_TRUE(application.isEnabled);
    EXPECT_TRUE(facade().currentUser);
}

TEST_F(ShellTest, ATeacherManagesTheDeviceAndComesBack)
{
    start();
    signIn(UserProxy::PROFIL_PROF);
    const auto teacher = facade().currentUser;

    chooseInMenu("adminBtn");
    EXPECT_EQ(facade().currentUser->profil, "profilAdmin");
    EXPECT_TRUE(application.hasAdminLabel);
    EXPECT_TRUE(application.menu->hasAdminEntry);
    EXPECT_EQ(application.menu->adminLabel, "Retour à la bibliothèque");
    EXPECT_EQ(application.screens, QList<Screen>{ Screen::Library });

    chooseInMenu("adminBtn");
    // Compares the pointers: the very user object from before comes back, not a new one with the
    // same values.
    EXPECT_EQ(facade().currentUser, teacher);
    EXPECT_FALSE(facade().lastConnectedUser);
    EXPECT_FALSE(application.hasAdminLabel);
    EXPECT_EQ(application.menu->adminLabel, "Administrer l'appareil");
    EXPECT_EQ(application.screens, QList<Screen>{ Screen::Library });
}

TEST_F(ShellTest, ATeacherWhoLogsOutWhileManagingTheDeviceLeavesNothingBehind)
{
    start();
    storeUser(UserProxy::PROFIL_PROF);
    signIn(UserProxy::PROFIL_PROF);
    goOnline(true);
    chooseInMenu("adminBtn");

    application.click(application.profilBtn());
    // Two users have to be forgotten here, the administrator in currentUser and the teacher kept
    // in lastConnectedUser.
    application.popup->close(true);
    EXPECT_EQ(application.screens.last(), Screen::Login);
    EXPECT_FALSE(application.hasAdminLabel);
    EXPECT_EQ(application.menu->adminLabel, "Administrer l'appareil");
    EXPECT_FALSE(facade().currentUser);
    EXPECT_FALSE(facade().lastConnectedUser);
    EXPECT_FALSE(storedUser()); // so that somebody else can sign in

    signIn(UserProxy::PROFIL_ELEVE);
    EXPECT_FALSE(application.hasAdminLabel);
    // A pupil who signs in next must not inherit the teacher's entry for managing the device.
    EXPECT_FALSE(application.menu->hasAdminEntry);
}

TEST_F(ShellTest, AnAdministratorLeavesWithoutALogout)
{
    start();
    signIn(UserProxy::PROFIL_ADMIN);
    goOnline(true);
    const auto logouts = hear(NotificationList::LOGOUT);
    EXPECT_TRUE(application.hasAdminLabel);
    application.click(application.menuBtn());
    // Someone who signed in as administrator has no teacher to return to, so the menu offers no
    // switch.
    EXPECT_FALSE(application.menu->hasAdminEntry);
    application.menu->close();

    application.click(application.profilBtn());
    application.popup->close(true);
    // The login screen comes back without a LOGOUT notification, so whatever listens for it isn't
    // told when an administrator leaves.
    EXPECT_TRUE(logouts->empty());
    EXPECT_EQ(application.screens.last(), Screen::Login);
    EXPECT_FALSE(application.hasAdminLabel);

    // A complete address now raises no "already connected" error, which shows that nobody counts
    // as signed in any more.
    facade().invoke({ "t://login=a&password=b&profil=profilEleve" });
    nextFrame();
    EXPECT_TRUE(application.errors.isEmpty());
}

TEST_F(ShellTest, TheMenuButtonOpensAndClosesTheMenu)
{
    start();
    auto& button = application.menuBtn();
    // These clicks go through the stage, which has to find the button by its place, so it needs a
    // size and a finished layout first.
    button.resizeTo(40, 40);
    application.stage().update();
    // A press beside the menu closes it too. The second click must therefore leave it closed, and
    // not close it on the press only to open it again.
    for (const bool isOpen : { true, false, true }) {
        application.stage().click(button);
        EXPECT_EQ(application.menu->isOpen(), isOpen);
    }
    application.stage().press({ 500, 500 });
    EXPECT_FALSE(application.menu->isOpen());
}

TEST_F(ShellTest, ABookFillsTheWholeApplication)
{
    start();
    signIn(UserProxy::PROFIL_ELEVE);
    application.grid = false;

    // A body that isn't a ProductVo is ignored and the library stays on the screen.
    facade().sendNotification(NotificationList::READ_PRODUCT, "not a product");
    EXPECT_EQ(application.screens.last(), Screen::Library);

    const auto book = std::make_shared<ProductVo>();
    facade().sendNotification(NotificationList::READ_PRODUCT, book);
    EXPECT_EQ(application.screens.last(), Screen::Reader);
    EXPECT_EQ(application.lastData.object<ProductVo>(), book);
    EXPECT_FALSE(application.hasHeader);

    facade().sendNotification(NotificationList::BACK_TO_LIBRARY);
    EXPECT_EQ(application.screens.last(), Screen::Library);
    EXPECT_TRUE(application.hasHeader);
    // The display mode survives the reading: grid is still off, so the library comes back as a
    // list.
    EXPECT_FALSE(application.lastData.flag());
}

TEST_F(ShellTest, TheSameErrorNeverLiesAboveItself)
{
    start();
    // application.popup holds just the latest popup, so the earlier ones are kept here.
    std::vector<std::shared_ptr<runtime::Popup>> popups;
    for (const char* text : { "x", "y", "x" }) {
        facade().showErrorPopup(text);
        popups.push_back(application.popup);
    }
    // The second "x" closes the first one, while "y", with another text, stays open.
    EXPECT_FALSE(popups[0]->isOpen());
    EXPECT_TRUE(popups[1]->isOpen());
    EXPECT_TRUE(popups[2]->isOpen());
}

TEST_F(ShellTest, AnErrorPopupTakesAThirdOfTheWidthOrHalfOfIt)
{
    start();
    // A stage of 900 by 600 is wider than high and gives a third, 300. One of 800 by 1000 is
    // higher than wide and gives half, 400.
    for (const auto& [size, width] :
        { std::pair(QSizeF(900, 600), 300), std::pair(QSizeF(800, 1000), 400) }) {
        application.stage().setStageSize(size);
        facade().showErrorPopup("x");
        application.stage().update();
        EXPECT_TRUE(application.popup->isOpen());
        EXPECT_EQ(application.popup->width(), width);
    }
}

} // namespace
