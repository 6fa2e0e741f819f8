/*
 * Opens archive clips in one of two windows. open() closes the window before and asks for the
 * clip; take() then reads from the answer whether it is sound, and makeView() and placeView()
 * choose by that.
 */
#include "engine/players/ina/InaMediator.h"

#include "engine/players/frame/WindowSkin.h"
#include "engine/players/ina/InaViews.h"
#include "engine/requests/InaDataRequest.h"
#include "runtime/system/FileAddress.h"

using namespace runtime;

namespace engine {

InaMediator::InaMediator()
    : PlayerMediator(std::make_shared<DataController<InaDataRequest>>(BookApplicationEvent::INA_DATA_RESULT),
        BookApplicationEvent::INA_DATA_RESULT)
{
}

void InaMediator::open(const Value& play)
{
    close(); // the next clip may want a window of the other kind
    controller().setData(play);
}

void InaMediator::take(const Value& clip)
{
    if (clip.isNothing())
        return sayMissing();
    // Has to be set before show(), or the window would be of the last clip's kind.
    _isSound = clip["media_type"] == "audio";
    show();
    PlayerMediator::take(withLogo(clip));
}

Value InaMediator::withLogo(Value clip) const
{
    // The clip names its logo relative to this folder. Without a name, or when fileInside() gives
    // nothing, the logo becomes an empty text.
    const auto file = fileInside(localFile(_basePath) + "/data/resources", clip["logo"].toText());
    clip.set("logo", clip["logo"].isTruthy() && !file.isEmpty() ? fileAddress(file) : QString());
    return clip;
}

std::shared_ptr<PlayerView> InaMediator::makeView() const
{
    if (_isSound)
        return std::make_shared<InaAudioView>();
    return std::make_shared<InaVideoView>();
}

void InaMediator::placeView(PlayerView& view) const
{
    if (_isSound)
        placeNearPointer(view);
    else
        PlayerMediator::placeView(view);
}

} // namespace engine
