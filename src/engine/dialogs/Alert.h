#pragma once

#include "runtime/popups/Dialog.h"

namespace engine {

// How the reader asks and tells: a sheet in the middle of the window with large words, and with a round
// button on its corner that takes it away.
class Alert : public runtime::Dialog {
public:
    runtime::SkinPart<runtime::Button> closeButton{ *this, "closeButton" };

protected:
    explicit Alert(const QString& text);
    // From left to right, all alike.
    runtime::Button& addButton(const QString& name, const QString& label);
    void partAdded(const runtime::PartSlot& part) override;
};

// Of its buttons, "CloseAlertButtonSkin" among them; for whoever else wears one of these.
void addAlertLooks();

} // namespace engine
