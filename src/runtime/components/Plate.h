#pragma once

#include "runtime/events/EventDispatcher.h"
#include "runtime/looks/ButtonLook.h"
#include "runtime/views/View.h"

namespace runtime {

// A fill that several plates share and that a component may recolour: a skin offers it as a part.
class SharedFill : public EventDispatcher {
public:
    explicit SharedFill(Fill fill = {})
        : _fill(std::move(fill))
    {
    }
    const Fill& fill() const { return _fill; }
    void setFill(Fill fill);

private:
    Fill _fill;
};

// A box with a fill and a border, with straight or round corners. Also a transparent one catches the
// presses on it.
class Plate : public View {
public:
    explicit Plate(Fill fill = {}, Corners corners = {}, Border border = {});

    void setFill(Fill fill);
    void setFill(std::shared_ptr<SharedFill> fill);
    void setBorder(Border border);
    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    void draw(QPainter& painter) override;

private:
    Fill _fill;
    std::shared_ptr<SharedFill> _shared;
    Corners _corners;
    Border _border;
};

} // namespace runtime
