/*
 * Gathers what shows a crop in the request's data: first the rectangle, then the files. A crop
 * with a picture of its own goes through readPicture; otherwise the rectangle comes from the
 * content and up to two linked pages are read in turn. The order matters, because the second page
 * is known by the first one's source being there already.
 */
#include "engine/requests/CropDataRequest.h"

#include "books/ResourceType.h"

namespace engine {

void CropDataRequest::start()
{
    askResource(request()["resource_id"], [this](const Value& crop) {
        const auto content = contentOf(crop);
        // Comes before the look at the picture, so a crop with its own picture needs content too.
        if (content.isNull())
            return finish(nullptr);
        const auto picture = lastAssetOf(crop, "launch_file");
        if (crop["resource_type_id"].toInt() == books::resourceType::Crop && !picture.isUndefined())
            return readPicture(crop, picture);
        describe(crop, content);

        const auto links = Value::object({ { "target", crop["id"] }, { "resource_type", "page" } });
        ask(Ask::GET_LINKS, links, [=, this](const Value& links) {
            auto pages = links.items();
            // Of three linked pages the first two are kept; a single one stays as it is.
            pages.resize(std::min<std::size_t>(pages.size(), 2));
            const bool isCorrected = content["zoom_correct"].toBool();
            const auto read = [=, this](const Value& link, const Next& next) {
                readPage(link, isCorrected, next);
            };
            forEach(Value::list(pages), read, [this] { finish(data()); });
        });
    });
}

// A capture may be a picture of its own, of which all is shown.
void CropDataRequest::readPicture(const Value& crop, const Value& picture)
{
    // In percent like stored content, so describe() turns it into 0, 0, 1 and 1.
    describe(crop, Value::object({ { "x", 0 }, { "y", 0 }, { "width", 100 }, { "height", 100 } }));
    ask(Ask::FILE_REQUEST, { { "asset", picture } }, [this](const Value& file) {
        auto area = data();
        area.set("displayAreaSource", file);
        finish(area);
    });
}

void CropDataRequest::describe(const Value& crop, const Value& content)
{
    auto area = data();
    const std::pair<const char*, const char*> percents[] = {
        { "displayAreaX", "x" },
        { "displayAreaY", "y" },
        { "displayAreaPercentWidth", "width" },
        { "displayAreaPercentHeight", "height" },
    };
    // Stored percents become fractions: a width of 25 is handed on as 0.25.
    for (const auto& [key, percent] : percents)
        area.set(key, content[percent].toNumber() / 100);
    if (content.has("rotation"))
        area.set("displayAreaRotation", content["rotation"]);
    if (crop["title"].isTruthy())
        area.set("title", crop["title"]);
    withGiven(area, { "resource_type_code" });
}

void CropDataRequest::readPage(const Value& link, bool isCorrected, const Next& next)
{
    askResource(link["resource_id"], [=, this](const Value& page) {
        const auto movie = lastAssetOf(page, "page_swf");
        // Ends the whole request; next isn't called, so no further page is read.
        if (movie.isUndefined())
            return finish(nullptr);

        const auto askFile = [this](const Value& asset, const QString& key, const Next& then) {
            ask(Ask::FILE_REQUEST, { { "asset", asset } }, [=, this](const Value& file) {
                auto area = data();
                area.set(key, file);
                then();
            });
        };
        // Empty for the first page; the second finds a source and writes displayAreaSource2.
        const QString nth = data().has("displayAreaSource") ? "2" : "";
        const auto askPage = [=] {
            askFile(movie, "displayAreaSource" + nth, next);
        };
        const auto solutions = isCorrected ? lastAssetOf(page, "page_swf_correct") : Value();
        // The solutions are fetched before the page itself, and next is called after the page's
        // file, so the following page finds displayAreaSource set.
        solutions.isUndefined() ? askPage() : askFile(solutions, "displayAreaSourceCorrect" + nth, askPage);
    });
}

} // namespace engine
