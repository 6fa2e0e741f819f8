/*
 * Builds the skins of the film player, the small audio player and their sliders, and registers
 * them by name. A skin makes its views and offers them under part names such as "playPauseButton"
 * or "scrubBar", which MediaControls then wires to the medium. Small form structs hold what
 * differs between variants, so one class serves several names. Skins, looks and setSkinName() meet
 * only through strings, so a renamed skin must be changed in all these places.
 */
#include "engine/media/player/PlayerSkins.h"

#include "engine/media/player/PlayerLooks.h"
#include "engine/media/player/TovAudioPlayer.h"
#include "engine/media/player/TovrinMediaPlayer.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Scroller.h"
#include "runtime/components/Skin.h"
#include "runtime/components/Spinner.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/popups/Callout.h"

#include <algorithm>

using namespace runtime;

namespace engine {

using namespace playerLooks;

namespace {

constexpr double Bar = TovrinMediaPlayer::BAR_H;
constexpr double Gap = 6; // between the controls of a bar

// The skin's name is set before the control joins its parent, so it is already known when the
// control gets there.
template <class V>
std::shared_ptr<V> dressed(View& parent, const char* skin)
{
    auto control = std::make_shared<V>();
    control->setSkinName(skin);
    return parent.add(control);
}

// ---- The film and its control bar

struct PlayerForm {
    Fill bar;
    bool hasStopAndFullscreen = false;
    // Says what a pressed row means. Muted comes with dimming rows and the dark SpeakersGroupSkin,
    // Heard with check boxes and the callout's own skin.
    SpeakersList::Pressed speakers = SpeakersList::Pressed::Muted;
};

class MediaPlayerSkin : public Skin {
public:
    explicit MediaPlayerSkin(PlayerForm form)
        : _form(std::move(form))
    {
    }

private:
    void build() override;
    void layOut(QSizeF size) override;
    void addScreen();
    void addBar();
    void addSpeakers();
    void fitBar(double width);

