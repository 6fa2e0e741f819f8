#include "engine/players/karaoke/KaraokeFactory.h"

#include "engine/dialogs/CustomAlert.h"

using namespace runtime;

namespace engine {

// Without the sound there is still the text to read.
void KaraokeMediator::take(const Value& data)
{
    WindowMediator::take(data);
    if (!view() || data.isNothing() || isThere(data["media_file"]))
        return;
    if (!isThere(data["captions_file"]))
        return sayMissing();
    std::make_shared<CustomAlert>("Le son de ce document est introuvable, mais son texte peut être lu.")
        ->open(*view(), true);
}

// Those of packages come without their title.
void KaraokeMediator::showData(const Value& data)
{
    auto shown = data;
    if (data.isObject() && !data["title"].isTruthy())
        shown.set("title", controller().data()["title"]);
    if (data.isObject() && !isThere(data["media_file"]))
        shown.set("media_file", nullptr);
    WindowMediator::showData(shown);
}

} // namespace engine
