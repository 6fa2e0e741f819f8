/*
 * Builds the look of an exercise: layers of paper in a scroller, a bar of buttons below, and above
 * the bar a keypad, messages, a legend and a list of modes. Buttons and containers are offered to
 * the exercise under the names of its parts. On a click the exercise acts first, and the skin then
 * reads its state to word a message and choose the rows of the legend. What floats above the bar
 * shares one corner, so openModes(), toggleLegend() and closePopups() make these things give way
 * to each other.
 */
#include "engine/exercises/exercise/ExerciseSkin.h"

#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"

#include <algorithm>
#include <array>

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

using enum ButtonState;

// The paper ends at this height, and keypad, messages and mode list count their distance from it,
// so a change moves them together.
constexpr double BarHeight = 64;
constexpr Border Hairline{ theme::Hairline };

// A sign on the bar that shows or hides something.
ButtonLook toggle(const QString& name, const QString& pictogram)
{
    const auto ground = plate(theme::Selection).sized(40);
    return { .name = name,
        .layers = { ground.in(SelectedStates), ground.filled(theme::PaperHovered).in(Over),
            ground.filled(theme::Pressed).in(DownStates), sign(pictogram, theme::Graphite) },
        .minimum = theme::Finger };
}

// Little more than their words: what is done to the answers is done by one button of the bar in colour.
ButtonLook caption(const QString& name, ButtonStates plates, bool isTinted)
{
    // The outlined plate is drawn in the given states. With an empty set a plate appears only
    // while the button is selected.
    return { .name = name,
        .layers
        = { plate(theme::Paper).edged(Hairline).in(plates), plate(theme::Selection).in(SelectedStates) },
        .labels = { {} },
        .minimum = theme::Finger,
        .isTinted = isTinted };
}

std::shared_ptr<Button> addButton(View& line, const QString& label, const QString& skin)
{
    auto button = line.make<Button>(label);
    button->setSkinName(skin);
    return button;
}

std::shared_ptr<ToggleButton> addToggle(
    View& line, const QString& label, const QString& skin, const QString& toolTip = {})
{
    auto button = line.make<ToggleButton>(label);
    button->setSkinName(skin);
    button->setToolTip(toolTip);
    return button;
}

// Chooses the message after a check, when the count already includes it. With 3 attempts allowed
// and 1 used, 2 are left and the "$" in the message becomes "2"; the last attempt and none left
// have messages of their own. With attempts at 0 there is no limit and nothing is counted down.
QString attemptsMessage(const Exercise& exercise)
{
    const auto& settings = exercise.currentSettings();
    if (settings.attempts == 0)
        return settings.showCheckAndSolutionButtons ? settings.unlimitedAttemptsMessageWithSolutions
                                                    : settings.unlimitedAttemptsMessage;

    const auto choose = [&](const QString& message, const QString& withSolutions) {
        return settings.enableSolutionsButton ? withSolutions : message;
    };
    const int left = settings.attempts - exercise.attempts();
    if (left <= 0)
        return choose(settings.noMoreAttemptsMessage, settings.noMoreAttemptsMessageWithSolutions);
    if (left == 1)
        return choose(settings.singleAttemptMessage, settings.singleAttemptMessageWithSolutions);
    auto message = choose(settings.attemptsMessage, settings.attemptsMessageWithSolutions);
    // Just the first "$" is replaced, and a message without one stays as it is.
    if (const auto number = message.indexOf('$'); number >= 0)
        message.replace(number, 1, QString::number(left));
    return message;
}

} // namespace

// ---- What is told

PopupMessage::PopupMessage()
    : Plate(theme::Paper, theme::Corner, { theme::rgb(0x5FAB13), 2 })
    , _label(make<Label>(QString(), theme::BodyText))
{
    setFilters({ { .color = theme::rgb(0x5FAB13, 120), .blur = 12 } });
    setLayout(column({ .padding = { 24, 16, 24, 16 } }));
    wish({ .maxWidth = 480 });
    _label->setMaxLines(0);
    _label->setAlign(Qt::AlignCenter);
    show(false);
}

// An empty text hides the message, so settings that hold none show no blank box.
void PopupMessage::tell(const QString& text)
{
    _label->setText(text);
    show(!text.isEmpty());
}

