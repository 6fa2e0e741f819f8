/*
 * Tests how virtual classes pass work between the book, the web page of the classes and their
 * server. Page takes the place of the web view: it feeds calls into the bridge as scripts would
 * and records what is called back. The Classes fixture opens the sample book as a pupil, points it
 * at a local service and offers steps such as playing, answering, closing and leaving. Faults on
 * that service delay or replace its answers, and the tests then compare the requests it received.
 * Most steps end with settle(), because work is sent in the background.
 */
#include "engine/core/EngineTest.h"

#include "engine/dialogs/CustomAlert.h"
#include "engine/exercises/viewer/ExerciseViewerView.h"
#include "reader/Asker.h"
#include "runtime/system/Files.h"
#include "runtime/values/Json.h"
#include "service/PublisherService.h"
#include "support/FullDisk.h"
#include "support/OwnNetwork.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using runtime::Value;
using service::Account;

// The fixture gives the first exercise to the class from the start. The second stays private until
// a test gives it.
constexpr auto Given = "exo-volcans-qcm", Other = "exo-volcans-texte";
// The first path tells which exercises are given, the second receives results. Faults and request
// counts refer to them.
constexpr auto List = "/virtual_class/current_exercises/", In = "/virtual_class/add_response_to_exercise/";

// The page of the classes, as its scripts and the engine would act.
class Page : public runtime::WebPage {
public:
    // The view creates its page through the factory, so this pointer is how tests reach it. It
    // follows the newest page and turns null when that one is deleted.
    static inline QPointer<Page> current;

    Page() { current = this; }
    void load(const QUrl& address) override { _location = address; }
    void setBridge(const runtime::PageBridge& bridge) override { _bridge = bridge; }
    QUrl location() const override { return _location; }
    void run(const QString& script, const Answer& answer) override
    {
        // A script that wants an answer is taken as the question whether this is the page of the
        // classes. Any other is a call into the page.
        if (answer)
            return answer(isClass);
        // The message is the Base64 text in the last pair of single quotes: f('abc') splits at the
        // quotes into three pieces, and the second from the end is abc.
        const auto message = QByteArray::fromBase64(script.section('\'', -2, -2).toUtf8());
        answers << QString::fromUtf8(message);
    }

    void loaded(bool isThere = true) { _bridge.loaded(isThere); }
    void call(const char* method, const Value& argument = {}, bool wantsAnswer = false)
    {
        auto message = Value::object({ { "method", method }, { "arguments", Value::list({ argument }) } });
        // Naming a callback makes the reply arrive as a call of "took", which run() records in
        // answers.
        if (wantsAnswer)
            message.set("callBack", "took");
        // The bridge gets the prefix that it asked for, then the message in Base64, and also the
        // address the page has at that moment.
        _bridge.called(
            _bridge.calls.at(0) + runtime::json::writeUtf8(message).toBase64(), _location.toString());
    }

    bool isClass = true;
    QStringList answers; // what was called in the page

private:
    QUrl _location;
    runtime::PageBridge _bridge;
};

// A pupil or a teacher with the sample book open, and the stand-in's server of the classes.
class Classes : public EngineTest {
protected:
    Classes()
    {
        QFile::copy(TESSARO_BUILD "/samples/terre.zarn", path("book.zarn"));
        // The factory has to be in place before SetUp() opens the book, and the destructor puts
        // the usual one back for other tests.
        runtime::WebPage::replace(
            [](const runtime::WebPage::Accepts&) -> runtime::WebPage* { return new Page; });
        service.start();
        service.giveExercises({ QJsonObject{ { "id", Given } } });
    }
    ~Classes() override { runtime::WebPage::replace(nullptr); }

    void SetUp() override { enter(pupil); }

    // Opens the book for an account and returns once requests have died down, so a test can count
    // them right away. Whoever isn't a pupil counts as a teacher.
    void enter(const Account& account)
    {
        OpenBook::open();
        ASSERT_TRUE(QTest::qWaitFor([this] { return hasPage(); }));
        classes().setServerUrl(service.address() + service::ClassServer::Path);
        classes().setSessionData(Value::object(
            { { "user_code", account.classCode() }, { "isTeacher", account.role != Account::Pupil } }));
        settle();
    }
    VirtualClassesView& classes() { return *host->screen().vcView(); }
    Page& page() { return *Page::current; }

