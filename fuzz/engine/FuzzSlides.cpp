/*
 * Opens arbitrary bytes as slides through readSheet. The seed serialises a slide with one filled
 * tile, one tile left at its defaults and a pencil stroke in its annotations.
 */
#include "Sheet.h"
#include "Target.h"

#include "engine/slides/WorkSpace.h"

using namespace engine::slides;

std::vector<QByteArray> fuzz::seeds()
{
    NodeData tile;
    tile.id = "1";
    tile.x = 40.5;
    tile.width = 250;
    tile.height = 120;
    tile.title = "Un volcan";
    tile.comment = "deux\nlignes";
    SlideData slide;
    slide.items = { tile, NodeData() };
    slide.annotationsXml = runtime::XmlNode::parse(
        u"<annotations><draw_data><type>pencil</type><data>10 10|200 90</data></draw_data></annotations>");
    return { slide.getXml()->write().toUtf8() };
}

void fuzz::read(const QByteArray& bytes)
{
    readSheet<WorkSpace>(bytes);
}
