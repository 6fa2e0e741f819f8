#pragma once

#include "engine/requests/MapChangeRequest.h"

namespace engine {

// Removes or copies a concept map: `data` is its row in the list, `cmd` is "CMD_DELETE_MAP" or anything else.
// A copy is linked to `target`, the resource of the book.
class MapDeleteRequest : public MapChangeRequest {
protected:
    void start() override;

private:
    void copyFile(const Value& file);
    void copy(const Value& content);
};

} // namespace engine
