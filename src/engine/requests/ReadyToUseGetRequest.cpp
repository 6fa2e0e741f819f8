/*
 * Asks for the rows that belong to the list and hands them on reversed; without a list it calls
 * createList() and ends with null.
 */
#include "engine/requests/ReadyToUseGetRequest.h"

namespace engine {

void ReadyToUseGetRequest::start()
{
    askList([this](const Value& list) {
        if (list.isNothing())
            return createList([this](const Value&) { finish(nullptr); });

        auto links = request().isObject() ? request() : Value::object();
        links.set("target", list);
        ask(Ask::GET_LINKS, links, [this](const Value& rows) {
            const auto& items = rows.items();
            // A list without rows ends with null too.
            finish(items.empty() ? Value(nullptr) : Value::list({ items.rbegin(), items.rend() }));
        });
    });
}

} // namespace engine
