#include "runtime/events/Guard.h"

#include <QtGlobal>

namespace runtime {

void reportException(const char* where, const std::exception_ptr& exception)
{
    try {
        std::rethrow_exception(exception);
    } catch (const std::exception& error) {
        qWarning("An error escaped from a %s: %s", where, error.what());
    } catch (...) {
        qWarning("An error of unknown kind escaped from a %s", where);
    }
}

} // namespace runtime
