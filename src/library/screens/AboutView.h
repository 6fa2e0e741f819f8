#pragma once

#include "library/screens/InfoPage.h"

namespace library {

// The version, who is signed in, and whether the device is online, as it was when the screen came.
class AboutView : public InfoPage {
public:
    AboutView();
};

} // namespace library
