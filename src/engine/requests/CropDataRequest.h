#pragma once

#include "engine/requests/Request.h"

namespace engine {

// What shows a part of one page or of two facing ones, or a picture. Parameters: `resource_id`, the crop's,
// and `resource_type_code`, which is handed on. The rectangle is in fractions of a page: `displayAreaX`,
// `displayAreaY`, `displayAreaPercentWidth`, `displayAreaPercentHeight`, and `displayAreaRotation` if it is
// turned. `displayAreaSource` is the file of the page, `displayAreaSourceCorrect` the one with the solutions;
// those of the second page end in "2". Null when anything is missing.
class CropDataRequest : public Request {
protected:
    const char* debugName() const override { return "CropDataRequest"; }
    void start() override;

private:
    void readPicture(const Value& crop, const Value& picture);
    void describe(const Value& crop, const Value& content);
    void readPage(const Value& link, bool isCorrected, const Next& next);
};

} // namespace engine
