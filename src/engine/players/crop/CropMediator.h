#pragma once

#include "engine/players/crop/CropController.h"
#include "engine/players/crop/CropView.h"
#include "engine/requests/StoredDocument.h"

namespace engine {

// The window of a crop. What the user makes of it is stored; what a teacher sees of a pupil's work never is.
class CropMediator : public PlayerMediator {
public:
    CropMediator();
    void setConfigData(const runtime::Value& config) override { _config = config; }

protected:
    std::shared_ptr<PlayerView> makeView() const override;
    void showData(const runtime::Value& data) override;
    void loadWork() override;
    void saveWork() override;
    runtime::Value closingInfo() const override;

private:
    CropController& crops() const { return static_cast<CropController&>(controller()); }
    CropView& window() const { return static_cast<CropView&>(*view()); }
    runtime::Value pupils() const { return controller().data()["usersList"]; }
    void workChanged();
    runtime::Value arrangement() const // which fits the screen until the user changes it
    {
        return window().isArrangedByUser() ? window().userData() : runtime::Value();
    }
    runtime::Value drawing() const { return document::text(window().annotationsData()); }

    runtime::Value _config;
    Autosave _arrangement{ *this, "la disposition d’un zoom", [this] { return arrangement(); },
        [this](const runtime::Value& place, const runtime::Value& made, const Autosave::Answer& answer) {
            crops().saveUserData(place, made, answer);
        } };
    Autosave _drawing{ *this, "ce que vous avez dessiné ou écrit sur un zoom", [this] { return drawing(); },
        [this](const runtime::Value& place, const runtime::Value& drawing, const Autosave::Answer& answer) {
            crops().saveToolsData(place, drawing, answer);
        } };
};

using CropFactory = PlayerFactoryFor<CropMediator>;

} // namespace engine
