#pragma once

#include "engine/editors/SheetNode.h"
#include "engine/slides/TileTexts.h"

namespace engine::slides {

// A tile of a slide: a resource with a title and a comment below it. Both stay on the paper, also where the
// tile stands at its foot.
class SlideNode : public editors::SheetNode {
public:
    explicit SlideNode(NodeData data);

    const NodeData& data() const override { return _data; }
    void setResourceData(const runtime::Value& resource) override;
    std::vector<editors::ElementTool> tools() override;
    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    QSizeF shownSize() const override;
    QRectF outlineOf(const QRectF& area) const override;
    QSizeF sizeFor(QSizeF wished) const override;
    void mediaReady() override;
    void selectedChanged() override;

    void layOut(QSizeF size) override;
    void draw(QPainter& painter) override;
    QRectF drawnArea() const override;

private:
    bool hasSize() const { return !_data.area().isEmpty(); } // else it takes that of its picture
    QSizeF firstSize() const;
    void typed();

    NodeData _data;
    std::shared_ptr<TileTexts> _texts = make<TileTexts>(_data);
    QSizeF _shape; // whose proportions it keeps while it is resized
};

} // namespace engine::slides
