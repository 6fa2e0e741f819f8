/*
 * Feeds small documents in the old format to DataConverter and looks for the expected piece in the
 * new one. convert() wraps the elements in the old root and gives back the text of "annotations";
 * tool() adds the shell of a tool. The first test gives no page size and keeps coordinates as they
 * are, the second gives one and gets percent.
 */
#include "engine/board/DataConverter.h"

#include <gtest/gtest.h>

using namespace engine;
using runtime::XmlNode;

namespace {

// The default page is an invalid QSizeF, with which the first test gets its coordinates unscaled:
// 10:20 stays 10 20.
std::string convert(const QString& elements, QSizeF page = {}, double percentWidth = 200)
{
    const auto legacy = XmlNode::parse("<toolBarPack>" + elements + "</toolBarPack>");
    const auto converted = DataConverter::convertLegacyAnnotationsXML(*legacy, page, percentWidth);
    return converted->child(u"annotations")->write().toStdString();
}

QString tool(const QString& children)
{
    return "<tools><tool>" + children + "</tool></tools>";
}

} // namespace

TEST(DataConverter, TurnsEveryToolIntoItsElement)
{
    const QString stroke
        = "<fillColor>0xFF0000</fillColor><borderSize>3</borderSize><borderAlpha>1</borderAlpha>"
          "<arrPoints>10:20|30:40</arrPoints>";
    const QString box = "<startX>100</startX><startY>50</startY><endX>300</endX><endY>150</endY>";
    // The colour 0xFF0000 is 16711680 in decimal. A box turns from two corners into corner and
    // size: 100, 50 to 300, 150 gives 200 by 100.
    const struct {
        QString legacy;
        const char* converted;
    } cases[] = {
        { {}, "<annotations/>" },
        { tool("<type>matita</type>" + stroke),
            "<draw_data><type>pencil</type><data>10 20|30 40</data><pos_x>0</pos_x><pos_y>0</pos_y>"
            "<color_type>16711680</color_type><line_size>3</line_size><alpha_type>1</alpha_type></"
            "draw_data>" },
        { tool("<type>matita</type><arrPoints>\n  10:20|\r\n\t30:40\n</arrPoints>"),
            "<data>10 20|30 40</data>" },
        { tool("<type>rettangolo</type><fillAlpha>0.5</fillAlpha>" + box),
            "<draw_data><type>square</type><data>100 50|200 100</data><pos_x>0</pos_x><pos_y>0</pos_y>"
            "<color_type>0</color_type><alpha_type>0.5</alpha_type></draw_data>" },
        { tool("<type>postit</type><status>open</status><text>a &lt; b</text><fontSize>14</fontSize>" + box),
            "<post_it_data><x>100</x><y>50</y><width>200</width><height>100</height>"
            "<text><![CDATA[a < b]]></text><font_size>14</font_size><color_type>0</color_type>"
            "<closed>false</closed></post_it_data>" },
        { tool("<type>gomma</type>" + box), "<annotations/>" },
        { "<spot><type>spot_rettangolo</type>" + box + "</spot>",
            "<spot_data><type>square</type><data>100 50|200 100</data></spot_data>" },
        { "<spot><type>spot_rettangolo</type><startX></startX></spot>", "<annotations/>" },
    };
    // Just a piece has to match, so a case may name no more than the part it is about.
    for (const auto& [legacy, converted] : cases)
        EXPECT_NE(convert(legacy).find(converted), std::string::npos) << converted << '\n' << convert(legacy);
}

TEST(DataConverter, CountsInPercentOfThePage)
{
    // The width counts as 200 and the height as 100: 500 / 1000 * 200 = 100, and 350 / 700 * 100 =
    // 50.
    const auto stroke = convert(tool("<type>matita</type><arrPoints>500:350</arrPoints>"), { 1000, 700 });
    EXPECT_NE(stroke.find("<data>100 50</data>"), std::string::npos);
    // Here the width counts as 100, so 512 of 1024 gives 50. The missing startY is taken as 0.
    const auto spot = convert("<spot><type>spot_rettangolo</type><startX>0</startX><endX>512</endX>"
                              "<endY>350</endY></spot>",
        { 1024, 700 }, 100);
    EXPECT_NE(spot.find("<data>0 0|50 50</data>"), std::string::npos);
}
