/*
 * Opens and closes windows of nine kinds of resource in the whole reader, fifty times each, and
 * reports what the process holds more at the end than after a first opening. Reader opens the
 * sample book, finds or adds the resource, plays it and clicks the window's close button. Holdings
 * reads the allocator's figures and /proc at both moments, and the differences are reported. An
 * argument on the command line picks the kinds whose name contains it.
 */
#include "Floor.h"
#include "reader/Asker.h"
#include "reader/OpenBook.h"
#include "support/MediaFiles.h"

#include "engine/events/BookNavigationEvent.h"
#include "engine/players/frame/WindowView.h"
#include "engine/requests/AddResourceRequest.h"
#include "engine/requests/RequestController.h"
#include "runtime/system/Memory.h"
#include "runtime/values/Json.h"

#include <QApplication>

#include <malloc.h>
#include <unistd.h>

using namespace engine;
using namespace runtime;
using namespace std::chrono_literals;

namespace {

struct Kind {
    const char* name;
    const char* resource; // of the sample book; empty: one that is added
    const char* type;
    std::chrono::milliseconds look = 100ms; // how long it stays open
};

const Kind Kinds[] = {
    { "films", "film-eruption", "video", 700ms },
    { "HD films", "", "video", 700ms },
    { "sounds", "son-eruption", "audio" },
    { "pictures", "volcan-image", "img" },
    { "living movies", "coupe-animee", "img", 1200ms },
    { "galleries", "", "gallery" },
    { "karaokes", "pline", "karaoke" },
    { "web pages", "simulateur", "browser", 500ms },
    { "clips", "bulletin", "ina" },
};

// What the application holds at a moment.
struct Holdings {
    double megabytes; // in use
    double resident; // with what the allocator keeps for later
    qsizetype threads;
    qsizetype files;
    qsizetype processes; // of the web engine

    static Holdings now()
    {
        // Large blocks that malloc maps by themselves are counted in hblkhd and not in uordblks,
        // so the two are added.
        const auto memory = mallinfo2();
        // System is needed for the open files: their entries are links, and those to pipes or
        // sockets lead to no file, which QDir would otherwise leave out.
        const auto all = QDir::AllEntries | QDir::System | QDir::NoDotAndDotDot;
        // Processes are the numbered folders of /proc in this process's group. A name such as
        // "self" converts to 0 and is passed over, and for a process that has just ended getpgid
        // gives -1, which matches no group. The application counts itself, too, which cancels out
        // in the difference.
        const auto processes = QDir("/proc").entryList(QDir::Dirs);
        return { double(memory.uordblks + memory.hblkhd) / 1e6, residentMegabytes(),
            QDir("/proc/self/task").entryList(all).size(), QDir("/proc/self/fd").entryList(all).size(),
            std::count_if(processes.begin(), processes.end(),
                [](const QString& id) { return id.toInt() > 0 && getpgid(id.toInt()) == getpgrp(); }) };
    }

private:
    static double residentMegabytes()
    {
        QFile pages("/proc/self/statm");
        pages.open(QIODevice::ReadOnly);
        // The second field of statm is the number of resident pages: 50,000 pages of 4096 bytes
        // are 204.8 megabytes.
        return pages.readAll().split(' ')[1].toDouble() * double(sysconf(_SC_PAGESIZE)) / 1e6;
    }
};

// The sample book, open in the whole reader.
class Reader {
public:
    Reader()
    {
        tests::useFolders(_folder.path());
        // The book has to lie in the folder before the shelf is shown from it.
        QFile::copy(TESSARO_BUILD "/samples/terre.zarn", _folder.filePath("book.zarn"));
        _stage->openWindow("Windows");
        _host = tests::showShelf(*_stage, _folder.path());
        tests::openFromShelf(*_host);
        // The listener below goes on the book's own view, so it is added only once the page viewer
        // is there.
        waitFor([this] { return engine().find("pageViewer"); });
        engine().listen(BookApplicationEvent::RESOURCE_READY, &engine(),
            [this](Event& event) { _window = dynamic_cast<PlayerMediator&>(*event.target()).view(); });
    }
    // Stops the reader while the stage, the host and the folder still exist; members are destroyed
    // after this body, the folder last.
    ~Reader() { _host->stopReader(); }

    Value find(const Kind& kind)
    {
        return Value::object({ { "resource_id", idOf(kind) }, { "resource_type_code", kind.type } });
    }

