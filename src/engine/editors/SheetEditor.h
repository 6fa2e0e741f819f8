/*
 * Offers the editor's operations on top of a single sheet and passes most of them straight on.
 * Whether the sheet is visible is also whether the editor is open; no other flag is kept. While it
 * is closed, the document is null and the paper's rectangle empty, so callers have to expect both.
 */
#pragma once

#include "engine/editors/Editor.h"
#include "engine/editors/EditorEvent.h"
#include "engine/editors/EditorSheet.h"

namespace engine::editors {

// The editor of one kind of sheet, with the operations by which a lesson uses it for its slides.
class SheetEditor : public Editor {
public:
    static inline const QString CMD_RESOURCE_DATA = "CMD_RESOURCE_DATA";
    static inline const QString CMD_MAP_DATA = "CMD_MAP_DATA";

    explicit SheetEditor(std::shared_ptr<EditorSheet> sheet);

    // No document means a fresh sheet, and the default mode makes it editable.
    void newWorkSpace() { openWorkSpace(nullptr); }
    void openWorkSpace(
        const runtime::XmlNode::Ptr& document, const QString& displayMode = displayMode::Author);
    void closeWorkSpace() override { closeMap(); }
    void closeMap();
    bool isOpen() const override { return _sheet->isVisible(); }
    bool isEditable() const override { return _sheet->isEditable(); }
    void setEditable(bool isEditable) override { _sheet->setEditable(isEditable); }

    void setReturnData(const runtime::Value& answer) override;
    void setResourcesList(const runtime::Value& links) override { _sheet->setResourcesList(links); }
    runtime::XmlNode::Ptr getXmlData() const override { return isOpen() ? _sheet->document() : nullptr; }
    QRectF paperRect() const { return isOpen() ? _sheet->paperRect() : QRectF(); }

    // The reference is good for as long as this editor lives, which shares ownership of the sheet.
    EditorSheet& sheet() const { return *_sheet; }

private:
    void tell(const runtime::EventType& type, const runtime::Value& info);

    std::shared_ptr<EditorSheet> _sheet;
};

} // namespace engine::editors
