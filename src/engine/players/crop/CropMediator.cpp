/*
 * Joins the crop window to two autosaves, one for the arrangement and one for the drawing. Each
 * stored answer passes through newest, goes into the window and is then given to open, together
 * with its place. Changes in the window are reported to both, and both save when the set changes
 * or the window closes.
 */
#include "engine/players/crop/CropMediator.h"

#include "runtime/values/Json.h"

using namespace runtime;

namespace engine {

using Tell = BookApplicationEvent;

CropMediator::CropMediator()
    : PlayerMediator(std::make_shared<CropController>(), Tell::CROP_DATA_RESULT)
{
    controller().listen(Tell::CROP_USER_DATA_GET_RESULT, this, [this](Event& event) {
        if (!view())
            return;
        const auto made = _arrangement.newest(crops().place(), event.info()["data"]);
        window().setUserData(made);
        _arrangement.open(crops().place(), made);
    });
    controller().listen(Tell::DRAWING_TOOLS_DATA_RESULT, this, [this](Event& event) {
        if (!view())
            return;
        window().setAnnotationsData(_drawing.newest(crops().place(), event.info()["data"]));
        // Reads the drawing back from the window instead of using the answer, because the
        // autosave's own getter delivers it in that form too.
        _drawing.open(crops().place(), drawing());
    });
}

std::shared_ptr<PlayerView> CropMediator::makeView() const
{
    auto view = std::make_shared<CropView>();
    view->setSpecialChars(_config["special_chars"]);
    view->setShowPrintButton(_config["printable"].toBool());
    return view;
}

void CropMediator::showData(const Value& data)
{
    PlayerMediator::showData(data);
    window().listen(CropView::WorkChange, this, &CropMediator::workChanged);
    loadWork();
    window().setUsersList(pupils());
}

void CropMediator::loadWork()
{
    // With a list of pupils the user's own work isn't requested.
    if (!pupils().isObject())
        crops().getUserData();
}

void CropMediator::workChanged()
{
    // WorkChange doesn't say which of the two has changed, so both are told.
    _arrangement.changed();
    _drawing.changed();
}

void CropMediator::saveWork()
{
    // Ends a text that is still being written before the drawing is read.
    window().finishWriting();
    _arrangement.save();
    _drawing.save();
}

Value CropMediator::closingInfo() const
{
    auto info = PlayerMediator::closingInfo();
    info.set("annotations", document::stored(window().annotationsData()));
    info.set("userData", json::write(window().userData()));
    info.set("hasWork", window().hasWork());
    return info;
}

} // namespace engine
