#pragma once

#include "engine/requests/Request.h"

namespace engine {

// How the resource `resourceId` is shown in a node of a map or a slide. The parameters with `resourceData`:
// {id, type, code, title, previewUrl, previewWidth, previewHeight, iconUrl}, which is missing when the
// resource is. Where a `resourceCode` is given, it alone tells the resource: ids change.
class LessonGetResourceDataRequest : public Request {
protected:
    void start() override;

private:
    void showResource(const Value& id);
    void findPreview(const Value& resource);
    void findIcon(const Value& learningType);
    void finishWithPicture(const char* key, const Value& picture);
};

} // namespace engine
