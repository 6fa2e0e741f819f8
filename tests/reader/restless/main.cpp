#include "reader/Asker.h"
#include "reader/OpenBook.h"

#include <QApplication>

#include <cstdio>

using namespace runtime;
using namespace std::chrono_literals;

// Opens the book in a folder and makes note after note, until the program is killed or nobody listens. Each
// one that the host has taken is told on the standard output.
int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    const auto stage = Stage::create();
    const auto host = tests::showShelf(*stage, argv[1]);
    tests::openFromShelf(*host);
    const auto asker = host->bookManager()->make<tests::Asker>();

    auto& clock = FrameClock::instance();
    clock.hold();
    for (int number = 1; std::fflush(stdout) == 0; ++number) {
        const auto title = QString("%1-%2").arg(application.applicationPid()).arg(number).toUtf8();
        const auto id = asker->ask(engine::BookApplicationEvent::ADD_RESOURCE,
            Value::object({ { "resource_type", "graphic_annotation" }, { "title", QString(title) } }));
        if (id.isNumber())
            std::puts(title.constData());
        clock.step(1s); // after some of them the host saves
    }
}
