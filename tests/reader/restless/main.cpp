#include "engine/editors/Drop.h"
#include "engine/events/BookNavigationEvent.h"
#include "reader/Asker.h"
#include "reader/OpenBook.h"

#include <QApplication>

#include <cstdio>

using namespace runtime;
using namespace std::chrono_literals;
using Navigation = engine::BookNavigationEvent;

namespace {

// Somebody who is never done. Each piece is made under a title that nobody else has.
class Restless {
public:
    explicit Restless(const QString& folder)
        : _host(tests::showShelf(*_stage, folder))
    {
        tests::openFromShelf(*_host);
        if (!QTest::qWaitFor([this] { return _stage->find("pageViewer"); }))
            throw std::runtime_error("no page is shown");
        _asker = _host->bookManager()->make<tests::Asker>();
        FrameClock::instance().hold();
    }

    void addNote(const QString& title)
    {
        _asker->ask(engine::BookApplicationEvent::ADD_RESOURCE,
            Value::object({ { "resource_type", "graphic_annotation" }, { "title", title } }));
    }
    void addNode(const QString& title) // to a map, or to a new one
    {
        const int place = _pieces++ % PiecesEach;
        if (place == 0)
            beginNew(Navigation::OPEN_MAPS_PLAYER_REQUEST);
        const auto paper = see("backGround", false).stageBox();
        _stage->drag(middleOf("createTool1"),
            paper.topLeft() + QPointF(200 + 250 * (place % 3), 100 + 120 * (place / 3)));
        press("Titre");
        _stage->type(title);
    }
    void addSlide(const QString& title) // to a lesson, with one thing on it
    {
        if (_pieces++ % PiecesEach == 0) {
            beginNew(Navigation::OPEN_LESSONS_PLAYER_REQUEST);
        } else {
            press("newSlideBtn");
            press("newSimpleSlideBtn");
        }
        const auto rows = _asker->ask(
            engine::BookApplicationEvent::GET_RESOURCES, Value::object({ { "resource_type_id", 3 } }));
        tests::dropResource(*_stage, rows.at(0)["id"], middleOf("backGround"));
        press("commentTa");
        _stage->type(title);
    }

private:
    static constexpr int PiecesEach = 12;

    void beginNew(const EventType& editor)
    {
        if (_pieces > 1)
            press("closeButton");
        else
            see("pageViewer").dispatch(Navigation(editor, nullptr, true));
        press("newMapBtn");
    }
    View& see(const char* name, bool isFree = true) // once it is there, and nothing lies over it
    {
        for (int frame = 0; frame < 200; ++frame) {
            auto* view = _stage->find(name);
            if (view && (!isFree || view->contains(_stage->viewAt(view->toStage(view->box().center())))))
                return *view;
            QCoreApplication::processEvents();
            FrameClock::instance().step();
        }
        throw std::runtime_error(name);
    }
    QPointF middleOf(const char* name)
    {
        const auto& view = see(name);
        return view.toStage(view.box().center());
    }
    void press(const char* name) { _stage->click(middleOf(name)); }

    std::shared_ptr<Stage> _stage = Stage::create();
    std::shared_ptr<reader::BookApp> _host;
    std::shared_ptr<tests::Asker> _asker;
    int _pieces = 0;
};

// What is made, and after how many seconds it has to last.
struct Work {
    const char* name;
    void (Restless::*add)(const QString& title);
    int seconds;
};
constexpr Work Works[]{
    { "notes", &Restless::addNote, 0 },
    { "map", &Restless::addNode, 4 },
    { "lesson", &Restless::addSlide, 4 },
};

} // namespace

// Opens the book in a folder and makes piece after piece, until the program is killed or nobody listens. Each
// one that has to last from now on is told on the standard output.
//
//     test_reader_restless FOLDER notes|map|lesson
int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    const auto* work = std::find_if(std::begin(Works), std::end(Works),
        [&](const Work& work) { return application.arguments().value(2) == work.name; });
    Restless restless(application.arguments().value(1));

    QStringList titles;
    while (std::fflush(stdout) == 0) {
        titles << QString("%1-%2.").arg(application.applicationPid()).arg(titles.size());
        (restless.*work->add)(titles.last());
        if (titles.size() > work->seconds)
            std::puts(qUtf8Printable(titles.at(titles.size() - 1 - work->seconds)));
        FrameClock::instance().step(1s); // after some of them the host saves
    }
}
