#pragma once

#include "runtime/components/ToggleButton.h"
#include "runtime/popups/Popup.h"

namespace runtime {

// Stands beside the view it was opened at, inside the window: a menu at its button. A press anywhere else
// closes it; one on that view does nothing more, so that the click doesn't open the menu again. It is as
// large as its view is drawn, where a dense screen enlarges that; it never shrinks.
//
//     _menu->setToggle(*filterButton); // opens and closes it, and is on as long as it is open
class Callout : public Popup {
public:
    // Where the callout lies along one side of the view: outside it, or with one edge on the view's own.
    enum class Side { Before, Start, Middle, End, After };

    explicit Callout(Side horizontal = Side::Start, Side vertical = Side::After);
    QStringList styleClasses() const override { return { "Callout", "Popup" }; }
    void setToggle(ToggleButton& toggle);

    void open(View& owner, bool modal = false) override;

protected:
    void settle(QSizeF window) override;
    void pressedOutside(PointerEvent& press) override;

private:
    Side _horizontal;
    Side _vertical;
};

} // namespace runtime
