#pragma once

#include "runtime/components/Button.h"
#include "runtime/popups/Callout.h"

namespace engine {

class ColorPickerCallout;

// A swatch with the colour of the text. A press offers a palette and a field for any other colour.
class ColorPicker : public runtime::Button {
public:
    static inline const runtime::EventType Change = "change"; // the user chose one

    ColorPicker();
    QColor selectedColor() const { return color(); }
    void setSelectedColor(QColor color) { setColor(color); }
    ColorPickerCallout& callout() const { return *_callout; }

private:
    void onClose(runtime::Event& event);

    std::shared_ptr<ColorPickerCallout> _callout;
};

} // namespace engine