PopupLegend::PopupLegend()
    : Plate(theme::Paper, theme::Corner, { theme::Graphite })
{
    setLayout(column({ .gap = 12, .padding = { 16, 16, 16, 16 } }));
    // The rows are made once and stay; setRows() shows or hides them.
    show(false);
    _correct = addRow("Réponse juste", Feedback::Correct);
    _wrong = addRow("Réponse fausse", Feedback::Wrong);
    _solutions = addRow("Solution", Feedback::Solution);
    _uncorrectable = addRow("Réponse à comparer avec la solution", Feedback::Proposed);
}

std::shared_ptr<View> PopupLegend::addRow(const QString& label, Feedback feedback)
{
    auto line = make<View>();
    line->setLayout(row({ .gap = 12, .across = Align::Center }));
    line->make<Plate>(feedbackColor(feedback), 4, Hairline)->resizeTo(24, 24);
    line->make<Label>(label);
    return line;
}

void PopupLegend::setRows(Rows rows)
{
    _correct->show(rows.showCorrect);
    _wrong->show(rows.showWrong);
    _solutions->show(rows.showSolutions);
    _uncorrectable->show(rows.showUncorrectable);
    // Without a single row the legend hides itself. showLegend() reads that to decide whether its
    // button is of use.
    show(rows.showCorrect || rows.showWrong || rows.showSolutions || rows.showUncorrectable);
}

// ---- The skin

void ExerciseSkin::build()
{
    // These names must match what Exercise::skinState() returns.
    stateGroup("keyPadStates", { "normalWithKeyPad", "showCheckAndSolutionWithKeyPad" });
    make<Plate>(theme::Paper)->fillParent();
    buildPaper();
    buildBar();

    // The keypad belongs to these states alone, so elsewhere exercise().keyPad is to be tested
    // before use.
    partIn<KeyPad>({ "keyPadStates" }, "keyPad", [this](KeyPad& keyPad) {
        keyPad.wish({ .right = theme::Gap, .bottom = BarHeight + theme::Gap });
        keyPad.setVisible(false);
        // The keypad is also closed by the exercise when the focus leaves the items, and its
        // button has to come up then too.
        keyPad.listen(KeyPad::Closed, this, [this] { _keyPadButton->setSelected(false); });
    });

    // One column for both messages and the legend, so they stack in the corner instead of covering
    // each other.
    auto told = make<View>();
    told->setLayout(column({ .gap = theme::Step, .across = Align::End }));
    told->wish({ .right = theme::Step, .bottom = BarHeight + theme::Step });
    _attemptsPopup = told->make<PopupMessage>();
    _solutionsPopup = told->make<PopupMessage>();
    _legend = told->make<PopupLegend>();

    // Caught on the way down to the pressed view, so old messages go before the click that may
    // bring new ones.
    listen(pointer::Press, this, &ExerciseSkin::onPress, { .capture = true });
    exercise().listen(Exercise::TeacherModeActiveChange, this, &ExerciseSkin::modeChanged);
    // The event tells of later changes only; this call matches the buttons to the mode that is
    // already set.
    modeChanged();
}

void ExerciseSkin::buildPaper()
{
    auto scroller = make<Scroller>(Qt::Horizontal | Qt::Vertical);
    scroller->wish({ .left = 0, .right = 0, .top = 0, .bottom = BarHeight });
    // Each layer fills the content of the one scroller, so texts, pictures and items scroll
    // together.
    for (const auto* layer :
        { "backgroundMediaContainer", "htmlContainer", "activitiesContainer", "toolsContainer" }) {
        auto view = scroller->content().make<View>();
        view->fillParent();
        offer(layer, view);
    }
    // These two lie outside the scroller and stay in place while the paper moves.
    for (const auto* layer : { "audioContainer", "popupContainer" })
        part<View>(layer)->wish({ .left = 0, .right = 0, .top = 0, .bottom = BarHeight });
}

