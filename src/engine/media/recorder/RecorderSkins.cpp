/*
 * Gives the recorder two faces and registers them with the looks of their buttons. The panel skin
 * stands between the recorder and its listeners: it stops MP3_COMPLETE on its way, keeps the file
 * while the user listens to the take, and sends the event anew, with the file or with null, once a
 * choice is made. The smaller skin adds just a button and a time, so the file goes straight to the
 * listeners. In the panel the record button's selected state tells a start from a stop, and the
 * progress bar and the enabled state have to stay in step with it.
 */
#include "engine/media/recorder/RecorderSkins.h"

#include "engine/media/recorder/Recorder2.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

using enum ButtonState;

// A light that runs to and fro while something is recorded or heard.
class RecorderProgressBar : public View {
public:
    void setPlaying(bool isPlaying)
    {
        _isPlaying = isPlaying;
        // Starts the chain of frames: while the bar is playing, draw() asks for the next one
        // itself.
        redraw();
    }

protected:
    QSizeF measure() override { return { 167, 7 }; }
    void draw(QPainter& painter) override
    {
        constexpr double Light = 40, Period = 1600; // milliseconds, there and back
        painter.setPen(Qt::NoPen);
        painter.setBrush(theme::GraphiteSelected);
        painter.drawRoundedRect(box(), height() / 2, height() / 2);
        if (!_isPlaying)
            return;
        // The light goes out in the first half of the period and back in the second. At a width of
        // 167 it has 127 to travel: 400 ms gives phase 0.25 and place 63.5, and 1200 ms gives 0.75
        // and 63.5 again, on the way back.
        const auto phase = double(FrameClock::instance().now().count() % int(Period)) / Period;
        const auto place = (phase < 0.5 ? 2 * phase : 2 - 2 * phase) * (width() - Light);
        painter.setBrush(theme::Accent);
        painter.drawRoundedRect(QRectF(place, 0, Light, height()), height() / 2, height() / 2);
        callLater([this] { redraw(); }); // nobody draws what is hidden, so this stops by itself
    }

private:
    bool _isPlaying = false;
};

// A panel over the page. The MP3 reaches others only once the user has kept or discarded the take.
class BookRecorderSkin : public Skin {
    void build() override;
    void addTake(View& panel);
    void addAnswers(View& panel);

    void onRecord();
    void onRecorded(Event& event);
    void onPlay();
    void onError(const Event& error);
    void answer(const Value& file);

    Recorder2& recorder() { return dynamic_cast<Recorder2&>(host()); }

    std::shared_ptr<ToggleButton> _recordButton;
    std::shared_ptr<ToggleButton> _playStopButton;
    std::shared_ptr<RecorderProgressBar> _progressBar;
    std::shared_ptr<View> _saveGroup;
    std::shared_ptr<Label> _errorLabel;
    Value _file;
};

void BookRecorderSkin::build()
{
    auto panel = make<View>();
    panel->centerInParent();
    auto plate = panel->make<Plate>(theme::Graphite, theme::Corner);
    plate->fillParent();
    plate->setFilters({ { .color = theme::rgb(0, 115), .blur = 16, .distance = 4 } });
    auto lines = panel->make<View>();
    lines->setLayout(column({ .gap = theme::Gap, .padding = { 24, 24, 24, 24 }, .across = Align::Center }));
    lines->wish({ .minWidth = 360 });
    addTake(*lines);
    addAnswers(*lines);

    // The skin has to hear the click before the recorder does. A start without a microphone fails
    // within that same click, and if onRecord() ran after onError() it would hide the message and,
    // finding the button deselected, hide that too and disable the panel. For MP3_COMPLETE the
    // skin must be ahead of the listeners from whom it withholds the event.
    const ListenOptions first{ .priority = 1 };
    _recordButton->listen(pointer::Click, this, &BookRecorderSkin::onRecord, first);
    host().listen(Recorder2Event::MP3_COMPLETE, this, &BookRecorderSkin::onRecorded, first);
    host().listen(Recorder2Event::ERROR, this, &BookRecorderSkin::onError);
    // When the sound ends by itself there is no click, so the button is turned off here.
    host().listen(Recorder2Event::PLAYBACK_COMPLETE, this, [this] {
        _progressBar->setPlaying(false);
        _playStopButton->setSelected(false);
    });
}