    const PlayerForm _form;
    std::shared_ptr<View> _bar;
    std::vector<std::shared_ptr<View>> _spared; // by a narrow bar, the last one first
    // Made along with the skin, not in addSpeakers(), because the callback that sets up
    // speakersButton reaches it through this member.
    std::shared_ptr<Callout> _speakers = std::make_shared<Callout>(Callout::Side::End, Callout::Side::Before);
};

void MediaPlayerSkin::build()
{
    // Both groups contain "withCaptionsAndTapescript", so both buttons belong to that state, while
    // "withCaptions" has only the captions button. The groups are named before addBar() and
    // addSpeakers() refer to them.
    stateGroup("captionsVisible", { "withCaptions", "withCaptionsAndTapescript" });
    stateGroup("tapescriptVisible", { "withTapescript", "withCaptionsAndTapescript" });
    setLayout(column({ .gap = 0 }));
    // The order counts: the column puts the screen above the bar, and addSpeakers() needs the _bar
    // that addBar() makes.
    addScreen();
    addBar();
    addSpeakers();
}

void MediaPlayerSkin::addScreen()
{
    auto screen = make<Plate>(Qt::black);
    offer("videoDisplay", screen->make<VideoDisplay>());
    // The mark and the message come after the display and are centred in the same plate, so they
    // share the film's place and not a row of their own.
    auto waiting = screen->make<Spinner>(theme::Touch, theme::OnGraphite);
    waiting->centerInParent();
    offer("waitingMark", waiting);
    auto message = screen->make<Label>("Ce film ne peut pas être lu.", theme::BodyText, theme::OnGraphite);
    message->centerInParent();
    offer("messageLabel", message);
}

void MediaPlayerSkin::addBar()
{
    _bar = part<Plate>("videoControls", _form.bar);
    _bar->wish({ .height = Bar });
    _bar->setLayout(row({ .gap = Gap, .padding = { 4, 0, 4, 0 }, .across = Align::Center }));
    offer("playPauseButton", dressed<ToggleButton>(*_bar, "PlayPauseButtonSkin"));
    if (_form.hasStopAndFullscreen)
        offer("stopButton", dressed<Button>(*_bar, "StopButtonSkin"));
    auto scrubBar = dressed<Slider>(*_bar, "MediaPlayerScrubBarSkin");
    // The scrub bar asks for the full width and so takes what the other controls leave.
    scrubBar->wish({ .percentWidth = 100 });
    offer("scrubBar", scrubBar);
    auto time = _bar->make<Label>("", theme::SmallText, RestingInk);
    offer("timeLabel", time);
    auto mute = dressed<ToggleButton>(*_bar, "MuteToggleButtonSkin");
    offer("muteButton", mute);
    auto volume = dressed<Slider>(*_bar, "MediaPlayerVolumeSliderSkin");
    volume->wish({ .width = 64 });
    offer("volumeSlider", volume);
    // These are the controls that fitBar() may hide. The order is their rank: the time stays
    // longest, the volume goes first.
    _spared = { time, mute, volume };

    const auto toggleIn = [this](const char* states, const char* name, const char* skin) {
        // The callback keeps skin as a bare pointer and may run after toggleIn() has returned, so
        // the names handed in must be literals or live as long.
        partIn<ToggleButton>(
            { states }, name, [skin](ToggleButton& button) { button.setSkinName(skin); }, _bar.get());
    };
    toggleIn("captionsVisible", "captionsButton", "CaptionsToggleButtonSkin");
    toggleIn("tapescriptVisible", "tapescriptButton", "TapescriptToggleButtonSkin");
    if (_form.hasStopAndFullscreen)
        toggleIn("normal", "fullscreenButton", "FullscreenToggleButtonSkin");
}

void MediaPlayerSkin::layOut(QSizeF size)
{
    // Fitting needs a known width, and comes before Skin::layOut() so that this one works with the
    // controls that remain.
    if (const auto width = _bar->wish().width; isSet(width))
        fitBar(width);
    Skin::layOut(size);
}

// A small film, or a sound in an exercise, has no room for all controls.
void MediaPlayerSkin::fitBar(double width)
{
    // Each control costs its preferred width and one gap.
    const auto take = [&width](const View& part) {
        width -= part.preferredSize().width() + Gap;
    };
    // First the controls that must stay are paid for. Those out of the layout cost nothing, and
    // the spared ones are left to the next loop.
    for (const auto& part : _bar->children()) {
        if (part->wish().inLayout && std::ranges::find(_spared, part) == _spared.end())
            take(*part);
    }
    // Say 80 is left, and time, mute and volume want 50, 36 and 64. Time leaves 24 and is shown;
    // mute leaves -18 and is hidden; volume is hidden too, as the rest can only shrink. The choice
    // is made anew at each fitting, so a wider bar gets its controls back.
    for (const auto& part : _spared) {
        take(*part);
        part->show(width >= 0);
    }
}

void MediaPlayerSkin::addSpeakers()
{
    // The button stands in the bar in the tapescript states, while the list it opens lives in the
    // callout.
    partIn<ToggleButton>(
        { "tapescriptVisible" }, "speakersButton",
        [this](ToggleButton& button) {
            button.setSkinName("SpeakersButtonSkin");
            _speakers->setToggle(button);
        },
        _bar.get());
    const bool isTicked = _form.speakers == SpeakersList::Pressed::Heard;
    auto list = std::make_shared<SpeakersList>(
        isTicked ? "CheckBox" : "SpeakerListToggleButtonSkin", _form.speakers);
    auto scroller = _speakers->content().make<Scroller>();
    scroller->setContent(list);
    // At most six and a half times theme::Touch, the least height of a speaker's row; a longer
    // list scrolls.
    scroller->wish({ .maxHeight = 6.5 * theme::Touch });
    offer("speakersList", list);
    if (!isTicked)
        _speakers->setSkinName("SpeakersGroupSkin");
}

// A dark plate with the content set in by 4 on each side, for the callout of the speakers. The
// plate is made first so that the content lies on it.
class SpeakersGroupSkin : public Skin {
    void build() override
    {
        make<Plate>(theme::Graphite, theme::Corner)->fillParent();
        part<View>("contentGroup")->wish({ .left = 4, .right = 4, .top = 4, .bottom = 4 });
    }
    // "closed" and "disabledAndClosed" are separate states, and the group must be hidden in both.
    void stateApplied() override { setVisible(!isIn("closed") && !isIn("disabledAndClosed")); }
};

// ---- The sliders

struct SliderForm {
    QSizeF minimum;
    Fill played{}; // none: the track alone
    double disabledAlpha = 1;
    bool losesThumb = false; // while it is disabled
};

// Dresses the parts of a slider: track, optional played area and thumb, in this order, so that the
// thumb ends up on top. The form decides the least size and how the slider looks while disabled.
class SliderSkin : public Skin {
public:
    explicit SliderSkin(SliderForm form)
        : _form(std::move(form))
    {
    }

private:
    void build() override
    {
        wish({ .minWidth = _form.minimum.width(), .minHeight = _form.minimum.height() });
        auto track = part<Button>("track");
        track->setSkinName("MediaPlayerScrubBarTrackSkin");
        track->wish({ .left = 0, .right = 0, .verticalCenter = 0 });
        if (!_form.played.isEmpty()) {
            auto played = part<Plate>("playedArea", _form.played, Round);
            // The played area covers part of the track, so it must let presses through to it.
            played->setPressable(false);
            // It begins without width; only its height, that of the groove, is settled here.
            played->resizeTo(0, Groove);
        }
        _thumb = part<Button>("thumb");
        _thumb->setSkinName("MediaPlayerScrubBarThumbSkin");
        _thumb->resizeTo(Knob, Knob);
    }
    void stateApplied() override
    {
        setAlpha(isIn("disabled") ? _form.disabledAlpha : 1);
        // Needs the _thumb made in build(). A disabled AudioVolumeSliderSkin is half transparent
        // and has no thumb; a disabled MediaPlayerVolumeSliderSkin keeps its thumb and full alpha.
        _thumb->setVisible(!isIn("disabled") || !_form.losesThumb);
    }

