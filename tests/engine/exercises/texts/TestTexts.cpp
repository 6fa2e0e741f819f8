/*
 * Tests how the texts of an exercise's layout and pieces of HTML become labels, and how room is
 * kept in them for other views. textsIn() walks a view tree and flattens the paragraphs to strings
 * that show bold type, raised letters and places, which the tests compare with lists. The tests
 * about room give the layout a width, have it validated and only then ask for its places.
 */
#include "engine/exercises/texts/HtmlTextDisplay.h"
#include "engine/exercises/texts/LayoutDisplay.h"

#include <gtest/gtest.h>

using namespace engine;
using runtime::RichLabel;
using runtime::XmlNode;

namespace {

// All texts below a view, a line each, with "[id]" for the places of items.
QStringList textsIn(const runtime::View& view)
{
    QStringList texts;
    if (const auto* label = dynamic_cast<const RichLabel*>(&view)) {
        for (const auto& paragraph : label->text().paragraphs) {
            QString text;
            for (const auto& span : paragraph.spans) {
                // A span with a box stands for a view to be put there, so its id is shown instead
                // of its text.
                const auto own = span.box ? '[' + span.box->id + ']' : span.text;
                const auto raised = span.style.shift ? '^' + own : own;
                // Asterisks go around a bold span by itself, so bold text with a place in it reads
                // "*dort *[fill_1]* ici*". A style that doesn't say whether it is bold counts as
                // plain.
                text += span.style.isBold.value_or(false) ? '*' + raised + '*' : raised;
            }
            // Paragraphs without text are left out. No-break spaces become underscores, so that an
            // indent can be seen in the expected strings.
            if (!text.isEmpty())
                texts << text.replace(QChar::Nbsp, '_');
        }
    }
    for (const auto& child : view.children())
        texts << textsIn(*child);
    return texts;
}

} // namespace

TEST(LayoutDisplay, ReadsItsKindsOfTexts)
{
    // References such as fill_1 and drag_1 become places, while "autre" is put into the text as a
    // word. An item with acapo set goes on under the one before: it gets an indent of four
    // no-break spaces and no letter, and the next item is b, not c.
    const std::pair<const char*, QStringList> cases[] = {
        { "<title>&lt;b>Titre&lt;/b></title><assignement>Lis.</assignement>", { "*Titre*", "Lis." } },
        { R"(<textlist><item><![CDATA[Le dragon <b>dort <tov_item ref="fill_1"/> ici</b><br/>ou là.]]></item></textlist>)",
            { "Le dragon *dort *[fill_1]* ici* ou là." } },
        { R"(<textlist><item><![CDATA[<TOV_ITEM  ref = "autre"/> x]]></item></textlist>)", { "autre x" } },
        { R"(<shownum>true</shownum><textlist style="a"><item>x</item><item acapo="true">y</item><item>z</item></textlist>)",
            { "*a. *x", "*____*y", "*b. *z" } },
        { R"(<title><b>L'hiver</b> &amp; nous</title><textlist><item>Il <tov_item ref="fill_1"/><br/>ici</item></textlist>)",
            { "*L'hiver* & nous", "Il [fill_1] ici" } }, // not as character data
        { R"(<startposition><![CDATA[un dragon <tov_item ref="drag_1"/>]]></startposition>)",
            { "un dragon [drag_1]" } },
        { R"(<list style="a"><etichette>V/F</etichette><item><head>Oui</head><option ref="o1">un</option></item></list>)",
            { "*1*. Oui", "*V*", "un" } },
        { R"(<list style="1"><item><head>Oui ?</head></item><item><option ref="o1"/></item></list>)",
            { "*1*. Oui ?" } },
        { "", {} },
    };
    for (const auto& [layout, texts] : cases) {
        const auto document = XmlNode::parse("<layout>" + QString(layout) + "</layout>");
        ASSERT_TRUE(document) << layout;
        EXPECT_EQ(textsIn(LayoutDisplay(*document, {})), texts) << layout;
    }
}

