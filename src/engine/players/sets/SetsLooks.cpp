/*
 * Describes the looks of the buttons for annotation sets and favourites as layers, some of them
 * shown in certain button states only. The functions above addSetsLooks just return descriptions;
 * addSetsLooks registers them under the names that the widgets pass to setSkinName, so a name
 * changed here must change there, too.
 */
#include "engine/players/sets/SetsLooks.h"

#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

using enum ButtonState;

// The three states of a selected button that can be pressed; the toggle is selected while its list
// is open.
constexpr ButtonStates Open = UpAndSelected | OverAndSelected | DownAndSelected;
constexpr double SmallSign = 20;

// A star that fills.
ButtonLook favorite()
{
    // The two star layers cover opposite sets of states, so exactly one of them applies whatever
    // the state.
    return { .name = "FavoriteResourceButtonSkin",
        .layers
        = { plate(theme::GraphiteHovered).in(OverStates), plate(theme::GraphiteSelected).in(DownStates),
            sign("star", theme::OnGraphite).in(~SelectedStates).faintIn(DisabledStates),
            sign("starFull", theme::Pressed).in(SelectedStates).faintIn(DisabledStates) },
        .minimum = theme::Finger };
}

// The name of the set in view, on a bar. A line beneath tells that the list is open.
ButtonLook toggle()
{
    const Place atRight{ .size = { 14, 14 }, .align = Qt::AlignRight, .margins = { 0, 0, 12, 0 } };
    const auto icon = [](const QString& pictogram, const Place& place) {
        return sign(pictogram, theme::OnGraphite).placed(place).faintIn(DisabledStates);
    };
    // The label starts at 40, 8 after the left sign, which ends at 12 + 20 = 32. It stops 34
    // before the right edge, 8 short of the arrow, which takes 12 + 14 = 26.
    return { .name = "AnnotationsPanelToggleButtonSkin",
        .layers = { plate(theme::GraphiteHovered), plate(theme::GraphiteSelected).in(Down | Open),
            plate(theme::SecondaryText).faded(0.4).in(Over), plate(theme::SecondaryText).faded(0.5).in(Down),
            icon("copy", atLeft(12, SmallSign)), icon("down", atRight),
            { .states = Open,
                .fill = theme::Accent,
                .place = { .size = { 0, 3 }, .align = Qt::AlignBottom, .margins = { 6, 0, 6, 0 } } } },
        .labels = { { .color = theme::OnGraphite, .size = theme::SmallText, .place = afterSign(40, 34) } },
        .minimum = { 120, 40 } };
}

ButtonLook addSet()
{
    return { .name = "AnnotationsPanelAddButtonSkin",
        .layers = { plate(theme::Backdrop).in(Over),
            { .fill = theme::Hairline, .place = { .size = { 0, 1 }, .align = Qt::AlignTop } },
            sign("plus", theme::Text).placed(atLeft(12, SmallSign)) },
        .labels = { { .place = afterSign(44, 12) } },
        .minimum = theme::Finger };
}

// A sign in a row of the list that takes a colour under the pointer.
ButtonLook inRow(const QString& name, const QString& pictogram, QColor pointed)
{
    // The margin makes the area for a finger larger than the button: 36 + 2 * 4 = 44 each way.
    return { .name = name,
        .layers = { plate(theme::rgb(0xFFFFFF, 150)),
            sign(pictogram, theme::SecondaryText, SmallSign).in(~OverStates).faintIn(DisabledStates),
            sign(pictogram, pointed, SmallSign).in(OverStates) },
        .minimum = { 36, 36 },
        .dimmed = {},
        .touchMargin = 4 };
}

} // namespace

void addSetsLooks()
{
    // The popup, the panel and the favourite button all call this in their constructors; only the
    // first call registers anything.
    once([] {
        looks::add({
            favorite(),
            toggle(),
            addSet(),
            inRow("AnnotationPanelEditButtonSkin", "pen", Qt::black),
            inRow("AnnotationPanelDeleteButtonSkin", "remove", Qt::red),
            looks::onPaper("SaveSetNameButton", "check"),
            looks::onPaper("CancelSetNameButton", "close"),
        });
    });
}

} // namespace engine
