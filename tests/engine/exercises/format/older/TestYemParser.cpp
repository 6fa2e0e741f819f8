/*
 * Checks the conversion of older exercises, whose questions and answers are written as marks in
 * plain text, into the XML that ExeParser reads. Sources are built from a type, a text and further
 * elements; the converted tree is boiled down to strings of ids, texts, solutions and page lines.
 * Some types mix what they show at random, so comparisons sort the entries and rely on ids that do
 * not depend on the order. Converted exercises are also handed to ExeParser, which shows that both
 * steps fit together.
 */
#include "engine/exercises/format/ExeParser.h"
#include "engine/exercises/format/older/YemParser.h"

#include <gmock/gmock.h>

#include <QSet>

using namespace engine;
using runtime::XmlNode;

namespace {

QString older(const QString& type, const QString& text, const QString& more = {})
{
    // The text is escaped, so its tags arrive as characters inside the element, as the older
    // format has them. What comes in "more" goes in unchanged, and therefore the cases escape the
    // tags there by hand.
    const auto written = text.toHtmlEscaped();
    return "<yem><tipo>" + type + "</tipo><exe><exe><text>" + written + "</text>" + more
        + "</exe></exe></yem>";
}

// Gives null when the exercise has nothing to answer. The source itself must be well formed,
// because the parsed node is dereferenced.
XmlNode::Ptr convert(const QString& exercise)
{
    return YemParser::parse(*XmlNode::parse(exercise));
}

// "id text=solution" of all that has an id, whatever the order.
QString items(const XmlNode& activity)
{
    QStringList found;
    for (const auto* name : { "group", "item", "option", "draggable", "target", "type" }) {
        for (const auto& element : activity.descendants(QString(name))) {
            const auto id = element->attribute(u"id"), text = element->childText(u"text");
            if (id.isEmpty())
                continue;
            // A solution stands either in a child element or, for words to be put in order, in an
            // attribute. With one of the two empty, joining them gives the other.
            const auto solution = element->childText(u"solution") + element->attribute(u"solutionOrder");
            found << id + (text.isEmpty() ? "" : ' ' + text) + (solution.isEmpty() ? "" : '=' + solution);
        }
    }
    // Sorting takes out the random order of mixed tiles, so one expected string fits every run.
    found.sort();
    return found.join("; ");
}

// The lines on the page, with the ids of what stands in them.
QString lines(const XmlNode& layout)
{
    QStringList found;
    for (const auto* list : { "list", "table", "textlist" }) {
        for (const auto& line : layout.elements(QString(list))) {
            for (const auto& item : line->elements(u"item")) {
                // A line with a head shows its question there; otherwise the item's own text is
                // the line.
                auto text = item->child(u"head") ? item->childText(u"head") : item->text();
                // A reference to a gap is shortened to its id in brackets, and a "+" marks an item
                // that has acapo set to true.
                text.replace("<tov_item ref=\"", "[").replace("\"/>", "]");
                found << (item->attribute(u"acapo") == u"true" ? "+" + text : text);
            }
        }
    }
    return found.join("; ");
}

} // namespace

