#pragma once

#include "runtime/pictures/Picture.h"
#include "runtime/values/Value.h"

#include <functional>

namespace runtime {

// Loads one picture at a time, away from the interface thread. What is shown already, or was a moment ago,
// is not read again.
class PictureLoader {
public:
    // The picture, or none and the reason.
    using Done = std::function<void(const Picture::Ptr& picture, const QString& error)>;

    PictureLoader();
    ~PictureLoader();

    // From the bytes of a file, or from an address: of the web, of a file, or a plain path. Reports once,
    // always after this call has returned, and never when another load has begun meanwhile. Answers what the
    // same bytes or the same unchanged file gave a moment ago, so that it can be shown without waiting.
    Picture::Ptr load(const Value& source, Done done, qint64 mostPixels = Picture::AllPixels);
    void cancel();

private:
    class Request;
    std::shared_ptr<Request> _request;
};

} // namespace runtime
