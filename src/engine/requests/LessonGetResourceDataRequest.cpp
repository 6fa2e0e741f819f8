/*
 * Collects what a node shows of a resource: its basic facts and one picture. The resource is found
 * by code or by id, and its record goes into data() with empty picture fields. Then the picture is
 * looked for: a crop's own image, else a picture among the assets, else the icon of the learning
 * type. The steps after showResource() complete the record in data(), so they must not run before
 * it.
 */
#include "engine/requests/LessonGetResourceDataRequest.h"

#include "engine/requests/CropDataRequest.h"
#include "engine/requests/RequestController.h"

namespace engine {
namespace {

using runtime::Value;

// The first picture among the files of a resource, or undefined.
Value pictureOf(const Value& resource)
{
    const auto assets = resource["assets"];
    for (const auto& asset : assets.items()) {
        const auto name = asset["filename"].toText();
        if (name.endsWith("png") || name.endsWith("jpg"))
            return asset;
    }
    // An image resource may have a file with another ending, so its first asset is taken whatever
    // its name.
    return resource["resource_type_id"] == resourceType::Image ? assets.at(0) : Value();
}

} // namespace

void LessonGetResourceDataRequest::start()
{
    const auto code = request()["resourceCode"];
    if (!code.isTruthy())
        return showResource(request()["resourceId"]);
    // The code is turned into the current id first; a `resourceId` given with it isn't used for
    // the lookup.
    askMaybe(Ask::GET_RESOURCES, { { "resource_code", code } },
        [this](const Value& rows) { showResource(rows.at(0)["id"]); });
}

void LessonGetResourceDataRequest::showResource(const Value& id)
{
    auto node = withGiven(data(), { "cmd", "displayMode", "slideId", "nodeId", "resourceId" });
    askMaybe(Ask::RESOURCE_REQUEST, { { "resource", id } }, [=, this](const Value& rows) mutable {
        if (rows.isNothing())
            return finish(node);
        const auto resource = rows.at(0);
        // finishWithPicture() later writes into this record through data(), so `node` has to
        // remain the same record as data().
        node.set("resourceData",
            Value::object({ { "id", resource["id"] }, { "type", resource["resource_type_id"] },
                { "code", resource["resource_code"] }, { "title", resource["title"] }, { "previewUrl", "" },
                { "previewWidth", 0 }, { "previewHeight", 0 }, { "iconUrl", nullptr } }));
        findPreview(resource);
    });
}

void LessonGetResourceDataRequest::findPreview(const Value& resource)
{
    // A crop's picture comes from a request of its own, whose result becomes the preview as it is.
    if (resource["resource_type_id"] == resourceType::Crop) {
        const auto crop = std::make_shared<CropDataRequest>();
        crop->setRequest(Value::object({ { "resource_id", resource["id"] } }));
        return runRequest(
            *this, crop, [this](ITabroRequest& crop) { finishWithPicture("previewUrl", crop.data()); });
    }

    const auto picture = pictureOf(resource);
    if (picture.isNothing())
        return findIcon(resource["learning_type_id"]);
    // A file that can't be had leaves the preview an empty text, as it was; the icon isn't tried
    // then.
    askMaybe(Ask::FILE_REQUEST, { { "asset", picture }, { "callback", callback() } },
        [this](const Value& file) { finishWithPicture("previewUrl", file.isTruthy() ? file : ""); });
}

void LessonGetResourceDataRequest::findIcon(const Value& learningType)
{
    askMaybe(notice::LearningTypeAssetsRequest, { { "id", learningType } }, [this](const Value& type) {
        // The second asset of the learning type is its icon. Without one the request still
        // completes, with `iconUrl` null.
        const auto white = type["assets"].at(1);
        if (white.isUndefined())
            return finish(data());
        askMaybe(Ask::FILE_REQUEST, { { "path", white["filename"] } },
            [this](const Value& file) { finishWithPicture("iconUrl", file); });
    });
}

void LessonGetResourceDataRequest::finishWithPicture(const char* key, const Value& picture)
{
    data()["resourceData"].set(key, picture);
    finish(data());
}

} // namespace engine
