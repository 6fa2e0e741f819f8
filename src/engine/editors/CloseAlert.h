#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/Spinner.h"

namespace engine::editors {

// Covers an editor while it is exported. When the file is there, a button asks where to keep it.
class CloseAlert : public runtime::View {
public:
    static inline const runtime::EventType Confirm = "confirm";

    CloseAlert();
    void setProgressLabel(const QString& text) { _text->setText(text); }
    void setReady();

private:
    std::shared_ptr<runtime::View> _card;
    std::shared_ptr<runtime::Spinner> _circle;
    std::shared_ptr<runtime::Label> _text;
};

} // namespace engine::editors
