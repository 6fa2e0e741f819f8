#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The buttons on the pages shown. Parameters: [{id, right}]. Rows of links whose `details` say where the
// button is and how it looks, with `right` as given for their page. Buttons that lead to pages come last.
class PageButtonDataRequest : public Request {
protected:
    void start() override;

private:
    void prepare(Value row) const;
};

} // namespace engine
