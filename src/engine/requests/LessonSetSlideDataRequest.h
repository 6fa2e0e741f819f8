#pragma once

#include "engine/requests/Request.h"

namespace engine {

// Stores the slide `slideId`: its `title`, its document `definitionXml`, and in `playAnnotationXml` what was
// drawn while it was played; there is no result. Without an id it adds a slide of a `type` to the lesson
// `lessonId`: {cmd, slideId}, `cmd` as given.
class LessonSetSlideDataRequest : public Request {
protected:
    void start() override;

private:
    void add();
    void addAnnotations();
};

} // namespace engine
