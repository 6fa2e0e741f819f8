#pragma once

#include "runtime/popups/Popup.h"

namespace runtime {

// Stands beside the view it was opened at, inside the window: a menu at its button. A press anywhere else
// closes it; one on that view does nothing more, so that the click doesn't open the menu again.
class Callout : public Popup {
public:
    // Where the callout lies along one side of the view: outside it, or with one edge on the view's own.
    enum class Side { Before, Start, Middle, End, After };

    explicit Callout(Side horizontal = Side::Start, Side vertical = Side::After);
    QStringList styleClasses() const override { return { "Callout", "Popup" }; }
    void setSides(Side horizontal, Side vertical);

protected:
    void settle(QSizeF window) override;
    void pressedOutside(PointerEvent& press) override;

private:
    Side _horizontal;
    Side _vertical;
};

} // namespace runtime
