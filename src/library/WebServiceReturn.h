#pragma once

#include "runtime/values/Value.h"

namespace library {

// The envelope around every answer of the web service.
class WebServiceReturn {
public:
    explicit WebServiceReturn(const runtime::Value& answer)
        : _envelope(answer["WebServiceReturn"])
    {
    }

    bool isValid() const { return _envelope.isObject(); } // else something other than the service answered
    // Only the text "true" says so; the service writes flags as texts.
    bool isError() const { return _envelope["Error"] == runtime::Value("true"); }
    QString errorMessage() const { return firstResult()["Message"].toText(); }

    runtime::Value result() const { return _envelope["Result"]; }
    runtime::Value firstResult() const { return result().at(0); }

private:
    runtime::Value _envelope;
};

} // namespace library
