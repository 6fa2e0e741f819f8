/*
 * Runs a request as a chain of questions and continuations. askMaybe() keeps the continuation in a
 * single slot and dispatches the question; setAnswer() empties the slot and runs what it held,
 * which asks again or calls finish(). With one slot, only one question can be open at a time, so
 * forEach() takes its items in turn through Walk.
 */
#include "engine/requests/Request.h"

#include "runtime/events/Background.h"
#include "runtime/system/FileAddress.h"
#include "runtime/values/Json.h"

#include <QFile>

namespace engine {
namespace {

using runtime::Value;

// Goes through a list whose steps may be answered at once or later. Answers at once are taken in a loop, so
// that a long list doesn't nest as deeply as it is long.
class Walk : public std::enable_shared_from_this<Walk> {
public:
    using Next = std::function<void()>;

    Walk(Request& request, Value items, std::function<void(Value, Next)> step, Next done)
        : _request(request)
        , _items(std::move(items))
        , _step(std::move(step))
        , _done(std::move(done))
    {
    }

    void next()
    {
        // While a step runs, a call only sets this mark, and the loop below goes on once the step
        // returns. With two items, the first answered at once and the second later, the loop runs
        // both steps and ends; the late call starts it again and finds _at at 2, the end.
        _goesOn = true;
        if (_isStepping)
            return;

        const auto request = _request.self<Request>(); // a step may end it
        _isStepping = true;
        while (std::exchange(_goesOn, false)) {
            // An empty list gets here at once. _isStepping stays set, so a further call of next()
            // does nothing.
            if (_at == _items.size())
                return _done();
            _step(_items.at(_at++), [walk = shared_from_this()] { walk->next(); });
        }
        _isStepping = false;
    }

private:
    Request& _request;
    Value _items;
    std::function<void(Value, Next)> _step;
    Next _done;
    qsizetype _at = 0;
    bool _goesOn = false;
    bool _isStepping = false;
};

// Whole files don't belong into a log.
Value withoutFiles(const Value& value)
{
    if (value.type() == Value::Type::Bytes)
        return QString("%1 bytes").arg(value.toBytes().size());
    if (!value.isObject())
        return value;
    // Built anew, so that the object being logged keeps its bytes: a `data` of 2048 bytes shows as
    // "2048 bytes".
    auto shown = Value::object();
    for (const auto& [key, held] : value.entries())
        shown.set(key, withoutFiles(held));
    return shown;
}

} // namespace

void Request::execute()
{
    _data = Value::object();
    start();
}

void Request::setAnswer(const QString&, const Value& answer)
{
    log("set data", "value", answer);
    // Emptied before the call, since the continuation may put the next one there. An answer that
    // comes while none is awaited runs nothing.
    if (const auto then = std::exchange(_answered, nullptr))
        then(answer);
}

void Request::finish(Info result)
{
    // Set before COMPLETE goes out, as its listeners read data().
    _data = std::move(result);
    log("executionComplete", "data", _data);
    dispatch(COMPLETE);
}

void Request::ask(const runtime::EventType& question, Info info, Answered then)
{
    askMaybe(question, std::move(info), [this, then = std::move(then)](const Value& answer) {
        answer.isNothing() ? finish(nullptr) : then(answer);
    });
}

void Request::askMaybe(const runtime::EventType& question, Info info, Answered then)
{
    // Stored first, because the answer may come while dispatch() still runs.
    _answered = std::move(then);
    dispatch(BookApplicationEvent(question, std::move(info), true));
}

void Request::finishWith(const runtime::EventType& question, Info info)
{
    ask(question, std::move(info), [this](const Value& answer) { finish(answer); });
}

Request::Value Request::callback()
{
    // Whoever was sent this function may call it after the request is gone; the expired life then
    // makes it do nothing.
    return Value::Function([this, life = life()](const Value::Arguments& answers) {
        if (!life.expired())
            setAnswer({}, answers.empty() ? Value() : answers.front());
        return Value();
    });
}

Request::Value Request::withGiven(Info info, std::initializer_list<const char*> keys) const
{
    for (const auto* key : keys) {
        if (_request.has(key))
            info.set(key, _request[key]);
    }
    return info;
}

void Request::askResource(const Value& id, Answered then)
{
    ask(Ask::RESOURCE_REQUEST, { { "resource", id } },
        [then = std::move(then)](const Value& rows) { then(rows.at(0)); });
}

Request::Value Request::last(const Value& rows)
{
    return rows.at(rows.size() - 1);
}

Request::Value Request::contentOf(const Value& resource)
{
    const auto content = runtime::json::parse(resource["content"].toText());
    // JSON that isn't an object counts as none, just like text that can't be parsed.
    return content && content->isObject() ? *content : Value(nullptr);
}

Request::Value Request::ownLinks(const Value& target, const char* resourceType)
{
    return Value::object({ { "target", target }, { "resource_type", resourceType }, { "user", "current" } });
}

void Request::askNewest(Info links, Answered then)
{
    ask(Ask::GET_LINKS, std::move(links),
        [this, then = std::move(then)](const Value& rows) { askResource(last(rows)["resource_id"], then); });
}

void Request::askLearningTypes(Info info, Answered then)
{
    ask(Ask::GET_RESOURCES_TYPES, std::move(info), [then = std::move(then)](Value types) {
        const int collections = 40;
        for (qsizetype at = 0; at < types.size(); ++at) {
            if (types.at(at)["id"].toInt() != collections)
                continue;
            // The walk stops at the first hit: removing shifts the later rows, and going on would
            // skip one.
            types.removeAt(at);
            break;
        }
        then(types);
    });
}

void Request::forEach(const Value& items, std::function<void(Value, Next)> step, Next done)
{
    std::make_shared<Walk>(*this, items, std::move(step), std::move(done))->next();
}

void Request::readXml(const Value& file, std::function<void(Xml::Ptr)> then)
{
    if (!file.isText())
        return then(Xml::parse(file.toBytes()));

    // The address is resolved here and only the name is captured, so the background part touches
    // nothing of the request.
    const auto read = [name = runtime::localFile(file.toText())] {
        QFile input(name);
        return input.open(QIODevice::ReadOnly) ? Xml::parse(input.readAll()) : nullptr;
    };
    runtime::inBackground(*this, read, std::move(then));
}

void Request::log(const char* function, const char* key, const Value& value)
{
    if (!debugName())
        return;
    dispatch(BookApplicationEvent(Ask::REGISTER_DEBUG,
        Value::object(
            { { "debugName", debugName() }, { "functionName", function }, { key, withoutFiles(value) } }),
        true));
}

} // namespace engine
