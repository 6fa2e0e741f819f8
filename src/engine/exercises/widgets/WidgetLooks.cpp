/*
 * Describes how the buttons of the keypad and the picture windows look, and registers them under
 * the names that those widgets pass to setSkinName().
 */
#include "engine/exercises/widgets/WidgetLooks.h"

#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

using enum ButtonState;

ButtonLook key()
{
    // The paper plate has no state, so it is always there, and the other two are laid over it.
    return { .name = "KeyPadCharButtonSkin",
        .layers
        = { plate(theme::Paper, 4), plate(theme::Selection, 4).in(Over), plate(theme::Pressed, 4).in(Down) },
        .labels = { { .size = theme::HeadingText, .place = {} } } };
}

// Stays pressed while its pictures are open.
ButtonLook pictures()
{
    const auto raised = plate(0x4E8E10).with({ { .blur = 3, .distance = 1 } });
    // The raised plate has a shadow, also in its darker form for Over. Pressed and selected states
    // use a new plate without one, so the button looks pushed in.
    return { .name = "PopupToggleButtonSkin",
        .layers = { raised.in(Up | DisabledStates), raised.filled(0x437A0E).in(Over),
            plate(0x2F560A).in(Down | UpAndSelected | OverAndSelected | DownAndSelected) },
        .labels = { { .color = theme::Paper, .size = theme::SmallText, .weight = QFont::Bold, .place = {} } },
        .touchMargin = 12 };
}

} // namespace

void addWidgetLooks()
{
    // The constructors of both widgets call this, so later calls must add nothing.
    once([] {
        looks::add({ key(), pictures(), looks::onPaper("PopupCloseButtonSkin", "close"),
            looks::onBar("KeyPadCloseButton", "close"), looks::onPaper("PopupPreviousButton", "previous"),
            looks::onPaper("PopupNextButton", "next") });
    });
}

} // namespace engine
