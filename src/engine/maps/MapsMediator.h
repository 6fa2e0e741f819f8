#pragma once

#include "engine/editors/EditorMediator.h"
#include "engine/maps/MapsController.h"
#include "engine/maps/MapsView.h"

namespace engine::maps {

// Opens the map editor, on its list or with one map, and keeps what is made in it.
class MapsMediator : public editors::EditorMediator {
public:
    MapsMediator();

protected:
    std::shared_ptr<PlayerView> makeView() const override { return std::make_shared<MapsView>(); }
    void run(const runtime::Value& command) override;
    bool storeDocument() override;
    runtime::Value documentId() const override { return workSpace().id().toInt(); }

private:
    MapsController& maps() const { return static_cast<MapsController&>(controller()); }
    WorkSpace& workSpace() const { return static_cast<MapsView&>(*view()).loader->workSpace(); }

    runtime::Value _stored; // the id of the map that was stored last; null: it wasn't
};

using MapsFactory = PlayerFactoryFor<MapsMediator>;

} // namespace engine::maps
