#include "engine/requests/ResourcesRefRequest.h"

namespace engine {

void ResourcesRefRequest::start()
{
    const auto code = request()["resource_ref"];
    ask(Ask::RESOURCE_REF_REQUEST, { { "resource_ref", code } }, [this](const Value& assets) {
        const auto found = Value::object({ { "assets", assets } });
        const auto media = assetOf(found, request()["use"].toText());
        if (!media.isUndefined())
            return askMedia({ { "path", media["filename"] } });

        const auto launch = lastAssetOf(found, "launch_file");
        launch.isUndefined() ? finish(nullptr) : readDescriptor(launch["filename"].toText());
    });
}

void ResourcesRefRequest::readDescriptor(const QString& name)
{
    ask(Ask::FILE_REQUEST, { { "path", name } }, [=, this](const Value& file) {
        readXml(file, [=, this](const Xml::Ptr& descriptor) {
            const auto media = descriptor ? descriptor->childText(u"media") : QString();
            if (media.isEmpty())
                return finish(nullptr);
            const auto folder = name.left(name.lastIndexOf('/') + 1);
            askMedia({ { "path", folder + media }, { "extract", true } });
        });
    });
}

void ResourcesRefRequest::askMedia(Info file)
{
    ask(Ask::FILE_REQUEST, std::move(file), [this](const Value& source) {
        auto media = request();
        media.set("source", source);
        finish(media);
    });
}

} // namespace engine
