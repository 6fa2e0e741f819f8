#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The slide `slideId`: {cmd, displayMode, slideId, xmlData, playAnnotationData}. The first three as given;
// then its document, an empty one for a new slide, and null when it can't be read; then what the user drew
// last while it was played, or null.
class LessonGetSlideDataRequest : public Request {
protected:
    void start() override;

private:
    void addDrawing();
};

} // namespace engine
