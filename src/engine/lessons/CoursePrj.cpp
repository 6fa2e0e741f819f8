/*
 * Joins the start page, the open lesson and the PDF export to the host of the editor. Wishes go up
 * as events that carry a command, and the answers come back through setReturnData, which opens a
 * lesson or hands the answer on to the work space and to a running export. Config and links are
 * kept here, since they can arrive before a lesson is open. At most one work space and one export
 * exist at a time.
 */
#include "engine/lessons/CoursePrj.h"

#include "engine/dialogs/CustomAlert.h"
#include "engine/editors/EditorEvent.h"

using namespace runtime;

namespace engine::lessons {

using editors::EditorEvent;
using editors::ExportPdfUtil;
using editors::StartPage;

CoursePrj::CoursePrj()
{
    _startPage = make<StartPage>(StartPage::Words{ .titleList = "Cours",
        .newMap = "Nouveau cours",
        .noMaps = "Vous n’avez pas encore de cours.",
        .untitled = CourseData().title,
        .deletion = "Supprimer le cours « %1 » et toutes ses pages ?",
        .pictogram = "lesson" });
    _startPage->fillParent();
    _startPage->listen(StartPage::New, this, [this] {
        ask(EditorEvent::SEND_DATA, CMD_CREATE_COURSE);
        // The answer to CMD_CREATE_COURSE opens the lesson while ask is still running. If none is
        // open by now, it wasn't created.
        if (!isOpen())
            std::make_shared<CustomAlert>(
                "Le cours n’a pas pu être créé : vérifiez qu’il reste de la place sur l’appareil.")
                ->open(*this, true);
    });
    for (const auto& [wish, command] :
        { std::pair{ StartPage::Open, CMD_COURSE_DATA }, std::pair{ StartPage::Copy, CMD_COPY_COURSE },
            std::pair{ StartPage::Delete, CMD_DELETE_COURSE } })
        _startPage->listen(wish, this, [this, command = command](Event& event) {
            ask(EditorEvent::REQUEST_DATA, command, event.info()["id"]);
        });
    // What climbs from the slides is for the host of this editor alone.
    for (const auto& type : { EditorEvent::REQUEST_DATA, EditorEvent::SEND_DATA, EditorEvent::SHOW_RESOURCE,
             EditorEvent::CHANGED, EditorEvent::READY, EditorEvent::OPEN_RESOURCES_PANEL })
        listen(type, this, [](Event& event) { event.stopPropagation(); });
}

void CoursePrj::ask(const EventType& type, const QString& command, const Value& lesson)
{
    dispatch(EditorEvent(type, Value::object({ { "cmd", command }, { "id", lesson } })));
}

void CoursePrj::setReturnData(const Value& answer)
{
    const auto command = answer["cmd"].toText();
    if (command == CMD_COURSES_LIST)
        return _startPage->setData(answer["listData"]);
    if (command == CMD_COURSE_DATA)
        return openWorkSpace(CourseData(answer["xmlData"].toXml()));
    if (command == CMD_CREATE_COURSE) {
        CourseData course;
        course.id = answer["courseId"].toText();
        course.isChanged = true; // its title isn't stored yet
        return openWorkSpace(course);
    }
    // What is left concerns slides or resources. During an export both get the answer, as both can
    // have asked for a slide.
    if (_workSpace)
        _workSpace->setReturnData(answer);
    if (_pdf)
        _pdf->setReturnData(answer);
}

void CoursePrj::openWorkSpace(CourseData course)
{
    // The old lesson goes first, which also tells of the change. The new one gets the kept config
    // and links before it starts, because later they are passed on only when the host sets them
    // again.
    closeWorkSpace();
    _workSpace = make<WorkSpace>(std::move(course));
    _workSpace->fillParent();
    _workSpace->setConfigData(_config);
    _workSpace->setResourcesList(_links);
    _workSpace->listen(WorkSpace::InViewChange, this, [this] { dispatch(OpenChange); });
    _workSpace->start();
}

void CoursePrj::closeWorkSpace()
{
    // The member is emptied before the event goes out, so whoever hears OpenChange and asks isOpen
    // gets the new state. Without an open lesson nothing happens.
    if (const auto closed = std::exchange(_workSpace, nullptr)) {
        closed->removeFromParent();
        dispatch(OpenChange);
    }
}

void CoursePrj::setEditable(bool isEditable)
{
    // Needs an open lesson.
    _workSpace->setDisplayMode(isEditable ? editors::displayMode::Author : editors::displayMode::View);
}

XmlNode::Ptr CoursePrj::getXmlData() const
{
    return _workSpace ? _workSpace->getData().getXml() : nullptr;
}

void CoursePrj::setConfigData(const Value& config)
{
    _config = config;
    if (_workSpace)
        _workSpace->setConfigData(config);
}

void CoursePrj::setResourcesList(const Value& links)
{
    _links = links;
    if (_workSpace)
        _workSpace->setResourcesList(links);
}

// ---- The PDF

void CoursePrj::exportPdf()
{
    // Without a slide there would be no page, and a second export must not begin during the first.
    if (!_workSpace || !_workSpace->slide() || _pdf)
        return;
    // The export asks the host for each slide, so text still being written and slides not yet
    // stored must reach the host first, or the PDF would lack them.
    _workSpace->finishWriting();
    _workSpace->storeSlides();
    // The export works on its own list of slides and titles.
    _pdf = make<CoursePdf>(_workSpace->getData(), _workSpace->slideSize());
    _pdf->fillParent();
    _pdf->listen(editors::CloseAlert::Confirm, this, &CoursePrj::endExport);
    dispatch(EditorEvent(EditorEvent::BEGIN_EXPORT_PDF));
    _pdf->start();
}

void CoursePrj::endExport()
{
    // From here on isExporting is false, while the local pointer keeps the finished bytes alive
    // until they are handed over.
    const auto pdf = std::exchange(_pdf, nullptr);
    pdf->removeFromParent();
    keepPdf(pdf->pdfBA(), ExportPdfUtil::fileNameFor(_workSpace->getData().title, CourseData().title));
}

} // namespace engine::lessons
