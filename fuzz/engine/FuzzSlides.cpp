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

// Opened, drawn and written again.
void fuzz::read(const QByteArray& bytes)
{
    const auto sheet = std::make_shared<WorkSpace>();
    sheet->resizeTo(400, 300);
    sheet->open(runtime::XmlNode::parse(bytes));
    sheet->snapshot(0.5);
    sheet->document()->write();
}
