/*
 * Covers its parent with a nearly opaque plate and a centred text, and takes itself out of the
 * tree at a click.
 */
#include "engine/dialogs/AndroidAlert.h"

#include "runtime/components/Label.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/views/InputEvents.h"

using namespace runtime;

namespace engine {

AndroidAlert::AndroidAlert()
    : Plate(theme::rgb(0x333333, 230))
{
    fillParent();
    // Whatever isn't iOS gets the Android text.
    const auto* text
        = PlatformInfo::current().isIos() ? "Non disponibile su iPad" : "Non disponibile su Android";
    make<Label>(text, theme::TitleText, theme::OnGraphite)->centerInParent();
    listen(pointer::Click, this, &AndroidAlert::removeFromParent);
}

} // namespace engine
