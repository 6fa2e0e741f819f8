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
// takes what it needs by value.
template <class Work, class Done>
void inBackground(const Owner& owner, Work work, Done done)
{
    // Made here and let go there, so that what `done` holds never dies on the worker.
    auto finish = std::make_shared<Done>(std::move(done));
    auto* interfaceThread = &FrameClock::instance();
    auto run = [=, life = owner.life(), work = std::move(work), finish = std::move(finish)]() mutable {
        std::shared_ptr<decltype(work())> result;
        std::exception_ptr error;
        try {
            result = std::make_shared<decltype(work())>(work());
        } catch (...) {
            error = std::current_exception(); // would end the program here
        }
        auto deliver = [life, result = std::move(result), error, finish = std::move(finish)] {
            if (error)
                reportException("background task", error);
            else if (!life.expired())
                guarded("completion", [&] { (*finish)(std::move(*result)); });
        };
        QMetaObject::invokeMethod(interfaceThread, std::move(deliver), Qt::QueuedConnection);
    };
    workers().start(std::move(run));
}

} // namespace runtime