    void openPage()
    {
        classes().show();
        page().loaded();
    }
    // Acts as the page asking for an exercise and wanting a reply. What is passed in "asked", such
    // as a user_id, goes along with the code.
    void play(const char* code, Value asked = Value::object())
    {
        asked.set("resource_id", code);
        page().call("playResource", asked, true);
    }
    ExerciseViewerView& window() { return the<ExerciseViewerView>(engine()); }
    bool isOpen()
    {
        // Waits for the close button and for the user data, as the window is there before its
        // data. The button is checked first because window() can only be looked up once there is
        // one.
        return QTest::qWaitFor(
            [this] { return engine().find("closeButton") && !window().exerciseUserData().isNull(); }, 5000);
    }
    void closeWindow()
    {
        ASSERT_TRUE(isOpen());
        stage->update();
        stage->click(*window().closeButton);
        settle();
    }
    void answerAndClose(const char* item)
    {
        ASSERT_TRUE(isOpen());
        stage->update();
        stage->click(*window().exercise->activities().display(item));
        stage->type("lave"); // where it is a gap
        closeWindow();
    }
    // As from its mark in the book.
    void openFromBook(const char* code)
    {
        // The book is asked for the resource first, since the request to play takes an id and not
        // the code.
        const auto found = engine().make<tests::Asker>()->ask(
            BookApplicationEvent::GET_RESOURCES, Value::object({ { "resource_code", code } }));
        reader().dispatch(BookApplicationEvent(BookApplicationEvent::PLAY_RESOURCE_REQUEST,
            Value::object({ { "resource_id", found.at(0)["id"] }, { "resource_type_code", "exercise" } })));
    }

    // The book is opened where nothing answers, and the classes say so.
    void enterOffline()
    {
        leave();
        qputenv("TESSARO_PROBE_URL", service.address().toUtf8());
        // Faults apply to paths that begin with the given text, so "/" covers each request. It
        // stays in force after this helper, and tests clear it when the network is to return.
        service.faults().set("/", { .instead = service::Response::ofStatus(503) });
        enter(pupil);
        engine().dispatchBubbling(notice::VirtualClassesRequest);
        ASSERT_TRUE(QTest::qWaitFor([this] { return stage->find("confirmButton"); }));
        EXPECT_FALSE(classes().isOpen());
        stage->update();
        stage->click(*stage->find("confirmButton"));
    }

    // Until nothing is asked any more.
    void settle()
    {
        // Compares the number of requests 300 ms apart until it stays the same. It sees requests
        // and not their answers, so where a fault delays an answer for longer, a test has to wait
        // in addition.
        std::size_t before;
        do {
            before = service.requests().size();
            QTest::qWait(300);
        } while (before != service.requests().size());
    }
    std::vector<std::string> handedIn() const // the codes, in their order
    {
        // Counts attempts, not successes: a result that the server refused is listed too, and once
        // more when it is sent again.
        std::vector<std::string> codes;
        for (const auto& request : service.requests(In))
            codes.push_back(QJsonDocument::fromJson(request.body)["resource_id"].toString().toStdString());
        return codes;
    }
    QString notice()
    {
        // Leaves the notice open, whereas readNotice() also confirms it, so that it no longer
        // covers what is clicked next.
        stage->update();
        return stage->find("confirmButton") ? the<CustomAlert>(*stage).text() : QString();
    }
    std::string readNotice() // none: empty
    {
        const auto text = notice().toStdString();
        if (!text.empty())
            stage->click(*stage->find("confirmButton"));
        return text;
    }

    const Account pupil = service::sampleAccounts()[0], teacher = service::sampleAccounts()[1];
    service::PublisherService service{ {} };
};

using testing::ElementsAre;
using testing::HasSubstr;

} // namespace

