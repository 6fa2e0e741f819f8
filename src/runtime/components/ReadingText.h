#pragma once

#include "runtime/views/View.h"

namespace runtime {

// A text to read. When it may break into lines, its height follows from the width that the layout gives.
class ReadingText : public View {
protected:
    virtual QSizeF naturalSize() = 0; // without breaks of its own
    virtual double heightFor(double width) = 0;
    virtual bool mayBreak() const = 0;
    void formChanged(); // the text, or how it is written

    QSizeF measure() final;
    void layOut(QSizeF size) override;
    QRectF drawnArea() const override { return box().adjusted(-2, -4, 2, 4); } // accents and slanted letters

private:
    double _lastWidth = Unset; // what the layout gave
};

} // namespace runtime
