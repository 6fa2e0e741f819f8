#include "engine/players/crop/CropMediator.h"

#include "engine/requests/StoredDocument.h"
#include "runtime/values/Json.h"

using namespace runtime;

namespace engine {

using Tell = BookApplicationEvent;

constexpr std::chrono::seconds SavingTime{ 3 };

CropMediator::CropMediator()
    : PlayerMediator(std::make_shared<CropController>(), Tell::CROP_DATA_RESULT)
{
    controller().listen(Tell::CROP_USER_DATA_GET_RESULT, this, [this](Event& event) {
        _arrangement = event.info()["data"];
        if (view())
            window().setUserData(_arrangement);
    });
    controller().listen(Tell::DRAWING_TOOLS_DATA_RESULT, this, [this](Event& event) {
        if (!view())
            return;
        window().setAnnotationsData(event.info()["data"]);
        _drawing = document::text(window().annotationsData()).toText();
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
    window().listen(CropView::WorkChange, this, &CropMediator::saveSoon);
    loadWork();
    window().setUsersList(pupils());
}

void CropMediator::loadWork()
{
    if (!pupils().isObject())
        crops().getUserData();
}

void CropMediator::saveSoon()
{
    if (!_saving.isRunning())
        _saving.start(SavingTime);
}

void CropMediator::saveWork()
{
    window().finishWriting();
    save();
}

void CropMediator::save()
{
    _saving.stop();
    if (!view() || pupils().isObject())
        return;
    if (const auto made = window().userData(); !made.isNothing() && !made.isDeepEqual(_arrangement)) {
        _arrangement = made;
        crops().saveUserData(made);
    }
    const auto drawing = window().annotationsData();
    if (const auto text = document::text(drawing).toText(); text != _drawing) {
        _drawing = text;
        crops().saveToolsData(drawing);
    }
}

Value CropMediator::closingInfo() const
{
    auto info = PlayerMediator::closingInfo();
    info.set("annotations", document::stored(window().annotationsData()));
    info.set("userData", json::write(window().userData()));
    return info;
}

} // namespace engine
