/*
 * Measures how long the library takes to show its books once the service has answered, with 20
 * books and with 500, and how long the screen waits while a user scrolls. A Shelf sets up the
 * service, the user and the window; appear pushes the view and must run before longestFrame, which
 * scrolls that view's list. Facade and logger are shared by the whole program, so one Shelf has to
 * be destroyed before the next is made.
 */
#include "Floor.h"

#include "library/ApplicationFacade.h"
#include "library/Logger.h"
#include "library/UserProxy.h"
#include "library/screens/LibraryLooks.h"
#include "library/screens/LibraryView.h"
#include "runtime/events/Background.h"
#include "runtime/popups/ViewNavigator.h"
#include "runtime/views/Stage.h"
#include "service/PublisherService.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QTemporaryDir>

using namespace library;

namespace {

constexpr int Rounds = 15;
constexpr double Frame = 16; // ms

double since(const QElapsedTimer& start)
{
    // Nanoseconds keep the fraction that whole milliseconds would lose: 2,500,000 ns are 2.5 ms.
    return double(start.nsecsElapsed()) / 1e6;
}

// The library of a pupil with so many books, in a window.
class Shelf {
public:
    explicit Shelf(const std::vector<service::Product>& books)
    {
        _service.setProducts(books);
        _service.start();
        const auto settings = _service.settings();
        // The settings travel through the environment, so they are put there before the facade is
        // asked for.
        for (auto setting = settings.begin(); setting != settings.end(); ++setting)
            qputenv(setting.key().toLatin1(), setting->toUtf8());
        qputenv("TESSARO_STORAGE", _folder.path().toUtf8());

        auto& facade = ApplicationFacade::getInstance();
        const auto users = facade.retrieveProxy<UserProxy>();
        const auto record = runtime::Value::object({ { "UIDUser", "U-eleve" } });
        users->storeCurrentUserData(record, UserProxy::PROFIL_ELEVE, "eleve", "tessaro");
        facade.currentUser = users->currentUser();
        facade.networkAvailable = true;
        _navigator->fillParent();
        _stage->openWindow("Library");
    }
    ~Shelf()
    {
        ApplicationFacade::release();
        runtime::workers().waitForDone(); // they may still write into the folder
    }

    // From the answer of the service to the first picture with books, in milliseconds.
    double appear()
    {
        QElapsedTimer answer;
        // The log entry for the service's answer starts the clock, so the request itself isn't
        // counted. The lambda refers to a local variable, which is why the method is replaced
        // before the return.
        Logger::getInstance().setCustomLogMethod([&](int, const QString& source, const QString&) {
            if (source == "onCallServiceSuccess")
                answer.start();
        });
        _navigator->push<LibraryView>(true);
        // view() is null until a LibraryView is active, and the books have arrived once the list
        // has a first row. This wait has no time limit.
        while (!view() || !view()->list().rowAt(0))
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        _stage->showNow();
        Logger::getInstance().setCustomLogMethod({});
        return since(answer);
    }

    // The longest time without a frame while the user scrolls through the books and their covers come in.
    double longestFrame()
    {
        double longest = 0;
        QElapsedTimer scroll, frame;
        runtime::Owner owner;
        scroll.start();
        frame.start();
        // Each call takes the time since the one before and restarts the clock. Two calls 48 ms
        // apart make longest at least 48, which main divides by 16 to get 3 frames.
        runtime::FrameClock::instance().animate(owner, [&](auto) {
            longest = std::max(longest, since(frame));
            frame.start();
            view()->list().scroller().scrollBy({ 0, 20 });
            return true;
        });
        while (scroll.elapsed() < 500)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        return longest;
    }

private:
    LibraryView* view() const { return dynamic_cast<LibraryView*>(_navigator->active()); }

    // Members are destroyed in reverse order, so the folder outlives the service, the stage and
    // the navigator.
    QTemporaryDir _folder;
    service::PublisherService _service{ {} };
    std::shared_ptr<runtime::Stage> _stage = runtime::Stage::create({ 1024, 768 });
    std::shared_ptr<runtime::ViewNavigator> _navigator = _stage->content().make<runtime::ViewNavigator>();
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    addLibraryLooks();
    Logger::getInstance().setLogMethods({ Logger::CUSTOM_LOG });

    const auto fewBooks = service::inventedProducts(20), manyBooks = service::inventedProducts(500);
    std::vector<double> few, many, frames;
    for (int round = 0; round < Rounds; ++round) {
        // The temporary Shelf is destroyed at the end of the statement, before the next one is
        // made.
        few.push_back(Shelf(fewBooks).appear());
        many.push_back(Shelf(manyBooks).appear());
        Shelf shelf(manyBooks);
        shelf.appear();
        frames.push_back(shelf.longestFrame() / Frame);
    }
    bench::report("500 books appear after the service's answer, against 20",
        bench::median(many) / bench::median(few), 1.3);
    bench::report(
        "  the longest wait for the screen while covers come in, in frames", bench::median(frames), 3);
}
