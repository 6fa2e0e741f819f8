/*
 * Gets from a code to a media file in two or three questions: the assets of the code, the
 * descriptor if the media has to be looked up there, and the file itself. An asset of the wanted
 * `use` goes before the launch file. A null answer to any of them ends the request with null.
 */
#include "engine/requests/ResourcesRefRequest.h"

namespace engine {

void ResourcesRefRequest::start()
{
    const auto code = request()["resource_ref"];
    ask(Ask::RESOURCE_REF_REQUEST, { { "resource_ref", code } }, [this](const Value& assets) {
        const auto found = Value::object({ { "assets", assets } });
        const auto media = assetOf(found, request()["use"].toText());
        if (!media.isUndefined())
            return askMedia(media["filename"].toText());

        const auto launch = lastAssetOf(found, "launch_file")["filename"].toText();
        if (launch.isEmpty())
            return finish(nullptr);
        launch.endsWith(".xml") ? readDescriptor(launch) : askMedia(launch);
    });
}

void ResourcesRefRequest::readDescriptor(const QString& name)
{
    ask(Ask::FILE_REQUEST, { { "path", name } }, [=, this](const Value& file) {
        readXml(file, [=, this](const Xml::Ptr& descriptor) {
            const auto media = descriptor ? descriptor->childText(u"media") : QString();
            if (media.isEmpty())
                return finish(nullptr);
            // The media is named relative to its descriptor: "film/data.xml" gives "film/".
            // Without a slash the index is -1 and the folder is empty.
            const auto folder = name.left(name.lastIndexOf('/') + 1);
            askMedia(folder + media);
        });
    });
}

// As a file of its own: players can't do with its bytes.
void ResourcesRefRequest::askMedia(const QString& name)
{
    ask(Ask::FILE_REQUEST, { { "path", name }, { "extract", true } }, [this](const Value& source) {
        auto media = request();
        media.set("source", source);
        finish(media);
    });
}

} // namespace engine
