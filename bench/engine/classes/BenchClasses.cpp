/*
 * Measures a class beside an open book: how soon its web page shows, how much later an exercise
 * opens from there than from the book, and whether outgoing results slow the turning of pages.
 * Lesson starts a service, opens the sample book and enters the class. Its timed methods set
 * something off and then poll until pixels or the flag _hasCome tell that it is there. The times
 * of both sides are compared by their medians.
 */
#include "Floor.h"
#include "reader/Asker.h"
#include "reader/OpenBook.h"

#include "engine/events/BookNavigationEvent.h"
#include "service/PublisherService.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QMouseEvent>
#include <QWebEnginePage>
#include <QWebEngineProfile>
#include <QWebEngineView>

using namespace engine;
using namespace runtime;

namespace {

constexpr auto Given = "exo-volcans-types";
constexpr QPoint Exercise{ 600, 156 }, ItsButton{ 810, 156 }; // on the page of the class

// The clock starts in here, so what the caller did before isn't counted. The condition is tried
// about every 4 milliseconds while the event loop runs, which is also how exact the result is.
// After 30 seconds the program stops.
double millisecondsUntil(const std::function<bool()>& isThere)
{
    QElapsedTimer time;
    time.start();
    QEventLoop loop;
    QTimer look;
    QObject::connect(&look, &QTimer::timeout, &loop, [&] {
        if (time.elapsed() > 30'000)
            qFatal("It never comes");
        if (isThere())
            loop.quit();
    });
    look.start(4);
    loop.exec();
    return double(time.nsecsElapsed()) / 1e6;
}

// A line of the class's list has been drawn.
bool showsList(QWidget& page)
{
    // A point in the line has to be white and one at height 70 not, so a page that is still blank
    // and white does not count as drawn.
    return page.grab(QRect(Exercise, QSize(1, 1))).toImage().pixelColor(0, 0) == QColor(Qt::white)
        && page.grab(QRect(Exercise.x(), 70, 1, 1)).toImage().pixelColor(0, 0) != QColor(Qt::white);
}

// A pupil with the sample book open, and a class.
class Lesson {
public:
    Lesson()
    {
        _service.giveExercises({ QJsonObject{ { "id", Given }, { "title", "Deux types d’éruptions" } } });
        _service.start();
        tests::useFolders(_folder.path());
        QFile::copy(TESSARO_BUILD "/samples/terre.zarn", _folder.filePath("book.zarn"));
        _stage->openWindow("Class");
        _host = tests::showShelf(*_stage, _folder.path());
        tests::openFromShelf(*_host);
        millisecondsUntil([this] { return engine().find("pageViewer"); });
        // One flag serves both events, because each method that waits for it clears it first and
        // sets off one thing.
        for (const auto& type :
            { EventType(BookApplicationEvent::RESOURCE_READY), EventType(BookNavigationEvent::PAGE_LOADED) })
            engine().listen(type, &engine(), [this] { _hasCome = true; });
        enterClass();
        QTest::qWait(2000); // the book prepares its next pages
    }
    ~Lesson() { _host->stopReader(); }

    // With a web page of its own each time.
    void enterClass()
    {
        // A new view replaces the last one, but all of them share work(). The pause at the end
        // keeps the start of the view out of the time of showPage().
        const auto classes = std::make_shared<VirtualClassesView>(work(), _host->bookManager()->component());
        _host->screen().setVcView(classes);
        classes->setServerUrl(_service.address() + service::ClassServer::Path);
        classes->setSessionData(
            Value::object({ { "user_code", _pupil.classCode() }, { "isTeacher", false } }));
        QTest::qWait(200);
    }
    double showPage()
    {
        classes().show();
        return millisecondsUntil([this] { return showsList(*page()); });
    }
    double showBarePage()
    {
        // The order of these three matters: they go in reverse, the view before its page and the
        // page before its profile, as Qt WebEngine demands. A profile without a name keeps nothing
        // on disk, so no round gains from a cache of the one before.
        QWebEngineProfile profile;
        QWebEnginePage page(&profile);
        QWebEngineView view;
        view.setPage(&page);
        view.resize(1024, 768);
        view.show();
        view.load(_service.address() + "/virtual_class/profiles/new/pupil/" + _pupil.classCode());
        return millisecondsUntil([&view] { return showsList(view); });
    }

    double openFromPage()
    {
        _hasCome = false;
        auto* pressed = _stage->window()->childAt(ItsButton);
        // A click takes both events. The position is given in the coordinates of the widget that
        // was hit, and a release reports no button as still down.
        for (const auto type : { QEvent::MouseButtonPress, QEvent::MouseButtonRelease }) {
            const auto point = pressed->mapFrom(_stage->window(), QPointF(ItsButton));
            QMouseEvent event(type, point, pressed->mapToGlobal(point), Qt::LeftButton,
                type == QEvent::MouseButtonPress ? Qt::LeftButton : Qt::NoButton, {});
            QCoreApplication::sendEvent(pressed, &event);
        }
        return untilCome();
    }
    double openFromBook()
    {
        _hasCome = false;
        const auto row = work()->resource(Given);
        say(BookNavigationEvent::PLAY_RESOURCE_REQUEST,
            Value::object({ { "resource_id", row["id"] }, { "resource_type_code", "exercise" } }));
        return untilCome();
    }
    void closeExercise()
    {
        QTest::qWait(300);
        _stage->click(*engine().find("closeButton"));
        QTest::qWait(300);
    }

    double turnPage()
    {
        _hasCome = false;
        // The old value decides, so the calls go forward, back, forward and so on between the same
        // two pages.
        say(std::exchange(_isTurned, !_isTurned) ? BookNavigationEvent::PREV_PAGE_REQUEST
                                                 : BookNavigationEvent::NEXT_PAGE_REQUEST);
        const auto time = untilCome();
        QTest::qWait(100);
        return time;
    }
    // Results that wait since a time without a network.
    void fillPost(int count)
    {
        QJsonArray exercises;
        for (int number = 0; number < count; ++number) {
            const auto code = QString("exercise-%1").arg(number);
            exercises << QJsonObject{ { "id", code } };
            // The results are stored before updateWork(), so they all wait at once. The service
            // delays each request by 20 milliseconds: sent one after another, 300 would need at
            // least 6 seconds.
            work()->storeResult(code, "{\"mark\":0,\"userData\":\"" + QString("x").repeated(5000) + "\"}",
                books::ClassWork::Standing::Given);
        }
        _service.giveExercises(exercises);
        _service.faults().set("/virtual_class/add", { .delay = std::chrono::milliseconds(20) });
        classes().updateWork();
        QTest::qWait(100);
    }
    bool isPostEmpty() { return work()->unsent().isEmpty(); }

    VirtualClassesView& classes() { return *_host->screen().vcView(); }

private:
    View& engine() { return *_host->bookManager(); }
    std::shared_ptr<books::ClassWork> work()
    {
        // Made at the first call, which comes from enterClass() after the book has been opened,
        // and then kept, so fillPost() puts its results into the same work that the class view was
        // given.
        if (!_work) {
            const auto manager = std::make_shared<books::DBManager>(
                books::Session{ .user_id = books::TheReader }, _folder.path());
            manager->setDatabase(_folder.filePath("db"));
            _work = std::make_shared<books::ClassWork>(manager);
        }
        return _work;
    }
    QWidget* page() { return _stage->window()->childAt(Exercise); }
    void say(const EventType& type, const Value& info = nullptr)
    {
        engine().find("pageViewer")->dispatch(BookNavigationEvent(type, info, true));
    }
    double untilCome()
    {
        return millisecondsUntil([this] { return _hasCome; });
    }

    QTemporaryDir _folder;
    service::PublisherService _service{ {} };
    const service::Account _pupil = service::sampleAccounts().front();
    std::shared_ptr<Stage> _stage = Stage::create({ 1024, 768 });
    std::shared_ptr<reader::BookApp> _host;
    std::shared_ptr<books::ClassWork> _work;
    bool _hasCome = false;
    bool _isTurned = false;
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    Lesson lesson;
    const auto compare
        = [](int rounds, const std::function<double()>& work, const std::function<double()>& floor) {
              std::vector<double> times, floors;
              for (int round = 0; round < rounds; ++round) {
                  times.push_back(work());
                  floors.push_back(floor());
              }
              return std::pair(bench::median(times), bench::median(floors));
          };

    lesson.showPage(); // starts the engine
    const auto [page, bare] = compare(
        15,
        [&] {
            lesson.enterClass();
            return lesson.showPage();
        },
        [&] { return lesson.showBarePage(); });
    bench::report("the page of a class is seen, to a bare web view", page / bare, 1.2);

    // The time is taken before the exercise is closed again, so the pauses in closeExercise() do
    // not count.
    const auto open = [&](double (Lesson::*way)()) {
        const auto time = (lesson.*way)();
        lesson.closeExercise();
        return time;
    };
    const auto [fromPage, fromBook] = compare(
        9, [&] { return open(&Lesson::openFromPage); }, [&] { return open(&Lesson::openFromBook); });
    constexpr double Frame = 16;
    bench::report("frames that an exercise opens later from there than from its mark",
        (fromPage - fromBook) / Frame, 3);

    lesson.classes().setVisible(false);
    std::vector<double> quiet, busy;
    for (int turn = 0; turn < 20; ++turn)
        quiet.push_back(lesson.turnPage());
    lesson.fillPost(300);
    // As many turns as fit until the last result is out. median() needs at least one, so the post
    // has to last that long.
    while (!lesson.isPostEmpty())
        busy.push_back(lesson.turnPage());
    bench::report("turning a page while 300 results go out, to one without them",
        bench::median(busy) / bench::median(quiet), 1.2);
}
