#include "engine/exercises/widgets/WidgetLooks.h"

#include "runtime/looks/CommonLooks.h"

using namespace runtime;

namespace engine {
namespace {

using enum ButtonState;

ButtonLook key()
{
    return { .name = "KeyPadCharButtonSkin",
        .layers = { { .fill = theme::Paper, .corners = 4 },
            { .states = Over, .fill = theme::Selection, .corners = 4 },
            { .states = Down, .fill = theme::Pressed, .corners = 4 } },
        .labels = { { .size = theme::HeadingText, .place = {} } } };
}

// Stays pressed while its pictures are open.
ButtonLook pictures()
{
    const auto plate = [](ButtonStates states, QRgb color, Filters shadow = {}) {
        return Layer{
            .states = states, .fill = color, .corners = theme::Corner, .filters = std::move(shadow)
        };
    };
    const ButtonStates pressed = Down | UpAndSelected | OverAndSelected | DownAndSelected;
    return { .name = "PopupToggleButtonSkin",
        .layers = { plate(Up | Disabled | DisabledAndSelected, 0x4E8E10, { { .blur = 3, .distance = 1 } }),
            plate(Over, 0x437A0E, { { .blur = 3, .distance = 1 } }), plate(pressed, 0x2F560A) },
        .labels
        = { { .color = theme::Paper, .size = theme::SmallText, .weight = QFont::Bold, .place = {} } } };
}

} // namespace

void addWidgetLooks()
{
    once([] {
        looks::add({ key(), pictures(), looks::onPaper("PopupCloseButtonSkin", "close"),
            looks::onBar("KeyPadCloseButton", "close"), looks::onPaper("PopupPreviousButton", "previous"),
            looks::onPaper("PopupNextButton", "next") });
    });
}

} // namespace engine
