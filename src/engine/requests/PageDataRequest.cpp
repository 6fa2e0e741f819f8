/*
 * Gathers the files of a double page, or of one page. The left page is read to its end before the
 * right one starts, and both write into data(), so the label has the left title first.
 */
#include "engine/requests/PageDataRequest.h"

namespace engine {

void PageDataRequest::start()
{
    readPage("left", "leftPage", [this] {
        readPage("right", "rightPage", [this] { finish(withGiven(data(), { "pageDisplay", "isRight" })); });
    });
}

void PageDataRequest::readPage(const char* side, const char* file, const Next& next)
{
    const auto page = request()[side];
    if (page.isNothing())
        return next();

    askResource(page["resource_id"], [=, this](const Value& resource) {
        auto record = data();
        const auto title = resource["title"].toText();
        // Titles "12" and "13" give "12 - 13"; a single page gives just its title.
        record.set("label", record.has("label") ? record["label"].toText() + " - " + title : title);

        const auto movie = assetOf(resource, "page_swf");
        // Without a `page_swf` asset the last asset is shown.
        const auto shown = movie.isNothing() ? last(resource["assets"]) : movie;
        askMaybe(Ask::FILE_REQUEST, { { "asset", shown } }, [=](const Value& answer) mutable {
            record.set(file, answer);
            next();
        });
    });
}

} // namespace engine