void ExerciseSkin::buildBar()
{
    _bar = make<Plate>(theme::Backdrop);
    _bar->wish({ .left = 0, .right = 0, .bottom = 0, .height = BarHeight });
    _bar->setLayout(row({ .padding = { 8, 0, 8, 0 }, .across = Align::Center }));
    // This empty view and the one after the report button share the free width, which keeps the
    // captions in the middle and the signs at the right end.
    _bar->make<View>()->wish({ .percentWidth = 100 });

    auto check = _bar->make<Button>("Vérifier", "accent");
    auto solutions = addButton(*_bar, "Solutions", "ExerciseButtonSkin");
    auto answers = addButton(*_bar, "Mes réponses", "ExerciseButtonSkin");
    _reset = addButton(*_bar, "Recommencer", "ExButtonSkin");
    auto report = addToggle(*_bar, "Résultats de la classe", "ExToogleButtonSkin");
    _bar->make<View>()->wish({ .percentWidth = 100 });

    _keyPadButton = addToggle(*_bar, {}, "KeyPadButtonSkin", "Caractères spéciaux");
    _keyPadButton->setName("keyPadButton");
    // If a click took the focus out of the gap, Exercise::onFocusChanging() would find no item and
    // close the keypad at once.
    _keyPadButton->setKeepsFocus(true);
    // closePopups() leaves the keypad alone, so it can come first. The keypad is used untested
    // here because stateApplied() hides this button in states without one.
    _keyPadButton->listen(pointer::Click, this, [this] {
        closePopups();
        exercise().keyPad->setVisible(_keyPadButton->isSelected());
    });
    _legendButton = addToggle(*_bar, {}, "LegendButtonSkin", "Légende");
    _switchModeButton = addToggle(*_bar, {}, "SwitchModeToggleButtonSkin", "Voir comme un élève");
    buildModes();

    // The names must be those of the parts declared in Exercise, which adds its own click handlers
    // when they arrive.
    offer("checkButton", check);
    offer("solutionsButton", solutions);
    offer("answersButton", answers);
    offer("resetButton", _reset);
    offer("reportButton", report);
    offer("switchModeButton", _switchModeButton);

    check->listen(pointer::Click, this, &ExerciseSkin::tellAttempts);
    solutions->listen(pointer::Click, this, &ExerciseSkin::tellSolutions);
    answers->listen(pointer::Click, this, [this] {
        const auto& all = exercise().activities();
        // Without a check the answers carry no marks to explain; all rows are then off and the
        // legend stays hidden.
        const bool wasChecked = exercise().checkClicked();
        showLegend({ .showCorrect = wasChecked && all.any(&IActivity::hasCorrectItems),
            .showWrong = wasChecked && all.any(&IActivity::hasWrongItems),
            .showUncorrectable = wasChecked
                && (all.any(&IActivity::hasProposedItems) || all.any(&IActivity::hasUncorrectedItems)) });
    });
    _reset->listen(pointer::Click, this, [this] { openModes(false); });
    _legendButton->listen(pointer::Click, this, &ExerciseSkin::toggleLegend);
    _switchModeButton->listen(pointer::Click, this, [this] { openModes(_switchModeButton->isSelected()); });
}

void ExerciseSkin::buildModes()
{
    _modeList = make<Plate>(theme::Paper, theme::Corner, Hairline);
    _modeList->setLayout(column({ .gap = 0, .padding = { 4, 4, 4, 4 }, .across = Align::Stretch }));
    _modeList->wish({ .right = theme::Step, .bottom = BarHeight + theme::Step });
    _modeList->setVisible(false);

    // The tuples hold the addresses of the two members, so the loop stores each button it makes
    // for modeChanged() to select later.
    for (const auto& [button, name, label, isTeacher] :
        { std::tuple(&_teacherButton, "teacherButton", "Enseignant", true),
            std::tuple(&_studentButton, "studentButton", "Élève", false) }) {
        *button = addToggle(*_modeList, label, "TeacherButtonskin");
        (*button)->setName(name);
        (*button)->setStaysOn(true);
        (*button)->listen(pointer::Click, this, [this, isTeacher = isTeacher] {
            // setTeacherModeActive() clears the answers even if the mode is the same, so choosing
            // the active one just closes the list.
            if (exercise().teacherModeActive() == isTeacher)
                return openModes(false); // the answers stay
            // The list is closed by modeChanged(), which follows from the event of the exercise.
            exercise().setTeacherModeActive(isTeacher);
        });
    }
}

// The button comes and goes with the keypad that it opens.
void ExerciseSkin::stateApplied()
{
    _keyPadButton->show(isIn("keyPadStates"));
}

// ---- What the user does

void ExerciseSkin::tellAttempts()
{
    // Unlike the handlers for solutions and answers, this needn't ask checkClicked(), as the check
    // has just been made.
    const auto& all = exercise().activities();
    _attemptsPopup->tell(attemptsMessage(exercise()));
    showLegend({ .showCorrect = all.any(&IActivity::hasCorrectItems),
        .showWrong = all.any(&IActivity::hasWrongItems),
        .showUncorrectable
        = all.any(&IActivity::hasProposedItems) || all.any(&IActivity::hasUncorrectedItems) });
}

