#pragma once

#include "engine/events/Answerable.h"
#include "reader/tools/AssetsManager.h"

namespace reader {

// One question for a file of the open package, answered before send() returns.
class AssetRequest : public runtime::EventDispatcher {
public:
    inline static const runtime::EventType COMPLETE = "complete";

    // Info: path, without "zarn:/"; extract, isdirectory; asset { use, compression }. The answer goes to the
    // caller's property named in `property`, else to the function in `callback`, else to the caller's data.
    void send(AssetsManager& manager, engine::Answerable& caller, const runtime::Value& info);

private:
    static runtime::Value answer(AssetsManager& manager, const runtime::Value& info);
};

} // namespace reader
