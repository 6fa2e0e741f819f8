#pragma once

#include "runtime/events/Event.h"

namespace engine {

struct AnnotationsVO;

// Something on a board was changed. It doesn't bubble.
class AnnotationsEvent : public runtime::Event {
public:
    static inline const runtime::EventType ANNOTATIONS_UPDATE = "annotationsUpdate";

    AnnotationsEvent(runtime::EventType type, std::shared_ptr<const AnnotationsVO> annotationsData)
        : Event(type)
        , _annotationsData(std::move(annotationsData))
    {
    }

    // All that the board holds now.
    const std::shared_ptr<const AnnotationsVO>& annotationsData() const { return _annotationsData; }
    std::unique_ptr<Event> clone() const override { return std::make_unique<AnnotationsEvent>(*this); }

private:
    std::shared_ptr<const AnnotationsVO> _annotationsData;
};

} // namespace engine
