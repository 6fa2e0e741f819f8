#pragma once

#include "runtime/components/ToggleButton.h"

namespace engine {

// Asks for the zoom of the page. Of its two modes, moving the page and enlarging a rectangle, at most one is
// on.
class ZoomToolsView : public runtime::Component {
public:
    runtime::SkinPart<runtime::Button> incZoomBtn{ *this, "incZoomBtn" };
    runtime::SkinPart<runtime::Button> decZoomBtn{ *this, "decZoomBtn" };
    runtime::SkinPart<runtime::Button> resetZoomBtn{ *this, "resetZoomBtn" };
    runtime::SkinPart<runtime::ToggleButton> dragZoomBtn{ *this, "dragZoomBtn" };
    runtime::SkinPart<runtime::ToggleButton> selectiveZoomBtn{ *this, "selectiveZoomBtn" };

    QStringList styleClasses() const override { return { "ZoomToolsView" }; }

    void disableTools(); // both modes off

protected:
    void partAdded(const runtime::PartSlot& part) override;

private:
    void onDragZoom();
    void onSelectiveZoom();
    void onReset();
};

} // namespace engine
