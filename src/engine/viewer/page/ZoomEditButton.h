#pragma once

#include "engine/viewer/page/PageButton.h"
#include "runtime/components/TextInput.h"

namespace engine {

// A place on the page where the user writes. A tap opens a box over it; only the box's close button puts it
// away again. Every change is stored at once, so no road out of the page can lose any.
class ZoomEditButton : public PageButton {
public:
    explicit ZoomEditButton(const Frame& frame)
        : PageButton(frame)
    {
    }
    void setData(const runtime::Value& row) override;

    const QString& text() const { return _text; }
    void setText(const QString& text);
    bool isOpened() const { return _opened; }
    void setOpened(bool isOpened);

protected:
    void clicked(runtime::PointerEvent& event) override;
    void drag(runtime::DragStartEvent&) override { }
    void commitProperties() override;

private:
    runtime::Value ask(const runtime::EventType& question, std::initializer_list<runtime::Value::Entry> info);
    void load();
    void save();

    void makeBox();
    void edit();
    void stopEditing();
    void onStageClick(runtime::PointerEvent& event);
    void close(runtime::Event& click);

    QString _text;
    bool _opened = false;
    runtime::Value _settingsId; // of the resource that keeps the note; none yet: null
    QString _stored; // its content
    bool _isLoaded = true;

    std::shared_ptr<runtime::TextArea> _box; // made when the note first opens, and the button with it
    std::shared_ptr<runtime::Button> _closeButton; // while somebody writes
};

} // namespace engine