void ExerciseSkin::tellSolutions()
{
    // After a check the legend explains the solutions and the correct marks. Without one both rows
    // are off, and just the message is told.
    const bool wasChecked = exercise().checkClicked();
    _solutionsPopup->tell(exercise().currentSettings().solutionsMessage);
    showLegend({ .showCorrect = wasChecked && exercise().activities().any(&IActivity::hasCorrectItems),
        .showSolutions = wasChecked });
}

void ExerciseSkin::showLegend(PopupLegend::Rows rows)
{
    _legend->setRows(rows);
    // With no rows to show the button is disabled, so the user can't open an empty legend.
    _legendButton->setEnabled(_legend->isVisible());
    _legendButton->setSelected(_legend->isVisible());
    // With false, openModes() returns before it would hide the legend that was just set.
    openModes(false);
}

void ExerciseSkin::toggleLegend()
{
    // The click has already switched the button, so its state is the one wanted now. The rows stay
    // those of the last showLegend().
    _legend->show(_legendButton->isSelected());
    openModes(false);
    if (_legendButton->isSelected())
        closeKeyPad();
}

// Opening the list takes away the legend and the keypad, which lie in the same corner. Closing
// touches neither, and showLegend() and closePopups() rely on that.
void ExerciseSkin::openModes(bool isOpen)
{
    _switchModeButton->setSelected(isOpen);
    _modeList->setVisible(isOpen);
    if (!isOpen)
        return;
    _legend->show(false);
    _legendButton->setSelected(false);
    closeKeyPad();
}

void ExerciseSkin::closeKeyPad()
{
    if (exercise().keyPad)
        exercise().keyPad->close();
}

// A press anywhere else takes away what was told.
void ExerciseSkin::onPress(Event& press)
{
    const auto* pressed = dynamic_cast<const View*>(press.target());
    const auto isIn = [&](const View* view) {
        return view->contains(pressed);
    };
    // A press on one of these must not close anything. If a press on the legend button closed the
    // legend and released the button, the click after it would select it again and reopen the
    // legend. A press inside the mode list would hide the list before its click arrives.
    const std::array<const View*, 5> keepers{ _reset.get(), _modeList.get(), _switchModeButton.get(),
        _legendButton.get(), exercise().popupContainer.get() };
    if (std::ranges::none_of(keepers, isIn))
        closePopups();
}

// The legend button is released but not disabled, so the same legend can be opened again.
void ExerciseSkin::closePopups()
{
    _attemptsPopup->show(false);
    _solutionsPopup->show(false);
    _legend->show(false);
    _legendButton->setSelected(false);
    openModes(false);
}

void ExerciseSkin::modeChanged()
{
    closePopups();
    // The answers were cleared with the change of mode, so there are no marks to explain until
    // showLegend() finds some.
    _legendButton->setEnabled(false);
    _teacherButton->setSelected(exercise().teacherModeActive());
    _studentButton->setSelected(!exercise().teacherModeActive());
}

void addExerciseSkin()
{
    once([] {
        constexpr auto All = AllStates;
        // A copy is changed before it is added, so the other captions keep their dimming. Its
        // disabled label has alpha 178 of 255, about 70 percent.
        auto plain = caption("ExButtonSkin", {}, false);
        plain.dimmed = {}; // less than others
        plain.labels.push_back({ .states = DisabledStates, .color = theme::rgb(0x333333, 178) });
        looks::add({
            toggle("LegendButtonSkin", "colors"),
            toggle("KeyPadButtonSkin", "keyboard"),
            toggle("SwitchModeToggleButtonSkin", "people"),
            plain,
            caption("ExerciseButtonSkin", All, true),
            caption("ExToogleButtonSkin", All, false),
            caption("ExerciseToogleButtonSkin", {}, true),
            caption("TeacherButtonskin", {}, false),
        });
        // The default below ties this name to "Exercise", the style class that
        // Exercise::styleClasses() returns; without it the component would not be given this skin
        // by default.
        skins::add<ExerciseSkin>("ExerciseSkin");
        StyleSheet::shared().addDefaults({ { "Exercise", "ExerciseSkin" } });
    });
}

} // namespace engine
