/*
 * Turns a learning type's id into a picture in two steps: the host is asked for the type's assets,
 * then the file for the chosen ink is requested and becomes the view's source.
 */
#include "engine/signs/LearningTypeSign.h"

#include "engine/events/Ask.h"
#include "engine/events/BookApplicationEvent.h"
#include "engine/events/FileRequest.h"

using namespace runtime;

namespace engine {

void LearningTypeSign::setLearningType(const Value& id)
{
    _learningType = id;
    _isNew = true;
    if (stage())
        request();
}

void LearningTypeSign::joinedStage()
{
    PictureView::joinedStage();
    request();
}

void LearningTypeSign::request()
{
    // Cleared before asking, so that joining the stage again doesn't repeat the request.
    if (!std::exchange(_isNew, false))
        return;
    const auto show = [this](const Value& type) {
        const auto sign = assetOf(type, _ink == Ink::White ? "white" : "black");
        if (sign.isUndefined())
            return setSource(nullptr);
        requestFile(*this, "path", sign["filename"], [this](const Value& source) { setSource(source); });
    };
    ask(*this, notice::LearningTypeAssetsRequest, Value::object({ { "id", _learningType } }), show);
}

} // namespace engine
