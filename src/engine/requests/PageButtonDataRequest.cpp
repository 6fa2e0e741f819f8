/*
 * Reads the links of the pages shown and makes them ready to draw as buttons. prepare() completes
 * each row in place, then the rows are sorted into two groups.
 */
#include "engine/requests/PageButtonDataRequest.h"

#include "runtime/values/Json.h"

#include <algorithm>

namespace engine {

void PageButtonDataRequest::start()
{
    ask(Ask::RESOURCE_LINKS_REQUEST, { { "target_id", request() } }, [this](const Value& rows) {
        auto buttons = rows.items();
        for (const auto& button : buttons)
            prepare(button);
        // Stable, so that each group keeps its order: page, sound, page, image becomes sound,
        // image, page, page.
        std::stable_partition(buttons.begin(), buttons.end(),
            [](const Value& button) { return button["resource_type_name"].toText() != "page"; });
        finish(Value::list(std::move(buttons)));
    });
}

void PageButtonDataRequest::prepare(Value row) const
{
    // Details that can't be parsed stay the text they were.
    if (row["details"].isText())
        row.set("details", runtime::json::parse(row["details"].toText()).value_or(row["details"]));
    for (const auto& page : request().items()) {
        if (page["id"].toNumber() == row["target_id"].toNumber())
            row.set("right", page["right"]);
    }
}

} // namespace engine
