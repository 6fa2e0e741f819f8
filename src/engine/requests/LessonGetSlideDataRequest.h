#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The slide `slideId`: {cmd, displayMode, xmlData, playAnnotationData}. The first two as given; then its
// document, an empty one when it has none; then what the user drew last while it was played, or null.
class LessonGetSlideDataRequest : public Request {
protected:
    void start() override;

private:
    void addDrawing();
};

} // namespace engine
