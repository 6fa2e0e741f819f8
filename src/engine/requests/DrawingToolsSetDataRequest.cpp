/*
 * Looks up the links from the target to a drawing in this set. Without one a drawing is added;
 * otherwise the drawing behind the last link is updated, or added anew if that link leads nowhere.
 */
#include "engine/requests/DrawingToolsSetDataRequest.h"

#include "engine/requests/StoredDocument.h"

namespace engine {

void DrawingToolsSetDataRequest::start()
{
    askMaybe(Ask::GET_LINKS, drawingsOn(request()["target"]),
        [this](const Value& links) { links.isNothing() ? add() : replace(last(links)); });
}

void DrawingToolsSetDataRequest::add()
{
    // The set's number is normalised as in the lookup, so both speak of the same set.
    finishWith(Ask::ADD_RESOURCE,
        withSet(
            withGiven({ { "resource_type", Drawing }, { "content", document::stored(request()["data"]) } },
                { "target" })));
}

void DrawingToolsSetDataRequest::replace(const Value& link)
{
    askMaybe(Ask::RESOURCE_REQUEST, { { "resource", link["resource_id"] } }, [=, this](const Value& drawing) {
        if (!drawing.isNothing())
            return finishWith(Ask::UPDATE_RESOURCE,
                { { "id", drawing.at(0)["id"] }, { "content", document::stored(request()["data"]) } });

        // The drawing is gone and only its link is left.
        askMaybe(Ask::REMOVE_LINK, { { "id", link["id"] }, { "callback", callback() } },
            [this](const Value&) { add(); });
    });
}

} // namespace engine
