#pragma once

#include "library/screens/ViewBase.h"

namespace library {

// A page of information with its title and a way back.
class InfoPage : public ViewBase {
protected:
    explicit InfoPage(const QString& title);
    runtime::View& page() { return *_page; } // a column

private:
    std::shared_ptr<runtime::View> _page;
};

} // namespace library
