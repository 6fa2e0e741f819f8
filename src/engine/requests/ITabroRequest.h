#pragma once

#include "engine/events/Answerable.h"
#include "runtime/views/View.h"

namespace engine {

// One need for data, as a controller makes it and a mediator runs it. It is an invisible view, so that its
// questions climb the display tree to the reader host. Used once.
class ITabroRequest : public runtime::View, public Answerable {
public:
    inline static const runtime::EventType COMPLETE = "complete"; // its data is there; comes once

    // The result once the request is complete; null when nothing was found or something failed.
    virtual const runtime::Value& data() const = 0;
    // The request keeps the parameters and may change them: whoever sets them has no further use for them.
    virtual const runtime::Value& request() const = 0;
    virtual void setRequest(runtime::Value parameters) = 0;
    virtual void execute() = 0;
};

} // namespace engine
