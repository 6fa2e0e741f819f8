#pragma once

#include "library/screens/InfoPage.h"

namespace library {

// How to find one's way in the library.
class HelpView : public InfoPage {
public:
    HelpView();
};

} // namespace library
