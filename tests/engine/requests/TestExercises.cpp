/*
 * Checks that exercises and saved answers are read from the sample book, and that class results
 * are fetched from a server. Exercises runs its requests in an open book, while ClassResults has a
 * local service for the server and a scripted host for the mediator. Results come over the
 * network, so they are awaited, and they are compared as JSON, where "null" means that there was
 * nothing to show. Replies are replaced through the service's faults, which hold until they are
 * set again.
 */
#include "SampleBookTest.h"
#include "ScriptedHost.h"

#include "engine/requests/ExerciseDataRequest.h"
#include "engine/requests/ExerciseGetUserDataRequest.h"
#include "engine/requests/ExerciseGetUserViewRequest.h"
#include "engine/requests/ExerciseReportRequest.h"
#include "engine/requests/ExerciseSetUserDataRequest.h"
#include "engine/requests/ExerciseSettingsRequest.h"
#include "service/PublisherService.h"

#include <QJsonDocument>
#include <QJsonObject>

namespace engine {
namespace {

using runtime::Value;

class Exercises : public SampleBookTest {
protected:
    // The id is looked up by the resource's code, so the tests don't depend on numbers in the
    // sample.
    Value exercise() { return Value::object({ { "resource_id", idOf("exo-volcans-schema") } }); }
};

TEST_F(Exercises, AreReadFromTheBook)
{
    const auto data = run<ExerciseDataRequest>(exercise());
    EXPECT_EQ(data["title"], "Je légende un schéma");
    EXPECT_EQ(fileAt(data["source"]), "exercice.xml");
    // The folder of the source also holds the exercise's picture, so another file name at the same
    // address is enough to reach it.
    EXPECT_EQ(fileAt(data["source"].toText().replace("exercice.xml", "coupe.png")), "coupe.png");
    EXPECT_TRUE(run<ExerciseDataRequest>(Value::object({ { "resource_id", -1 } })).isNull());

    const auto settings = run<ExerciseSettingsRequest>().toXml();
    ASSERT_TRUE(settings);
    EXPECT_FALSE(settings->elements().empty());
}

TEST_F(Exercises, GiveBackTheAnswersSavedLast)
{
    EXPECT_TRUE(run<ExerciseGetUserDataRequest>(exercise()).isNull());
    // What is saved and what is read back. One pair of quotes around the text is taken off: ""a""
    // comes back as "a", and a lone quote as nothing.
    const std::pair<const char*, const char*> cases[] = {
        { R"({"attempts":1})", R"({"attempts":1})" },
        { R"("{"attempts":2}")", R"({"attempts":2})" },
        { R"(""a"")", R"("a")" },
        { R"(")", "" },
        { "", "" },
    };
    for (const auto& [saved, read] : cases) {
        auto answers = exercise();
        answers.set("data", saved);
        // Each round saves over the one before, so reading has to give the newest answers.
        EXPECT_TRUE(run<ExerciseSetUserDataRequest>(answers).isNumber());
        EXPECT_EQ(run<ExerciseGetUserDataRequest>(exercise()), read);
    }
}

// The server of class results.
class ClassResults : public testing::Test {
protected:
    ClassResults()
    {
        service.start();
        // The requests find the server through the environment, so it is started before its
        // address is put there.
        useServer(service.address());
        service.setExercises(QJsonDocument::fromJson(R"({ "7": {
            "report": { "reportExeClass": 0.5, "users": [{ "nome": "Zoé" }] },
            "answers": [{ "nome": "Zoé +1", "cognome": "L'Hay & Fils=100%",
                          "activities": [{ "activity": "a+b&c", "data": [2] }, 3] }] } })")
                                 .object());
    }
    // The environment belongs to the process and would otherwise reach later tests.
    ~ClassResults() override { qunsetenv("TESSARO_EXERCISES_URL"); }

    static void useServer(const QString& address) { qputenv("TESSARO_EXERCISES_URL", address.toUtf8()); }

