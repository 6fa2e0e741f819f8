#pragma once

#include "runtime/views/View.h"

namespace runtime {

// How far something has come. As wide as its parent lets it, 8 high.
class ProgressBar : public View {
public:
    double value() const { return _value; }
    void setValue(double value); // from 0 to 1; not a number counts as 0

protected:
    QSizeF measure() override { return { 120, 8 }; }
    void draw(QPainter& painter) override;

private:
    double _value = 0;
};

} // namespace runtime
