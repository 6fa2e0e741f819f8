/*
 * Builds the record a player needs for an archive clip. The resource's files are asked for first;
 * then `metadata.xml`, in the folder that the launch file gives as its address, is read and passed
 * with the resource to clip(). The result is null when the metadata can't be read or the file it
 * names isn't found.
 */
#include "engine/requests/InaDataRequest.h"

namespace engine {

void InaDataRequest::play(const Value& resource)
{
    askFiles(resource, [=, this] {
        const auto folder = launchFile(resource)["address"].toText();
        readXml(folder + "/metadata.xml",
            [=, this](const Xml::Ptr& metadata) { finish(metadata ? clip(resource, *metadata) : nullptr); });
    });
}

InaDataRequest::Value InaDataRequest::clip(const Value& resource, const Xml& metadata)
{
    const auto launch = launchFile(resource);
    const auto source = namedFile(launch, launch["address"].toText() + '/', metadata.childText(u"nom"));
    if (source.isNull())
        return nullptr;

    auto title = resource["title"].toText();
    // The later element wins: with both filled, `titre` replaces `titre_ressource`. The resource's
    // own title stays in `titre` when both are empty.
    for (const auto* name : { u"titre_ressource", u"titre" }) {
        if (const auto own = metadata.childText(name); !own.isEmpty())
            title = own;
    }
    const auto logo = metadata.child(u"logo");
    auto clip = Value::object({
        { "title", resource["title"] },
        { "source", source },
        { "media_type", metadata.name() == "audio" ? "audio" : "video" },
        { "titre", title },
        { "logourl", logo ? logo->attribute(u"url") : QString() },
    });
    for (const auto* name : { "logo", "diffuseur", "duree", "date_diffusion", "en_savoir_plus" })
        clip.set(name, metadata.childText(QString(name)));
    return clip;
}

} // namespace engine
