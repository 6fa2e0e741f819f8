#include "engine/maps/MappeDesk.h"

using namespace runtime;

namespace engine::maps {

using editors::EditorEvent;
using editors::StartPage;

MappeDesk::MappeDesk()
    : SheetEditor(std::make_shared<WorkSpace>())
{
}

void MappeDesk::setReturnData(const Value& answer)
{
    if (answer["cmd"] == Value(CMD_MAPS_LIST))
        showList(answer["listData"]);
    else
        SheetEditor::setReturnData(answer);
}

void MappeDesk::showList(const Value& maps)
{
    if (!_startPage) {
        _startPage = std::make_shared<StartPage>(StartPage::Words{ .titleList = "Cartes mentales",
            .newMap = "Nouvelle carte",
            .noMaps = "Vous n’avez pas encore de carte mentale.",
            .untitled = "Sans titre",
            .deletion = "La carte « %1 » sera supprimée pour toujours.",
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

} // namespace engine::maps