TEST_F(Classes, takeWhatPupilsCloseAndThenGoOnWithTheirPage)
{
    openPage();
    play(Given);
    // Hides the page for the time of the exercise and names the method to call in it once the work
    // has been handed in, which is why "refresh" is the last answer below.
    page().call("hideWebView", "refresh");
    answerAndClose("q1_vrai");
    EXPECT_TRUE(classes().isOpen());
    EXPECT_THAT(handedIn(), ElementsAre(Given));
    const auto result = QJsonDocument::fromJson(service.requests(In).back().body)["result"];
    EXPECT_TRUE(result["userData"].isObject() || result["userData"].isArray());
    EXPECT_TRUE(page().answers.contains(R"({"method":"took","arguments":[true]})"));
    EXPECT_EQ(page().answers.back(), R"({"method":"refresh","arguments":[]})");

    openFromBook(Given); // without the page, and as it was
    closeWindow();
    EXPECT_EQ(handedIn().size(), 1);
    // Closed unchanged, the exercise is handed in again because the page asked for it. Opened from
    // the book in the same state it isn't, so the count goes from 1 to 2 here and to 3 with the
    // next play.
    play(Given); // the class wants it again
    closeWindow();
    EXPECT_EQ(handedIn().size(), 2);

    play(Given);
    page().call("closeWebView"); // and doesn't wait for it
    closeWindow();
    EXPECT_FALSE(classes().isOpen());
    EXPECT_EQ(handedIn().size(), 3);
    openFromBook(Given);
    closeWindow();
    EXPECT_EQ(handedIn().size(), 3);
}

TEST_F(Classes, showImpatientPupilsWhatIsDone)
{
    openPage();
    // The slow answer lets the second round begin while the first result is under way. The window
    // is closed by hand in the loop, as closeWindow() would settle first.
    service.faults().set(In, { .delay = std::chrono::milliseconds(700) });
    for (const char* item : { "q1_vrai", "q2_vrai" }) { // again before the first has arrived
        play(Given);
        page().call("hideWebView", "refresh");
        ASSERT_TRUE(isOpen());
        stage->update();
        stage->click(*window().exercise->activities().display(item));
        stage->click(*window().closeButton);
    }
    QTest::qWait(500);
    // Drops the replies to playResource, so that what the wait below finds is a later call.
    page().answers.clear();
    EXPECT_TRUE(QTest::qWaitFor([this] { return !page().answers.empty(); }));
    EXPECT_EQ(page().answers.back(), R"({"method":"refresh","arguments":[]})");
    EXPECT_EQ(handedIn().size(), 2);
}

TEST_F(Classes, takeOnlyWhatWasMade)
{
    openPage();
    // An exercise in which nothing was ever done isn't handed in, even though the page asked for
    // it. One that was answered and then reset counts the same.
    play(Given);
    closeWindow();
    play(Given);
    ASSERT_TRUE(isOpen());
    stage->update();
    stage->click(*window().exercise->activities().display("q1_vrai"));
    stage->click(*window().exercise->resetButton);
    closeWindow();
    EXPECT_THAT(handedIn(), ElementsAre());

    play(Given);
    ASSERT_TRUE(isOpen());
    // Without content there is nothing to answer, so the stroke alone has to make this count as
    // work.
    window().exercise->setContent({}); // one that is only drawn on
    stage->update();
    auto& board = the<AnnotationsBoard>(window());
    board.toolDraw({ .type = "pencil" });
    stage->drag({ 500, 500 }, { 600, 500 });
    stage->click(*window().closeButton);
    settle();
    EXPECT_THAT(handedIn(), ElementsAre(Given));

    // Nobody has erased it where another annotation set is chosen.
    openFromBook(Given);
    ASSERT_TRUE(isOpen());
    // Selects a new, empty annotation set. The stroke belongs to the other one and must still be
    // part of the result that is sent next.
    window().dispatch(BookApplicationEvent(
        BookApplicationEvent::ADD_ANNOTATION_LIST, Value::object({ { "name", "Autre" } }), true));
    answerAndClose("q1_vrai");
    EXPECT_EQ(handedIn().size(), 2);
    EXPECT_TRUE(service.requests(In).back().body.contains("pencil"));
    openFromBook(Given);
    closeWindow();
    EXPECT_EQ(handedIn().size(), 2);
}

