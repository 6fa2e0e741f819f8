/*
 * Logs in against a test service and checks who gets in, what is stored and what the service and
 * the log get to see. logIn() sends the LOGIN notification and waits for whichever of the two
 * outcomes comes first, so the tests can treat a login as one call with a result. The last test
 * needs neither service nor storage and checks only how request addresses are written.
 */
#include "library/MirtCommandParams.h"
#include "library/NotificationList.h"
#include "library/RESTDelegate.h"
#include "library/ServiceTest.h"

using namespace library;

namespace {

class UsersTest : public ServiceTest {
protected:
    // What a login ends with.
    QString logIn(const QString& login, const QString& pwd, const QString& aclType, const QString& profil)
    {
        // Both listeners have to be in place before LOGIN is sent, or an outcome that comes at
        // once would be missed and the wait would not see it.
        const auto good = hear(NotificationList::LOGIN_SUCCESS);
        const auto bad = hear(NotificationList::LOGIN_FAILED);
        auto params = std::make_shared<MirtCommandParams>();
        params->addParam("login", login);
        params->addParam("pwd", pwd);
        params->addParam("acl_type", aclType);
        params->addParam("profil", profil);
        facade().sendNotification(NotificationList::LOGIN, params);
        waitFor([&] { return !good->empty() || !bad->empty(); });
        // The cases below compare these very spellings, so a change here has to be made there too.
        return good->empty() ? "loginFailed" : "loginSucces";
    }
    QString logInPupil() { return logIn("eleve", "tessaro", "ACL_VUQ", "profilEleve"); }
};

TEST_F(UsersTest, TheRoleMustFitTheProfile)
{
    struct Case {
        const char* login;
        const char* aclType;
        const char* profil;
        const char* outcome;
    };
    const Case cases[] = {
        { "eleve", "ACL_VUQ", "profilEleve", "loginSucces" },
        { "eleve", "ACL_VUQ", "profilAdmin", "loginFailed" },
        { "appareils", "ACL_VUQ", "profilAdmin", "loginSucces" },
        { "appareils", "ACL_VUQ", "profilEleve", "loginFailed" },
        { "professeur", "ACL_MORTAVE_DRAVELLE", "profilProf", "loginSucces" },
        { "personne", "ACL_VUQ", "profilEleve", "loginFailed" },
    };
    for (const auto& test : cases) {
        // A stored pupil makes the next pupil's login fail, so each case needs an empty storage to
        // be judged by its role alone.
        freshStorage();
        EXPECT_EQ(logIn(test.login, "tessaro", test.aclType, test.profil), test.outcome)
            << test.login << ' ' << test.profil;
    }
}

TEST_F(UsersTest, APupilStaysSignedInAcrossRestarts)
{
    ASSERT_EQ(logInPupil(), "loginSucces");
    const auto user = facade().currentUser;
    restart();

    const auto stored = storedUser();
    ASSERT_TRUE(stored);
    EXPECT_EQ(stored->login, "eleve");
    EXPECT_EQ(stored->password, "tessaro");
    EXPECT_EQ(stored->profil, "profilEleve");
    EXPECT_EQ(stored->uid_user, user->uid_user);
    EXPECT_TRUE(stored->json.isDeepEqual(user->json));

    EXPECT_EQ(logInPupil(), "loginFailed"); // somebody is stored
    // An administrator may sign in although a pupil is stored, and doesn't take the pupil's place
    // in the storage.
    EXPECT_EQ(logIn("appareils", "tessaro", "ACL_VUQ", "profilAdmin"), "loginSucces");
    EXPECT_EQ(storedUser()->login, "eleve");
}

TEST_F(UsersTest, EveryFailureOfTheServiceIsAFailedLogin)
{
    auto says = [](const QByteArray& body) {
        return service::Fault{ .instead = service::Response{ .body = body } };
    };
    // From broken transport to well-formed answers that lack one thing: the envelope, the record
    // in it, or the role in the record.
    const std::pair<const char*, service::Fault> cases[] = {
        { "sign-in page", service::Fault::signInPage() },
        { "refusal", service::Fault::refusal("non") },
        { "server error", { .instead = service::Response::ofStatus(500) } },
        { "cut line", { .cutAfter = 10 } },
        { "nothing", says("") },
        { "no envelope", says("{}") },
        { "no record", says(R"({"WebServiceReturn": {"Error": "false", "Result": []}})") },
        { "no role", says(R"({"WebServiceReturn": {"Error": "false", "Result": [{"UIDUser": "1"}]}})") },
    };
    for (const auto& [name, fault] : cases) {
        // Without this the faults of earlier cases could still be in force.
        service.faults().clear();
        service.faults().set("/plax.php/UserAuthentification", fault);
        EXPECT_EQ(logInPupil(), "loginFailed") << name;
        // A failed login must not leave a half-known user in the storage.
        EXPECT_FALSE(storedUser()) << name;
    }
}

TEST_F(UsersTest, WhatOpensAnAccountReachesTheServiceAndNoLog)
{
    QStringList log;
    Logger::getInstance().setLogMethods({ Logger::CUSTOM_LOG });
    Logger::getInstance().setCustomLogMethod([&](int, auto&, auto& text) { log.append(text); });

    logIn("zoé", "se/cr?t#1", "ACL_VUQ", "profilEleve");
    logInPupil();
    // Loading puts the user's id into an address, which is one more thing the log must not show.
    load();
    service.faults().set("/", { .instead = service::Response::ofStatus(500) });
    logIn("zoé", "se/cr?t#1", "ACL_VUQ", "profilEleve");
    service.stop();
    logIn("zoé", "se/cr?t#1", "ACL_VUQ", "profilEleve");
    // The log method refers to the local list, so it has to be taken out before the test ends.
    Logger::getInstance().setCustomLogMethod({});

    const auto requests = service.requests("/plax.php/UserAuthentification/");
    // Four logins, but three requests: the last one was made after the service had stopped.
    ASSERT_EQ(requests.size(), 3u);
    EXPECT_EQ(service.requests("/plax.php/UserGetProducts/U-eleve/").size(), 1u);
    // The slash, question mark and hash of the password stay inside one segment. The empty string
    // at the end comes from the closing slash.
    EXPECT_EQ(requests[0].segments(),
        QStringList({ "plax.php", "UserAuthentification", "zoé", "se/cr?t#1", "ACL_VUQ", "" }));
    // With an empty log the loop below would pass without checking anything.
    EXPECT_FALSE(log.isEmpty());
    for (const auto& line : log)
        for (const char* secret : { "cr?t", "cr%3Ft", "zoé", "zo%C3%A9", "U-eleve" })
            EXPECT_FALSE(line.contains(secret)) << qPrintable(line);
}

TEST_F(UsersTest, AnArgumentNeverChangesThePath)
{
    // In a path these two mean "here" and "one level up", and percent-encoding doesn't change
    // that. Such a login has to fail before a request is sent.
    for (const char* dots : { ".", ".." }) {
        EXPECT_EQ(logIn(dots, "p", "ACL_VUQ", "profilEleve"), "loginFailed");
        EXPECT_EQ(logIn("l", dots, "ACL_VUQ", "profilEleve"), "loginFailed");
    }
    EXPECT_TRUE(service.requests("/plax.php/").empty());
}

TEST(RESTDelegate, WritesEachArgumentAsOneSegment)
{
    // Space, slash, question mark, hash and percent sign are escaped because they would end or
    // alter the segment, and "é" becomes its two UTF-8 bytes. Characters a segment may hold stay
    // as they are. An empty value still takes its place, giving "Action//".
    const std::pair<const char*, const char*> cases[] = {
        { "a b", "a%20b" },
        { "é", "%C3%A9" },
        { "a/b?c#d", "a%2Fb%3Fc%23d" },
        { "anna@ecole.example", "anna@ecole.example" },
        { "50%", "50%25" },
        { ";,:&=+$-_.!~*'()", ";,:&=+$-_.!~*'()" },
        { "", "" },
    };
    for (const auto& [value, segment] : cases) {
        Request request("Action");
        request.addParameter("x", RequestParameter::STRING_TYPE, value);
        EXPECT_EQ(RESTDelegate::address("https://h/plax.php", request),
            QByteArray("https://h/plax.php/Action/") + segment + '/');
    }
    EXPECT_EQ(RESTDelegate::address("https://h", Request("Action")), "https://h/Action/");
}

} // namespace
