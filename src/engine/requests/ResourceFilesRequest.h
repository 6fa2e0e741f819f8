#pragma once

#include "engine/requests/Request.h"

namespace engine {

// What the requests of the players share: the way from a resource to the file that is played.
class ResourceFilesRequest : public Request {
protected:
    using Request::Request;

    // Has a local copy made of every asset, one after the other; `more` goes with each question. The answer
    // is the list of their addresses, null for a missing one.
    void askFiles(const Value& resource, Answered then, Info more = {});
    // The address of the launch file among them, the last one if there are several; else null.
    static Value launchFile(const Value& resource, const Value& files);

    // The same, but when the launch file is a "data.xml", the file that its `src` names is played. The
    // request ends with null when that can't be read.
    void askSource(const Value& resource, Answered then);

    // A name that a file of the book gives, added to the beginning of an address. Null when it is empty or
    // leads out of the folder that the address begins with.
    static Value named(const QString& beginning, const QString& name);
};

} // namespace engine
