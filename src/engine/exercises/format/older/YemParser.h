#pragma once

#include "runtime/values/Xml.h"

namespace engine {

// Turns an exercise of the older format, whose elements have Italian names, into one of the newer. Options
// and tiles come in another order each time, under the same ids.
class YemParser {
public:
    using Xml = runtime::XmlNode;

    static Xml::Ptr parse(const Xml& source); // none: an unknown type, or nothing to answer
};

} // namespace engine
