#pragma once

#include "engine/viewer/page/PageButton.h"
#include "runtime/components/Plate.h"
#include "runtime/components/PointerDrag.h"

namespace engine {

// For those who prepare a book: an area or a sign that is dragged over the page, and says where it lies.
class PageButtonAuthor : public PageButton {
public:
    explicit PageButtonAuthor(const Frame& frame);

    void setIconSource(const runtime::Value& source);

protected:
    void drag(runtime::DragStartEvent&) override { }
    void commitProperties() override;
    void loadIcon() override { setIcon(_iconSource); }
    void clicked(runtime::PointerEvent&) override { report(); }

private:
    void onPress(runtime::PointerEvent& event);
    void resizeArea(QSizeF size);
    void report();

    runtime::Value _iconSource;
    std::shared_ptr<runtime::Plate> _handle;
    runtime::PointerDrag _drag{ *this };
};

} // namespace engine
