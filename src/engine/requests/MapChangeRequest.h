#pragma once

#include "engine/requests/Request.h"

namespace engine {

// A change of the stored concept maps. Its data is an empty record, or null when nothing was changed.
class MapChangeRequest : public Request {
protected:
    void change(const runtime::EventType& question, Info info)
    {
        ask(question, std::move(info),
            [this](const Value& changed) { finish(changed.toBool() ? data() : nullptr); });
    }
};

} // namespace engine
