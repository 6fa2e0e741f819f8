/*
 * Checks map documents and node shapes by themselves, with no editor open. Markup is parsed into a
 * map, which is either written out and compared as text or read through the fields of its nodes.
 * Two helpers wrap a few elements into a whole document, so that a case spells out just the fields
 * it is about. The shapes are measured around a fixed rectangle of texts, against numbers worked
 * out beforehand.
 */
#include "engine/maps/ConfigApp.h"
#include "engine/maps/MapData.h"
#include "engine/maps/NodeShape.h"

#include <gtest/gtest.h>

#include <cmath>

namespace engine::maps {
namespace {

using runtime::XmlNode;

// Both pieces go in with a single call of arg, so a percent sign and digit within the items
// wouldn't be taken for the place of the links.
MapData mapOf(const QString& items, const QString& links = {})
{
    return MapData(XmlNode::parse(
        QString("<map_data><id>7</id><name>Carte</name><items>%1</items><links>%2</links></map_data>")
            .arg(items, links)));
}

// Returned by value, since the map that holds the node ends with this statement.
NodeData nodeOf(const QString& fields)
{
    return mapOf("<item>" + fields + "</item>").items.at(0);
}

TEST(MapData, NewMapIsWrittenWithEmptyLists)
{
    const auto document = MapData().getXml()->write();
    EXPECT_EQ(document.toStdString(),
        "<map_data><id><![CDATA[]]></id><name><![CDATA[Nouvelle carte mentale]]></name><items/><links/>"
        "</map_data>");
    // The empty id that was just written isn't read back as empty but as "-1", the id of a map
    // without one. A document with another root is read as a new map.
    EXPECT_EQ(MapData(XmlNode::parse(document)).id, "-1");
    EXPECT_EQ(MapData(XmlNode::parse(u"<other/>")).name, "Nouvelle carte mentale");
}

// What others wrote comes back as they would read it, element by element.
TEST(MapData, WritesWhatItReads)
{
    // The title is "a <b>]]> c". Its "]]>" would end a CDATA section, so "]]" closes the first
    // section and ">" opens a second one.
    const QString item
        = "<item><id><![CDATA[1]]></id><layout><![CDATA[layoutVerTitle]]></layout>"
          "<title><![CDATA[a <b>]]]]><![CDATA[> c]]></title><hasDescription><![CDATA[true]]></hasDescription>"
          "<description><![CDATA[d]]></description><x>606.5</x><y>-3</y><width>160</width><height>60</height>"
          "<titleSize>14</titleSize><titleBold>true</titleBold><titleItalic>false</titleItalic>"
          "<titleColor>3355443</titleColor><descriptionSize>12</descriptionSize>"
          "<descriptionBold>false</descriptionBold><descriptionItalic>true</descriptionItalic>"
          "<descriptionColor>0</descriptionColor><graphicColor>29116</graphicColor>"
          "<cropRect x=\"1\" y=\"2\" w=\"3.5\" h=\"4\"/><shape>maplib.skins.shapes::RhombShapeSkin</shape>"
          "<media><id><![CDATA[12]]></id><type><![CDATA[3]]></type><previewWidth>0</previewWidth>"
          "<previewHeight>0</previewHeight><title><![CDATA[null]]></title><code><![CDATA[photo]]></code>"
          "</media></item>";
    // The end node 9 is not among the items. Reading keeps such a link all the same.
    const QString link
        = "<link><id><![CDATA[2]]></id><type><![CDATA[typeOwn]]></type><label><![CDATA[]]></label>"
          "<labelStyle><![CDATA[labelStyleBox]]></labelStyle><startNodeId><![CDATA[1]]></startNodeId>"
          "<endNodeId><![CDATA[9]]></endNodeId><startPoint x=\"606.5\" y=\"1\"/>"
          "<endPoint x=\"864\" y=\"482\"/><weight>5</weight><color>37445</color></link>";
    const auto map = mapOf(item, link);
    // Compared as text, so the order of the elements, the CDATA sections and the form of numbers
    // such as 606.5 count too.
    EXPECT_EQ(map.items.at(0).getXml()->write().toStdString(), item.toStdString());
    EXPECT_EQ(map.links.at(0).getXml()->write().toStdString(), link.toStdString());
}

TEST(MapData, OddValuesHaveOneMeaning)
{
    using Check = bool (*)(const NodeData&);
    // Each case gives the content of one item and what must hold once it is read. The lambdas
    // capture nothing, which lets them become plain function pointers.
    const std::pair<const char*, Check> cases[] = {
        { "",
            [](auto& node) {
                return node.shape == Shape::Rectangle && node.width == 160;
            } },
        { "<shape>skins.shapes::RhombShapeSkin</shape>",
            [](auto& node) {
                // The package before the name differs from the one in the test above, and the
                // shape is still recognised.
                return node.shape == Shape::Rhomb;
            } },
        { "<shape>circle</shape>",
            [](auto& node) {
                return node.shape == Shape::Ellipse;
            } },
        { "<hasDescription>TRUE</hasDescription>",
            [](auto& node) {
                // Case matters: "TRUE" is not "true" and so counts as false.
                return !node.hasDescription;
            } },
        { "<titleColor>abc</titleColor>",
            [](auto& node) {
                return node.titleColor == 0;
            } },
        { "<titleColor>-1</titleColor>",
            [](auto& node) {
                // Wraps around as an unsigned number of 32 bits: 4294967296 - 1.
                return node.titleColor == 4294967295;
            } },
        { "<titleColor>12.9</titleColor>",
            [](auto& node) {
                // The fraction is cut off; rounding would give 13.
                return node.titleColor == 12;
            } },
        { "<x>abc</x>",
            [](auto& node) {
                // The field keeps NaN, which is written again below, while the area used for
                // layout falls back to 0.
                return std::isnan(node.x) && node.area().x() == 0;
            } },
        { "<x>1e300</x>",
            [](auto& node) {
                return node.area().x() < 100000;
            } },
        { "<title></title>",
            [](auto& node) {
                return node.title == ConfigApp::NODE_DEFAULT_TITLE;
            } },
        { "<media><id></id><type>3</type></media>",
            [](auto& node) {
                // Without an id there is no media, whatever type is given.
                return node.media.isEmpty();
            } },
    };
    for (const auto& [fields, isRight] : cases)
        EXPECT_TRUE(isRight(nodeOf(fields))) << fields;
    EXPECT_TRUE(nodeOf("").getXml()->write().contains("<id><![CDATA[null]]></id>"));
    EXPECT_TRUE(nodeOf("<x>abc</x>").getXml()->write().contains("<x>NaN</x>"));
}

TEST(NodeShape, LiesAroundItsTextsAndEndsLines)
{
    const QRectF texts(100, 100, 160, 60);
    const auto middle = texts.center();
    struct Case {
        Shape shape;
        QRectF box;
        QPointF towards, edge;
        QPointF outside; // in the corner of the box
    };
    // Worked out from texts of 160 x 60 around 180, 130. The rectangle adds 5 on each side: 170 x
    // 70. The rhomb doubles both sides: 320 x 120. The ellipse takes them times the root of 2,
    // 226.274 x 84.853, and so passes through the corners of the texts, such as 260, 160.
    const Case cases[] = {
        { Shape::Rectangle, { 95, 95, 170, 70 }, { 500, 130 }, { 265, 130 }, { 94, 94 } },
        { Shape::Rhomb, { 20, 70, 320, 120 }, { 180, -500 }, { 180, 70 }, { 30, 80 } },
        { Shape::Ellipse, { 66.863, 87.574, 226.274, 84.853 }, { 260, 160 }, { 260, 160 }, { 70, 90 } },
    };
    for (const auto& [kind, box, towards, edge, outside] : cases) {
        const NodeShape shape(kind, texts);
        EXPECT_NEAR(shape.box().left(), box.left(), 0.001);
        EXPECT_NEAR(shape.box().top(), box.top(), 0.001);
        EXPECT_NEAR(shape.box().width(), box.width(), 0.001);
        EXPECT_NEAR(shape.box().height(), box.height(), 0.001);
        EXPECT_LT(QLineF(shape.edgeTowards(towards), edge).length(), 0.001) << int(kind);
        EXPECT_TRUE(shape.contains(middle));
        EXPECT_FALSE(shape.contains(outside)) << int(kind);
        // From the middle to itself there is no direction, so the middle is the answer.
        EXPECT_EQ(shape.edgeTowards(middle), middle) << "a node on top of another one";
    }
    // The first colour gets a pale partner, the second comes back unchanged.
    EXPECT_EQ(getColor2(0xF7931E), 0xFFF3E7u);
    EXPECT_EQ(getColor2(0x5569DB), 0x5569DBu) << "a colour of texts";
}

} // namespace
} // namespace engine::maps
