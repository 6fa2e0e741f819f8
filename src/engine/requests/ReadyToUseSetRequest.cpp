/*
 * Finds the list, or calls createList() and looks for it once more, then puts one question for
 * each given item.
 */
#include "engine/requests/ReadyToUseSetRequest.h"

namespace engine {

void ReadyToUseSetRequest::start()
{
    askList([this](const Value& list) {
        if (!list.isNothing())
            return change(list);
        createList([this](const Value&) {
            // If there is still no list, the request ends instead of trying again.
            askList([this](const Value& list) { list.isNothing() ? finish(nullptr) : change(list); });
        });
    });
}

void ReadyToUseSetRequest::change(const Value& list)
{
    const auto given = request()["items"];
    const bool adds = request()["action"].toText() == "add";
    const auto step = [=, this](const Value& item, const Next& next) {
        const auto changed = [next](const Value&) {
            next();
        };
        // Sent with askMaybe(), because ask() would end the whole request at the first null answer
        // and leave the remaining items undone.
        if (adds)
            askMaybe(
                Ask::ADD_LINK, { { "resource_id", item["resource_id"] }, { "target_id", list } }, changed);
        else
            askMaybe(Ask::REMOVE_LINK, { { "id", item["id"] }, { "callback", callback() } }, changed);
    };
    forEach(given.isList() ? given : Value::list({ given }), step, [this] { finish(data()); });
}

} // namespace engine