TEST_F(Classes, keepTheDrawingOnAZoomThatIsLookedAtAgain)
{
    leave();
    const char* zoom = "zoom-eruptions";
    const auto drawn = Value::object({ { "resource_code", zoom }, { "posted_at", "2026-01-05T09:00:00Z" },
        { "content", R"({"opened":true,"mark":0,"annotations":"a line","userData":null})" } });
    // The stored results are written between leaving and entering, so that the book finds them
    // when it opens.
    runtime::writeFile(path("v_classes.json"),
        runtime::json::writeUtf8(Value::object({ { "resources_results", Value::list({ drawn }) } })));
    enter(pupil);
    openPage();
    play(zoom);
    // isOpen() looks for an exercise window with user data, so for a zoom the test waits for the
    // close button and for the page to be gone.
    ASSERT_TRUE(QTest::qWaitFor([this] { return engine().find("closeButton") && !classes().isOpen(); }));
    stage->update();
    stage->click(*engine().find("closeButton"));
    settle();
    EXPECT_THAT(handedIn(), ElementsAre(zoom));
    // Nothing was drawn this time, so the stored annotations must go out as they were and not be
    // replaced by empty ones.
    EXPECT_TRUE(service.requests(In).back().body.contains("a line"));
}

TEST_F(Classes, takeWorkThatIsGivenDuringTheLesson)
{
    openFromBook(Other); // which isn't given yet
    answerAndClose("fill_1");
    EXPECT_THAT(handedIn(), ElementsAre());

    openPage();
    service.giveExercises({ QJsonObject{ { "id", Other } } });
    // The list can't be fetched, so the page's own request is what shows that this exercise is
    // given.
    service.faults().set(
        "/virtual_class/current_exercises/", { .instead = service::Response::ofStatus(503) });
    play(Other);
    answerAndClose("fill_1");
    EXPECT_THAT(handedIn(), ElementsAre(Other));
    service.faults().clear();

    service.giveExercises({ QJsonObject{ { "id", "exo-volcans-types" } } });
    openFromBook("exo-volcans-types");
    ASSERT_TRUE(isOpen());
    // Lets the list requested on opening arrive before the answer is given.
    settle();
    answerAndClose("MMC_1_1");
    EXPECT_THAT(handedIn(), ElementsAre(Other, "exo-volcans-types"));

    openFromBook("exo-volcans-calcul");
    ASSERT_TRUE(isOpen());
    settle();
    // The list that came on opening doesn't contain this exercise yet, so it has to be learnt at
    // closing that it is given by now.
    service.giveExercises({ QJsonObject{ { "id", "exo-volcans-calcul" } } }); // while it is open
    answerAndClose("fill_1");
    EXPECT_THAT(handedIn(), ElementsAre(Other, "exo-volcans-types", "exo-volcans-calcul"));
}

TEST_F(Classes, takeWhatWasGivenMeanwhileOnceTheServerAnswersAgain)
{
    openFromBook(Other);
    ASSERT_TRUE(isOpen());
    settle();
    service.giveExercises({ QJsonObject{ { "id", Other } } }); // while it is open
    // Now the list fails at closing, so the result has to be kept until a later list names the
    // exercise. updateWork() fetches that one.
    service.faults().set(List, { .instead = service::Response::ofStatus(503) });
    answerAndClose("fill_1");
    EXPECT_THAT(handedIn(), ElementsAre());

    service.faults().clear();
    classes().updateWork();
    settle();
    EXPECT_THAT(handedIn(), ElementsAre(Other));
}

TEST_F(Classes, keepWhatIsClosedWhileNobodyKnowsWhatIsGiven)
{
    service.faults().set(List, { .instead = service::Response::ofStatus(503) });
    service.giveExercises({ QJsonObject{ { "id", Other } } });
    for (const auto& [code, item] : { std::pair(Other, "fill_1"), { "exo-volcans-types", "MMC_1_1" } }) {
        openFromBook(code);
        answerAndClose(item);
    }
    // Leaving and entering again shows that both results are stored with the book and not just
    // held in memory.
    leave();
    enter(pupil);
    EXPECT_THAT(handedIn(), ElementsAre());

    // The first list that arrives decides about both: the one it names is sent, the other becomes
    // private. Giving that one afterwards doesn't send it any more.
    service.faults().clear();
    classes().updateWork();
    settle();
    EXPECT_THAT(handedIn(), ElementsAre(Other));
    service.giveExercises({ QJsonObject{ { "id", "exo-volcans-types" } } }); // what was private stays so
    classes().updateWork();
    settle();
    EXPECT_THAT(handedIn(), ElementsAre(Other));
}

