#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/Plate.h"
#include "runtime/components/TextInput.h"

namespace engine {

// Asks for a web link: "complete" or "cancel" tell how that ended.
class LinkResourcePopup : public runtime::Plate {
public:
    static inline const runtime::EventType Complete = "complete";
    static inline const runtime::EventType Cancel = "cancel";

    LinkResourcePopup();

    QString title() const { return LinkResourceTextInput->text(); }
    QString url(); // one without "http://" or "https://" gets it in the field as well
    void reset();

    std::shared_ptr<runtime::TextInput> LinkResourceTextInput, URLResourceTextInput;
    std::shared_ptr<runtime::Button> saveBtn, cancelBtn, checkBtn;

private:
    void enableButtons();
};

} // namespace engine
