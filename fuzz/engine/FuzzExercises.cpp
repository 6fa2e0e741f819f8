/*
 * Parses arbitrary bytes as exercise documents. The seeds combine nested links, popups, layouts
 * and filters with unusual numbers such as 1e9, 12.7, -3 and -0x12.
 */
#include "Target.h"

#include "engine/exercises/format/ExeParser.h"

using namespace engine;
using runtime::XmlNode;

std::vector<QByteArray> fuzz::seeds()
{
    return {
        R"(<exercice style="a,b"><fill unifbox="true" x="1e9"><maxChars>12.7</maxChars>
<item id="f1"><field x="1" y="2" width="90" height="22" explicitLines="2"/><text>a</text><solution>a|b</solution></item>
<links><link>f1|f2</link></links></fill><attempts>-3</attempts></exercice>)",
        R"(<e><background_image src="a.png"/><exe_link><qcm style="tick"><group id="g"><item id="1" fontSize="-0x12"/>
<solution>1</solution></group></qcm></exe_link><popup><image src="../b.png"/><button alpha="0.5"/></popup></e>)",
        R"(<e><layout layout_width="960"><title>T</title></layout><dropdown><item id="t"><option id="o" fontColor="-1"/>
<solution>o</solution></item></dropdown><audio resource_ref="r" x="5"/><tipo/></e>)",
        R"(<d><student><attempts>5</attempts></student><filter type="fill,qcm" params="all_proposed:false" role="*" style="a">
<attempts>1</attempts></filter><fill><charsEquivalences>a,b</charsEquivalences></fill></d>)",
    };
}

// The same bytes as what the book says of all exercises, and as an exercise.
void fuzz::read(const QByteArray& bytes)
{
    // Bytes that give no document end here, so the parser sees only what XmlNode accepts. The
    // defaults are built from the document first, because the parser takes them in its
    // constructor; the seed with filter and student elements is meant for them, the others for the
    // exercise.
    if (const auto document = XmlNode::parse(QByteArrayView(bytes)))
        ExeParser(ExerciseDefaults(document), "file:///book/").parse(document);
}
