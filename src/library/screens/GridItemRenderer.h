#pragma once

#include "library/screens/ProductRenderer.h"
#include "runtime/components/Icon.h"
#include "runtime/events/FrameClock.h"

namespace library {

// A product as a cover. What can be done with it now stands below; a finger that holds the tile for a
// second shows the signs for information and removal on the corners of the cover.
class GridItemRenderer : public ProductRenderer {
public:
    GridItemRenderer();

    void refreshBtnVisibility() override;
    void hideBtn(); // the signs on the corners
    bool hasExtraButtons() const { return _infoBtn->isVisible(); }

protected:
    void fill(ProductVo& product) override;
    void layOut(QSizeF size) override;

private:
    void onHold();
    void onRelease(runtime::Event& event);
    void onTap(runtime::Event& event);
    void placeCorners();

    std::shared_ptr<runtime::Button> _btnDL;
    std::shared_ptr<runtime::Button> _btnUpdate;
    std::shared_ptr<runtime::View> _progressBox;
    std::shared_ptr<runtime::View> _newBitmap;
    std::shared_ptr<runtime::Button> _removeBtn;
    std::shared_ptr<runtime::Button> _infoBtn;
    runtime::Timer _hold{ [this] {
        onHold();
    } };
    bool _noTap = false; // the click that ends a hold doesn't read
};

} // namespace library
