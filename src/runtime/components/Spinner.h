#pragma once

#include "runtime/looks/Theme.h"
#include "runtime/views/View.h"

namespace runtime {

// Says that something is under way: an arc that turns for as long as it is seen.
class Spinner : public View {
public:
    explicit Spinner(double size = 48, QColor color = theme::Accent)
        : _natural(size)
        , _color(color)
    {
    }

protected:
    QSizeF measure() override { return { _natural, _natural }; }
    void draw(QPainter& painter) override;

private:
    double _natural;
    QColor _color;
};

} // namespace runtime