TEST_F(Classes, getWhatWasGivenHoweverLateTheyCanTakeIt)
{
    const auto makeAndClose = [this](const char* item) {
        openFromBook(Given);
        settle();
        answerAndClose(item);
    };
    // A redirect leads to some page that answers normally, but this is no receipt for the result.
    // It has to be kept and the pupil told so, once.
    service.faults().set(In, { .instead = service::Response::redirect("/") }); // to a notice
    makeAndClose("q1_vrai");
    EXPECT_THAT(readNotice(), HasSubstr("gardé"));
    makeAndClose("q2_vrai");
    EXPECT_EQ(readNotice(), "") << "it is told once";

    // The server has forgotten what it gave.
    service.faults().clear();
    // An empty list is a valid answer and names nothing as given, so the third result isn't even
    // tried. It must not be forgotten either.
    service.faults().set(List, { .instead = service::Response::json(QJsonDocument(QJsonArray())) });
    const auto inVain = handedIn().size();
    makeAndClose("q3_vrai");
    EXPECT_EQ(handedIn().size(), inVain);

    service.faults().clear();
    // The first round sends the kept work once, although it was closed three times. The second
    // finds nothing left to send, so the same count holds for both.
    for (int time = 0; time < 2; ++time) {
        classes().show();
        settle();
        EXPECT_EQ(handedIn().size(), inVain + 1);
    }
    const auto answers = QJsonDocument::fromJson(
        service.requests(In).back().body)["result"]["userData"]["activitesData"][0]["data"];
    EXPECT_TRUE(answers[4]["selected"].toBool()) << "q3_vrai, which was answered last";
}

TEST_F(Classes, getWhatWasClosedOnAFullDisk)
{
    openPage();
    play(Given);
    ASSERT_TRUE(isOpen());
    {
        // The disk is full for as long as this object lives. The block ends before the wait below,
        // so that the result can go out then.
        const FullDisk disk(16);
        answerAndClose("q1_vrai");
        readNotice();
        EXPECT_THAT(handedIn(), ElementsAre());
    }
    // Nothing is reopened or updated here, so the kept result has to be sent without the pupil's
    // doing.
    EXPECT_TRUE(QTest::qWaitFor([this] { return !handedIn().empty(); }));
}

TEST_F(Classes, takeWhatIsOpenWhenTheBookIsLeft)
{
    openFromBook(Given);
    ASSERT_TRUE(isOpen());
    stage->update();
    stage->click(*window().exercise->activities().display("q1_vrai"));
    // The exercise is still open when the reader is left. Its result has to be taken and sent
    // first, so the book may need a moment to close.
    say(notice::CloseReaderClick);
    EXPECT_TRUE(QTest::qWaitFor([this] { return !host->bookManager(); }, 3000));
    close();
    enter(pupil);
    // Exactly one request, so what was sent on leaving isn't sent again on entering.
    EXPECT_THAT(handedIn(), ElementsAre(Given));

    // The answer would take a minute. Leaving must give up sooner and say that the work is kept.
    service.faults().set(In, { .delay = std::chrono::minutes(1) });
    openFromBook(Given);
    answerAndClose("q2_vrai");
    leave();
    EXPECT_THAT(readNotice(), HasSubstr("gardé"));
}

