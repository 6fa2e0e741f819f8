#include "engine/exercises/viewer/ExerciseMediator.h"

#include "engine/requests/StoredDocument.h"

using namespace runtime;

namespace engine {

using Tell = BookApplicationEvent;

constexpr FrameClock::Milliseconds SavingTime{ 3000 };

ExerciseMediator::ExerciseMediator()
    : PlayerMediator(std::make_shared<ExerciseController>(), Tell::EXERCISE_DATA_RESULT)
{
    const auto give = [this](const EventType& result, void (ExerciseViewerView::*take)(const Value&)) {
        controller().listen(result, this, [=, this](Event& event) {
            if (exerciseView())
                (exerciseView()->*take)(event.info()["data"]);
        });
    };
    give(Tell::EXERCISE_USER_DATA_RESULT, &ExerciseViewerView::setExerciseUserData);
    give(Tell::EXERCISE_USER_VIEW_RESULT, &ExerciseViewerView::setExerciseUserData);
    give(Tell::EXERCISE_REPORT_RESULT, &ExerciseViewerView::setExerciseReportData);
    give(Tell::DRAWING_TOOLS_DATA_RESULT, &ExerciseViewerView::setDrawingToolsData);
}

void ExerciseMediator::showData(const Value& opening)
{
    _answersChanged = _drawingChanged = false;
    auto data = opening["exercise"].isObject() ? opening["exercise"] : Value::object();
    for (const auto* part : { "config", "settings", "answers" })
        data.set(part, opening[part]);
    data.set("usersList", controller().data()["usersList"]);
    PlayerMediator::showData(data);
}

void ExerciseMediator::show()
{
    const bool isOpen = view() != nullptr;
    PlayerMediator::show();
    if (!isOpen)
        listenTo(*view());
}

void ExerciseMediator::listenTo(PlayerView& view)
{
    const auto on = [&](const EventType& type, auto act) {
        view.listen(type, this, [act](Event& event) {
            event.stopPropagation();
            act(event);
        });
    };
    on(ExerciseEvent::SAVE_EXERCISE_PLAYER_DATA, [this](Event&) { saveAnswers(true); });
    on(ExerciseEvent::ANSWER_CHANGED, [this](Event&) {
        _answersChanged = true;
        saveSoon();
    });
    on(ExerciseViewerView::DrawingChange, [this](Event&) {
        _drawingChanged = true;
        saveSoon();
    });
    on(ExerciseEvent::RESOURCE_REF_REQUEST, [this](Event& event) { dispatch(*event.clone()); });
    on(ExerciseEvent::ANSWERS_LEAVE, [this](Event&) { saveWork(); });
    on(ExerciseEvent::EXERCISE_REPORT_REQUEST, [this](Event&) { exercises().createReport(); });
    on(ExerciseEvent::EXERCISE_USER_VIEW_REQUEST,
        [this](Event& event) { exercises().getUserView(event.info()); });
    on(ExerciseEvent::EXERCISE_RESTORE_DATA_REQUEST, [this](Event&) {
        saveDrawing();
        exercises().loadExerciseUserData();
    });
}

// ---- Saving

// Also of somebody who never pauses.
void ExerciseMediator::saveSoon()
{
    if (!_saving.isRunning())
        _saving.start(SavingTime);
}

void ExerciseMediator::saveWork()
{
    exerciseView()->finishInput();
    save();
}

void ExerciseMediator::save()
{
    _saving.stop();
    saveAnswers(false);
    saveDrawing();
}

void ExerciseMediator::saveDrawing()
{
    const auto drawing = exerciseView()->drawingToolsData();
    if (!_drawingChanged || !isOwnWork() || drawing.isNothing())
        return;
    _drawingChanged = false;
    exercises().saveExerciseToolsData(drawing);
}

void ExerciseMediator::saveAnswers(bool isChecked)
{
    const auto answers = exerciseView()->exerciseUserData();
    if (!isOwnWork() || answers.isNothing() || !(isChecked || _answersChanged))
        return;
    _answersChanged = false;
    exercises().saveExerciseUserData(answers, isChecked);
}

Value ExerciseMediator::closingInfo() const
{
    auto info = PlayerMediator::closingInfo();
    info.set("annotations", document::stored(exerciseView()->drawingToolsData()));
    info.set("userData", exerciseView()->exerciseUserData());
    return info;
}

} // namespace engine
