#pragma once

#include <QGraphicsItem>

namespace runtime {

class View;

// A view's place in the graphics scene. Only the runtime sees it.
class ViewNode : public QGraphicsItem {
public:
    explicit ViewNode(View& view);
    ~ViewNode() override;

    QRectF boundingRect() const override;
    // Always the box: it is the clip as well, and presses are found by the stage.
    QPainterPath shape() const override;
    void paint(QPainter* painter, const QStyleOptionGraphicsItem*, QWidget*) override;

    using QGraphicsItem::prepareGeometryChange;

private:
    View& _view;
};

} // namespace runtime
