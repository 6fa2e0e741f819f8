#pragma once

#include "engine/players/base/Player.h"

namespace engine {

// Clips from a broadcaster's archive: their own description says whether they are heard or seen.
class InaMediator : public PlayerMediator {
public:
    InaMediator();
    void open(const runtime::Value& play) override;
    void setConfigData(const runtime::Value& config) override { _basePath = config["basePath"].toText(); }

protected:
    std::shared_ptr<PlayerView> makeView() const override;
    void placeView(PlayerView& view) const override;
    void take(const runtime::Value& clip) override;

private:
    runtime::Value withLogo(runtime::Value clip) const;

    QString _basePath; // of the application, whose files the logos are
    bool _isSound = false;
};

using InaFactory = PlayerFactoryFor<InaMediator>;

} // namespace engine
