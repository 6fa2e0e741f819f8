#include "engine/players/sets/SetsLooks.h"

#include "runtime/looks/CommonLooks.h"

using namespace runtime;

namespace engine {
namespace {

using enum ButtonState;

constexpr ButtonStates Open = UpAndSelected | OverAndSelected | DownAndSelected;
constexpr QSizeF SmallSign{ 20, 20 };

Place atLeft(double distance)
{
    return { .size = SmallSign, .align = Qt::AlignLeft, .margins = { distance, 0, 0, 0 } };
}

// A star that fills.
ButtonLook favorite()
{
    const auto plate = [](ButtonStates states, QColor color) {
        return Layer{ .states = states, .fill = color, .corners = theme::Corner };
    };
    const auto star = [](const QString& pictogram, ButtonStates states, QColor color, double alpha = 1) {
        return Layer{ .states = states,
            .pictogram = pictogram,
            .fill = color,
            .place = { .size = { 24, 24 } },
            .alpha = alpha };
    };
    return { .name = "FavoriteResourceButtonSkin",
        .layers = { plate(OverStates, theme::GraphiteHovered), plate(DownStates, theme::GraphiteSelected),
            star("star", Up | Over | Down, theme::OnGraphite), star("starFull", Open, theme::Pressed),
            star("star", Disabled, theme::OnGraphite, 0.3),
            star("starFull", DisabledAndSelected, theme::Pressed, 0.3) },
        .minimum = { theme::Touch, theme::Touch } };
}

// The name of the set in view, on a bar. A line beneath tells that the list is open.
ButtonLook toggle()
{
    const Place arrow{ .size = { 14, 14 }, .align = Qt::AlignRight, .margins = { 0, 0, 12, 0 } };
    const auto plate = [](ButtonStates states, QColor color, double alpha = 1) {
        return Layer{ .states = states, .fill = color, .corners = theme::Corner, .alpha = alpha };
    };
    const auto sign = [](const QString& pictogram, const Place& place, ButtonStates states, double alpha) {
        return Layer{ .states = states,
            .pictogram = pictogram,
            .fill = theme::OnGraphite,
            .place = place,
            .alpha = alpha };
    };
    return { .name = "AnnotationsPanelToggleButtonSkin",
        .layers = { plate(AllStates, theme::GraphiteHovered), plate(Down | Open, theme::GraphiteSelected),
            plate(Over, theme::SecondaryText, 0.4), plate(Down, theme::SecondaryText, 0.5),
            sign("copy", atLeft(12), AllStates & ~DisabledStates, 1),
            sign("copy", atLeft(12), DisabledStates, 0.3),
            sign("down", arrow, AllStates & ~DisabledStates, 1), sign("down", arrow, DisabledStates, 0.3),
            { .states = Open,
                .fill = theme::Accent,
                .place = { .size = { 0, 3 }, .align = Qt::AlignBottom, .margins = { 6, 0, 6, 0 } } } },
        .labels = { { .color = theme::OnGraphite,
            .size = theme::SmallText,
            .place = { .align = Qt::AlignLeft | Qt::AlignVCenter, .margins = { 40, 8, 34, 8 } } } },
        .minimum = { 120, 40 } };
}

ButtonLook addSet()
{
    return { .name = "AnnotationsPanelAddButtonSkin",
        .layers = { { .states = Over, .fill = theme::Backdrop, .corners = theme::Corner },
            { .fill = theme::Hairline, .place = { .size = { 0, 1 }, .align = Qt::AlignTop } },
            { .pictogram = "plus", .fill = theme::Text, .place = atLeft(12) } },
        .labels = { { .place = { .align = Qt::AlignLeft | Qt::AlignVCenter, .margins = { 44, 8, 12, 8 } } } },
        .minimum = { theme::Touch, theme::Touch } };
}

// A sign in a row of the list that takes a colour under the pointer.
ButtonLook inRow(const QString& name, const QString& pictogram, QColor pointed)
{
    const auto sign = [&](ButtonStates states, QColor color, double alpha = 1) {
        return Layer{ .states = states,
            .pictogram = pictogram,
            .fill = color,
            .place = { .size = SmallSign },
            .alpha = alpha };
    };
    return { .name = name,
        .layers = { { .fill = theme::rgb(0xFFFFFF, 150), .corners = theme::Corner },
            sign(Up | Down, theme::SecondaryText), sign(Over, pointed),
            sign(Disabled, theme::SecondaryText, 0.3) },
        .minimum = { 36, 36 },
        .dimmed = {},
        .touchMargin = 4 };
}

} // namespace

void addSetsLooks()
{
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
