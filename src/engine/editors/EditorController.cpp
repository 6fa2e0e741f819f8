/*
 * Sends the requests of an editor's host and sorts the answers by the type of their request. The
 * configuration and the drawer each have a result event of their own; what isn't recognised goes
 * out as SEND_DATA. A change of the drawer is answered by fetching the drawer again, so that its
 * new content arrives the same way as the first.
 */
#include "engine/editors/EditorController.h"

#include "engine/requests/BootstrapDataRequest.h"
#include "engine/requests/LessonGetResourceDataRequest.h"
#include "engine/requests/ReadyToUseGetRequest.h"
#include "engine/requests/ReadyToUseSetRequest.h"

using runtime::Value;

namespace engine::editors {

using Tell = BookApplicationEvent;

void EditorController::viewReady()
{
    registerRequest<BootstrapDataRequest>();
    getReadyToUse();
}

void EditorController::getReadyToUse()
{
    registerRequest<ReadyToUseGetRequest>();
}

void EditorController::changeReadyToUse(const char* action, const Value& items)
{
    registerRequest<ReadyToUseSetRequest>(Value::object({ { "items", items }, { "action", action } }));
}

void EditorController::getResourceData(const Value& command)
{
    registerRequest<LessonGetResourceDataRequest>(command);
}

void EditorController::setRequestResponce(ITabroRequest& request)
{
    const auto& data = request.data();
    if (dynamic_cast<BootstrapDataRequest*>(&request)) {
        // Kept before it is announced, so that withBook() already has it for whoever makes a
        // request in response.
        _config = data;
        sendResult(Tell::BOOTSTRAP_DATA_RESULT, data);
    } else if (dynamic_cast<ReadyToUseGetRequest*>(&request)) {
        sendResult(Tell::READYTOUSE_RESULT, data);
    } else if (dynamic_cast<ReadyToUseSetRequest*>(&request)) {
        getReadyToUse();
    } else {
        sendResult(Tell::SEND_DATA, data);
    }
}

Value EditorController::withBook(Value parameters) const
{
    // Until the configuration has come, or when it names no book, the parameters go back
    // unchanged. With the book 42, { title } becomes { title, target: 42 }.
    if (const auto book = _config["book_resource_id"]; book.isTruthy())
        parameters.set("target", book);
    return parameters;
}

} // namespace engine::editors
