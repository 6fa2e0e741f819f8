#pragma once

#include "runtime/components/Plate.h"
#include "runtime/components/TextInput.h"
#include "runtime/popups/Callout.h"

namespace engine {

// The 216 colours whose parts are multiples of 0x33.
class Palette : public runtime::View {
public:
    static inline const runtime::EventType Hover = "colorHover"; // the info is the colour, as a number
    static inline const runtime::EventType Choose = "colorChoose";

    Palette();
    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    void draw(QPainter& painter) override;

private:
    void onPointer(runtime::PointerEvent& event);
    void pointAt(int index);

    int _hovered = -1;
};

// Offers colours. Closes with the chosen one as its data, or with none. The candidate stays for the next
// time.
class ColorPickerCallout : public runtime::Callout {
public:
    ColorPickerCallout();
    runtime::TextInput& hexField() const { return *_field; }
    Palette& palette() const { return *_palette; }
    QColor previewColor() const;

private:
    void preview(unsigned rgb);
    void readField();
    void choose() { close(true, double(_candidate)); }

    std::shared_ptr<Palette> _palette;
    std::shared_ptr<runtime::Plate> _preview;
    std::shared_ptr<runtime::TextInput> _field;
    unsigned _candidate = 0;
};

} // namespace engine