void BookRecorderSkin::addTake(View& panel)
{
    auto line = panel.make<View>();
    line->setLayout(row({ .gap = theme::Gap, .across = Align::Center }));
    const auto disc = [&](const char* name, const char* look) {
        auto button = line->make<ToggleButton>();
        button->setName(name);
        button->setSkinName(look);
        return button;
    };
    _recordButton = disc("recorderButton", "RecorderRecButtonSkin");
    // Offered under the part's name, so that the recorder connects its own click handler in
    // partAdded(). The play button isn't offered: the skin handles it alone.
    offer("recorderButton", _recordButton);
    _playStopButton = disc("playStopButton", "RecorderPlayStopButtonSkin");
    _playStopButton->listen(pointer::Click, this, &BookRecorderSkin::onPlay);
    _playStopButton->show(false);
    _progressBar = line->make<RecorderProgressBar>();
    auto time = line->make<Label>("", theme::HeadingText, theme::OnGraphite);
    time->wish({ .minWidth = 60 });
    offer("timerDisplay", time);
}

void BookRecorderSkin::addAnswers(View& panel)
{
    _saveGroup = panel.make<View>();
    _saveGroup->setLayout(row({ .gap = theme::Step }));
    _saveGroup->show(false);
    const auto button = [this](const char* name, const char* label, auto act) {
        auto button = _saveGroup->make<Button>(label);
        button->setName(name);
        button->setSkinName("RecorderSaveButtonSkin");
        button->listen(pointer::Click, this, act);
    };
    button("discardButton", "Supprimer", [this] { answer(nullptr); });
    // _file is read at the click, not while building, as onRecorded() fills it later.
    button("saveButton", "Enregistrer", [this] { answer(_file); });

    _errorLabel = panel.make<Label>("", theme::SmallText, theme::OnGraphite);
    _errorLabel->setMaxLines(0);
    _errorLabel->setAlign(Qt::AlignHCenter);
    // The panel's least width of 360, less its padding of 24 on both sides.
    _errorLabel->wish({ .maxWidth = 312 });
    _errorLabel->show(false);
}

void BookRecorderSkin::onRecord()
{
    _errorLabel->show(false);
    // The click has already flipped the button: selected means that a recording begins. Otherwise
    // one has ended, and the button is hidden and the panel disabled until onRecorded() or
    // onError() enables it again.
    const bool isRecording = _recordButton->isSelected();
    _progressBar->setPlaying(isRecording);
    _recordButton->show(isRecording);
    setEnabled(isRecording); // until the file is there
}

void BookRecorderSkin::onRecorded(Event& event)
{
    event.stopImmediatePropagation();
    _file = event.info()["data"];
    setEnabled(true);
    _playStopButton->show(true);
    _saveGroup->show(true);
}

void BookRecorderSkin::onPlay()
{
    const bool isPlaying = _playStopButton->isSelected();
    _progressBar->setPlaying(isPlaying);
    isPlaying ? recorder().playbackData() : recorder().stopPlaybackData();
}

void BookRecorderSkin::answer(const Value& file)
{
    auto& recorder = host();
    // This must go first: otherwise onRecorded() would catch the event sent next and withhold it
    // again.
    recorder.unlisten(Recorder2Event::MP3_COMPLETE, this, &BookRecorderSkin::onRecorded);
    recorder.dispatch(Recorder2Event::MP3_COMPLETE, Value::object({ { "data", file } }));
}

void BookRecorderSkin::onError(const Event& error)
{
    // The keys have to match the reasons that Recorder2 passes to fail() letter for letter; a
    // reason that isn't listed is shown as it came.
    static const std::map<QString, QString> texts = {
        { "No Microphone was set", "Pas de micro détecté : fonction non active" },
        { "No audio data", "Pas de son détecté : veuillez vérifier les paramètres de votre micro." },
    };
    const auto reason = error.info().toText();
    const auto known = texts.find(reason);
    _errorLabel->setText(known == texts.end() ? reason : known->second);
    _errorLabel->show(true);
    setEnabled(true);
    _recordButton->show(true);
    // After a failed start the button is still selected by the click, and the next click would
    // then read as a stop.
    _recordButton->setSelected(false);
    _progressBar->setPlaying(false);
}

class Recorder2Skin : public Skin {
    void build() override
    {
        setLayout(row({ .gap = theme::Step, .across = Align::Center }));
        auto button = part<ToggleButton>("recorderButton", "rec");
        button->setSkinName("RecorderToggleButtonSkin");
        part<Label>("timerDisplay");
    }
    QSizeF measure() override { return { 100, 50 }; }
};

// ---- The looks of its buttons

