#include "engine/panel/PageContainerRenderer.h"

#include "engine/text/TagConverter.h"
#include "runtime/looks/ButtonPainter.h"

using namespace runtime;

namespace engine::panel {
namespace {

constexpr double Sign = 32, Tick = 22;

// All of a row but its sign and title. Painted once for all rows that are as large.
const ButtonLook& ground()
{
    const Place tick{ .size = { Tick, Tick }, .align = Qt::AlignRight, .margins = { 0, 0, 12, 0 } };
    static const ButtonLook look{ .name = "panel.ResourceRow",
        .layers = { { .fill = theme::Paper, .border = { theme::Hairline }, .corners = theme::Corner },
            { .states = SelectedStates,
                .fill = theme::Selection,
                .border = { theme::Hairline },
                .corners = theme::Corner },
            { .fill = theme::Graphite,
                .corners = theme::Corner,
                .place = { .size = { 44, 44 }, .align = Qt::AlignLeft, .margins = { 10, 0, 0, 0 } } },
            { .border = { theme::SecondaryText }, .corners = 4, .place = tick },
            { .states = SelectedStates, .fill = theme::Graphite, .corners = 4, .place = tick },
            { .states = SelectedStates,
                .pictogram = "check",
                .fill = theme::OnGraphite,
                .place = { .size = { 16, 16 }, .align = Qt::AlignRight, .margins = { 0, 0, 15, 0 } } } } };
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
    ButtonPainter::shared().draw(
        painter, ground(), isSelected() ? ButtonState::UpAndSelected : ButtonState::Up, size());
}

} // namespace engine::panel