TEST(YemParser, convertsEveryType)
{
    struct Case {
        QString type, text, more, activity, items, lines;
    };
    // The answers hide in the text. In TF a digit at the end names the right label: "collé2" gives
    // TF_2=TF_2_2, and 0 gives no solution. In MC and Tend italics mark the right choice, and a
    // lone choice is its own solution. In Digit a raised 3 accepts both "10³" and "103". Equal
    // words are interchangeable: both cards with "eau" fit both of its targets, and "un/deux/un"
    // allows "un" at 1 and 3. In DragT, Alpes without a number and Loin with 9 for two labels
    // belong to no column.
    const Case cases[] = {
        { "TF", "Vrai 1<br>collé2 <BR/> rien 0", "<labels>V/F</labels>", "qcm",
            "TF_1=TF_1_1; TF_1_1; TF_1_2; TF_2=TF_2_2; TF_2_1; TF_2_2; TF_3; TF_3_1; TF_3_2",
            "Vrai ; collé; rien " },
        { "MMC", "a_1/2_<br>sans<br>b_0_", "<labels>X/Y</labels>", "qcm",
            "MMC_1=MMC_1_1|MMC_1_2; MMC_1_1; MMC_1_2; MMC_3; MMC_3_1; MMC_3_2", "a; b" },
        { "MC", "sans<br><num>1</num> Qui ?_<i>lui</i>/elle_", "", "qcm", "MC_2=MC_2_0; MC_2_0; MC_2_1",
            "<b>1</b> Qui ?" },
        { "Tend", "Le <em>feu</em> _<i>brûle</i>/dort_<br><co 1>et</co> _fume_.", "", "dropdown",
            "tend_1=tend_1_1; tend_1_1 brûle; tend_1_2 dort; tend_2=tend_2_1; tend_2_1 fume",
            "Le <i>feu</i> [tend_1]; et [tend_2]." },
        { "Tend", "Le _<u>chat</u>/m<sup>2</sup>/dix&nbsp;mille_", "", "dropdown",
            "tend_1=tend_1_1; tend_1_1 chat; tend_1_2 m²; tend_1_3 dix\u00A0mille", "Le [tend_1]" },
        { "Free", "Pourquoi ?",
            "<suggest>Un.&lt;br>Deux.</suggest><precomp>Parce\r\nqu&amp;#39;&lt;b>il&lt;/b></precomp>",
            "fill", "Free_1 Parce qu'il=Un.\nDeux.", "Pourquoi ?; " },
        { "Digit", "Le _<b>magma</b>/lave_ monte<linea>et _sort##+#_.", "<unifbox>True</unifbox>", "fill",
            "fill_1=magma|lave; fill_2 sort=sort", "Le [fill_1] monte; +et [fill_2]." },
        { "Digit",
            "3 _&lt;_ 5, _dix&nbsp;mille_ _<u>chat</u>_<br>10<sup>3</sup> = _10<sup>3</sup>_ _2<sup>n</sup>_",
            "", "fill", "fill_1=<; fill_2=dix\u00A0mille; fill_3=chat; fill_4=10³|103; fill_5=2ⁿ|2n",
            "3 [fill_1] 5, [fill_2] [fill_3]; 10<sup>3</sup> = [fill_4] [fill_5]" },
        { "Drag", "_eau_ et _feu_<br>_eau_<acapo>fin¦air_terre¦rien", "", "drag",
            "drag_01 eau; drag_02 feu; drag_03 eau; drag_101 air; drag_102 terre; target_01=drag_01|drag_03; "
            "target_02=drag_02; target_03=drag_01|drag_03",
            "[target_01] et [target_02]; [target_03]; +fin" },
        { "DragT", "Etna_1/Alpes/Fuji_ 2 /Loin_9", "<labels>Europe/Asie</labels>", "drag",
            "drag_01 Etna; drag_02 Alpes; drag_03 Fuji; drag_04 Loin; tgtm_01=drag_01; tgtm_02=drag_03", "" },
        { "DragT", "x<sup>2</sup>_2/<b>mot</b>_1/table_1", "<labels>Nom/&lt;i>Formule&lt;/i></labels>",
            "drag",
            "drag_01 x<sup>2</sup>; drag_03 <b>mot</b>; drag_05 table; tgtm_01=drag_03|drag_05; "
            "tgtm_02=drag_01",
            "" },
        { "DragT", "cheval > chevaux_1/bal > bals_2/a<b_3/>_1", "<labels>&gt;/&lt;/=</labels>", "drag",
            "drag_01 cheval > chevaux; drag_02 bal > bals; drag_03 a<b; drag_04 >; tgtm_01=drag_01|drag_04; "
            "tgtm_02=drag_02; tgtm_03=drag_03",
            "" },
        { "Match", "", "<textSX>a&lt;br>b</textSX><textDX>A&lt;br>B&lt;br>C</textDX>", "match",
            "match_01 a; match_02 b; match_03 A; match_04 B; match_05 C", "" },
        { "RO", "Le chat et le chien<br>!Il+ dort#", "", "order",
            "group_01; group_02; order_01 Le=1; order_02 chat=2; order_03 et=3; order_04 le=4; order_05 "
            "chien=5; "
            "order_06 Il=6; order_07 dort=7",
            "" },
        { "RO", "<font color=\"red\">L&#39;eau</font><br />dort!", "", "order",
            "group_01; group_02; order_01 L&#39;eau</font>=1; order_02 dort=2", "" },
        { "RV", "<b>un</b>/deux", "", "order", "group_; order_01 <b>un</b>=1; order_02 deux=2", "" },
        { "RV", "a<b/c>d<br />e/<img src=\"a_b.png\"/>f", "", "order",
            "group_; order_01 a<b=1; order_02 c>d<br />e=2; order_03 <img src=\"a_b.png\"/>f=3", "" },
        { "RV", "a<img src='a_b.png'/>/b<br\n/>c", "", "order",
            "group_; order_01 a<img src='a_b.png'/>=1; order_02 b<br\n/>c=2", "" },
        { "RV", "un/deux/un", "", "order", "group_; order_01 un=1|3; order_02 deux=2; order_03 un=1|3", "" },
        { "Select", "Le <b>chat1</b> _dort2_<br><br>_ici_", "<labels>Nom/&lt;i>Verbe&lt;/i></labels>",
            "marker", "m_01 Le chat1 <select type='t02'>dort</select>; m_02 _ici_; t01; t02", "" },
    };
    // Ids count places in the source, not results. MMC skips the line without an answer but goes
    // on with MMC_3. In DragT the slash of a closing tag counts too, so five pieces give drag_01,
    // drag_03 and drag_05. Saved answers refer to these ids, so closing such gaps would attach
    // them to other words.
    for (const auto& [type, text, more, activity, expected, page] : cases) {
        const auto converted = convert(older(type, text, more));
        ASSERT_TRUE(converted) << qPrintable(type);
        // The activity is dereferenced below, so a missing one must end the test here.
        ASSERT_TRUE(converted->child(activity)) << qPrintable(type);
        EXPECT_EQ(items(*converted->child(activity)), expected);
        EXPECT_EQ(lines(*converted->child(u"layout")), page);
        // The tree is written out and parsed again, so it must also survive as text before
        // ExeParser reads it.
        EXPECT_TRUE(ExeParser(ExerciseDefaults(), "file:///book/").parse(XmlNode::parse(converted->write())));
    }
}

