#pragma once

#include "engine/editors/SheetElement.h"
#include "engine/maps/MapNode.h"

namespace engine::maps {

// A line between two nodes, with arrows and a label. It begins and ends at the outlines of their shapes. Also
// the line that the user is drawing, whose end is the finger.
class LinkNode : public editors::SheetElement {
public:
    explicit LinkNode(LinkData data);

    const LinkData& data() const { return _data; }
    void setNodes(const std::shared_ptr<MapNode>& start, const std::shared_ptr<MapNode>& end);
    void updateNodePoint(); // after one of its nodes has moved, or changed its shape
    void drawPreview(const MapNode& start, QPointF finger);
    bool isMyLinkedNode(const QString& id) const { return _data.startNodeId == id || _data.endNodeId == id; }

    void editLabel(); // while it is selected

    // What the edit panel changes.
    void setWeight(quint32 weight);
    void setColor(quint32 color);
    void setType(const QString& type);
    void setLabelStyle(const QString& style);

    QRectF outline() const override { return QRectF(_start, _end).normalized(); }
    std::vector<editors::ElementTool> tools() override;
    bool hits(QPointF point) const override;

protected:
    void selectedChanged() override;
    void draw(QPainter& painter) override;
    QRectF drawnArea() const override { return _drawnArea; }

private:
    void press(runtime::PointerEvent& press);
    void changed();
    void arrange(QPointF start, QPointF end);
    void placeLabel();
    void fitLabelField();
    void takeLabel(const QString& label);
    QPointF middle() const { return (_start + _end) / 2; }
    void drawArrow(QPainter& painter, QPointF tip, double angle) const;

    LinkData _data;
    std::weak_ptr<MapNode> _startNode, _endNode;
    QPointF _start, _end; // where the line leaves the shapes
    runtime::TextBlock _label;
    QTransform _toLabel; // from the paper; its box lies at the origin
    QSizeF _labelSize; // empty: there is none
    QRectF _drawnArea;
    std::shared_ptr<runtime::TextInput> _labelTxt; // while it is selected
    runtime::PointerDrag _press{ *this };
};

} // namespace engine::maps
