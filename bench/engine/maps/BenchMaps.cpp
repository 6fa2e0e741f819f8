/*
 * Times the map's WorkSpace against PlainMap, which paints the same MapData into a plain window.
 * One comparison drags a node on which many links meet, back and forth by one step; the other
 * opens the map from its XML text until it is shown. Both take the map that largeMap() builds, so
 * nodes, places and colours are the same on either side.
 */
#include "Floor.h"
#include "PlainWindow.h"

#include "engine/maps/WorkSpace.h"
#include "runtime/views/Stage.h"

#include <QApplication>

using namespace runtime;
using namespace engine::maps;

namespace {

constexpr QSize Screen(2048, 1536);
constexpr int Columns = 10, Rows = 20;
constexpr int Hub = Columns * Rows / 2 + Columns / 2; // ten links meet there

QString idOf(int node)
{
    // Ids count from 1, indices from 0: the hub has index 105 and id 106.
    return QString::number(node + 1);
}

MapData largeMap()
{
    MapData map;
    for (int index = 0; index < Columns * Rows; ++index) {
        auto node = NodeData::made();
        node.id = idOf(index);
        node.title = "Idée " + node.id;
        // Index 105 is in column 5 of row 10, at 1030, 768. The last node starts at 1846, 1452, so
        // every node begins within Screen.
        node.x = 10 + index % Columns * 204;
        node.y = 8 + index / Columns * 76;
        node.shape = Shape(index % 3 == 2 ? 1 : 0);
        map.items.push_back(node);
    }
    // One link starts at each node but the hub, which makes 199. Those from 93 to 102 go to the
    // hub, the others to the next node, and the modulo leads the last one back to the first.
    for (int index = 0; map.links.size() < 199; ++index) {
        if (index == Hub)
            continue;
        const bool isOfHub = index >= Hub - 12 && index < Hub - 2;
        map.links.push_back(
            LinkData::made(idOf(index), idOf(isOfHub ? Hub : (index + 1) % (Columns * Rows))));
    }
    return map;
}

QRectF areaOf(const NodeData& node)
{
    return { node.x, node.y, node.width, node.height };
}

// The map with nothing between it and the painter.
class PlainMap {
public:
    explicit PlainMap(const MapData& map)
        : _map(map)
    {
        // Links name their nodes by id, so the centres are kept by id and no link has to search
        // the nodes.
        for (const auto& node : _map.items)
            _places[node.id] = areaOf(node).center();
    }
    // Links run from centre to centre and are drawn first, so that the nodes cover their ends.
    // What lies outside the region is skipped.
    void draw(QPainter& painter, const QRectF& region = { {}, Screen })
    {
        painter.setRenderHint(QPainter::Antialiasing);
        painter.fillRect(region, Qt::white);
        for (const auto& link : _map.links) {
            const auto from = _places[link.startNodeId], to = _places[link.endNodeId];
            // A level or upright link has a box without height or width, which for Qt intersects
            // nothing, hence the 2 on each side. The box is normalized since a link may also run
            // to the left or upwards.
            if (!QRectF(from, to).normalized().adjusted(-2, -2, 2, 2).intersects(region))
                continue;
            painter.setPen(QPen(theme::rgb(link.color), link.weight));
            painter.drawLine(from, to);
        }
        for (const auto& node : _map.items) {
            const NodeShape shape(node.shape, areaOf(node));
            if (!shape.box().intersects(region))
                continue;
            painter.setPen(QPen(theme::rgb(node.graphicColor), 1.5));
            painter.setBrush(theme::rgb(getColor2(node.graphicColor)));
            shape.draw(painter);
            painter.setPen(Qt::black);
            painter.setFont(theme::font(node.titleSize));
            painter.drawText(areaOf(node), Qt::AlignCenter, node.title);
        }
    }
    // The node and its links, as wide as they are.
    QRegion coveredBy(int index, QPointF by) const
    {
        const auto& node = _map.items[std::size_t(index)];
        QRegion region;
        for (const auto& shift : { QPointF(), by }) {
            // The node counts both where it stands and where the step takes it, since one place is
            // uncovered and the other filled.
            region += areaOf(node).translated(shift).adjusted(-8, -8, 8, 8).toAlignedRect();
            for (const auto& link : _map.links) {
                if (link.startNodeId == node.id || link.endNodeId == node.id)
                    region += QRectF(_places[link.startNodeId] + shift, _places[link.endNodeId])
                                  .normalized()
                                  .adjusted(-2, -2, 2, 2)
                                  .toAlignedRect();
            }
        }
        return region;
    }

private:
    const MapData _map;
    // Mutable since operator[] isn't const and coveredBy() is. An unknown id would be added with a
    // null point, so links may only name nodes of the map.
    mutable std::map<QString, QPointF> _places;
};

void compareDragging(bench::Floors& floors, const MapData& map)
{
    auto stage = Stage::create(Screen);
    stage->openWindow("Map");
    auto sheet = stage->content().make<WorkSpace>();
    sheet->fillParent();
    sheet->open(map.getXml());
    stage->showNow();
    const auto start = sheet->content().toStage(areaOf(map.items[Hub]).center());
    stage->press(start);
    // Gets the drag under way before the clock runs, so that only steps within it are measured.
    stage->move(start + QPointF(20, 0));

    constexpr QPointF Step(3, 2);
    PlainMap plain(map);
    const auto covered = plain.coveredBy(Hub, Step);
    bench::PlainWindow window(
        Screen, [&](QPainter& painter) { plain.draw(painter, covered.boundingRect()); });
    bool isThere = false;
    floors.compare(
        "a step of dragging a node with ten links, 200 nodes in sight", 1.5,
        [&] {
            isThere = !isThere;
            // Goes between two places 3, 2 apart, so that the node really moves each time and yet
            // never wanders off.
            stage->move(start + QPointF(20, 0) + (isThere ? Step : QPointF()));
            stage->update();
            QCoreApplication::processEvents(); // paints what has changed
        },
        [&] { window.repaint(covered); });
}

void compareOpening(bench::Floors& floors, const MapData& map)
{
    // Written before anything is timed. Both sides start from this text and both pay for parsing
    // it.
    const auto text = map.getXml()->write();
    auto stage = Stage::create(Screen);
    stage->openWindow("Map");
    auto sheet = stage->content().make<WorkSpace>();
    sheet->fillParent();
    stage->showNow();

    // Empty until the floor first runs, while the window may have to paint earlier.
    std::unique_ptr<PlainMap> plain;
    bench::PlainWindow window(Screen, [&](QPainter& painter) {
        if (plain)
            plain->draw(painter);
    });
    floors.compare(
        "opening a map of 200 nodes until it is seen", 3,
        [&] {
            sheet->open(XmlNode::parse(text));
            stage->showNow();
        },
        [&] {
            plain = std::make_unique<PlainMap>(MapData(XmlNode::parse(text)));
            window.repaint();
        });
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);
    const auto map = largeMap();
    compareDragging(floors, map);
    compareOpening(floors, map);
}
