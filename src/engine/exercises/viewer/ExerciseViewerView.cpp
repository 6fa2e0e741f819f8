/*
 * Shows an exercise with a drawing board over it, and tells whose work is on screen. setData()
 * marks everything as not shown, showData() then parses and fills the exercise, and the drawing
 * follows through setDrawingToolsData(). Until these steps are done, _isShown and _isDrawn keep
 * the readers of answers and drawing at null, so nothing of an earlier exercise is taken for the
 * new one. _asked and _left follow a teacher who goes between the class's results and a pupil's
 * work.
 */
#include "engine/exercises/viewer/ExerciseViewerView.h"

#include "engine/board/AnnotationsEvent.h"
#include "engine/dialogs/CustomAlert.h"
#include "engine/exercises/format/ExeParser.h"
#include "engine/exercises/viewer/ExerciseViewerSkin.h"
#include "engine/requests/StoredDocument.h"
#include "runtime/system/PlatformInfo.h"

using namespace runtime;

namespace engine {

ExerciseViewerView::ExerciseViewerView()
{
    addExerciseViewerSkin();
    _board->fillParent();
    // Changes that come while a drawing is being put on the board aren't the user's, and _isDrawn
    // is false during that time.
    for (const auto& type : { AnnotationsEvent::ANNOTATIONS_UPDATE, text::Change })
        _board->listen(type, this, [this] {
            if (_isDrawn)
                dispatch(DrawingChange);
        });
    listen(ExerciseEvent::EXERCISE_REPORT_REQUEST, this, [this] { leaveWork(true); });
    listen(ExerciseEvent::EXERCISE_RESTORE_DATA_REQUEST, this, &ExerciseViewerView::returnToPupil);
    listen(ExerciseEvent::EXERCISE_USER_VIEW_REQUEST, this, [this](Event& event) {
        const auto& pupil = event.info();
        // Kept until the answers come, for setExerciseUserView. Trimming removes the space that is
        // left when one of the two names is empty.
        _asked = (pupil["nome"].toText() + ' ' + pupil["cognome"].toText()).trimmed();
    });
}

void ExerciseViewerView::setData(const Value& data)
{
    _isShown = _isDrawn = false; // what is still seen belongs to the exercise before
    _left = {};
    WorkView::setData(data);
}

void ExerciseViewerView::showData()
{
    if (!_board->parent())
        exercise->toolsContainer->add(_board);
    // The alert is for data that can't be shown. With no data at all the exercise is just emptied.
    _showAlert = !data().isNothing() && !showExercise();
    if (data().isNothing() || _showAlert)
        exercise->dispose();
    if (data().isNothing())
        _board->setAnnotationsData(nullptr); // it isn't the next exercise's
    _isShown = !data().isNothing() && !_showAlert;
    setUsersList(data()["usersList"]);
    invalidateSkinState();
}

bool ExerciseViewerView::showExercise()
{
    const auto document = data()["document"].toXml();
    if (!document)
        return false;
    // Everything up to the last slash: "a/b/c.xml" gives "a/b/", the folder handed to the parser.
    const auto folder = data()["source"].toText().section('/', 0, -2) + '/';
    auto content = ExeParser(ExerciseDefaults(data()["settings"].toXml()), folder).parse(document);
    exercise->setTeacherModeEnabled(data()["config"]["enableTeacher"].toBool());
    if (!content)
        return false;
    // The content goes in before the answers, which are set on the exercise that was just built.
    exercise->setContent(std::move(*content));
    exercise->setData(data()["answers"]);
    return true;
}

void ExerciseViewerView::dispose()
{
    WorkView::dispose();
    _isShown = _isDrawn = false;
    if (exercise)
        exercise->dispose();
}

// ---- What the user makes

void ExerciseViewerView::finishInput()
{
    if (_isShown)
        exercise->finishInput();
    _board->closeTextEditor();
}

Value ExerciseViewerView::exerciseUserData() const
{
    return _isShown ? exercise->data() : nullptr;
}

void ExerciseViewerView::setExerciseUserData(const Value& answers)
{
    if (_isShown)
        exercise->setData(answers);
}

void ExerciseViewerView::setExerciseReportData(const Value& report)
{
    // A report can arrive after the teacher has chosen a pupil, and would then cover that pupil's
    // answers.
    if (usersPanel && usersPanel->chosen().isObject())
        return; // too late: his work is shown
    if (_isShown && !exercise->setReportData(report))
        say("Les résultats de la classe ne sont pas disponibles pour cet exercice.");
}

void ExerciseViewerView::setExerciseUserView(const Value& answers)
{
    // leaveWork() and showWork() clear the name, so an answer that comes after either of them is
    // dropped.
    if (_asked.isEmpty())
        return; // something else is shown by now
    setOwner(_asked);
    setExerciseUserData(answers);
    // An empty text or a bare pair of brackets, such as "[]", has at most 2 characters.
    if (_isShown && answers.toText().size() <= 2) // not even one entry
        say("Aucune réponse de cet élève n’a été trouvée pour cet exercice.");
}

void ExerciseViewerView::say(const QString& text)
{
    std::make_shared<CustomAlert>(text)->open(*this, true);
}

Value ExerciseViewerView::drawingToolsData() const
{
    return _isDrawn ? Value(_board->annotationsData().toXML()) : nullptr;
}

// The flag is off while the board is filled, so that its change events aren't passed on as the
// user's. It is on afterwards even for a null drawing: an empty board then counts as loaded, and
// can be read and saved.
void ExerciseViewerView::setDrawingToolsData(const Value& drawing)
{
    if (drawingTools)
        drawingTools->disableTools();
    _isDrawn = false;
    _board->setAnnotationsData(document::xml(drawing));
    _isDrawn = true;
}

bool ExerciseViewerView::hasWork() const
{
    return (_isShown && exercise->isAnswered()) || hasDrawing();
}

void ExerciseViewerView::showWork(const Value& work)
{
    _asked.clear();
    setExerciseUserData(work["userData"]);
    setDrawingToolsData(work["annotations"]);
}

// ---- Whose work is seen

// For the class's results, or for an exercise without answers.
void ExerciseViewerView::leaveWork(bool comesBack)
{
    // An answer still on its way for a pupil must not appear any more.
    _asked.clear();
    const auto pupil = leavePupil();
    if (pupil.isObject())
        setDrawingToolsData(nullptr); // it was his
    // With comesBack, a pupil on screen is remembered, and without one the pupil remembered
    // earlier stays, so asking for the results twice doesn't lose him. Without comesBack he is
    // forgotten.
    if (pupil.isObject() || !comesBack)
        _left = comesBack ? pupil : Value();
}

// After the class's results; the user's own comes back by itself.
void ExerciseViewerView::returnToPupil(Event& question)
{
    leavePupil();
    // Taken out and emptied in one step, so a pupil comes back only once.
    const auto pupil = std::exchange(_left, {});
    if (!pupil.isObject())
        return;
    // Keeps the mediator, which listens after this view, from loading the user's own answers over
    // the pupil's.
    question.stopImmediatePropagation();
    usersPanel->choosePupil(pupil);
}

// ---- The skin

void ExerciseViewerView::partAdded(const PartSlot& part)
{
    WorkView::partAdded(part);
    if (part == exercise) {
        for (const auto& type : { Exercise::AnswersCleared, Exercise::TeacherModeActiveChange })
            exercise->listen(type, this, [this] { leaveWork(false); });
    }
    if (part == drawingTools)
        drawingTools->setToolComponent(_board);
    if (part == glossaryButton)
        glossaryButton->listen(pointer::Click, this, [this] {
            dispatch(ExerciseEvent(
                ExerciseEvent::OPEN_GLOSSARY, Value::object({ { "right", 0 }, { "bottom", 70 } }), true));
        });
}

QString ExerciseViewerView::skinState() const
{
    // The names must match the groups in the skin: an alert with a glossary gives
    // "showAlertWithGlossary". On tablets the glossary part is left out whatever the configuration
    // says.
    const bool hasGlossary = data()["config"]["hasGlossary"].toBool() && !PlatformInfo::current().isTablet();
    return QString(_showAlert ? "showAlert" : "normal") + (hasGlossary ? "WithGlossary" : "");
}

} // namespace engine
