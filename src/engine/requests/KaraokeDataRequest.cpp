/*
 * Finds what a karaoke player needs, trying three sources in turn once the resource's files have
 * been asked for. A launch file that is a descriptor names the files itself, and readDescriptor()
 * looks them up one after another. Another launch file is handed on as it is. Without one, the
 * resource's content is the base record, and the addresses of its assets are added to it.
 */
#include "engine/requests/KaraokeDataRequest.h"

namespace engine {
namespace {

// The uses of the assets, and the elements that name the files.
const auto Files = runtime::Value::list({ "media", "captions", "image" });

// Turns a use into its key in the result: "media" gives "media_file", while "image" stays "image".
QString keyOf(const QString& file)
{
    return file == "image" ? file : file + "_file";
}

} // namespace

void KaraokeDataRequest::play(const Value& resource)
{
    askFiles(resource, [=, this] {
        const auto launch = launchFile(resource)["address"];
        if (isDescriptor(launch.toText()))
            return readDescriptor(resource);
        if (launch.isTruthy())
            return finish({ { "source", launch } });

        const auto content = contentOf(resource);
        auto karaoke = content.isNull() ? data() : content;
        for (const auto& file : Files.items()) {
            const auto address = lastAssetOf(resource, file.toText())["address"];
            if (!address.isNothing())
                karaoke.set(keyOf(file.toText()), address);
        }
        finish(karaoke);
    });
}

void KaraokeDataRequest::readDescriptor(const Value& resource)
{
    const auto launch = launchFile(resource);
    readXml(launch["address"], [=, this](const Xml::Ptr& descriptor) {
        if (!descriptor)
            return finish(nullptr);

        // Drops the last part of the address: "a/b/book.xml" becomes "a/b/".
        const auto folder = launch["address"].toText().section('/', 0, -2) + '/';
        auto karaoke = data();
        if (resource["title"].isTruthy())
            karaoke.set("title", resource["title"]);
        const auto askFile = [=, this](const Value& file, const Next& next) {
            const auto name = descriptor->childText(file.toText());
            askNamedFile(launch, folder, name, [=](const Value& address) mutable {
                if (!address.isNull())
                    karaoke.set(keyOf(file.toText()), address);
                // Called for a missing file too: its key is left out, and the walk still goes on
                // to the next name.
                next();
            });
        };
        forEach(Files, askFile, [=, this] { finish(karaoke); });
    });
}

} // namespace engine
