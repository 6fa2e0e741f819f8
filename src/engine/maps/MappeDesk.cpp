/*
 * Shows the list of maps, opens one from it and exports the open map as a PDF. Choices on the
 * start page leave as REQUEST_DATA events, and the host's answers come back through
 * setReturnData(). An export covers the editor and waits until the sheet is ready or the patience
 * runs out; then makePdf() prints, and endExport() hands over the file once the user confirms.
 * During all this _cover marks the export as under way, and _pdf that it has been printed.
 */
#include "engine/maps/MappeDesk.h"

#include "engine/dialogs/CustomAlert.h"
#include "engine/maps/ConfigApp.h"

using namespace runtime;

namespace engine::maps {

using editors::CloseAlert;
using editors::EditorEvent;
using editors::ExportPdfUtil;
using editors::StartPage;

MappeDesk::MappeDesk()
    : SheetEditor(std::make_shared<WorkSpace>())
{
    // READY also comes when nothing is exported; the cover tells the two apart.
    listen(EditorEvent::READY, this, [this] {
        if (_cover)
            makePdf();
    });
}

void MappeDesk::setReturnData(const Value& answer)
{
    // Map data without readable XML is caught here, before the base class would get it.
    if (answer["cmd"] == Value(CMD_MAPS_LIST))
        showList(answer["listData"]);
    else if (answer["cmd"] == Value(CMD_MAP_DATA) && !answer["xmlData"].toXml())
        sayUnreadable();
    else
        SheetEditor::setReturnData(answer);
}

// It stays as it is: the new map has no id.
void MappeDesk::sayUnreadable()
{
    std::make_shared<CustomAlert>(
        "Cette carte ne peut pas être lue. Elle reste dans la liste ; une nouvelle carte s’ouvre.")
        ->open(*this, true);
    newWorkSpace();
}

void MappeDesk::showList(const Value& maps)
{
    // Made with the first list; later lists only replace its data. It goes in at index 0, to lie
    // below the sheet.
    if (!_startPage) {
        _startPage = std::make_shared<StartPage>(StartPage::Words{ .titleList = "Cartes mentales",
            .newMap = "Nouvelle carte",
            .noMaps = "Vous n’avez pas encore de carte mentale.",
            .untitled = "Sans titre",
            .deletion = "Supprimer la carte « %1 » pour toujours ?",
            .pictogram = "map" });
        insert(0, _startPage);
        _startPage->fillParent();
        _startPage->listen(StartPage::New, this, [this] {
            newWorkSpace();
            sheet().tell(EditorEvent::CHANGED); // it is kept, whatever becomes of it
        });
        _startPage->listen(
            StartPage::Open, this, [this](Event& event) { ask(CMD_MAP_DATA, "id", event.info()["id"]); });
        _startPage->listen(
            StartPage::Copy, this, [this](Event& event) { ask(CMD_COPY_MAP, "data", event.info()); });
        _startPage->listen(
            StartPage::Delete, this, [this](Event& event) { ask(CMD_DELETE_MAP, "data", event.info()); });
    }
    _startPage->setData(maps);
}

void MappeDesk::ask(const QString& command, const char* key, const Value& value)
{
    dispatch(EditorEvent(EditorEvent::REQUEST_DATA, Value::object({ { "cmd", command }, { key, value } })));
}

// ---- The PDF

void MappeDesk::exportPdf()
{
    if (!isOpen() || _cover)
        return;
    // Remembered, so that a map that was read-only stays so after the export.
    _wasEditable = sheet().isEditable();
    sheet().setEditable(false);
    _cover = make<CloseAlert>();
    _cover->fillParent();
    _cover->listen(CloseAlert::Confirm, this, &MappeDesk::endExport);
    dispatch(EditorEvent(EditorEvent::BEGIN_EXPORT_PDF));
    constexpr std::chrono::seconds Longest{ 10 }; // for pictures that neither come nor fail
    sheet().isReady() ? makePdf() : _patience.start(Longest);
}

void MappeDesk::makePdf()
{
    // May be called by READY as well as by the timer; whichever comes second finds _pdf and
    // leaves.
    _patience.stop();
    if (_pdf)
        return;
    _pdf = std::make_unique<ExportPdfUtil>();
    // The sheet takes the size of the paper for the print only. It must be laid out at once, or
    // the page would show the old layout; fillParent() then gives it back its place.
    sheet().resizeTo(ExportPdfUtil::paperSize(sheet().size()));
    sheet().validateNow();
    _pdf->newPage(sheet().paper(), workSpace().name());
    _pdf->savePDF();
    sheet().fillParent();
    _cover->setReady();
}

// Needs the _pdf of makePdf(). Both members are emptied, so that another export can start.
void MappeDesk::endExport()
{
    std::exchange(_cover, nullptr)->removeFromParent();
    sheet().setEditable(_wasEditable);
    keepPdf(std::exchange(_pdf, nullptr)->pdfBA(),
        ExportPdfUtil::fileNameFor(workSpace().name(), ConfigApp::MAP_DEFAULT_TITLE));
}

} // namespace engine::maps
