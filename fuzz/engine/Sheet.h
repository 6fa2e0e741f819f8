#pragma once

#include "engine/editors/EditorSheet.h"

namespace fuzz {

// Opens a document on its paper, draws it and writes it again.
template <class Sheet>
void readSheet(const QByteArray& bytes)
{
    const std::shared_ptr<engine::editors::EditorSheet> sheet = std::make_shared<Sheet>();
    sheet->resizeTo(400, 300);
    sheet->open(runtime::XmlNode::parse(bytes));
    sheet->snapshot(0.5);
    sheet->document()->write();
}

} // namespace fuzz
