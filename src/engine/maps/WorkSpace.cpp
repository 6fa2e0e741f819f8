/*
 * Keeps a concept map as live views and turns it back into data on demand. read() builds nodes and
 * links from a document and getData() collects them again, so beside the views only the id and the
 * name are stored. Moving or erasing a node is passed on to the links that touch it. Drawing a
 * link runs from drawLink() through followFinger() to endLink(), and targetAt() and canJoin()
 * decide alike for the preview and for the result.
 */
#include "engine/maps/WorkSpace.h"

#include "books/TitleMarkup.h"
#include "engine/editors/EditorEvent.h"
#include "engine/maps/ConfigApp.h"
#include "engine/maps/CreatePanel.h"
#include "engine/maps/EditLinkPanel.h"
#include "engine/maps/EditNodePanel.h"

using namespace runtime;

namespace engine::maps {

using editors::EditorEvent;

WorkSpace::WorkSpace()
{
    content().insert(0, _links);
    _createPanel = std::make_shared<CreatePanel>();
    _createPanel->wish({ .left = 0, .verticalCenter = 0 });
    controls().insert(0, _createPanel);
    clearForDrags(*_createPanel);
}

// ---- The document

void WorkSpace::read(const XmlNode::Ptr& document)
{
    const MapData map(document);
    _id = map.id;
    _name = map.name;
    _links->removeChildren();
    for (const auto& item : map.items)
        nodeLayer().make<MapNode>(item);
    // The nodes have to be there first, as addLink() looks up both ends by their ids.
    for (const auto& link : map.links)
        addLink(link);
}

MapData WorkSpace::getData() const
{
    MapData map;
    map.id = _id;
    map.name = _name;
    for (const auto& node : nodes())
        map.items.push_back(static_cast<const MapNode&>(*node).data());
    for (const auto& link : links())
        map.links.push_back(link->data());
    return map;
}

void WorkSpace::rename(const QString& name)
{
    _name = name;
    tell(EditorEvent::CHANGED);
}

void WorkSpace::editableChanged()
{
    _createPanel->setVisible(isEditable());
}

// ---- Nodes

std::shared_ptr<editors::SheetNode> WorkSpace::nodeFor(const DragData& dropped, QPointF place)
{
    // A shape goes before a resource; a drop that is neither makes no node.
    auto data = NodeData::made();
    data.x = place.x();
    data.y = place.y();
    if (dropped.has(CreatePanel::ShapeFormat)) {
        data.shape = Shape(dropped.value(CreatePanel::ShapeFormat).toInt());
    } else if (dropped.has("resource_id")) {
        data.media.id = dropped.value("resource_id").toText();
        // An empty title leaves what NodeData::made() gave, and a long one is cut to the limit.
        if (const auto title = books::titleAsRead(dropped.value("title").toText()); !title.isEmpty())
            data.title = title.left(ConfigApp::NODE_TITLE_MAX_LENGH);
    } else {
        return nullptr;
    }
    return std::make_shared<MapNode>(data);
}

void WorkSpace::nodeMoved(const editors::SheetNode& node)
{
    for (const auto& link : links()) {
        if (link->isMyLinkedNode(node.data().id))
            link->updateNodePoint();
    }
    EditorSheet::nodeMoved(node);
}

void WorkSpace::erased(editors::SheetElement& element)
{
    // Null for anything but a node, so that erasing a link takes no others with it. links()
    // returns a list of its own, which can be walked while links leave the layer.
    const auto* node = dynamic_cast<const MapNode*>(&element);
    for (const auto& link : links()) {
        if (node && link->isMyLinkedNode(node->data().id))
            link->removeFromParent();
    }
}

void WorkSpace::selectionChanged()
{
    if (auto* node = dynamic_cast<MapNode*>(selected())) {
        showPanel(std::make_shared<EditNodePanel>(*node));
    } else if (auto* link = dynamic_cast<LinkNode*>(selected())) {
        showPanel(std::make_shared<EditLinkPanel>(*link));
        link->editLabel();
    }
}

// ---- Links

std::vector<std::shared_ptr<LinkNode>> WorkSpace::links() const
{
    // The casts are unchecked: _links may hold nothing but LinkNode. The preview of drawLink()
    // goes into content() instead, so that it is neither found here nor saved by getData().
    std::vector<std::shared_ptr<LinkNode>> links;
    for (const auto& child : _links->children())
        links.push_back(std::static_pointer_cast<LinkNode>(child));
    return links;
}

std::shared_ptr<LinkNode> WorkSpace::addLink(const LinkData& data)
{
    auto link = _links->make<LinkNode>(data);
    const auto node = [this](const QString& id) {
        return std::static_pointer_cast<MapNode>(nodeOf(id));
    };
    link->setNodes(node(data.startNodeId), node(data.endNodeId));
    return link;
}

bool WorkSpace::canJoin(const MapNode& start, const MapNode& end) const
{
    const auto all = links();
    return &start != &end && std::none_of(all.begin(), all.end(), [&](const auto& link) {
        return link->data().joins(start.data().id, end.data().id);
    });
}

std::shared_ptr<MapNode> WorkSpace::targetAt(QPointF point) const
{
    const auto all = nodes();
    // From the back, so that of overlapping nodes the later one in the list is found.
    const auto found = std::find_if(
        all.rbegin(), all.rend(), [point](const auto& node) { return node->outline().contains(point); });
    return found == all.rend() ? nullptr : std::static_pointer_cast<MapNode>(*found);
}

void WorkSpace::drawLink(MapNode& start)
{
    setPanelVisible(false); // it may lie over the node where the link is to end
    auto preview = content().make<LinkNode>(LinkData());
    preview->setPressable(false);
    // The handlers hold shared pointers to the node and the preview, so both outlive an erasure
    // during the gesture.
    const auto from = start.self<MapNode>();
    _linking.begin([=, this](PointerEvent& move) { followFinger(*from, *preview, move.pointIn(content())); },
        [=, this](PointerEvent& lift) {
            preview->removeFromParent();
            setPanelVisible(true);
            for (const auto& node : nodes())
                static_cast<MapNode&>(*node).turnOn(false);
            // A gesture that was taken over, or whose node has left the stage, joins nothing; the
            // tidying above is done in either case.
            if (!lift.isTakenOver && from->stage())
                endLink(*from, lift.pointIn(content()), lift.modifiers().testFlag(Qt::ControlModifier));
        });
}

void WorkSpace::followFinger(const MapNode& start, LinkNode& preview, QPointF point)
{
    preview.drawPreview(start, point);
    const auto target = targetAt(point);
    for (const auto& node : nodes()) {
        auto& mapNode = static_cast<MapNode&>(*node);
        mapNode.turnOn(node == target && canJoin(start, mapNode));
    }
}

void WorkSpace::endLink(const MapNode& start, QPointF point, bool isCopying)
{
    auto target = targetAt(point);
    // Ctrl makes a copy only over bare paper; over a node it joins that node. The copy needs an id
    // of its own and has to be added before addLink() looks it up.
    if (!target && isCopying) {
        auto data = start.data();
        data.id = editors::newId();
        data.x = point.x();
        data.y = point.y();
        target = std::make_shared<MapNode>(data);
        addNode(target);
    }
    // Ending on the start itself or on a node it is already joined to changes nothing.
    if (!target || !canJoin(start, *target))
        return;
    select(addLink(LinkData::made(start.data().id, target->data().id)).get());
    tell(EditorEvent::CHANGED);
}

} // namespace engine::maps
