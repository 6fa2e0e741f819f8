#pragma once

#include "engine/players/base/Player.h"

namespace engine {

// Pages open once their address is known: in a window, or in the system's browser, where the resource wants
// that and the device isn't a tablet.
class BrowserResourceMediator : public PlayerMediator {
public:
    BrowserResourceMediator();
    void open(const runtime::Value& play) override;
    void setConfigData(const runtime::Value& config) override { _isPrintable = config["printable"].toBool(); }

protected:
    std::shared_ptr<PlayerView> makeView() const override;
    void take(const runtime::Value& page) override;

private:
    void reportClosed();

    bool _isPrintable = false;
};

// Files for other applications: the host offers them, and nothing is shown here.
class ExternalResourceMediator : public PlayerMediator {
public:
    ExternalResourceMediator();
    void open(const runtime::Value& play) override { controller().setData(play); }

protected:
    std::shared_ptr<PlayerView> makeView() const override { return nullptr; }
    void take(const runtime::Value& file) override;
};

using BrowserFactory = PlayerFactoryFor<BrowserResourceMediator>;
using ExternalFactory = PlayerFactoryFor<ExternalResourceMediator>;

} // namespace engine
