#include "runtime/events/Background.h"

#include <QCoreApplication>

namespace runtime {

QThreadPool& workers()
{
    static auto* pool = [] {
        qAddPostRoutine([] { workers().waitForDone(); }); // they may need the application to the end
        return new QThreadPool;
    }();
    return *pool;
}

} // namespace runtime
