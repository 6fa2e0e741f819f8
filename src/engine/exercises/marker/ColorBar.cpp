/*
 * Builds a row of coloured toggle buttons, one for each type, and tells which colour is chosen.
 * Buttons and colours are paired by index alone, so both lists must keep the same order. The skin
 * that the buttons name is registered once, before the first of them is made.
 */
#include "engine/exercises/marker/ColorBar.h"

#include "engine/exercises/format/ColorObject.h"
#include "runtime/looks/CommonLooks.h"

#include <algorithm>

namespace engine {

using namespace runtime;
using namespace runtime::looks;

namespace {

void addLooks()
{
    once([] {
        using enum ButtonState;
        const Filter raised{
            .kind = Filter::Kind::Bevel, .blur = 2, .distance = 2, .angle = 45, .inner = true
        };
        // Turned by 180 degrees, from 45 to 225, the same bevel looks pressed in instead of
        // raised.
        auto sunken = raised;
        sunken.distance = 1;
        sunken.angle = 225;

        const auto color = plate(Fill::ofButton(), 4).inset(4);
        // The disabled states are taken out, so a button that is both selected and disabled keeps
        // the raised bevel.
        const ButtonStates sunkenStates = (DownStates | SelectedStates) & ~DisabledStates;
        looks::add({ { .name = "ButtonBarFirstButtonDefaultSkin",
            .layers = { plate(0xEEEEEE), plate(0xDDDDDD).in(Over), plate(0x666666).in(sunkenStates),
                plate(0x333333).in(DownAndSelected), plate(0xCCCCCC).in(DisabledStates),
                color.in(~sunkenStates).with({ raised }), color.in(sunkenStates).with({ sunken }) },
            .labels = { { .size = theme::BodyText, .place = { .margins = { 16, 5, 16, 5 } } } },
            .minimum = { theme::Touch, 32 },
            .touchMargin = 6 } });
    });
}

} // namespace

ColorBar::ColorBar(const std::vector<MarkerType>& types, QStringList colors)
    : _colors(std::move(colors))
{
    addLooks();
    setLayout(row({ .gap = 4 }));
    for (const auto& type : types) {
        // The number of buttons made so far is the index of this type. A name without a colour
        // object leaves the button white.
        const auto* color = ColorObject::getColorObjectByName(_colors.value(qsizetype(_buttons.size())));
        auto button = make<ToggleButton>(type.text);
        button->setName(type.id);
        button->setSkinName("ButtonBarFirstButtonDefaultSkin");
        button->setColor(theme::rgb(color ? color->color : 0xFFFFFF));
        _group.add(*button);
        button->setStaysOn(false);
        _buttons.push_back(std::move(button));
    }
    if (!_buttons.empty())
        _buttons.front()->setSelected(true);
}

QString ColorBar::chosenColor() const
{
    // With three buttons and none selected, this is the end: the index is 3, isChosen is false,
    // and the answer is NoHilight.
    const auto chosen = std::ranges::find_if(_buttons, &ToggleButton::isSelected);
    // Without buttons, the first colour marks.
    const auto index = _buttons.empty() ? 0 : chosen - _buttons.begin();
    const bool isChosen = _buttons.empty() || chosen != _buttons.end();
    return isChosen ? _colors.value(index, MarkerObject::NoHilight) : MarkerObject::NoHilight;
}

} // namespace engine
