/*
 * Finds or makes the resource that stands for the requested list; either way the answer goes to
 * the callback handed in.
 */
#include "engine/requests/UserListRequest.h"

namespace engine {

void UserListRequest::askList(Answered then)
{
    askMaybe(Ask::GET_RESOURCES, { { "resource_type_id", listType() }, { "user_id", "current" } },
        [then = std::move(then)](const Value& rows) { then(rows.at(0)["id"]); });
}

void UserListRequest::createList(Answered then)
{
    ask(Ask::ADD_RESOURCE, { { "resource_type_id", listType() } }, std::move(then));
}

} // namespace engine
