/*
 * Feeds arbitrary bytes to the parser of the yem format. Each seed has a different tipo, a value
 * that mutation alone would hardly hit upon, with text that suits it.
 */
#include "Target.h"

#include "engine/exercises/format/older/YemParser.h"

using namespace engine;
using runtime::XmlNode;

std::vector<QByteArray> fuzz::seeds()
{
    // The text carries a second markup inside the XML. An escaped &lt;br> is plain text to the XML
    // parser and reaches YemParser as <br>, beside the underscores and slashes that it also finds
    // there.
    return {
        "<yem><tipo>TF</tipo><labels>V/F</labels><exe><exe><text>Vrai 1&lt;br>faux2</text></exe></exe></yem>",
        "<yem><tipo>MMC</tipo><labels>X/Y</labels><text>a_1/2_&lt;br>b_0_</text><bgimage>a</bgimage></yem>",
        "<yem><tipo>MC</tipo><text>&lt;num>1&lt;/num> Qui ?_&lt;i>lui&lt;/i>/elle_</text></yem>",
        "<yem><tipo>Tend</tipo><exe><exe><text>Le &lt;co 1>feu&lt;/co> "
        "_br/do_&lt;br/>_fume_</text></exe></exe></yem>",
        "<yem><tipo>Free</tipo><text>Q</text><suggest>Un.&lt;br>Deux.</suggest><precomp>P</precomp></yem>",
        "<yem><tipo>Digit</tipo><exe><exe><text>_a/b_ "
        "c&lt;linea>_d##+#_</text><unifbox>true</unifbox></exe></exe></yem>",
        "<yem><tipo>Drag</tipo><exe><exe><text>_a_ _b_&lt;acapo>_a_&#166;c_d</text></exe></exe></yem>",
        "<yem><tipo>DragT</tipo><labels>A/B</labels><text>a_1/b/c_ 2</text></yem>",
        "<yem><tipo>Match</tipo><exe><exe><textSX>a&lt;br>b</textSX><textDX>A&lt;br>B</textDX></exe></exe></"
        "yem>",
        "<yem><tipo>RO</tipo><shownum>true</shownum><exe><exe><text>a b a&lt;br>c d</text></exe></exe></yem>",
        "<yem><tipo>RV</tipo><exe><exe><text>a/b/a</text></exe></exe></yem>",
        "<yem><tipo>Select</tipo><labels>N/V</labels><exe><exe><text>_a1_ &lt;small>_b_</text></exe>"
        "<exedata><width>1e3</width></exedata></exe></yem>",
    };
}

void fuzz::read(const QByteArray& bytes)
{
    // YemParser takes a reference, so it is called only when there is a document. Its result is
    // dropped: the test is that parsing ends normally.
    if (const auto document = XmlNode::parse(QByteArrayView(bytes)))
        YemParser::parse(*document);
}
