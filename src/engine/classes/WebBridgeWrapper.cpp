/*
 * Answers calls from a web page about the resources of a class. getBookResources() and
 * playResource() rely on the work and on the teacher codes set beforehand; playing, hiding and
 * closing go out as events for listeners to act on.
 */
#include "engine/classes/WebBridgeWrapper.h"

#include "runtime/values/Json.h"

using namespace runtime;

namespace engine {
namespace {

Value first(const Value::Arguments& arguments)
{
    return arguments.empty() ? Value() : arguments.front();
}

} // namespace

WebBridgeWrapper::WebBridgeWrapper(const std::shared_ptr<books::ClassWork>& work)
    : _work(work)
{
    addCallback("getBookResources", [this](const Value::Arguments&) { return getBookResources(); });
    addCallback("playResource", [this](const Value::Arguments& asked) { return playResource(first(asked)); });
    addCallback("hideWebView", [this](const Value::Arguments& asked) {
        // Kept before HIDE goes out, so that a listener which calls callRestored() at once already
        // finds the name.
        _callbackOnRestore = first(asked).toText();
        dispatch(HIDE);
        return Value(true);
    });
    addCallback("closeWebView", [this](const Value::Arguments&) {
        dispatch(CLOSE);
        return Value(true);
    });
}

// JSON: what can be given to a class, so nothing that only teachers may see.
Value WebBridgeWrapper::getBookResources() const
{
    auto offered = Value::list();
    for (auto resource : _work->putAside().items()) {
        if (_teacherRes.has(resource["id"].toText()))
            continue;
        if (resource["title"].toText().isEmpty())
            resource.set("title", resource["id"]);
        offered.append(resource);
    }
    return json::write(offered);
}

Value WebBridgeWrapper::playResource(Value asked)
{
    const auto code = asked["resource_id"].toText();
    const auto resource = _work->resource(code);
    // A code that the work doesn't know is refused for everyone, a teacher-only one just for
    // pupils; no event goes out then.
    if (resource.isNull() || (!_isTeacher && _teacherRes.has(code)))
        return false;
    asked.set("resource", resource);
    dispatch(PLAY_RESOURCE, asked);
    return true;
}

void WebBridgeWrapper::callRestored()
{
    // Emptied before the call, so the page can name a new function from within it and keep it.
    if (const auto function = std::exchange(_callbackOnRestore, {}); !function.isEmpty())
        call(function);
}

} // namespace engine
