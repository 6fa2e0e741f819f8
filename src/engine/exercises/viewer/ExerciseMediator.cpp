/*
 * Stands between the exercise window and its controller: results from the controller are handed to
 * the view, and events of the view become saves and requests. Answers come with the opening data
 * and pass through openAnswers, while the drawing is loaded apart and arrives in showDrawing. Each
 * has its own Autosave, which is opened only for the user's own work. The two flags tell whether
 * the user changed anything since the last load.
 */
#include "engine/exercises/viewer/ExerciseMediator.h"

using namespace runtime;

namespace engine {

using Tell = BookApplicationEvent;

ExerciseMediator::ExerciseMediator()
    : PlayerMediator(std::make_shared<ExerciseController>(), Tell::EXERCISE_DATA_RESULT)
{
    // The view is looked up when the result comes, not when the listener is added, so a result
    // that arrives without a window is dropped.
    const auto give = [this](const EventType& result, void (ExerciseViewerView::*take)(const Value&)) {
        controller().listen(result, this, [=, this](Event& event) {
            if (exerciseView())
                (exerciseView()->*take)(event.info()["data"]);
        });
    };
    give(Tell::EXERCISE_USER_VIEW_RESULT, &ExerciseViewerView::setExerciseUserView);
    give(Tell::EXERCISE_REPORT_RESULT, &ExerciseViewerView::setExerciseReportData);
    controller().listen(Tell::EXERCISE_USER_DATA_RESULT, this, [this](Event& event) {
        if (exerciseView())
            exerciseView()->setExerciseUserData(openAnswers(event.info()["data"]));
    });
    controller().listen(Tell::DRAWING_TOOLS_DATA_RESULT, this, &ExerciseMediator::showDrawing);
}

void ExerciseMediator::showData(const Value& opening)
{
    // Without an exercise the view still gets an object, so it shows its alert instead of an empty
    // window.
    auto data = opening["exercise"].isObject() ? opening["exercise"] : Value::object();
    for (const auto* part : { "config", "settings" })
        data.set(part, opening[part]);
    data.set("answers", openAnswers(opening["answers"]));
    data.set("usersList", controller().data()["usersList"]);
    PlayerMediator::showData(data);
}

void ExerciseMediator::show()
{
    // Must be read before the base class runs, as that may make the view. A view that was already
    // there has its listeners, and a second set would handle each event twice.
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
    // The flag is set first, because the answers' Autosave reads nothing while it is false.
    // Forgetting the draft comes after the save, so answers given later don't replace the checked
    // ones.
    on(ExerciseEvent::SAVE_EXERCISE_PLAYER_DATA, [this](Event&) {
        _haveAnswersChanged = true;
        _answers.save();
        exercises().keepExerciseUserData(exercise());
    });
    on(ExerciseEvent::ANSWER_CHANGED, [this](Event&) {
        _haveAnswersChanged = true;
        _answers.changed();
    });
    on(ExerciseViewerView::DrawingChange, [this](Event&) {
        _hasDrawn = true;
        _drawing.changed();
    });
    on(ExerciseEvent::RESOURCE_REF_REQUEST, [this](Event& event) { dispatch(*event.clone()); });
    on(ExerciseEvent::ANSWERS_LEAVE, [this](Event&) { saveWork(); });
    on(ExerciseEvent::EXERCISE_REPORT_REQUEST, [this](Event&) { exercises().createReport(); });
    on(ExerciseEvent::EXERCISE_USER_VIEW_REQUEST,
        [this](Event& event) { exercises().getUserView(event.info()); });
    // The view listens to the same event since its constructor, so before this. When it brings a
    // pupil's work back, it stops the event and the user's own answers aren't loaded.
    on(ExerciseEvent::EXERCISE_RESTORE_DATA_REQUEST, [this](Event&) {
        _drawing.save();
        exercises().loadExerciseUserData();
    });
}

// ---- What the user makes

Value ExerciseMediator::openAnswers(const Value& loaded)
{
    _haveAnswersChanged = false;
    if (!isOwnWork())
        return loaded;
    const auto answers = _answers.newest(exercise(), loaded);
    _answers.open(exercise(), answers);
    return answers;
}

void ExerciseMediator::showDrawing(Event& event)
{
    if (!exerciseView())
        return;
    // The view takes the drawing first, and the Autosave is then opened with what the view gives
    // back. Both sides of a later comparison are so written by the same code.
    const auto& place = exercises().drawingPlace();
    exerciseView()->setDrawingToolsData(_drawing.newest(place, event.info()["data"]));
    _hasDrawn = false;
    if (isOwnWork())
        _drawing.open(place, drawing());
}

void ExerciseMediator::saveWork()
{
    // Comes first, so that a text still being typed is part of what the two saves read.
    exerciseView()->finishInput();
    _answers.save();
    _drawing.save();
}

Value ExerciseMediator::closingInfo() const
{
    auto info = PlayerMediator::closingInfo();
    info.set("annotations", document::stored(exerciseView()->drawingToolsData()));
    info.set("userData", exerciseView()->exerciseUserData());
    info.set("hasWork", exerciseView()->hasWork());
    info.set("hasDrawing", _hasDrawn || exerciseView()->hasDrawing()); // also an empty one, once it is erased
    return info;
}

} // namespace engine