TEST_F(Classes, learnWhetherWhatIsOpenWhenTheBookIsLeftIsGiven)
{
    // Leaves the exercise open, unlike answerAndClose(), and settles before answering so that the
    // list requested on opening is known.
    const auto openAndAnswer = [this](const char* code, const char* item) {
        openFromBook(code);
        ASSERT_TRUE(isOpen());
        settle();
        stage->update();
        stage->click(*window().exercise->activities().display(item));
        stage->type("lave"); // where it is a gap
    };
    openAndAnswer(Other, "fill_1");
    // Leaving has to wait half a second for the list, which doesn't name the exercise yet. It is
    // therefore private, and giving it after that changes nothing.
    service.faults().set(List, { .delay = std::chrono::milliseconds(500) });
    leave();
    service.giveExercises({ QJsonObject{ { "id", Other } } });
    enter(pupil);
    EXPECT_THAT(handedIn(), ElementsAre()) << "it was private";

    // What is given goes out before the rest.
    service.faults().set(In, { .instead = service::Response::ofStatus(503) });
    openFromBook(Given);
    answerAndClose("q1_vrai");
    readNotice();
    openAndAnswer("exo-volcans-types", "MMC_1_1");
    // An older result of another exercise still waits, refused by the server. Leaving may add one
    // request, and that must be for the exercise just left, as the list now names it.
    const auto before = handedIn().size();
    service.faults().clear();
    service.giveExercises({ QJsonObject{ { "id", "exo-volcans-types" } } });
    leave();
    EXPECT_EQ(handedIn().size(), before + 1);
    EXPECT_EQ(handedIn().back(), "exo-volcans-types");

    enter(pupil);
    service.faults().set(List, { .delay = std::chrono::minutes(1) });
    classes().updateWork();
    say(notice::CloseReaderClick);
    // There is no waiting in the test either: the list would take a minute, and the book must be
    // gone as soon as the click has been handled.
    EXPECT_FALSE(host->bookManager()) << "nothing was closed, so nobody waits";
}

TEST_F(Classes, sendOnlyWhatTheServerLacksAlsoInTheNextLesson)
{
    // The fault applies to one request, so the first attempt fails and the next would succeed.
    service.faults().set(In, { .instead = service::Response::ofStatus(503), .times = 1 });
    openFromBook(Given);
    settle(); // or the list that it asks for comes after the result, and sends that again
    answerAndClose("q1_vrai"); // in vain
    readNotice();
    // A sign-in page in place of the list must neither send the kept result nor make it private,
    // so the count stays at 1.
    service.faults().set(List, service::Fault::signInPage());
    classes().updateWork(); // what is no list changes nothing
    settle();
    EXPECT_EQ(handedIn().size(), 1);
    service.faults().clear();

    leave();
    enter(pupil);
    // The next opening sends what the server lacks. The one after that sends nothing, as the
    // server has confirmed it by then.
    EXPECT_EQ(handedIn().size(), 2);
    leave();
    enter(pupil);
    EXPECT_EQ(handedIn().size(), 2);

    // The answer to the older result says nothing of the newer one.
    service.faults().set(In, { .delay = std::chrono::milliseconds(500), .times = 1 });
    openFromBook(Given);
    ASSERT_TRUE(isOpen());
    stage->update();
    stage->click(*window().exercise->activities().display("q2_vrai"));
    stage->click(*window().closeButton);
    openFromBook(Given);
    ASSERT_TRUE(isOpen());
    stage->update();
    stage->click(*window().exercise->activities().display("q3_vrai"));
    stage->click(*window().closeButton);
    // Longer than settle() looks ahead, so the delayed answer has arrived before it starts
    // counting.
    QTest::qWait(500);
    settle();
    EXPECT_EQ(handedIn().size(), 4);
}

TEST_F(Classes, sendWhatWaitsAlsoBehindWhatIsDamaged)
{
    leave();
    const auto row = [](const char* code, const char* content) {
        return Value::object({ { "resource_code", code }, { "content", content } });
    };
    // Row a is given but its content breaks off, and the last row is whole but not given, so
    // neither may be sent.
    const auto results = Value::list({ row("a", "{\"mark\":"), row("b", "{\"mark\":0}"),
        row("c", "{\"mark\":0}"), row("never-given", "{\"mark\":0}") });
    runtime::writeFile(path("v_classes.json"),
        runtime::json::writeUtf8(Value::object({ { "resources_results", results } })));
    service.giveExercises(
        { QJsonObject{ { "id", "a" } }, QJsonObject{ { "id", "b" } }, QJsonObject{ { "id", "c" } } });
    // The path is the beginning of the one that takes results, so whichever result goes first
    // fails. The other must be sent all the same; their order is left open.
    service.faults().set("/virtual_class/add", { .instead = service::Response::ofStatus(500), .times = 1 });
    enter(pupil);
    EXPECT_THAT(handedIn(), testing::UnorderedElementsAre("b", "c"));
}

