#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The document of the concept map `id`, from its file or else from its content: {xmlData, cmd}. `cmd` as
// given, `xmlData` null when the map has no document.
class MapGetDataRequest : public Request {
protected:
    void start() override;

private:
    void open(const Value& map, const Xml::Ptr& document);
};

} // namespace engine
