/*
 * Turns an escaped exception into a log line and an event, so that the caller can carry on.
 */
#include "runtime/events/Guard.h"

#include "runtime/events/EventDispatcher.h"

#include <QScopedValueRollback>

namespace runtime {
namespace {

QString textOf(const std::exception_ptr& exception)
{
    // The content of an exception_ptr can only be reached by throwing it again.
    try {
        std::rethrow_exception(exception);
    } catch (const std::exception& error) {
        return QString::fromUtf8(error.what());
    } catch (...) {
        return QStringLiteral("an error of unknown kind");
    }
}

} // namespace

EventDispatcher& uncaughtErrors()
{
    static EventDispatcher errors;
    return errors;
}

void reportException(const char* where, const std::exception_ptr& exception)
{
    const auto text = textOf(exception);
    qWarning("An error escaped from a %s: %s", where, qUtf8Printable(text));

    // A listener that fails as well isn't told of its own error.
    static bool isReporting = false;
    // dispatch() guards its listeners, so a failing one comes back here: its error is logged
    // above, but sending it again could go round without end.
    if (isReporting)
        return;
    const QScopedValueRollback reporting(isReporting, true);
    uncaughtErrors().dispatch("uncaughtError", Value::object({ { "where", where }, { "text", text } }));
}

} // namespace runtime
