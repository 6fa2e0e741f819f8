/*
 * Draws the plate, arrow and caption once in build(), and afterwards changes only the plate's
 * colour and the alpha of the whole skin with the button's state.
 */
#include "reader/shelf/CreditsButtonSkin.h"

#include "runtime/components/Icon.h"

using namespace runtime;

namespace reader {
namespace {

constexpr QColor MidGrey = theme::rgb(0x808080);

}

void CreditsButtonSkin::build()
{
    wish({ .minWidth = 200, .minHeight = 56 }); // enough for a finger on a shelf that is scaled down
    _plate = make<Plate>(theme::Graphite, theme::Corner);
    _plate->fillParent();
    make<Icon>("next", 20, theme::OnGraphite)->wish({ .right = 12, .verticalCenter = 0 });
    auto label = part<Label>("labelDisplay", "", theme::BodyText, theme::OnGraphite);
    label->setWeight(QFont::Bold);
    label->setFilters({ { .color = theme::rgb(0, 160), .blur = 2, .distance = 1 } });
    // The arrow takes the last 32 units, 20 wide and 12 from the edge, so 40 leaves 8 between it
    // and the caption.
    label->wish({ .left = 16, .right = 40, .verticalCenter = 0 });
}

void CreditsButtonSkin::stateApplied()
{
    _plate->setFill(isIn("over") ? MidGrey : theme::Graphite);
    setAlpha(isIn("disabled") ? 0.5 : 1);
}

} // namespace reader
