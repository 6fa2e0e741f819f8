#pragma once

#include "books/ResourceType.h"
#include "engine/events/BookApplicationEvent.h"
#include "engine/events/FileRequest.h"
#include "engine/requests/ITabroRequest.h"
#include "runtime/values/Xml.h"

namespace engine {

namespace resourceType = books::resourceType;

// What every request is made of. A request says only what it asks, one question after the other, and what it
// makes of the answers:
//
//     void TitleRequest::start()
//     {
//         askResource(request()["resource_id"], [this](const Value& row) { finish(row["title"]); });
//     }
//
// - request() are the parameters; finish(result) ends it. A null answer ends it with null; where null means
//   something, askMaybe() hears it too. Lists are walked with forEach(), one question at a time.
// - The answer mostly comes before ask...() returns, and whoever runs the request may drop it at its end: let
//   asking and finishing be the last thing that a step does.
// - Some questions are answered by callback only: put `callback()` into their info.
// - Continuations capture `this` and values; they go with the request when its mediator drops it.
//
// Further shared pieces: ResourceFilesRequest (a resource's files, its launch file), UserListRequest,
// SettingsRequest, and StoredDocument.h (how drawings and slides are kept). Run one with runRequest().
class Request : public ITabroRequest {
public:
    const runtime::Value& data() const final { return _data; }
    const runtime::Value& request() const final { return _request; }
    void setRequest(runtime::Value parameters) final { _request = std::move(parameters); }
    void execute() final;
    void setAnswer(const QString& property, const runtime::Value& answer) final;

protected:
    using Ask = BookApplicationEvent; // for the names of the questions
    using Value = runtime::Value;
    using Xml = runtime::XmlNode;
    using Next = std::function<void()>;
    using Answered = std::function<void(const Value& answer)>;

    // An object written out in braces, { { "target", id }, { "user", "current" } }, or any value.
    struct Info : Value {
        Info(std::initializer_list<Entry> entries)
            : Value(object(entries))
        {
        }
        template <std::convertible_to<Value> V>
        Info(V value)
            : Value(std::move(value))
        {
        }
    };

    virtual void start() = 0;
    virtual const char* debugName() const { return nullptr; } // with one, the host logs answers and result
    void finish(Info result);

    void ask(const runtime::EventType& question, Info info, Answered then);
    void askMaybe(const runtime::EventType& question, Info info, Answered then);
    void finishWith(const runtime::EventType& question, Info info); // the answer is the result
    Value callback(); // answers the question that it is sent with
    // The info with those of these parameters that the request was given.
    Value withGiven(Info info, std::initializer_list<const char*> keys) const;

    // The row of a resource with its `assets`.
    void askResource(const Value& id, Answered then);
    static Value last(const Value& rows);
    static Value contentOf(const Value& resource); // the object that its `content` holds as JSON, or null
    // The links by which the user tied resources of a type to the target, for GET_LINKS.
    static Value ownLinks(const Value& target, const char* resourceType);
    // The resource of the newest of these links, with its `assets`.
    void askNewest(Info links, Answered then);
    // The learning types, of one book when its `book_id` is given, that a user may choose from.
    void askLearningTypes(Info info, Answered then);

    // Takes the items in turn: `step` calls `next` when it is through with its item, or never to end the
    // walk.
    void forEach(const Value& items, std::function<void(Value item, Next next)> step, Next done);

    // The document in a file as the host hands it out: bytes, or an address, which is loaded in the
    // background. None when there is no such file or it holds something else.
    void readXml(const Value& file, std::function<void(Xml::Ptr)> then);

private:
    void log(const char* function, const char* key, const Value& value);

    Value _request;
    Value _data;
    Answered _answered; // what comes after the answer that is awaited
};

} // namespace engine
