#pragma once

#include "engine/panel/ResourcesPanelController.h"
#include "engine/players/base/PanelMediator.h"

namespace engine::panel {

class ResourcesPanelViewer;

// The panel of all resources. It stays as it was left while it is hidden, and comes up above whatever it is
// opened from. Collections open in it as other resources do in their windows.
class ResourcesPanelMediator : public PanelMediator {
public:
    ResourcesPanelMediator();

    void open(const runtime::Value& collection) override;
    void show() override;
    void showPanel(const runtime::Value& invokeParams) override;
    void hidePanel() override;
    void setConfigData(const runtime::Value& config) override;
    void refreshHint() override;

protected:
    std::shared_ptr<PlayerView> makeView() const override;
    void take(const runtime::Value& rows) override; // of a collection

private:
    ResourcesPanelController& finder() const;
    ResourcesPanelViewer& panel() const;
    bool isShown() const { return view() && view()->isVisible(); }
    void listenToFinder();
    void listenToPanel();
    void search();

    runtime::Value _preselectedFilter; // the last one that came with an opening
};

using ResourcesPanelFactory = PlayerFactoryFor<ResourcesPanelMediator>;

} // namespace engine::panel
