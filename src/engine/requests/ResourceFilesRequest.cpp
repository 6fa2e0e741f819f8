#include "engine/requests/ResourceFilesRequest.h"

#include "runtime/system/FileAddress.h"

namespace engine {

using runtime::decoded;
using runtime::fileInside;

void ResourceFilesRequest::askFiles(const Value& resource, const Next& then, const Info& more)
{
    const auto askFor = [=, this](Value asset, const Next& next) {
        auto info = more.deepCopy();
        info.set("asset", asset);
        info.set("extract", true);
        info.set("callback", callback());
        askMaybe(Ask::FILE_REQUEST, info, [=](const Value& address) mutable {
            asset.set("address", address);
            next();
        });
    };
    forEach(resource["assets"], askFor, then);
}

ResourceFilesRequest::Value ResourceFilesRequest::launchFile(const Value& resource)
{
    const auto assets = resource["assets"];
    Value last;
    for (const auto& asset : assets.items()) {
        if (asset["use"] == "launch_file")
            last = asset;
    }
    return last;
}

void ResourceFilesRequest::askSource(const Value& resource, const Answered& then)
{
    askFiles(resource, [=, this] {
        const auto launch = launchFile(resource);
        const auto address = launch["address"].toText();
        const QString descriptor = "data.xml";
        if (!address.endsWith(descriptor))
            return then(address.isEmpty() ? nullptr : Value(address));

        readXml(address, [=, this](const Xml::Ptr& data) {
            const auto src = data ? data->child(u"src") : nullptr;
            const auto played
                = src ? namedFile(launch, address.chopped(descriptor.size()), src->text()) : Value(nullptr);
            played.isNull() ? finish(nullptr) : then(played);
        });
    });
}

ResourceFilesRequest::Value ResourceFilesRequest::namedFile(
    const Value& asset, const QString& beginning, const QString& name)
{
    // Copies lie as in the package: "zarn:/film/data.xml" is "film/data.xml" among the files of the book.
    const auto inPackage = decoded(asset["filename"].toText().section("zarn:/", 1)).section('/', 0, -2);
    const auto start = decoded(beginning);
    auto files = start.section('/', 0, -2);
    if (!inPackage.isEmpty() && files.endsWith('/' + inPackage))
        files.chop(inPackage.size() + 1);

    // Some read the address with its percent escapes, some without.
    const auto isInside = [&, near = start.mid(files.size() + 1)](const QString& name) {
        return !fileInside(files, near + name).isEmpty();
    };
    const bool isFile = !name.isEmpty() && isInside(name) && isInside(decoded(name));
    return isFile ? Value(beginning + name) : Value(nullptr);
}

} // namespace engine
