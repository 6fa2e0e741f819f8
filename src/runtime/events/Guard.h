#pragma once

#include <exception>
#include <utility>

namespace runtime {

class EventDispatcher;

// Sends "uncaughtError" for each error that escapes from a listener, a timer, a completion or a paint. Its
// info is { where, text }.
EventDispatcher& uncaughtErrors();

void reportException(const char* where, const std::exception_ptr& exception);

// Runs foreign code: an exception that it lets escape is logged, and the application goes on.
template <class F>
void guarded(const char* where, F&& run)
{
    try {
        std::forward<F>(run)();
    } catch (...) {
        reportException(where, std::current_exception());
    }
}

} // namespace runtime