TEST_F(Classes, leaveAWayBackToTheBook)
{
    openPage();
    page().loaded(false);
    EXPECT_FALSE(classes().isOpen());
    EXPECT_THAT(notice().toStdString(), HasSubstr("injoignable"));
    stage->click(*stage->find("confirmButton"));

    classes().show();
    page().isClass = false; // as it seems
    page().loaded();
    EXPECT_TRUE(stage->find("leaveClassesBtn"));
    // No new load follows, so the button can only vanish if the view asks the page again after a
    // while.
    page().isClass = true; // once its scripts have run
    EXPECT_TRUE(QTest::qWaitFor([this] { return !stage->find("leaveClassesBtn"); }));
    page().isClass = false; // the sign-in of a school's network
    page().loaded();
    stage->update();
    stage->click(*stage->find("leaveClassesBtn"));
    EXPECT_FALSE(classes().isOpen());

    // Nobody in between may read names.
    classes().setServerUrl("http://school.example/virtual_class/");
    classes().show();
    EXPECT_FALSE(classes().isOpen());
    stage->click(*stage->find("confirmButton"));

    // A teacher without a class code gets a notice of their own.
    classes().setSessionData(Value::object({ { "user_code", "" }, { "isTeacher", true } }));
    classes().show();
    EXPECT_THAT(notice().toStdString(), HasSubstr("aucune classe"));
}

TEST_F(Classes, goOnOnceThereIsANetworkAgain)
{
    const tests::OwnNetwork network;
    if (!network.isThere())
        GTEST_SKIP() << "needs the right to make a network";
    ASSERT_TRUE(network.setUp(true));
    // The service has to start anew inside the network that was just set up. It takes the same
    // port again, so that its address stays what it was.
    service.stop();
    ASSERT_TRUE(service.start(service.port()));
    enterOffline();
    openFromBook(Given);
    answerAndClose("q1_vrai"); // in vain
    readNotice();
    EXPECT_EQ(handedIn().size(), 1);

    // The fault goes before the address comes, or the attempt that the new network sets off would
    // fail as well.
    service.faults().clear();
    ASSERT_TRUE(network.addAddress());
    // The new address is the one thing that changes, so the second request shows that kept work
    // goes out when the network returns.
    EXPECT_TRUE(QTest::qWaitFor([this] { return handedIn().size() == 2; }));
    engine().dispatchBubbling(notice::VirtualClassesRequest);
    EXPECT_TRUE(classes().isOpen());
    leave();
}

TEST_F(Classes, openThoughTheNetworkWasMissingBefore)
{
    enterOffline();
    service.faults().clear();
    // Asking for the classes again has to check the connection anew instead of relying on what was
    // found when the book was opened.
    engine().dispatchBubbling(notice::VirtualClassesRequest);
    EXPECT_TRUE(QTest::qWaitFor([this] { return classes().isOpen(); }));
    EXPECT_FALSE(host->screen().isLoading());
}

TEST_F(Classes, openAgainWhereTheirPageWasClosed)
{
    openPage();
    page().load(QUrl(service.address() + "/virtual_class/other"));
    page().call("closeWebView");
    QTest::qWait(50);
    EXPECT_FALSE(classes().isOpen());
    // The closed page is emptied, but the address it had is remembered, so show() returns there
    // and not to the start.
    EXPECT_EQ(page().location(), QUrl("about:blank"));
    classes().show();
    EXPECT_EQ(page().location().path(), "/virtual_class/other");

    // The same server is written with its port here and without it by the page, as 443 is the
    // default for https. If the two were taken for different ones, the call to close would be
    // ignored.
    classes().setServerUrl("https://localhost:443/virtual_class/");
    page().load(QUrl("https://localhost/virtual_class/")); // as the engine writes it
    page().call("closeWebView");
    EXPECT_TRUE(QTest::qWaitFor([this] { return !classes().isOpen(); }));
}

TEST_F(Classes, openForPupilsNothingThatIsForTeachers)
{
    // Marks the exercise as one that comes with a teacher's resource. Like an unknown code, it is
    // answered with false, and the page stays open.
    classes().setTeacherRes(Value::object({ { Given, "corrige.xml" } }));
    openPage();
    play(Given);
    play("no-such-code");
    // Gives a window that should not appear the time to do so.
    QTest::qWait(300);
    EXPECT_TRUE(classes().isOpen());
    EXPECT_THAT(page().answers,
        ElementsAre(R"({"method":"took","arguments":[false]})", R"({"method":"took","arguments":[false]})"));
}

