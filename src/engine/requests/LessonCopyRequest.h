#pragma once

#include "engine/requests/Request.h"

namespace engine {

// Copies the lesson `id` with its slides, for `target`, the resource of the book. What was drawn while it was
// played isn't copied. {id, slides: [{id, order}]}; null when it has no slides or something fails.
class LessonCopyRequest : public Request {
protected:
    void start() override;

private:
    void copySlides(const Value& slides, const Value& lesson);
};

} // namespace engine
