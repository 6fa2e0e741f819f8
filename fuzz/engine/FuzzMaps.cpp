/*
 * Opens arbitrary bytes as a map through readSheet, which also draws and writes it. The seed is
 * serialised from the data types, so it follows the format they write.
 */
#include "Sheet.h"
#include "Target.h"

#include "engine/maps/WorkSpace.h"

using namespace engine::maps;

std::vector<QByteArray> fuzz::seeds()
{
    auto first = NodeData::made(), second = NodeData::made();
    first.shape = Shape::Ellipse;
    first.hasDescription = true;
    first.description = "deux\nlignes";
    second.x = 606.5;
    second.titleSize = 16;
    // Refers to the nodes by id, so both must be made first.
    auto link = LinkData::made(first.id, second.id);
    link.type = LinkData::TYPE_ARROW_DOUBLE;
    link.label = "cause";
    MapData map;
    map.items = { first, second };
    map.links = { link };
    return { map.getXml()->write().toUtf8() };
}

void fuzz::read(const QByteArray& bytes)
{
    readSheet<WorkSpace>(bytes);
}
