#pragma once

#include "runtime/events/FrameClock.h"
#include "runtime/events/Guard.h"

#include <QThreadPool>

namespace runtime {

// The threads of inBackground(). Qt's painters share their work out to its own pool and wait for it there:
// behind a page that takes its time, the interface would stand still.
QThreadPool& workers();

// Runs `work` on a worker thread and gives its result to `done` on the interface thread, where this is
// called from. Once the owner is gone, nobody is called. The work sees none of the owner's fields: it
// takes what it needs by value. An exception in it, as when there is no memory left, is reported and ends in
// `failed`.
template <class Work, class Done, class Failed = void (*)()>
void inBackground(
    const Owner& owner, Work work, Done done, Failed failed = [] {})
{
    struct Ends {
        Done done;
        Failed failed;
    };
    // Made here and let go there, so that what they hold never dies on the worker.
    auto ends = std::make_shared<Ends>(Ends{ std::move(done), std::move(failed) });
    auto* interfaceThread = &FrameClock::instance();
    auto run = [=, life = owner.life(), work = std::move(work), ends = std::move(ends)]() mutable {
        std::shared_ptr<decltype(work())> result;
        std::exception_ptr error;
        try {
            result = std::make_shared<decltype(work())>(work());
        } catch (...) {
            error = std::current_exception(); // would end the program here
        }
        auto deliver = [life, result = std::move(result), error, ends = std::move(ends)] {
            if (error)
                reportException("background task", error);
            if (life.expired())
                return;
            if (error)
                guarded("completion", ends->failed);
            else
                guarded("completion", [&] { ends->done(std::move(*result)); });
        };
        QMetaObject::invokeMethod(interfaceThread, std::move(deliver), Qt::QueuedConnection);
    };
    workers().start(std::move(run));
}

} // namespace runtime
