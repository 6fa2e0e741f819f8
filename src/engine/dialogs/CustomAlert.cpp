/*
 * Shows a text with an OK button and sends CONFIRM on popup::Close, so the round button counts as
 * taking note, too.
 */
#include "engine/dialogs/CustomAlert.h"

using namespace runtime;

namespace engine {

CustomAlert::CustomAlert(const QString& text)
    : Alert(text)
{
    addButton("confirmButton", "OK").listen(pointer::Click, this, [this] { close(true); });
    listen(popup::Close, this, [this] { dispatch(CONFIRM); });
}

} // namespace engine
