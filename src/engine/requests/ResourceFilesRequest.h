#pragma once

#include "engine/requests/Request.h"

namespace engine {

// What the requests of the players share: the way from the resource `resource_id` to the file that is played.
class ResourceFilesRequest : public Request {
protected:
    void start() final
    {
        askResource(request()["resource_id"], [this](const Value& resource) { play(resource); });
    }
    virtual void play(const Value& resource) = 0;

    // Has a local copy made of every asset, one after the other, and puts its `address` into the asset: null
    // when there is no such file.
    void askFiles(const Value& resource, const Next& then);
    static Value launchFile(const Value& resource) { return lastAssetOf(resource, "launch_file"); }
    static bool isDescriptor(const QString& address); // a "data.xml", which names the files that are played

    // The same, and then the address of what is played: the launch file, or when that is a "data.xml", the
    // file that its `src` names. The request ends with null when that can't be read.
    void askSource(const Value& resource, const Answered& then);

    // A name that a file of the book gives, put behind the beginning of an address near that asset. Null when
    // it is empty or leads out of the book's own files.
    static Value namedFile(const Value& asset, const QString& beginning, const QString& name);
    // The same, and a local copy is made at that address, as nothing but assets is copied by itself.
    void askNamedFile(
        const Value& asset, const QString& beginning, const QString& name, const Answered& then);
};

} // namespace engine
