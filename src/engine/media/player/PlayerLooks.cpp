/*
 * Builds the looks of the players' buttons, slider parts and speaker rows, and registers them
 * under the names that the skins pass to setSkinName(). A look is mostly a list of layers, bound
 * to the button states in which they show. The helpers derive these layers from one sign or disc
 * by changing its fill, shadow or alpha, so that size and place stay the same from state to state.
 * addPlayerSkins() calls addPlayerLooks() once, before it registers the skins.
 */
#include "engine/media/player/PlayerLooks.h"

#include "engine/media/player/TovrinMediaPlayer.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {

using namespace playerLooks;

namespace {

using enum ButtonState;

constexpr double Bar = TovrinMediaPlayer::BAR_H;

const QColor Ink = theme::rgb(0x1D1D1E);
const QColor SpeakersInk = theme::rgb(0x515454);
const QColor Held = theme::rgb(0xCCCCCC);
const Filters Shadow{ { .blur = 3, .distance = 2 } };
constexpr double SignSize = 22;

ButtonLook barButton(const QString& name, std::vector<Layer> layers)
{
    // At least a square as high as the bar. sized() replaces this minimum for a button that stands
    // elsewhere.
    return { .name = name, .layers = std::move(layers), .minimum = { Bar, Bar }, .touchMargin = 5 };
}

// One sign, or two of which the second stands for "on".
ButtonLook switching(const QString& name, const QString& off, const QString& on, double disabledAlpha = 0.3)
{
    // Both signs are made alike, so the button doesn't jump when it is switched. The alpha applies
    // to the plain Disabled state; a caller that passes 1, as for the mute button, keeps the sign
    // at full strength there.
    const auto first = sign(off, Ink, SignSize), second = sign(on, Ink, SignSize);
    return barButton(name,
        { first.filled(RestingInk).in(Up), first.in(Over), first.with(Shadow).in(Down),
            first.faded(disabledAlpha).in(Disabled), second.filled(RestingInk).in(UpAndSelected),
            second.in(OverAndSelected | DisabledAndSelected), second.with(Shadow).in(DownAndSelected) });
}

// Takes a colour while what it shows is there.
ButtonLook colored(const QString& name, const QString& pictogram, const QString& pressed)
{
    // The pressed sign shows in Down alone. The tapescript button thus goes from "tapescript" to
    // "text" under the finger, then to a coloured "tapescript" once selected.
    const auto icon = sign(pictogram, Ink, SignSize), red = icon.filled(theme::rgb(0xDA003A));
    return barButton(name,
        { icon.filled(RestingInk).in(Up), icon.in(Over | Disabled).faintIn(Disabled),
            sign(pressed, Ink, SignSize).in(Down), icon.filled(theme::rgb(0xEE1D6D)).in(UpAndSelected),
            red.in(OverAndSelected | DisabledAndSelected).faintIn(DisabledAndSelected),
            icon.filled(theme::rgb(0xBF0033)).with(Shadow).in(DownAndSelected) });
}

ButtonLook speakers()
{
    const auto icon = sign("people", Ink, SignSize), grey = icon.filled(SpeakersInk);
    // The complement leaves the resting and disabled states, selected or not, so the button looks
    // the same whether or not it is switched on.
    auto look = barButton("SpeakersButtonSkin",
        { grey.in(~(OverStates | DownStates)).faintIn(DisabledStates), icon.in(OverStates),
            icon.with(Shadow).in(DownStates) });
    look.dimmed = Disabled;
    return look;
}

// The name of a speaker, dimmed while he is muted.
ButtonLook speakerRow()
{
    const auto white = theme::rgb(0xFFFFFF), grey = theme::rgb(0xCECFCF), dim = theme::rgb(0xFFFFFF, 51);
    ButtonLook look{ .name = "SpeakerListToggleButtonSkin", .minimum = { 160, theme::Touch } };
    // Each pass gives sign and label the same colour for the same states, and the sets don't
    // overlap, so one pair shows at a time. Selected stands for muted: the row is dim then, and
    // turns white while it is pressed to be heard again.
    for (const auto& [states, color] :
        { std::pair{ ButtonStates(Up | DownAndSelected), white }, { ButtonStates(Over | Down), grey },
            { DisabledStates | UpAndSelected | OverAndSelected, dim } }) {
        look.layers.push_back(sign("sound", color).placed(atLeft(12, 20)).in(states));
        look.labels.push_back({ .states = states, .color = color, .place = afterSign() });
    }
    return look;
}

ButtonLook track()
{
    // The groove is only 4 high, hence a touch margin well above the 5 of a bar button. Dimming is
    // left empty because SliderSkin sets the alpha of the whole slider when disabled, and both
    // together would fade it twice.
    return { .name = "MediaPlayerScrubBarTrackSkin",
        .layers = { disc(0xB5B5B5) },
        .minimum = { Knob, Groove },
        .dimmed = {},
        .touchMargin = 16 };
}

ButtonLook thumb()
{
    // No selected states are needed, since SliderSkin makes the thumb a plain Button. Dimming is
    // left to the slider, as for the track.
    const auto knob = disc(theme::Paper).edged({ SpeakersInk, 2 });
    return { .name = "MediaPlayerScrubBarThumbSkin",
        .layers = { knob.in(Up | Over | Disabled), knob.filled(Held).with(Shadow).in(Down) },
        .minimum = { Knob, Knob },
        .dimmed = {},
        .touchMargin = 14 };
}

ButtonLook audioPlayPause()
{
    const auto icon = [](const QString& pictogram) {
        return sign(pictogram, theme::OnGraphite, SignSize).faintIn(DisabledStates);
    };
    // The two icon layers have opposite state sets, so either "play" or "pause" shows, with the
    // discs listed before them as their ground.
    return { .name = "AudioPlayerPlayPauseButton",
        .layers = { disc(theme::Graphite), disc(theme::GraphiteHovered).in(OverStates),
            disc(theme::Pressed).in(DownStates), icon("play").in(~SelectedStates),
            icon("pause").in(SelectedStates) },
        .minimum = theme::Finger };
}

ButtonLook trackButton(const QString& name, const QString& pictogram)
{
    const auto icon = sign(pictogram, RestingInk, SignSize);
    return { .name = name,
        .layers = { icon.in(Up | Disabled).faintIn(Disabled), icon.filled(Ink).in(Over),
            icon.filled(Qt::black).with(Shadow).in(Down) },
        .minimum = theme::Finger };
}

ButtonLook sized(ButtonLook look)
{
    // The look came by value, so the change affects this copy alone.
    look.minimum = theme::Finger;
    return look;
}

} // namespace

void addPlayerLooks()
{
    // The stop and fullscreen buttons pass one sign twice, so switching() gives them no second
    // picture.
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
