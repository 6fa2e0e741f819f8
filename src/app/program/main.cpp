/*
 * Starts the application and runs either its event loop or the tour that "--tour" asks for. main()
 * first sets up Qt, then claims the storage folder for one running instance, and only then builds
 * the stage and Tessaro on it. Launch arguments reach the facade from this start, and later
 * through messages of the instance. The exit status is that of the loop or of the tour.
 */
#include "app/Tessaro.h"
#include "app/Tour.h"
#include "app/TourSteps.h"
#include "library/ApplicationFacade.h"
#include "library/screens/LibraryLooks.h"
#include "runtime/events/Background.h"
#include "runtime/looks/Names.h"
#include "runtime/system/Arguments.h"
#include "runtime/system/EndSignals.h"
#include "runtime/system/Memory.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/system/Settings.h"
#include "runtime/system/SingleInstance.h"
#include "runtime/system/TemporaryFolder.h"

#include <QApplication>
#include <QDir>
#include <QLibraryInfo>
#include <QTranslator>
#include <QWidget>

using namespace runtime;

namespace {

constexpr QSizeF FirstSize{ 1024, 768 };

// The tour zooms with two fingers, wherever it runs.
void addTouchScreen()
{
    auto device = PlatformInfo::current();
    device.hasTouchScreen = true;
    PlatformInfo::replace(device);
}

// Answers the exit status: 0 after a full walk, 1 when a step failed. Names that are taken twice
// count as a failed step, and are looked up after the walk, when its screens have been built.
int runTour(Stage& stage, const QString& folder)
{
    try {
        app::Tour tour(stage, folder);
        app::walk(tour);
        if (const auto clashes = names::takenTwice(); !clashes.isEmpty())
            throw app::Tour::StepFailed("names are taken twice: " + clashes.join(", ").toStdString());
        return 0;
    } catch (const app::Tour::StepFailed& failure) {
        qCritical("The tour ended early: %s", failure.what());
        // Shows the window as it was when the step failed, next to the other files of the tour.
        stage.window()->grab().save(QDir(folder).filePath("failed.png"));
        return 1;
    }
}

QStringList textsOf(const Value& list)
{
    QStringList texts;
    for (const auto& item : list.items())
        texts << item.toText();
    return texts;
}

} // namespace

int main(int argc, char** argv)
{
    returnFreedMemory();
    // QApplication refers to the count and texts for its whole life, so they are declared before
    // it and destroyed after it.
    Arguments given(argc, argv);
    QApplication application(given.count(), given.texts());
    QApplication::setApplicationName("Tessaro");
    QApplication::setApplicationVersion(TESSARO_VERSION);
    QLocale::setDefault(QLocale(QLocale::French, QLocale::France)); // web pages learn of it, too
    QTranslator french; // for dialogs that aren't ours
    if (french.load("qtbase_fr", QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
        QApplication::installTranslator(&french);
    auto arguments = given.rest();

    QString tour;
    // The value goes first, so that `at` still points to the option: of "--tour", "out", "x",
    // takeAt(1) gives "out" and removeAt(0) leaves "x". Without a value after it, the option stays
    // among the arguments and no tour runs.
    if (const auto at = arguments.indexOf("--tour"); at >= 0 && at + 1 < arguments.size()) {
        tour = arguments.takeAt(at + 1);
        arguments.removeAt(at);
        addTouchScreen();
    }

    const auto storage = runtime::storageFolder();
    if (!QDir().mkpath(storage)) {
        qCritical("The storage folder can't be made: %s", qPrintable(storage));
        return 1;
    }
    SingleInstance instance(storage);
    if (!instance.start(arguments))
        return 0; // the running program has the launch address now
    workers().start(TemporaryFolder::removeRests);

    library::addLibraryLooks();
    const auto stage = Stage::create(FirstSize);
    const auto tessaro = app::Tessaro::open(*stage);
    stage->openWindow("Tessaro");

    auto& facade = library::ApplicationFacade::getInstance();
    // The arguments are handed over before the listener below can call startup().
    facade.invoke(arguments);
    tessaro->listen(view::CreationComplete, tessaro.get(), [&] { facade.startup(*tessaro); });
    instance.listen(SingleInstance::MESSAGE, tessaro.get(), [&](Event& event) {
        facade.invoke(textsOf(event.info()));
        stage->window()->raise();
        stage->window()->activateWindow();
    });

    EndSignals signals;
    signals.listen(EndSignals::END, tessaro.get(), [&] {
        if (stage->dispatch(Event(window::Quit, false, true)))
            QApplication::exit();
    });

    const int status = tour.isEmpty() ? QApplication::exec() : runTour(*stage, tour);
    // Comes before the return, while the stage and Tessaro still exist.
    library::ApplicationFacade::release();
    return status;
}
