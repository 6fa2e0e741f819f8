#include "runtime/looks/CommonLooks.h"

namespace runtime {
namespace {

using enum ButtonState;

constexpr QSizeF Finger{ theme::Touch, theme::Touch };
const Place Middle{ .size = { 24, 24 } };
const Place Leading{ .size = { 24, 24 }, .align = Qt::AlignLeft, .margins = { 12, 0, 0, 0 } };

Layer plateIn(ButtonStates states, QColor color)
{
    return { .states = states, .fill = color, .corners = theme::Corner };
}

Layer sign(const QString& pictogram, QColor color, const Place& place = Middle)
{
    return { .pictogram = pictogram, .fill = color, .place = place };
}

} // namespace

ButtonLook looks::onBar(const QString& name, const QString& pictogram)
{
    return { .name = name,
        .layers
        = { plateIn(OverStates, theme::GraphiteHovered), plateIn(SelectedStates, theme::GraphiteSelected),
            plateIn(DownStates, theme::Pressed), sign(pictogram, theme::OnGraphite) },
        .minimum = Finger };
}

ButtonLook looks::onPaper(const QString& name, const QString& pictogram)
{
    return { .name = name,
        .layers = { plateIn(OverStates, theme::PaperHovered), plateIn(SelectedStates, theme::Selection),
            plateIn(DownStates, theme::Pressed), sign(pictogram, theme::Graphite) },
        .minimum = Finger };
}

ButtonLook looks::entry(const QString& name, const QString& pictogram)
{
    return { .name = name,
        .layers = { plateIn(OverStates, theme::PaperHovered), plateIn(DownStates, theme::Pressed),
            sign(pictogram, theme::SecondaryText, Leading) },
        .labels = { { .place = { .align = Qt::AlignLeft | Qt::AlignVCenter,
                          .margins = { 48, theme::Step, theme::Gap, theme::Step } } } },
        .minimum = { 200, theme::Touch } };
}

} // namespace runtime
