#include "engine/media/player/PlayerLooks.h"

#include "engine/media/player/TovrinMediaPlayer.h"
#include "runtime/looks/ButtonLook.h"

using namespace runtime;

namespace engine {

using namespace playerLooks;

namespace {

using enum ButtonState;

constexpr double Bar = TovrinMediaPlayer::BAR_H;

const QColor Ink = theme::rgb(0x1D1D1E);
const QColor SpeakersInk = theme::rgb(0x515454);
const QColor Held = theme::rgb(0xCCCCCC);
const Filter Shadow{ .blur = 3, .distance = 2 };

Layer sign(
    ButtonStates states, const QString& pictogram, QColor color, double alpha = 1, Filters shadows = {})
{
    return { .states = states,
        .pictogram = pictogram,
        .fill = color,
        .place = { .size = { 22, 22 } },
        .alpha = alpha,
        .filters = std::move(shadows) };
}

ButtonLook barButton(const QString& name, std::vector<Layer> layers)
{
    return { .name = name, .layers = std::move(layers), .minimum = { Bar, Bar }, .touchMargin = 5 };
}

// One sign, or two of which the second stands for "on".
ButtonLook switching(const QString& name, const QString& off, const QString& on, double disabledAlpha = 0.3)
{
    return barButton(name,
        { sign(Up, off, RestingInk), sign(Over, off, Ink), sign(Down, off, Ink, 1, { Shadow }),
            sign(Disabled, off, Ink, disabledAlpha), sign(UpAndSelected, on, RestingInk),
            sign(OverAndSelected | DisabledAndSelected, on, Ink),
            sign(DownAndSelected, on, Ink, 1, { Shadow }) });
}

// Takes a colour while what it shows is there.
ButtonLook colored(const QString& name, const QString& pictogram, const QString& pressed)
{
    return barButton(name,
        { sign(Up, pictogram, RestingInk), sign(Over, pictogram, Ink), sign(Down, pressed, Ink),
            sign(Disabled, pictogram, Ink, 0.3), sign(UpAndSelected, pictogram, theme::rgb(0xEE1D6D)),
            sign(OverAndSelected, pictogram, theme::rgb(0xDA003A)),
            sign(DownAndSelected, pictogram, theme::rgb(0xBF0033), 1, { Shadow }),
            sign(DisabledAndSelected, pictogram, theme::rgb(0xDA003A), 0.3) });
}

ButtonLook speakers()
{
    auto look = barButton("SpeakersButtonSkin",
        { sign(Up | UpAndSelected, "people", SpeakersInk), sign(OverStates, "people", Ink),
            sign(DownStates, "people", Ink, 1, { Shadow }),
            sign(DisabledStates, "people", SpeakersInk, 0.3) });
    look.dimmed = Disabled;
    return look;
}

// The name of a speaker, dimmed while he is muted.
ButtonLook speakerRow()
{
    const auto white = theme::rgb(0xFFFFFF), grey = theme::rgb(0xCECFCF), dim = theme::rgb(0xFFFFFF, 51);
    ButtonLook look{ .name = "SpeakerListToggleButtonSkin", .minimum = { 160, theme::Touch } };
    for (const auto& [states, color] :
        { std::pair{ ButtonStates(Up | DownAndSelected), white }, { ButtonStates(Over | Down), grey },
            { DisabledStates | UpAndSelected | OverAndSelected, dim } }) {
        look.layers.push_back({ .states = states,
            .pictogram = "sound",
            .fill = color,
            .place = { .size = { 20, 20 },
                .align = Qt::AlignLeft | Qt::AlignVCenter,
                .margins = { 12, 0, 0, 0 } } });
        look.labels.push_back({ .states = states,
            .color = color,
            .place = { .align = Qt::AlignLeft | Qt::AlignVCenter, .margins = { 44, 8, 16, 8 } } });
    }
    return look;
}

ButtonLook track()
{
    return { .name = "MediaPlayerScrubBarTrackSkin",
        .layers = { { .fill = theme::rgb(0xB5B5B5), .corners = Round } },
        .minimum = { Knob, Groove },
        .dimmed = {},
        .touchMargin = 16 };
}

ButtonLook thumb()
{
    const auto disc = [](ButtonStates states, QColor color, Filters shadows = {}) {
        return Layer{ .states = states,
            .fill = color,
            .border = { SpeakersInk, 2 },
            .corners = Round,
            .filters = std::move(shadows) };
    };
    return { .name = "MediaPlayerScrubBarThumbSkin",
        .layers = { disc(Up | Over | Disabled, theme::Paper), disc(Down, Held, { Shadow }) },
        .minimum = { Knob, Knob },
        .dimmed = {},
        .touchMargin = 14 };
}

ButtonLook audioPlayPause()
{
    const auto disc = [](ButtonStates states, QColor color) {
        return Layer{ .states = states, .fill = color, .corners = Round };
    };
    return { .name = "AudioPlayerPlayPauseButton",
        .layers = { disc(AllStates, theme::Graphite), disc(OverStates, theme::GraphiteHovered),
            disc(DownStates, theme::Pressed), sign(Up | Over | Down, "play", theme::OnGraphite),
            sign(Disabled, "play", theme::OnGraphite, 0.3),
            sign(UpAndSelected | OverAndSelected | DownAndSelected, "pause", theme::OnGraphite),
            sign(DisabledAndSelected, "pause", theme::OnGraphite, 0.3) },
        .minimum = { theme::Touch, theme::Touch } };
}

ButtonLook trackButton(const QString& name, const QString& pictogram)
{
    return { .name = name,
        .layers = { sign(Up, pictogram, RestingInk), sign(Over, pictogram, Ink),
            sign(Down, pictogram, Qt::black, 1, { Shadow }), sign(Disabled, pictogram, RestingInk, 0.3) },
        .minimum = { theme::Touch, theme::Touch } };
}

ButtonLook sized(ButtonLook look)
{
    look.minimum = { theme::Touch, theme::Touch };
    return look;
}

} // namespace

void addPlayerLooks()
{
    looks::add({ switching("PlayPauseButtonSkin", "play", "pause"),
        switching("MuteToggleButtonSkin", "sound", "mute", 1), switching("StopButtonSkin", "stop", "stop"),
        switching("FullscreenToggleButtonSkin", "zoomFit", "zoomFit"),
        colored("TapescriptToggleButtonSkin", "tapescript", "text"),
        colored("CaptionsToggleButtonSkin", "captions", "captions"), speakers(), speakerRow(), track(),
        thumb(), audioPlayPause(), trackButton("PrevTrackButtonSkin", "first"),
        trackButton("NextTrackButtonSkin", "last"),
        sized(switching("AudioPlayerVolumeSliderToggleButton", "sound", "sound")) });
}

} // namespace engine
