#pragma once

#include "engine/requests/Request.h"

namespace engine {

// Stores the slide `slideId`: its `title`; its document `definitionXml`; and in `playAnnotationXml` what was
// drawn while it was played, in place of what was drawn before. What isn't given stays as it is. Without an
// id it adds a slide of a `type` to the lesson `lessonId`, at its `position`.
//
// {cmd, slideId}, `cmd` as given; null: it isn't stored.
class LessonSetSlideDataRequest : public Request {
protected:
    void start() override;

private:
    void add();
    void storeDrawing();
    void finishStored(const Value& slide);
};

} // namespace engine
