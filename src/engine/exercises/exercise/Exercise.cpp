#include "engine/exercises/exercise/Exercise.h"

#include "engine/exercises/exercise/ExerciseSkin.h"
#include "engine/exercises/exercise/Kinds.h"
#include "runtime/pictures/PictureView.h"
#include "runtime/values/Json.h"

namespace engine {

using namespace runtime;

namespace {

constexpr ListenOptions BeforeSkin{ .priority = 1 }; // which tells of what has been done

Value parsed(const Value& json)
{
    return json.isText() ? json::parse(json.toText()).value_or(Value()) : json;
}

} // namespace

Exercise::Exercise()
{
    addExerciseSkin();
}

bool Exercise::setContent(ExerciseContent content)
{
    dispose();
    for (auto& activity : content.activities) {
        auto made = kinds::makeActivity(std::move(activity));
        if (!made) {
            _activities.clear();
            return false;
        }
        _activities.add(std::move(made));
    }

    // Texts leave the room that the views need, so nothing moves once it is seen.
    const auto roomFor = [this](const QString& itemId) {
        const auto* display = _activities.display(itemId);
        return display ? display->room() : QSizeF();
    };
    if (!content.html.isEmpty())
        addText(kinds::makeHtml(content.html, roomFor), *htmlContainer, 0);
    if (content.layout)
        addText(kinds::makeLayout(*content.layout, roomFor), *activitiesContainer, content.layoutWidth);
    if (const auto& background = content.background) {
        auto picture = backgroundMediaContainer->make<PictureView>(background->source);
        picture->moveTo(background->area.x(), background->area.y());
        picture->setWidth(background->area.width() > 0 ? background->area.width() : Unset);
        picture->setHeight(background->area.height() > 0 ? background->area.height() : Unset);
    }
    _activities.renderContent(*activitiesContainer);

    _roles = std::move(content.settings);
    setTeacherModeActive(_teacherModeEnabled);
    return true;
}

void Exercise::addActivity(std::shared_ptr<IActivity> activity)
{
    activity->renderContent(*activitiesContainer);
    _activities.add(std::move(activity));
    setData(nullptr);
}

void Exercise::dispose()
{
    for (auto* container : { activitiesContainer.get(), backgroundMediaContainer.get(), htmlContainer.get(),
             audioContainer.get(), popupContainer.get() })
        container->removeChildren();
    _activities.clear();
    _texts.clear();
    _showsReport = false;
    _roles = {};
    setData(nullptr);
}

// Texts are as wide as the exercise, or as they want to be at most.
void Exercise::addText(const std::shared_ptr<PlacedText>& text, View& container, double most)
{
    text->listen(view::UpdateComplete, this, [this, text = text.get()] { placeItems(*text); });
    container.add(text);
    _texts.push_back({ text, most > 0 ? most : std::numeric_limits<double>::infinity() });
    invalidateLayout();
}

void Exercise::layOut(QSizeF size)
{
    Component::layOut(size);
    for (const auto& [text, most] : _texts)
        text->wish({ .width = std::min(most, size.width()) });
}

void Exercise::placeItems(const PlacedText& text)
{
    const auto toItems = text.stageTransform() * activitiesContainer->stageTransform().inverted();
    for (const auto& [id, area] : text.places()) {
        if (auto* display = _activities.display(id))
            display->placeInText(toItems.mapRect(area));
    }
    _activities.arrangeBelow(toItems.map(text.getItemcontainerPos()));
}

// ---- Answers

Value Exercise::data()
{
    if (_activities.isEmpty() || _showing == Showing::Others || _showsReport)
        return nullptr;
    _activities.finishInput();
    return json::write(Value::object({ { "activitesData", _activities.data() }, { "attempts", _attempts } }));
}

void Exercise::setData(const Value& saved)
{
    const auto answers = parsed(saved);
    const bool areOthers = _activities.restore(answers.isList() ? answers : answers["activitesData"]);
    _showing = areOthers ? Showing::Others : Showing::Work;
    _checkClicked = false;
    _attempts = std::max(0, answers["attempts"].toInt());
    if (_attempts > 0 && !areOthers) { // the marks of the last check
        --_attempts;
        countCheck(false);
    }
    invalidateProperties();
}

// ---- Buttons

void Exercise::check()
{
    if (isLimitReached() || _showing != Showing::Work)
        return;
    _checkClicked = true;
    countCheck(true);
    dispatch(ExerciseEvent(ExerciseEvent::SAVE_EXERCISE_PLAYER_DATA, nullptr, true));
}

void Exercise::countCheck(bool isClicked)
{
    _activities.check(isClicked);
    ++_attempts;
    if (isLimitReached())
        _activities.disable();
    invalidateProperties();
}

void Exercise::showSolutions()
{
    _activities.showSolutions();
    _showing = Showing::Solutions;
    invalidateProperties();
}

void Exercise::showAnswers()
{
    _activities.showAnswers();
    _showing = Showing::Answers;
    invalidateProperties();
}

void Exercise::toggleReport()
{
    if (reportButton->isSelected()) {
        dispatch(ExerciseEvent(ExerciseEvent::SAVE_EXERCISE_PLAYER_DATA, nullptr, true));
        _showsReport = true;
        dispatch(ExerciseEvent(ExerciseEvent::EXERCISE_REPORT_REQUEST, nullptr, true));
        return;
    }
    setReportData(nullptr);
    _showsReport = false;
    dispatch(ExerciseEvent(ExerciseEvent::EXERCISE_RESTORE_DATA_REQUEST, nullptr, true));
}

void Exercise::setReportData(const Value& report)
{
    _activities.setReportData(parsed(report));
    invalidateProperties();
}

void Exercise::setTeacherModeEnabled(bool isEnabled)
{
    _teacherModeEnabled = isEnabled;
    invalidateProperties();
}

void Exercise::setTeacherModeActive(bool isActive)
{
    _teacherModeActive = isActive;
    _settings = isActive ? _roles.teacher : _roles.student;
    _settings.showCheckAndSolutionButtons &= _activities.anyOwn(&IActivity::hasCorrectableItems);
    _settings.enableSolutionsButton &= _activities.anyOwn(&IActivity::hasSolutions);
    setData(nullptr);
    invalidateSkinState();
    dispatch(TeacherModeActiveChange);
}

void Exercise::partAdded(const PartSlot& part)
{
    const auto onClick = [&](const PartSlot& slot, Button* button, auto method) {
        if (part == slot)
            button->listen(pointer::Click, this, method, BeforeSkin);
    };
    onClick(checkButton, checkButton.get(), &Exercise::check);
    onClick(solutionsButton, solutionsButton.get(), &Exercise::showSolutions);
    onClick(answersButton, answersButton.get(), &Exercise::showAnswers);
    onClick(resetButton, resetButton.get(), [this] { setData(nullptr); });
    onClick(reportButton, reportButton.get(), &Exercise::toggleReport);
    invalidateProperties();
}

void Exercise::commitProperties()
{
    Component::commitProperties();
    const bool isWork = _showing == Showing::Work, isOthers = _showing == Showing::Others || _showsReport;
    const bool hasItems = _activities.anyOwn(&IActivity::hasItems);
    const bool offersSolutions = hasItems && _settings.enableSolutionsButton;
    // Solutions take the place of Check once all attempts are used up. Without a limit that never comes.
    const bool offersBoth = _settings.showCheckAndSolutionButtons || _settings.attempts == 0;
    const bool showsCheck = _settings.enableCheckButton && _activities.anyOwn(&IActivity::hasCorrectableItems)
        && (offersBoth || !offersSolutions || (isWork && !isLimitReached()));
    const bool mustWait = _settings.attempts > 0 && _settings.showCheckAndSolutionButtons
        && !_settings.enableSolutionWithCheckButtonWhenLimitedAttemps;

    checkButton->show(showsCheck && !isOthers);
    checkButton->setEnabled(isWork && !isLimitReached());
    solutionsButton->show(
        offersSolutions && _showing != Showing::Solutions && (offersBoth || !showsCheck) && !isOthers);
    solutionsButton->setEnabled(!isWork || !mustWait || isLimitReached());
    answersButton->show(_showing == Showing::Solutions);
    resetButton->show(hasItems && !isOthers);

    switchModeButton->show(_teacherModeEnabled && hasItems);
    reportButton->show(_teacherModeEnabled && _activities.any(&IActivity::showsReport));
    reportButton->setSelected(_showsReport && _showing != Showing::Others);
}

QString Exercise::skinState() const
{
    return _settings.showCheckAndSolutionButtons ? "showCheckAndSolution" : "normal";
}

} // namespace engine