// A round button with one sign while it is off, and a square, to stop, while it is on.
ButtonLook onDisc(const QString& name, const QString& pictogram, QColor off, QColor on)
{
    constexpr double Size = 56;
    // The disc layers divide the states without overlap: off or on, each with a plain tone and a
    // darker one for hover and press. darker(125) divides the brightness by 1.25.
    return { .name = name,
        .layers = { disc(off).in(Up | Disabled).faintIn(Disabled), disc(off.darker(125)).in(Over | Down),
            disc(on).in(UpAndSelected | DisabledAndSelected).faintIn(DisabledAndSelected),
            disc(on.darker(125)).in(OverAndSelected | DownAndSelected),
            sign(pictogram, theme::OnGraphite, 28).in(~SelectedStates).faintIn(Disabled),
            plate(theme::OnGraphite, 2).sized(18).in(SelectedStates).faintIn(DisabledAndSelected) },
        .fixed = { Size, Size },
        .dimmed = {} };
}

ButtonLook save()
{
    return { .name = "RecorderSaveButtonSkin",
        .layers = { plate(theme::GraphiteSelected).in(Up | Disabled), plate(theme::SecondaryText).in(Over),
            plate(theme::Pressed).in(Down) },
        .labels = { { .color = theme::OnGraphite } },
        .minimum = { 150, theme::Touch } };
}

// A raised button that reads "stop" while it is on.
ButtonLook plainToggle()
{
    // edge is the opacity of the black border, from 0 to 1: 0.5 becomes int(127.5), which is 127
    // of 255.
    const auto box = [](ButtonStates states, QRgb top, QRgb bottom, double edge) {
        return Layer{ .states = states,
            .fill = Fill::gradient(theme::rgb(top), theme::rgb(bottom)),
            .border = { theme::rgb(0, int(edge * 255)), 1 },
            .corners = 2 };
    };
    const auto stroke = [](ButtonStates states, QColor color, double inside) {
        return Layer{ .states = states,
            .border = { color, 1 },
            .corners = 2,
            .place = { .margins = { inside, inside, inside, inside } } };
    };
    const auto light = [](ButtonStates states, double alpha) { // on its upper half
        const auto white = theme::rgb(0xFFFFFF, int(alpha * 255)), none = theme::rgb(0xFFFFFF, 0);
        // Two stops at 0.5 make a hard edge there instead of a fade.
        return Layer{ .states = states,
            .fill = Fill::gradient({ { 0, white }, { 0.5, white }, { 0.5, none }, { 1, none } }),
            .corners = 2 };
    };
    const auto whiteStroke = [&stroke](ButtonStates states, double alpha) {
        return stroke(states, theme::rgb(0xFFFFFF, int(alpha * 255)), 1);
    };
    const auto pressed = Down | SelectedStates;
    // The layers lie over one another in this order, the filled boxes first and the caption last.
    // The labels leave out the selected states, where the caption takes their place.
    return { .name = "RecorderToggleButtonSkin",
        .layers = { box(Up | Disabled, 0xFFFFFF, 0xD8D8D8, 0.5), box(Over, 0xBBBDBD, 0x9FA0A1, 0.5),
            box(Down | DownAndSelected, 0xAAAAAA, 0x929496, 0.85),
            box(UpAndSelected | DisabledAndSelected, 0xBBBDBD, 0x9FA0A1, 0.85),
            box(OverAndSelected, 0xBBBDBD, 0x8E8F90, 0.85), stroke(pressed, theme::rgb(0, 64), 1),
            stroke(pressed, theme::rgb(0, 18), 2),
            whiteStroke(Up | Disabled | UpAndSelected | DisabledAndSelected, 0.33),
            whiteStroke(OverStates, 0.22), light(OverStates | UpAndSelected | DisabledAndSelected, 0.22),
            light(DownStates, 0.12), { .states = SelectedStates, .caption = "stop", .fill = theme::Text } },
        .labels = { { .states = Up | Over | Down | Disabled, .size = theme::SmallText } } };
}

} // namespace

void addRecorderSkins()
{
    once([] {
        looks::add(
            { onDisc("RecorderRecButtonSkin", "microphone", theme::rgb(0xD6202A), theme::rgb(0x2E9E4B)),
                onDisc("RecorderPlayStopButtonSkin", "play", theme::SecondaryText, theme::SecondaryText),
                save(), plainToggle() });
        skins::add<BookRecorderSkin>("BookRecorderSkin");
        skins::add<Recorder2Skin>("Recorder2Skin");
        // A recorder for which no skin is named gets the panel; Recorder2Skin has to be asked for
        // by name.
        StyleSheet::shared().addDefaults({ { "Recorder2", "BookRecorderSkin" } });
    });
}

} // namespace engine
