#pragma once

#include "engine/players/crop/CropController.h"
#include "engine/players/crop/CropView.h"

namespace engine {

// The window of a crop. What the user makes of it is stored some seconds after the last change and whenever
// the window or the annotation set is left. What a teacher sees of a pupil's work never is.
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
    void saveSoon();
    void save();

    runtime::Value _config;
    // As they were loaded or saved last.
    runtime::Value _arrangement;
    QString _drawing;
    runtime::Timer _saving{ [this] {
        save();
    } };
};

using CropFactory = PlayerFactoryFor<CropMediator>;

} // namespace engine
