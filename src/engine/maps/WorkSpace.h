#pragma once

#include "engine/editors/EditorSheet.h"
#include "engine/maps/LinkNode.h"

namespace engine::maps {

// The paper of a concept map: nodes, and below them the links that join them.
class WorkSpace : public editors::EditorSheet {
public:
    WorkSpace();

    runtime::XmlNode::Ptr document() const override { return getData().getXml(); }
    MapData getData() const; // the map as it is now
    const QString& id() const { return _id; }
    void setId(const QString& id) { _id = id; } // once the host has stored it
    const QString& name() const { return _name; }
    void rename(const QString& name); // by the user

    void nodeMoved(const editors::SheetNode& node) override;
    // From the handle of a node to another node, or, with Ctrl held, to a new copy of it.
    void drawLink(MapNode& start);

protected:
    void read(const runtime::XmlNode::Ptr& document) override;
    std::shared_ptr<editors::SheetNode> nodeFor(const runtime::DragData& dropped, QPointF place) override;
    void selectionChanged() override;
    void erased(editors::SheetElement& element) override;
    void editableChanged() override;

private:
    std::shared_ptr<LinkNode> addLink(const LinkData& data);
    std::vector<std::shared_ptr<LinkNode>> links() const;
    bool canJoin(const MapNode& start, const MapNode& end) const;
    std::shared_ptr<MapNode> targetAt(QPointF point) const; // of a link; none: there is only paper
    void followFinger(const MapNode& start, LinkNode& preview, QPointF point);
    void endLink(const MapNode& start, QPointF point, bool isCopying);

    QString _id, _name;
    std::shared_ptr<runtime::View> _links = std::make_shared<runtime::View>();
    std::shared_ptr<runtime::View> _createPanel;
    runtime::PointerDrag _linking{ *this };
};

} // namespace engine::maps
