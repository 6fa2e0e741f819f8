#include "engine/players/karaoke/KaraokeFactory.h"

namespace engine {

// Those of packages come without their title.
void KaraokeMediator::showData(const runtime::Value& data)
{
    auto named = data;
    if (data.isObject() && !data["title"].isTruthy())
        named.set("title", controller().data()["title"]);
    WindowMediator::showData(named);
}

} // namespace engine
