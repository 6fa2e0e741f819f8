#pragma once

#include <QColor>
#include <QFont>
#include <QSizeF>

// One look for all screens. Whoever needs a colour, a distance or a text size takes it from here.
namespace runtime::theme {

constexpr QColor rgb(unsigned value, int alpha = 255)
{
    return QColor(int(value >> 16 & 0xFF), int(value >> 8 & 0xFF), int(value & 0xFF), alpha);
}

// Bars and plates.
inline constexpr QColor Graphite = rgb(0x333333);
inline constexpr QColor GraphiteHovered = rgb(0x474747);
inline constexpr QColor GraphiteSelected = rgb(0x515252);
inline constexpr QColor OnGraphite = rgb(0xFFFFFF);

// Paper and what is written on it.
inline constexpr QColor Paper = rgb(0xFFFFFF);
inline constexpr QColor PaperHovered = rgb(0xF5F5F5);
inline constexpr QColor Backdrop = rgb(0xF0F0F0); // behind cards and covers
inline constexpr QColor Hairline = rgb(0xCCCCCC);
inline constexpr QColor Text = Graphite;
inline constexpr QColor SecondaryText = rgb(0x666666);

inline constexpr QColor Accent = rgb(0xE5005B);
inline constexpr QColor AccentPressed = rgb(0xBF0650);
inline constexpr QColor Pressed = rgb(0xFF9C00); // what a finger holds
inline constexpr QColor Selection = rgb(0xC1F0FF);
inline constexpr QColor Dimming = rgb(0x000000, 115); // over everything behind a dialog

// The colour that a tint is measured against: a control with this tint looks as it was drawn.
inline constexpr QColor Chrome = rgb(0xCCCCCC);

// Distances are steps of 8.
inline constexpr double Step = 8;
inline constexpr double Gap = 2 * Step;
inline constexpr double Margin = 3 * Step;
inline constexpr double Corner = 6;
inline constexpr double Touch = 44; // the least that a finger hits
inline constexpr QSizeF Finger{ Touch, Touch };
inline constexpr double BarHeight = 56;

inline constexpr double SmallText = 14;
inline constexpr double BodyText = 16;
inline constexpr double HeadingText = 20;
inline constexpr double TitleText = 28;

QFont font(double pixels = BodyText, QFont::Weight weight = QFont::Normal);

} // namespace runtime::theme
