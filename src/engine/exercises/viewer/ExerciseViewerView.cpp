#include "engine/exercises/viewer/ExerciseViewerView.h"

#include "engine/board/AnnotationsEvent.h"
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
    for (const auto& type : { AnnotationsEvent::ANNOTATIONS_UPDATE, text::Change })
        _board->listen(type, this, [this] {
            if (_isDrawn)
                dispatch(DrawingChange);
        });
}

void ExerciseViewerView::setData(const Value& data)
{
    _isShown = _isDrawn = false; // what is still seen belongs to the exercise before
    _pupil.reset();
    WindowView::setData(data);
}

void ExerciseViewerView::showData()
{
    if (!_board->parent())
        exercise->toolsContainer->add(_board);
    _showAlert = !data().isNothing() && !showExercise();
    if (data().isNothing() || _showAlert)
        exercise->dispose();
    _isShown = !data().isNothing() && !_showAlert;
    if (usersPanel) {
        const auto users = data()["usersList"];
        usersPanel->show(users.isObject());
        usersPanel->setData(users);
    }
    invalidateSkinState();
}

bool ExerciseViewerView::showExercise()
{
    const auto document = data()["document"].toXml();
    if (!document)
        return false;
    const auto folder = data()["source"].toText().section('/', 0, -2) + '/';
    auto content = ExeParser(ExerciseDefaults(data()["settings"].toXml()), folder).parse(document);
    exercise->setTeacherModeEnabled(data()["config"]["enableTeacher"].toBool());
    if (!content || !exercise->setContent(std::move(*content)))
        return false;
    exercise->setData(data()["answers"]);
    return true;
}

void ExerciseViewerView::dispose()
{
    _isShown = _isDrawn = false;
    if (exercise)
        exercise->dispose();
}

// Nothing of anybody else is seen while the work of this one is on its way, or when there is none.
void ExerciseViewerView::showPupil(Event& question)
{
    question.stopPropagation();
    const auto show = [this](const Value& work) {
        setExerciseUserData(work["userData"]);
        setDrawingToolsData(work["annotations"]);
    };
    show(nullptr);
    _pupil = std::make_shared<Owner>();
    const auto answered = [show, pupil = std::weak_ptr(_pupil)](const Value::Arguments& answer) {
        if (!pupil.expired() && !answer.empty())
            show(answer[0]);
        return Value();
    };
    auto info = question.info().deepCopy();
    info.set("callback", Value::Function(answered));
    dispatch(ExerciseEvent(ExerciseEvent::VC_USER_DATA_REQUEST, info, true));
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
    if (_isShown && !report.isNothing())
        exercise->setReportData(report);
}

Value ExerciseViewerView::drawingToolsData() const
{
    return _isDrawn ? Value(_board->annotationsData().toXML()) : nullptr;
}

void ExerciseViewerView::setDrawingToolsData(const Value& drawing)
{
    if (drawingTools)
        drawingTools->disableTools();
    _isDrawn = false;
    _board->setAnnotationsData(document::xml(drawing));
    _isDrawn = true;
}

// ---- The skin

void ExerciseViewerView::partAdded(const PartSlot& part)
{
    WindowView::partAdded(part);
    if (part == drawingTools)
        drawingTools->setToolComponent(_board);
    if (part == usersPanel)
        usersPanel->listen(ExerciseEvent::VC_USER_DATA_REQUEST, this, &ExerciseViewerView::showPupil);
    if (part == glossaryButton)
        glossaryButton->listen(pointer::Click, this, [this] {
            dispatch(ExerciseEvent(
                ExerciseEvent::OPEN_GLOSSARY, Value::object({ { "right", 0 }, { "bottom", 70 } }), true));
        });
    invalidateProperties();
}

void ExerciseViewerView::setIsFavorite(bool isFavorite)
{
    _isFavorite = isFavorite;
    invalidateProperties();
}

void ExerciseViewerView::setAnnotationsList(const Value& sets)
{
    _sets = sets;
    invalidateProperties();
}

void ExerciseViewerView::commitProperties()
{
    WindowView::commitProperties();
    if (favoriteButton)
        favoriteButton->setIsFavorite(_isFavorite);
    if (annotationsPanel)
        annotationsPanel->setData(_sets);
}

QString ExerciseViewerView::skinState() const
{
    const bool hasGlossary = data()["config"]["hasGlossary"].toBool() && !PlatformInfo::current().isTablet();
    return QString(_showAlert ? "showAlert" : "normal") + (hasGlossary ? "WithGlossary" : "");
}

} // namespace engine
