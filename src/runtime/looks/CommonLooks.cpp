/*
 * Builds layers, places and whole looks from the values of the theme. A member that isn't named in
 * a braced list keeps the default of its struct. Layers are listed from the bottom up, the order
 * in which they are painted.
 */
#include "runtime/looks/CommonLooks.h"

namespace runtime {

Layer looks::plate(Fill fill, Corners corners)
{
    return { .fill = std::move(fill), .corners = corners };
}

Layer looks::disc(Fill fill, double size)
{
    return { .fill = std::move(fill), .corners = Round, .place = { .size = { size, size } } };
}

Layer looks::sign(const QString& pictogram, Fill fill, double size)
{
    return { .pictogram = pictogram, .fill = std::move(fill), .place = { .size = { size, size } } };
}

Place looks::atLeft(double distance, double size)
{
    return { .size = { size, size }, .align = Qt::AlignLeft, .margins = { distance, 0, 0, 0 } };
}

// The default left of 44 is the sign's distance of 12, its 24 and a step of 8.
Place looks::afterSign(double left, double right)
{
    return { .align = Qt::AlignLeft | Qt::AlignVCenter,
        .margins = { left, theme::Step, right, theme::Step } };
}

// Several plates can show at once, and the last one wins: a selected button that is held has the
// selected plate under the pressed one. The sign stays on top.
ButtonLook looks::onBar(const QString& name, const QString& pictogram)
{
    return { .name = name,
        .layers
        = { plate(theme::GraphiteHovered).in(OverStates), plate(theme::GraphiteSelected).in(SelectedStates),
            plate(theme::Pressed).in(DownStates), sign(pictogram, theme::OnGraphite) },
        .minimum = theme::Finger };
}

ButtonLook looks::onPaper(const QString& name, const QString& pictogram)
{
    return { .name = name,
        .layers = { plate(theme::PaperHovered).in(OverStates), plate(theme::Selection).in(SelectedStates),
            plate(theme::Pressed).in(DownStates), sign(pictogram, theme::Graphite) },
        .minimum = theme::Finger };
}

// Without a plate for the selected states. The label starts at 48, which leaves 12 after a sign
// that ends at 12 + 24 = 36.
ButtonLook looks::entry(const QString& name, const QString& pictogram)
{
    return { .name = name,
        .layers = { plate(theme::PaperHovered).in(OverStates), plate(theme::Pressed).in(DownStates),
            sign(pictogram, theme::SecondaryText).placed(atLeft()) },
        .labels = { { .place = afterSign(48) } },
        .minimum = { 200, theme::Touch } };
}

} // namespace runtime
