#pragma once

#include "runtime/views/DragDrop.h"
#include "runtime/views/View.h"

namespace engine {

// Four small places for pictures and crops. Those that are dropped on it are compared when it is clicked.
class ComparatorPanel : public runtime::View {
public:
    ComparatorPanel();

    const runtime::Value& items() const { return _items; } // [{ resource_id, resource_type_id, … }]
    void setItems(const runtime::Value& items);
    int curState() const { return int(_items.size()) + 1; }

    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    void draw(QPainter& painter) override;

private:
    bool takes(const runtime::DragData& dragged) const;
    void onEnter(runtime::DragEvent& event);
    void onDrop(runtime::DragEvent& event);
    void setAwaits(bool awaits);

    runtime::Value _items = runtime::Value::list();
    bool _awaits = false; // a drop
};

} // namespace engine
