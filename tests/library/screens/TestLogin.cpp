/*
 * Checks the sign-in screen: the choice of a profile, the form that follows it, and what the
 * message line, the spinner and the popup tell about the answer. A test chooses a profile, fills
 * in the form and presses the button to connect. start() is used where the network must be known
 * beforehand, open() where the question is still pending or is to fail. Notifications and the
 * stored user show whether somebody was really signed in.
 */
#include "library/LoginCommand.h"
#include "library/screens/LoginView.h"
#include "library/screens/ScreenTest.h"

using namespace library;

namespace {

class LoginTest : public ScreenTest {
protected:
    void choose(const QString& profile)
    {
        press(profile);
        // The form slides in after the press, so the clock is moved on before a test fills in its
        // fields.
        slide();
    }
    void slide() { runtime::FrameClock::instance().step(std::chrono::milliseconds(300)); } // the next step in
    void fillIn(const QString& login, const QString& password)
    {
        type("loginTI", login);
        type("pwdTI", password);
    }
    QString message() const { return label("infoMsg"); }
};

TEST_F(LoginTest, SendsWhatWasTypedWithTheChosenProfile)
{
    start();
    const auto logins = hear(NotificationList::LOGIN);
    press("teacherTitle"); // only names the button above
    // There is nothing to go back to, so the press on the title has not led to the form.
    EXPECT_FALSE(stage->back());
    // Refused, nobody is signed in and the form stays for the presses that follow.
    service.faults().set("/plax.php/UserAuthentification", service::Fault::refusal("non"));
    choose("teacherBtn");
    fillIn("anna", "");
    press("connectBtn");
    EXPECT_EQ(message(), LoginView::MISSING_FIELD);

    fillIn("anna", "p");
    pressEnterIn("loginTI");
    // Neither the empty password nor Enter in the first field has sent anything.
    EXPECT_TRUE(logins->empty());

    // Enter in the password field sends, just as the button does, which makes two in all.
    pressEnterIn("pwdTI");
    press("connectBtn");
    EXPECT_EQ(message(), "");
    ASSERT_EQ(logins->size(), 2u); // one for each press
    const auto params = logins->back().object<MirtCommandParams>();
    EXPECT_EQ(params->getParam("login").text(), "anna");
    EXPECT_EQ(params->getParam("pwd").text(), "p");
    EXPECT_EQ(params->getParam("acl_type").text(), "ACL_MORTAVE_DRAVELLE");
    EXPECT_EQ(params->getParam("profil").text(), "profilProf");
}

TEST_F(LoginTest, AsksForTheNetworkOnceMoreBeforeItSaysThatThereIsNone)
{
    // Set before the application opens, so that the question at its start fails as well.
    service.faults().set("/plax.php", { .instead = service::Response::ofStatus(503) });
    open();
    choose("studentBtn");
    fillIn("eleve", "tessaro");
    press("connectBtn");
    EXPECT_TRUE(sees("spinner"));
    ASSERT_TRUE(waitFor([this] { return !sees("spinner"); }));
    EXPECT_EQ(message(), LoginView::NETWORK_ERROR);

    // Asks again, and he leaves the form while the answer is still due.
    press("connectBtn");
    EXPECT_TRUE(stage->back()); // he has thought better of it
    slide();
    ASSERT_TRUE(waitFor([this] { return !sees("spinner"); }));
    // The late answer must not write its error into a form that was left.
    EXPECT_EQ(message(), "");

    service.faults().clear();
    choose("studentBtn");
    fillIn("eleve", "tessaro");
    press("connectBtn");
    EXPECT_TRUE(waitFor([] { return storedUser() != nullptr; }));
}

TEST_F(LoginTest, AnAnswerOfTheNetworkSignsInNobodyWhoIsStillTyping)
{
    open(); // the network isn't known yet
    const auto logins = hear(NotificationList::LOGIN);
    choose("studentBtn");
    fillIn("eleve", "tessaro");
    // The sign-in now waits for the network. Going back has to drop it, or the answer would send
    // it while the next form is being filled in.
    press("connectBtn");
    EXPECT_TRUE(stage->back());
    slide();
    choose("teacherBtn");
    fillIn("prof", "t");
    ASSERT_TRUE(waitFor([this] { return !sees("spinner"); }));
    EXPECT_TRUE(logins->empty());
}

TEST_F(LoginTest, ARefusalIsToldInTheLineAndInAPopup)
{
    start();
    choose("studentBtn");
    fillIn("eleve", "wrong");
    press("connectBtn");
    ASSERT_TRUE(waitFor([this] { return sees("closeBtn"); }));
    EXPECT_TRUE(error().contains(LoginCommand::WRONG_IDS));
    // The line keeps the message after the popup has been closed.
    EXPECT_EQ(message(), LoginCommand::WRONG_IDS);
    EXPECT_EQ(see<runtime::TextInput>("loginTI").text(), "eleve");

    EXPECT_TRUE(stage->back()); // to the choice of the profile
    EXPECT_FALSE(stage->back());
    choose("studentBtn");
    // Going back empties the form; after the refusal alone the login was still there.
    EXPECT_EQ(see<runtime::TextInput>("loginTI").text(), "");
    EXPECT_EQ(message(), "");
}

TEST_F(LoginTest, TwoPressesSignInOnceAndShowNoError)
{
    start();
    choose("studentBtn");
    fillIn("eleve", "tessaro");
    press("connectBtn");
    press("connectBtn");
    // Listening after both presses is early enough, because the answers come only while the test
    // waits.
    const auto failed = hear(NotificationList::LOGIN_FAILED);
    ASSERT_TRUE(waitFor([&] { return !failed->empty(); })); // the second one finds the user stored
    // The failure of the second press is heard but not shown, since the user is already signed in.
    EXPECT_EQ(error(), "");
    EXPECT_TRUE(waitFor([this] { return library().list().count() == 2; }));
    EXPECT_EQ(storedUser()->login, "eleve");
}

TEST_F(LoginTest, ShowsThatTheServiceIsAsked)
{
    // Set before open(), so that the startup itself tries to sign in.
    facade().autoLogin = "eleve"; // of the launch address
    facade().autoPassword = "wrong";
    facade().autoProfil = UserProxy::PROFIL_ELEVE;
    open();
    EXPECT_TRUE(sees("spinner"));
    // Waits for the network too, so that the sign-in by hand below begins with a known one.
    ASSERT_TRUE(waitFor([this] { return sees("closeBtn") && facade().networkAvailable; }));
    error();
    EXPECT_FALSE(sees("spinner"));

    choose("studentBtn");
    fillIn("eleve", "wrong");
    press("connectBtn");
    EXPECT_TRUE(sees("spinner"));
    ASSERT_TRUE(waitFor([this] { return sees("closeBtn"); }));
    EXPECT_FALSE(sees("spinner"));
}

TEST_F(LoginTest, HasTheWidthThatFitsTheWindowWhenItIsFirstSeen)
{
    start();
    const auto width = [this] {
        return see("profilGroup").width();
    };
    EXPECT_EQ(width(), 500);
    stage->setStageSize({ 1920, 1080 }); // maximised before it appears
    // Until it has been drawn, the form follows the window: 500 at a width of 1024, 800 at 1920.
    EXPECT_EQ(width(), 800);
    // Drawing counts as being seen; from here on the width stays, even in a narrower window.
    stage->snapshot();
    stage->setStageSize({ 1080, 1920 });
    EXPECT_EQ(width(), 800);
}

TEST_F(LoginTest, ThePasswordIsNeverSeen)
{
    start();
    choose("studentBtn");
    fillIn("same", "same");
    const auto picture = [this](const QString& name) {
        return see<runtime::TextInput>(name).textDisplay->snapshot();
    };
    // Both fields hold the same text, so equal pictures would mean that the password is drawn in
    // letters.
    EXPECT_NE(picture("pwdTI"), picture("loginTI"));
    // As long as the other word but with one letter changed: the picture may depend on the length,
    // not on the letters.
    type("pwdTI", "sane");
    const auto dots = picture("pwdTI");
    type("pwdTI", "same");
    EXPECT_EQ(picture("pwdTI"), dots);
}

} // namespace
