/*
 * Leads from a resource to the address that a player gets. askFiles() notes an address in each
 * asset, and askSource() then takes that of the launch file or follows the name in its descriptor.
 * namedFile() decides whether such a name may be used before askNamedFile() asks for the file.
 */
#include "engine/requests/ResourceFilesRequest.h"

#include "runtime/system/FileAddress.h"

namespace engine {

using runtime::decoded;
using runtime::fileInside;

const QString Descriptor = "data.xml";

void ResourceFilesRequest::askFiles(const Value& resource, const Next& then)
{
    const auto askFor = [=, this](Value asset, const Next& next) {
        // A null answer must not end the request here: it is noted as the address and the walk
        // goes on.
        askMaybe(Ask::FILE_REQUEST, { { "asset", asset }, { "callback", callback() }, { "extract", true } },
            [=](const Value& address) mutable {
                asset.set("address", address);
                next();
            });
    };
    forEach(resource["assets"], askFor, then);
}

void ResourceFilesRequest::askSource(const Value& resource, const Answered& then)
{
    askFiles(resource, [=, this] {
        const auto launch = launchFile(resource);
        const auto address = launch["address"].toText();
        if (!isDescriptor(address))
            return then(address.isEmpty() ? nullptr : Value(address));

        readXml(address, [=, this](const Xml::Ptr& data) {
            const auto src = data ? data->childText(u"src") : QString();
            // The address "/books/7/film/data.xml" with the `src` "a.mp4" gives the beginning
            // "/books/7/film/".
            askNamedFile(launch, address.chopped(Descriptor.size()), src,
                [=, this](const Value& played) { played.isNull() ? finish(nullptr) : then(played); });
        });
    });
}

bool ResourceFilesRequest::isDescriptor(const QString& address)
{
    return address.endsWith(Descriptor);
}

ResourceFilesRequest::Value ResourceFilesRequest::namedFile(
    const Value& asset, const QString& beginning, const QString& name)
{
    // Copies lie as in the package: "zarn:/film/data.xml" is "film/data.xml" among the files of the book.
    const auto inPackage = decoded(asset["filename"].toText().section("zarn:/", 1)).section('/', 0, -2);
    const auto start = decoded(beginning);
    auto files = start.section('/', 0, -2);
    // Goes up from the asset's folder to that of the book: "/books/7/film" with "film" in the
    // package leaves "/books/7", and `near` becomes "film/". A name may then lead to a
    // neighbouring folder of the book.
    if (!inPackage.isEmpty() && files.endsWith('/' + inPackage))
        files.chop(inPackage.size() + 1);

    // Some read the address with its percent escapes, some without.
    const auto isInside = [&, near = start.mid(files.size() + 1)](const QString& name) {
        return !fileInside(files, near + name).isEmpty();
    };
    // Both readings must pass: "%2E%2E/a.mp3" climbs a folder only when decoded.
    const bool isFile = !name.isEmpty() && isInside(name) && isInside(decoded(name));
    return isFile ? Value(beginning + name) : Value(nullptr);
}

void ResourceFilesRequest::askNamedFile(
    const Value& asset, const QString& beginning, const QString& name, const Answered& then)
{
    const auto address = namedFile(asset, beginning, name);
    if (address.isNull())
        return then(address);

    // The host is asked by package path: "zarn:/film/data.xml" and "a.mp4" give
    // "zarn:/film/a.mp4".
    const auto folder = asset["filename"].toText().section('/', 0, -2) + '/';
    const auto file = folder + beginning.section('/', -1) + name;
    askMaybe(Ask::FILE_REQUEST, { { "path", file }, { "callback", callback() }, { "extract", true } },
        [=](const Value&) { then(address); });
}

} // namespace engine