TEST(YemParser, answersNothingWhereThereIsNothingToAnswer)
{
    // The text has no underscores to mark an answer, and Match looks for its two columns in
    // elements of their own, which are missing here.
    for (const auto* type : { "tf", "MMC", "MC", "Tend", "Digit", "Drag", "Match" })
        EXPECT_FALSE(convert(older(type, "Un texte."))) << type;
    // Here even the inner elements are absent, so the conversion must cope without a text to read.
    for (const auto* type : { "RO", "RV", "Match", "Drag" })
        EXPECT_FALSE(convert(QString("<yem><tipo>%1</tipo></yem>").arg(type))) << type;
    EXPECT_FALSE(convert(older("Select", "<br>")));
    // An open question needs no solution, so it is converted even when it is empty.
    EXPECT_TRUE(convert(older("Free", "")));
}

// Saved answers find the same words again, however these were mixed.
TEST(YemParser, mixesWhatIsShownAndKeepsTheIds)
{
    QStringList texts;
    for (int at = 1; at <= 120; ++at)
        texts << QString("m%1").arg(at);
    // With 120 words, two mixes come out alike by chance once in 120! times, so the test for a
    // difference below does not fail at random. For Match the long column is the right one.
    const QString sources[] = {
        older("RO", texts.join(' ')),
        older("RV", texts.join('/')),
        older("Match", "", "<textSX>a</textSX><textDX>" + texts.join("&lt;br&gt;") + "</textDX>"),
        older("Drag", '_' + texts.join("_ _") + "_¦autre"),
    };
    for (const auto& source : sources) {
        const auto first = convert(source), second = convert(source);
        // The written form keeps the order shown and must differ. The sorted entries must agree,
        // which means that a word has the same id in both runs.
        EXPECT_NE(first->write(), second->write());

        const auto ids = items(*first).split("; ");
        EXPECT_EQ(ids, items(*second).split("; "));
        QSet<QString> different;
        // The id ends at the first space. Since a set drops duplicates, it is smaller than the
        // list as soon as an id occurs twice.
        for (const auto& id : ids)
            different << id.section(' ', 0, 0);
        EXPECT_EQ(different.size(), ids.size()) << "an id stands for two words";
    }
}

TEST(YemParser, joinsEachLineWithItsPartner)
{
    // Ids run on from the left column into the right: a, b, c are 1 to 3 and A, B are 4 and 5. The
    // partner is the left number plus the size of the left column, 1 + 3 = 4. For c this gives
    // match_06, which no line has.
    const auto converted
        = convert(older("Match", "", "<textSX>a&lt;br>b&lt;br>c</textSX><textDX>A&lt;br>B</textDX>"));
    QStringList links;
    for (const auto& link : converted->descendants(u"link"))
        links << link->attribute(u"item1") + '-' + link->attribute(u"item2");
    // The last one is without a partner.
    EXPECT_EQ(links, QStringList({ "match_01-match_04", "match_02-match_05", "match_03-match_06" }));
}

TEST(YemParser, givesEachPictureAButtonOfItsOwn)
{
    // An image name without an ending gets ".jpg", while "Carte.PNG" keeps its own. The empty
    // bgimage makes no popup, so two remain, and the background picture comes before the other.
    const auto more = "<exeimg>coupe</exeimg><bgimage>Carte.PNG</bgimage><bgimage/><info>&lt;em>Lis&lt;/em> "
                      "&lt;b>bien&lt;/b>.</info><audio>lire.mp3</audio>";
    const auto converted = convert(older("Free", "Décris.", more));
    const auto content = ExeParser(ExerciseDefaults(), "file:///book/").parse(converted);
    ASSERT_TRUE(content);
    ASSERT_EQ(content->popups.size(), 2u);
    const auto &map = content->popups[0], &section = content->popups[1];
    EXPECT_EQ(map.images[0].source, "file:///book/Carte.PNG");
    EXPECT_EQ(section.images[0].source, "file:///book/coupe.jpg");
    // Overlapping buttons would leave one picture partly or wholly out of reach.
    EXPECT_FALSE(map.button->area.intersects(section.button->area));
    EXPECT_EQ(content->audio["source"].toText(), "file:///book/lire.mp3");
    // Bold survives in the instructions, whereas the em tags are dropped and their word stays.
    EXPECT_EQ(content->layout->childText(u"assignement"), "Lis <b>bien</b>.");

    // Nothing to compare with: neither checked nor solved.
    EXPECT_FALSE(content->settings.student.enableCheckButton);
    EXPECT_FALSE(content->settings.student.enableSolutionsButton);
    EXPECT_EQ(content->settings.student.attempts, 5);
}
