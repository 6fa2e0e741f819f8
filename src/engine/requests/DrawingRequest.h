#pragma once

#include "engine/requests/Request.h"

#include <cmath>

namespace engine {

// What reading and storing a drawing have in common: they look for the one of a resource in an annotation
// set.
class DrawingRequest : public Request {
protected:
    static constexpr auto Drawing = "graphic_annotation";

    Value drawingsOn(const Value& target) const { return withSet(ownLinks(target, Drawing)); }

    // The number of the set as a number: any other `order` would find the drawings of all sets.
    Value withSet(Info info) const
    {
        if (request().has("order")) {
            const double set = request()["order"].toNumber();
            info.set("order", std::isfinite(set) ? set : 0);
        }
        return info;
    }
};

} // namespace engine
