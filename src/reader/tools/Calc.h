#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/Label.h"

namespace reader {

// A small calculator that lies over the page. Its user places it, and takes it away when it hears CLOSE.
class Calc : public runtime::View {
public:
    inline static const runtime::EventType CLOSE = "close";
    inline static const runtime::EventType CLOSE_CALC = "CLOSE_CALC"; // bubbles, after CLOSE

    Calc();
};

} // namespace reader
