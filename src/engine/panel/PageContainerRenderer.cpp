/*
 * Shows one resource as a row of the list. Ground, box and tick are painted from one shared look
 * that depends only on the size and on whether the row is selected; the sign and the title are
 * views of their own above it. setItem() keeps the whole row, which the list reads back through
 * item().
 */
#include "engine/panel/PageContainerRenderer.h"

#include "engine/text/TagConverter.h"
#include "runtime/looks/ButtonPainter.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;

namespace engine::panel {
namespace {

constexpr double Sign = 32, Tick = 22;

// All of a row but its sign and title. Painted once for all rows that are as large.
const ButtonLook& ground()
{
    using namespace looks;
    const auto paper = plate(theme::Paper).edged({ theme::Hairline });
    const auto atRight = [](double size, double distance) {
        // The distance is from the right edge. The box is 22 wide at 12 and the tick 16 wide at
        // 15, so both are centred 23 from the edge.
        return Place{ .size = { size, size }, .align = Qt::AlignRight, .margins = { 0, 0, distance, 0 } };
    };
    const auto box = plate(theme::Graphite, 4).placed(atRight(Tick, 12)).in(SelectedStates);
    static const ButtonLook look{ .name = "panel.ResourceRow",
        .layers = { paper, paper.filled(theme::Selection).in(SelectedStates),
            plate(theme::Graphite).placed(atLeft(10, 44)),
            box.in(AllStates).filled({}).edged({ theme::SecondaryText }), box,
            sign("check", theme::OnGraphite).placed(atRight(16, 15)).in(SelectedStates) } };
    return look;
}

} // namespace

PageContainerRenderer::PageContainerRenderer()
{
    setHighlighted(false);
    setPointerPicture(Qt::PointingHandCursor);
    _sign->setName("img");
    _sign->wish({ .left = 16, .verticalCenter = 0, .width = Sign, .height = Sign });
    _title->setName("titleLabel");
    _title->setMaxLines(2);
    // On the right 22 + 2 * 12 = 46 stay free: the box with 12 on either side.
    _title->wish({ .left = 66, .right = Tick + 2 * 12, .verticalCenter = 0 });
}

void PageContainerRenderer::setItem(const Value& row)
{
    _item = row;
    const auto title = row["title"].toText();
    setName(title);
    _title->setText(TagConverter::getTextFlowFromString(title).value_or(RichText()));
    _sign->setLearningType(row["learning_type_id"]);
}

void PageContainerRenderer::draw(QPainter& painter)
{
    // Just two states are asked for, so a row looks the same under a pointer or a finger.
    ButtonPainter::shared().draw(
        painter, ground(), isSelected() ? ButtonState::UpAndSelected : ButtonState::Up, size());
}

} // namespace engine::panel
