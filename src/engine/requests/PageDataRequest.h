#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The files and the label of the pages to show. `left` and `right` are rows of the page list, at least one of
// them; `pageDisplay` and `isRight` are handed on. In the result `leftPage` and `rightPage` are the bytes or
// the address of a page; null when its file is missing, and not there when that page wasn't asked for.
class PageDataRequest : public Request {
protected:
    void start() override;

private:
    void readPage(const char* side, const char* file, const Next& next);
};

} // namespace engine