TEST(LayoutDisplay, LeavesTheRoomThatViewsNeed)
{
    const auto document = XmlNode::parse(QStringView(uR"(<layout><textlist><item>
        <![CDATA[a <tov_item ref="fill_1"/> b <tov_item ref="fill_2"/>]]></item></textlist>
        <table gap="30"><labels><item_name/><option_name>Vrai</option_name></labels>
        <item><head>Une phrase</head><option ref="o"/></item></table></layout>)"));
    // Only fill_1 has a size of its own. For the others an empty size comes back, and the layout
    // falls back to 25 by 5 in running text and 25 by 25 in the table.
    const auto text = std::make_shared<LayoutDisplay>(
        *document, [](const QString& id) { return id == "fill_1" ? QSizeF(200, 40) : QSizeF(); });
    // The narrow width leaves little beside the place of 200, so the text has to wrap without
    // pushing a place over the edge.
    for (const double width : { 700.0, 300.0 }) {
        text->wish({ .width = width });
        text->validateNow();
        // Ids are the keys, so a place given twice would count once; the three expected are two
        // gaps and one option.
        std::map<QString, QRectF> places;
        for (const auto& [id, area] : text->places())
            places[id] = area;
        ASSERT_EQ(places.size(), 3u);
        EXPECT_EQ(places["fill_1"].size(), QSizeF(200, 40));
        EXPECT_EQ(places["fill_2"].size(), QSizeF(25, 5));
        EXPECT_EQ(places["o"].size(), QSizeF(25, 25));
        for (const auto& [id, area] : places)
            EXPECT_TRUE(QRectF(0, 0, width, text->height()).contains(area)) << qPrintable(id) << width;
    }
}

TEST(LayoutDisplay, KeepsPlacesApart)
{
    const auto document = XmlNode::parse(QStringView(uR"(<layout><textlist><item><![CDATA[
        Une phrase <tov_item ref="fill_1"/> et <tov_item ref="fill_2"/>]]></item>
        <item acapo="true"><![CDATA[<tov_item ref="fill_long"/>]]></item></textlist></layout>)"));
    // Two gaps of 200 don't fit side by side in 350, so they need lines of their own. The long one
    // asks for 900 and has to be narrowed.
    const auto text = std::make_shared<LayoutDisplay>(
        *document, [](const QString& id) { return id == "fill_long" ? QSizeF(900, 90) : QSizeF(200, 30); });
    text->wish({ .width = 350 });
    text->validateNow();
    double bottom = 40; // of what stands above
    // Takes the places in reading order: a place must begin below the one before it, but less than
    // 60 further down.
    for (const auto& [id, area] : text->places()) {
        EXPECT_GT(area.top(), bottom) << qPrintable(id);
        EXPECT_LT(area.right(), 350) << qPrintable(id);
        EXPECT_LT(area.top(), bottom + 60) << qPrintable(id); // no empty line before it
        bottom = area.bottom();
    }
}

TEST(HtmlTextDisplay, KeepsTheBlanksBetweenWordsAndGaps)
{
    // Blanks between words, bold spans and gaps are kept, while those between blocks disappear.
    // The blank before a gap stays inside the bold span, as in "*est *[a]". An unclosed paragraph
    // and an unknown tag still give their text.
    const std::pair<const char*, QStringList> cases[] = {
        { "<body> <span>un <exerciseitem id='a'/> <b>mot</b> "
          "<b>fort</b></span>\n<ul><li><span>deux</span></li></ul></body>",
            { "un [a] *mot* *fort*", "deux" } },
        { "<span>10<sup>3</sup> <b>est <exerciseitem id='a'/></b></span>", { "10^3 *est *[a]" } },
        { "<p>sans</p><p>fin", { "sans", "fin" } },
        { "<x>seul</x>", { "seul" } },
    };
    for (const auto& [html, texts] : cases)
        EXPECT_EQ(textsIn(HtmlTextDisplay(html, {})), texts) << html;
}
