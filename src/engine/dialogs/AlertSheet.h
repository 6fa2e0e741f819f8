#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/Label.h"

namespace engine {

// The sheet in the middle of a full-size alert: a text, a row of buttons below it, and a round button on its
// corner that takes the alert away.
class AlertSheet : public runtime::View {
public:
    AlertSheet();

    const QString& text() const { return _text->text(); }
    void setText(const QString& text) { _text->setText(text); }
    runtime::Button& addButton(const QString& label); // from left to right
    runtime::Button& closeButton() const { return *_close; }

private:
    std::shared_ptr<runtime::Label> _text;
    std::shared_ptr<runtime::View> _buttons;
    std::shared_ptr<runtime::Button> _close;
};

} // namespace engine
