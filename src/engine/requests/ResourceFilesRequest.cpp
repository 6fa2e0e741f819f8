#include "engine/requests/ResourceFilesRequest.h"

#include "runtime/system/FileAddress.h"

namespace engine {

void ResourceFilesRequest::askFiles(const Value& resource, Answered then, Info more)
{
    auto files = Value::list();
    const auto askFor = [=, this](const Value& asset, const Next& next) {
        auto info = more.deepCopy();
        info.set("asset", asset);
        info.set("extract", true);
        info.set("callback", callback());
        askMaybe(Ask::FILE_REQUEST, info, [=](const Value& file) mutable {
            files.append(file);
            next();
        });
    };
    forEach(resource["assets"], askFor, [=] { then(files); });
}

ResourceFilesRequest::Value ResourceFilesRequest::launchFile(const Value& resource, const Value& files)
{
    const auto assets = resource["assets"];
    for (auto at = assets.size() - 1; at >= 0; --at) {
        if (assets.at(at)["use"].toText() == "launch_file")
            return files.at(at);
    }
    return nullptr;
}

void ResourceFilesRequest::askSource(const Value& resource, Answered then)
{
    askFiles(resource, [=, this](const Value& files) {
        const auto source = launchFile(resource, files);
        const auto address = source.toText();
        const QString descriptor = "data.xml";
        if (!address.endsWith(descriptor))
            return then(source);

        readXml(source, [=, this](Xml::Ptr data) {
            const auto src = data ? data->child(u"src") : nullptr;
            const auto played = src ? named(address.chopped(descriptor.size()), src->text()) : nullptr;
            played.isNothing() ? finish(nullptr) : then(played);
        });
    });
}

ResourceFilesRequest::Value ResourceFilesRequest::named(const QString& beginning, const QString& name)
{
    const auto folder = beginning.section(u'/', 0, -2);
    const auto inFolder = beginning.section(u'/', -1) + name;
    // Names are read with and without their percent escapes further on.
    const bool isInside = !runtime::fileInside(folder, inFolder).isEmpty()
        && !runtime::fileInside(folder, runtime::decoded(inFolder)).isEmpty();
    return name.isEmpty() || !isInside ? Value(nullptr) : Value(beginning + name);
}

} // namespace engine
