/*
 * Builds the picture under the finger once, from the count given: a single card with an icon, or
 * two staggered cards with a badge.
 */
#include "engine/panel/DragSprite.h"

#include "runtime/components/Icon.h"
#include "runtime/components/Label.h"
#include "runtime/components/Plate.h"

using namespace runtime;

namespace engine::panel {
namespace {

constexpr double Box = 80;
constexpr double Card = 56;
constexpr double Badge = 28;

} // namespace

DragSprite::DragSprite(int count)
{
    resizeTo(Box, Box);
    const auto card = [this](double corner) {
        auto card = make<Plate>(theme::Paper, theme::Corner, Border{ theme::SecondaryText });
        card->wish({ .left = corner, .top = corner, .width = Card, .height = Card });
        return card;
    };
    // The rear card comes first, so that the front one lies over it.
    if (count > 1)
        card(theme::Step);
    card(0)->make<Icon>("document", 32)->centerInParent();
    if (count < 2)
        return;
    auto badge = make<Plate>(theme::Accent, Round);
    // 56 - 28 / 2 = 42, so a round badge spans 42 to 70, centred on the card's right edge. A
    // longer number widens it to the right.
    badge->wish({ .left = Card - Badge / 2, .top = 0, .height = Badge, .minWidth = Badge });
    badge->make<Label>(QString::number(count), theme::SmallText, theme::Paper)->centerInParent();
}

} // namespace engine::panel
