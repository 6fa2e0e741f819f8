#pragma once

#include "library/SequenceBase.h"

namespace library {

// A sequence that can wait for the web.
class Sequence : public SequenceBase {
public:
    using SequenceBase::SequenceBase;

    // The next step gets the parsed answer of the web service, or the text of the failure.
    void callRestApi(const Request& request, const QString& serviceUrl, int timeout = 0);
    // The next step gets the text found at the address, or the text of the failure.
    void loadTextResource(const QString& url, int timeout = 0);
};

} // namespace library
