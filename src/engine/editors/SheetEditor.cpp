/*
 * Carries messages between one sheet and whoever uses the editor. Events of the sheet go out
 * through tell(), some under another name; answers come back through setReturnData(), which either
 * opens a document or hands a resource to its node.
 */
#include "engine/editors/SheetEditor.h"

using namespace runtime;

namespace engine::editors {

using Tell = EditorEvent;

SheetEditor::SheetEditor(std::shared_ptr<EditorSheet> sheet)
    : _sheet(add(std::move(sheet)))
{
    _sheet->fillParent();
    _sheet->setVisible(false);

    static const std::pair<EventType, EventType> relayed[] = {
        { Tell::CHANGED, Tell::CHANGED },
        { Tell::READY, Tell::READY },
        { Tell::SHOW_RESOURCE, Tell::SHOW_RESOURCE },
        { Tell::NEW_RESOURCE, Tell::OPEN_RESOURCES_PANEL },
    };
    for (const auto& [heard, told] : relayed)
        _sheet->listen(heard, this, [this, told = told](Event& event) { tell(told, event.info()); });
    _sheet->listen(Tell::REQUEST_RESOURCE_DATA, this, [this](Event& event) {
        // The answer is recognised by this same command in setReturnData().
        auto command = event.info();
        command.set("cmd", CMD_RESOURCE_DATA);
        tell(Tell::REQUEST_DATA, command);
    });
}

void SheetEditor::tell(const EventType& type, const Value& info)
{
    dispatch(Tell(type, info));
}

void SheetEditor::openWorkSpace(const XmlNode::Ptr& document, const QString& displayMode)
{
    // Mode and visibility come before open(): nodes may ask for resources while the document is
    // taken in, and an answer that came at once would be dropped if the editor didn't count as
    // open.
    _sheet->setEditable(displayMode != displayMode::View);
    _sheet->setVisible(true);
    _sheet->open(document);
    dispatch(OpenChange);
}

void SheetEditor::closeMap()
{
    _sheet->close();
    _sheet->setVisible(false);
    dispatch(OpenChange);
}

void SheetEditor::setReturnData(const Value& answer)
{
    const auto command = answer["cmd"].toText();
    // An answer without a mode opens for authors; one for a resource that comes after closing is
    // ignored.
    if (command == CMD_MAP_DATA)
        openWorkSpace(answer["xmlData"].toXml(), answer["mode"].toText(displayMode::Author));
    else if (command == CMD_RESOURCE_DATA && isOpen())
        _sheet->answer(answer["nodeId"], answer["resourceData"]);
}

} // namespace engine::editors