    const SliderForm _form;
    std::shared_ptr<Button> _thumb;
};

// ---- The small player

class AudioPlayerDefaultSkin : public Skin {
    // The column of lines is 360 wide, and the ground with its shadow is made first to lie behind
    // it. The display is there although a sound shows nothing, because MediaControls reaches the
    // medium through it.
    void build() override
    {
        auto ground = make<Plate>(theme::Paper, theme::Corner, Border{ theme::Hairline });
        ground->setFilters({ { .color = theme::rgb(0x000000, 90), .blur = 12, .distance = 3 } });
        ground->fillParent();
        part<VideoDisplay>("media");

        auto lines = make<View>();
        lines->setLayout(column({ .gap = 4, .padding = { 16, 12, 16, 8 }, .across = Align::Stretch }));
        lines->wish({ .width = 360 });
        auto title = lines->make<Label>("", theme::BodyText);
        title->setWeight(QFont::Bold);
        offer("trackLabel", title);

        auto scrubBar = dressed<Slider>(*lines, "AudioPlayerScrubBarSkin");
        offer("scrubBar", scrubBar);

        auto buttons = lines->make<View>();
        buttons->setLayout(row({ .gap = 4, .across = Align::Center }));
        auto time = buttons->make<Label>("", theme::SmallText, theme::SecondaryText);
        // The time here and the volume's place at the end both ask for 50 percent, which keeps the
        // three buttons between them in the middle.
        time->wish({ .percentWidth = 50 });
        offer("timeLabel", time);
        offer("prevTrackButton", dressed<Button>(*buttons, "PrevTrackButtonSkin"));
        offer("playPauseButton", dressed<ToggleButton>(*buttons, "AudioPlayerPlayPauseButton"));
        offer("nextTrackButton", dressed<Button>(*buttons, "NextTrackButtonSkin"));
        auto end = buttons->make<View>();
        end->wish({ .height = theme::Touch, .percentWidth = 50 });
        addVolume(*end);
    }

    void addVolume(View& place)
    {
        auto toggle = dressed<ToggleButton>(place, "AudioPlayerVolumeSliderToggleButton");
        toggle->setName("volumeSliderToggle");
        toggle->wish({ .right = 0 });
        // The slider sits in the callout that this toggle opens, yet is offered like the other
        // parts, so MediaControls can use it without knowing where it is.
        _volume->setToggle(*toggle);
        auto slider = dressed<Slider>(_volume->content(), "AudioVolumeSliderSkin");
        slider->wish({ .width = 140 });
        offer("volumeSlider", slider);
    }

    std::shared_ptr<Callout> _volume = std::make_shared<Callout>(Callout::Side::End, Callout::Side::After);
};

} // namespace

void addPlayerSkins()
{
    // Repeated calls don't register anything twice, so whoever needs the skins may call this.
    once([] {
        addPlayerLooks();

        const auto player = [](const QString& name, const PlayerForm& form) {
            // The form is captured by value, since the factory outlives the temporary given to
            // player(). A reference would dangle when a skin is made later. The slider factories
            // below do the same.
            skins::add(name, [form] { return std::make_shared<MediaPlayerSkin>(form); });
        };
        // Of the three, only this one has stop and fullscreen buttons and check boxes for the
        // speakers. The others keep the defaults of PlayerForm and differ from each other in the
        // bar's fill.
        player("TovrinMediaPlayerSkin",
            { .bar = theme::Backdrop,
                .hasStopAndFullscreen = true,
                .speakers = SpeakersList::Pressed::Heard });
        player("TovrinMediaPlayerSkin2", { .bar = theme::Paper });
        player("players.TovrinMediaPlayerSkin", { .bar = theme::Backdrop });
        skins::add<SpeakersGroupSkin>("SpeakersGroupSkin");
        skins::add<AudioPlayerDefaultSkin>("AudioPlayerDefaultSkin");

        const auto slider = [](const QString& name, const SliderForm& form) {
            skins::add(name, [form] { return std::make_shared<SliderSkin>(form); });
        };
        const Fill played = theme::Accent;
        slider(
            "MediaPlayerScrubBarSkin", { .minimum = { 60, Knob }, .played = played, .disabledAlpha = 0.5 });
        // No played fill is given, so this slider shows the track alone, like the volume slider
        // below.
        slider("MediaPlayerVolumeSliderSkin", { .minimum = { 40, Knob } });
        slider(
            "AudioPlayerScrubBarSkin", { .minimum = { 60, Knob }, .played = played, .disabledAlpha = 0.5 });
        slider("AudioVolumeSliderSkin",
            { .minimum = { 40, theme::Touch }, .disabledAlpha = 0.5, .losesThumb = true });

        // TovrinMediaPlayerSkin isn't among these defaults, so a player that wants it must be
        // given it by name.
        StyleSheet::shared().addDefaults({
            { "TovrinMediaPlayer", "players.TovrinMediaPlayerSkin" },
            { "TovrinMediaPlayer.exeAudio", "TovrinMediaPlayerSkin2" },
            { "TovAudioPlayer", "AudioPlayerDefaultSkin" },
        });
    });
}

} // namespace engine
