#pragma once

#include "runtime/components/Skin.h"

namespace runtime {

// The frame of every popup: a sheet of paper with a shadow. Children lie in "contentGroup", inside the
// padding. Hidden in the states "closed" and "disabledAndClosed", the group "closedGroup".
class PopupSkin : public Skin {
public:
    explicit PopupSkin(double padding)
        : _padding(padding)
    {
    }

protected:
    void build() override;
    void stateApplied() override;

private:
    double _padding;
    std::shared_ptr<View> _chrome;
};

// What popups wear unless the application says otherwise.
void addPopupSkins();

} // namespace runtime