    void openAndClose(const Value& resource, std::chrono::milliseconds look)
    {
        engine()
            .find("pageViewer")
            ->dispatch(BookNavigationEvent(BookNavigationEvent::PLAY_RESOURCE_REQUEST, resource, true));
        // The listener set in the constructor fills _window when the resource is ready.
        waitFor([this] { return _window != nullptr; });
        QTest::qWait(int(look.count()));
        // The exchange empties _window before the click, so the next call waits for a new window
        // and Reader itself doesn't keep the closed one alive. The pointer it returns holds the
        // window until the click is over.
        _stage->click(*dynamic_cast<WindowView&>(*std::exchange(_window, nullptr)).closeButton);
        QTest::qWait(50);
    }

private:
    View& engine() { return *_host->bookManager(); }

    Value idOf(const Kind& kind)
    {
        // An empty code means that the sample book has no such resource, so one is added on the
        // spot. The type is wrapped in a QByteArray because == on two char pointers would compare
        // addresses.
        if (!*kind.resource)
            return QByteArray(kind.type) == "gallery" ? addGallery() : addFilm();
        const auto found = engine().make<tests::Asker>()->ask(
            BookApplicationEvent::GET_RESOURCES, Value::object({ { "resource_code", kind.resource } }));
        return found.at(0)["id"];
    }

    static void waitFor(const std::function<bool()>& condition)
    {
        // Handles events for at most 30 seconds; then qFatal ends the run, as the figures would
        // mean nothing.
        if (!QTest::qWaitFor(condition, 30'000))
            qFatal("It never comes");
    }

    // Books have them only among their user's resources.
    Value addGallery()
    {
        return add(Value::object({ { "resource_type", "gallery" }, { "title", "Galerie" },
            { "assets",
                Value::list({ Value::object({ { "use", "launch_file" },
                    { "filename", "zarn:/ressources/galerie/galerie.xml" } }) }) } }));
    }
    Value addFilm()
    {
        tests::MediaFiles files;
        QFile film(localFile(files.film(2, "hd.mp4", "1920x1080")));
        film.open(QIODevice::ReadOnly);
        return add(Value::object({ { "resource_type", "video" }, { "title", "Film" },
            { "file_upload", "file_upload" }, { "fileName", "hd.mp4" }, { "data", film.readAll() } }));
    }
    Value add(const Value& resource)
    {
        const auto request = std::make_shared<AddResourceRequest>();
        request->setRequest(resource);
        Value id;
        runRequest(engine(), request, [&id](ITabroRequest& added) { id = added.data(); });
        // The answer writes to the local id through a reference, so the method must not return
        // before it has come.
        waitFor([&id] { return !id.isNothing(); });
        return id;
    }

    QTemporaryDir _folder;
    std::shared_ptr<Stage> _stage = Stage::create({ 1024, 768 });
    std::shared_ptr<reader::BookApp> _host;
    std::shared_ptr<PlayerView> _window; // that is open
};

} // namespace

// What stays of windows that were closed.
int main(int argc, char** argv)
{
    returnFreedMemory(); // as the application does
    QApplication application(argc, argv);
    Reader reader;
    for (const auto& kind : Kinds) {
        // Part of a name is enough: "films" picks both the films and the HD films.
        if (argc > 1 && !QByteArray(kind.name).contains(argv[1]))
            continue;
        // Looked up once for each kind, so the 51 openings share one resource, and adding a film
        // or a gallery falls before the first count.
        const auto resource = reader.find(kind);
        reader.openAndClose(resource, 3s); // until it is whole, and the book has prepared its own pages
        const auto first = Holdings::now();
        for (int more = 0; more < 50; ++more)
            reader.openAndClose(resource, kind.look);
        const auto last = Holdings::now();

        const auto report = [&kind](const char* what, double stays, double bar) {
            // Gives lines such as "50 films more: threads that stay".
            bench::report("50 " + std::string(kind.name) + " more: " + what + " that stay", stays, bar);
        };
        constexpr double Spare = 10; // the libraries keep some threads for their next work
        report("megabytes", last.megabytes - first.megabytes, 20);
        report("megabytes, with what is kept for later,", last.resident - first.resident, 50);
        report("threads", double(last.threads - first.threads), Spare);
        report("open files", double(last.files - first.files), Spare);
        report("processes", double(last.processes - first.processes), 1);
    }
}
