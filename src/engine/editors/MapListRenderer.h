#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/Icon.h"
#include "runtime/components/ListRow.h"
#include "runtime/components/PointerDrag.h"

namespace engine::editors {

// A document on the start page.
class MapListRenderer : public runtime::ListRow {
public:
    struct Item {
        runtime::Value document;
        QString title;
        QString pictogram;
    };
    // From its buttons, climbing; info: the row of the document.
    static inline const runtime::EventType CopyClick = "copyClick";
    static inline const runtime::EventType DeleteClick = "deleteClick";

    MapListRenderer();
    void setItem(const Item& item);
    const runtime::Value& document() const { return _document; }

protected:
    void draw(QPainter& painter) override;

private:
    void addButton(const char* name, const char* look, const char* help, const runtime::EventType& click);

    runtime::Value _document;
    runtime::PointerDrag _press{ *this }; // shows which row a finger holds
    std::shared_ptr<runtime::Icon> _mapIcon = make<runtime::Icon>();
    std::shared_ptr<runtime::Label> _titleTxt = make<runtime::Label>();
};

} // namespace engine::editors