    QString report() { return host.await<ExerciseReportRequest>(parsed(R"({"resource_id": 7})")); }
    static Value pupil()
    {
        // Plus, ampersand, equals and percent signs have a meaning in form data, so the pupil is
        // found only if they arrive encoded.
        return parsed(R"({"name": "Zoé +1", "surname": "L'Hay & Fils=100%", "resource_id": 7})");
    }

    service::PublisherService service{ {} };
    ScriptedHost host;
};

TEST_F(ClassResults, ComeAsTextWhateverTheNamesHold)
{
    // Written once more as JSON because the report is text: a quoted string is expected, not an
    // object.
    EXPECT_EQ(report(), runtime::json::write(R"({"reportExeClass":0.5,"users":[{"nome":"Zoé"}]})"));
    // An object among the activities gains showingReport; the bare 3 is passed on as it is.
    EXPECT_EQ(host.await<ExerciseGetUserViewRequest>(pupil()),
        runtime::json::write(R"([{"activity":"a+b&c","data":[2],"showingReport":true},3])"));
    EXPECT_EQ(host.await<ExerciseGetUserViewRequest>(parsed(R"({"name": "Tom", "resource_id": 7})")), "null");
}

TEST_F(ClassResults, AreNothingWhenTheServerFails)
{
    // A failing status with a well-formed body, an empty result, a body without a result, and one
    // that is no form at all.
    const service::Response answers[] = {
        { .status = 500, .body = "result=%221%22" },
        { .body = "result=" },
        { .body = "no=%221%22" },
        { .body = "<html>" },
    };
    for (const auto& answer : answers) {
        service.faults().set("/uzo/", { .instead = answer });
        EXPECT_EQ(report(), "null") << answer.body.toStdString();
    }
    // The result decodes to: no "JSON". The report passes it on as text, while the pupil's view
    // needs JSON and becomes null.
    service.faults().set("/uzo/", { .instead = service::Response{ .body = "no=1&result=no+%22JSON%22" } });
    EXPECT_EQ(report(), R"("no \"JSON")");
    EXPECT_EQ(host.await<ExerciseGetUserViewRequest>(pupil()), "null");
    service.stop();
    EXPECT_EQ(report(), "null");
    qunsetenv("TESSARO_EXERCISES_URL");
    EXPECT_EQ(report(), "null");
}

TEST_F(ClassResults, SendNoNamesWhereOthersReadAlong)
{
    useServer("http://results.example");
    // run() doesn't wait, so a request still on its way would read "running" here.
    EXPECT_EQ(host.run<ExerciseGetUserViewRequest>(pupil()), "null"); // at once: nothing is sent

    service::PublisherService other{ {} };
    other.start();
    // A 307 redirect asks for the same request, body included, at the new address; following it
    // would hand the names to the second server.
    service.faults().set("/uzo/",
        { .instead = service::Response{ .status = 307, .location = other.address().toLatin1() + "/uzo/" } });
    useServer(service.address());
    EXPECT_EQ(host.await<ExerciseGetUserViewRequest>(pupil()), "null");
    EXPECT_TRUE(other.requests().empty());
}

TEST_F(ClassResults, AreForgottenWithTheMediator)
{
    // Long enough for the request to be removed while its answer is still under way.
    service.faults().set("/uzo/", { .delay = std::chrono::milliseconds(200) });
    EXPECT_EQ(host.run<ExerciseReportRequest>(parsed(R"({"resource_id": 7})")), "running");
    const std::weak_ptr<runtime::View> request = host.mediator->children().front();
    host.root->remove(host.mediator.get());
    // The host's own pointer has to go too, or the mediator would live on and keep the request as
    // its child.
    host.mediator.reset();
    EXPECT_TRUE(request.expired());
    QTest::qWait(300); // nobody is left to hear the answer
}

} // namespace
} // namespace engine
