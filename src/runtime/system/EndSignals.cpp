/*
 * Turns the signals to end the program into an event of the event loop. The handler writes a byte
 * to a pipe, the notifier reads it there, and tell() dispatches END once no nested loop runs. If
 * the pipe can't be made, the signals keep their usual effect.
 */
#include "runtime/system/EndSignals.h"

#include <QApplication>
#include <QSocketNotifier>
#include <QThread>
#include <QTimer>
#include <QWidget>

#include <csignal>
#include <fcntl.h>
#include <unistd.h>

namespace runtime {
namespace {

constexpr int Signals[] = { SIGTERM, SIGINT, SIGHUP };

// A handler may do next to nothing, so it only wakes the event loop through a pipe.
int ends[2] = { -1, -1 };

void wake(int)
{
    // The handler may interrupt code that is about to look at errno.
    const int before = errno;
    [[maybe_unused]] const auto written = write(ends[1], "!", 1);
    errno = before;
}

} // namespace

EndSignals::EndSignals()
{
    if (pipe2(ends, O_CLOEXEC | O_NONBLOCK) != 0)
        return;
    _notifier = std::make_unique<QSocketNotifier>(ends[0], QSocketNotifier::Read);
    QObject::connect(_notifier.get(), &QSocketNotifier::activated, _notifier.get(), [this] {
        char signal;
        if (read(ends[0], &signal, 1) == 1)
            tell();
    });
    for (const int signal : Signals)
        std::signal(signal, wake);
}

void EndSignals::tell()
{
    if (QThread::currentThread()->loopLevel() <= 1) {
        dispatch(END);
        return;
    }
    if (auto* question = QApplication::activeModalWidget())
        question->close();
    // Closing a question only asks its loop to end, so this tries again on the next round until
    // the main loop alone is left.
    QTimer::singleShot(0, _notifier.get(), [this] { tell(); });
}

EndSignals::~EndSignals()
{
    if (!_notifier)
        return;
    // Before the pipe is closed, so that no handler writes to a dead descriptor.
    for (const int signal : Signals)
        std::signal(signal, SIG_DFL);
    _notifier.reset();
    for (const int end : ends)
        close(end);
}

} // namespace runtime
