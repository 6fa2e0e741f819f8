#include "engine/panel/PageContainerRenderer.h"

#include "engine/text/TagConverter.h"
#include "runtime/looks/Pictogram.h"
#include "runtime/looks/PlatePainter.h"

using namespace runtime;

namespace engine::panel {
namespace {

constexpr double SignGround = 44, Sign = 32, Tick = 22;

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
    drawPlate(
        painter, box(), isSelected() ? theme::Selection : theme::Paper, theme::Corner, { theme::Hairline });
    const auto middle = height() / 2;
    drawPlate(
        painter, { 10, middle - SignGround / 2, SignGround, SignGround }, theme::Graphite, theme::Corner);
    const QRectF tick(width() - Tick - 12, middle - Tick / 2, Tick, Tick);
    drawPlate(painter, tick, isSelected() ? Fill(theme::Graphite) : Fill(), 4, { theme::SecondaryText });
    if (isSelected())
        pictogram::draw(painter, "check", tick.adjusted(3, 3, -3, -3), theme::OnGraphite);
}

} // namespace engine::panel