TEST_F(Classes, showTeachersTheWorkOfEachPupil)
{
    openFromBook(Given);
    answerAndClose("q1_vrai");
    leave();

    enter(teacher);
    openPage();
    // Just the first request for the pupil's result fails. The exercise still opens, with a
    // notice, and choosing the same pupil again must fetch the result instead of taking it as
    // already shown.
    service.faults().set(
        "/virtual_class/results/", { .instead = service::Response::ofStatus(503), .times = 1 });
    play(Given, Value::object({ { "user_id", pupil.number() }, { "classroom_id", 1 } }));
    ASSERT_TRUE(isOpen());
    settle();
    EXPECT_THAT(notice().toStdString(), HasSubstr("chargé"));
    stage->click(*stage->find("confirmButton"));
    stage->click(*window().usersPanel);
    stage->update();
    // The list has no name to look up here, so it is reached from the back button, two levels up.
    auto& pupils = the<runtime::List>(*stage->find("backButton")->parent()->parent());
    stage->click(*pupils.rowAt(0)); // the same one again
    settle();
    const auto answers = runtime::json::write(window().exerciseUserData());
    EXPECT_TRUE(answers.contains("q1_vrai")) << answers.toStdString();

    // Neither an empty exercise nor silence, when it doesn't come.
    service.faults().set("/virtual_class/results/", { .instead = service::Response::ofStatus(503) });
    // Asks for one pupil's work from the panel and returns the text of the notice, which it also
    // closes so that the next call finds its own.
    const auto ask = [&] {
        window().usersPanel->dispatch(BookApplicationEvent(BookApplicationEvent::VC_USER_DATA_REQUEST,
            Value::object({ { "user_id", 1 }, { "resource_code", Given } }), true));
        settle();
        const auto text = notice().toStdString();
        stage->click(*stage->find("confirmButton"));
        return text;
    };
    EXPECT_THAT(ask(), HasSubstr("chargé"));
    service.faults().clear();
    EXPECT_THAT(ask(), HasSubstr("pas encore"));
    // Each of these bodies is a valid answer that holds no work, so the teacher must read that
    // nothing was made yet, and not that loading failed.
    for (const char* nothing : { "{}", "[]", "false", R"({"annotations":null,"userData":null})" }) {
        service.faults().set("/virtual_class/results/", { .instead = service::Response{ .body = nothing } });
        EXPECT_THAT(ask(), HasSubstr("pas encore")) << nothing;
    }

    stage->click(*window().closeButton);
    EXPECT_TRUE(classes().isOpen());
    // Now the list of pupils fails. The exercise opens nevertheless, but a notice has to say why
    // no names are shown.
    service.faults().set("/virtual_class/exercises/", { .instead = service::Response::ofStatus(503) });
    play(Given);
    EXPECT_TRUE(isOpen());
    EXPECT_THAT(notice().toStdString(), HasSubstr("chargés")) << "or nobody seems to have made anything";
    // The one result is the pupil's. What a teacher opens and closes is never handed in here.
    EXPECT_EQ(handedIn().size(), 1);
}

TEST_F(Classes, openForImpatientTeachersWhatTheyWaitFor)
{
    leave();
    enter(teacher);
    openPage();
    const QByteArray pupils = "/virtual_class/exercises/";
    // Taps are 250 ms apart, so the second and the third come while the first request is still
    // waiting for its 600 ms. They must share that request.
    service.faults().set(pupils, { .delay = std::chrono::milliseconds(600) });
    const auto tap = [this] {
        play(Given, Value::object({ { "user_id", pupil.number() } }));
        QTest::qWait(250);
    };
    tap();
    tap();
    tap();
    EXPECT_TRUE(isOpen());
    EXPECT_EQ(service.requests(pupils).size(), 1);
    closeWindow();

    tap();
    // Closes the page 250 ms after the tap, before the pupils have arrived. The wait is longer
    // than the delay, so a window that still opened for the late answer would be found.
    page().call("closeWebView"); // has thought better of it
    QTest::qWait(1000);
    EXPECT_FALSE(engine().find("closeButton"));
}

} // namespace engine
