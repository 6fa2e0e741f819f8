/*
 * Checks how the XML of an exercise becomes content: activities with their inherited options,
 * popups, media, file addresses, and settings for teacher and student. Exercise and book defaults
 * are written as short strings, parsed together, and compared field by field. Values written in
 * the exercise are laid over the defaults, and filters decide from the activities and the style
 * whether a default applies. What cannot be read gives an empty optional, so tests that look
 * deeper first make sure that there is content.
 */
#include "engine/exercises/format/ExeParser.h"

#include <gmock/gmock.h>

using namespace engine;
using runtime::XmlNode;
using testing::ElementsAre;

namespace {

// An empty defaults string stands for a book without defaults and passes a null node. The address
// is the folder against which file names in the exercise are resolved.
std::optional<ExerciseContent> parse(const QString& exercise, const QString& defaults = {})
{
    const auto book = defaults.isEmpty() ? nullptr : XmlNode::parse(defaults);
    return ExeParser(ExerciseDefaults(book), "file:///book/ex/").parse(XmlNode::parse(exercise));
}

// Picks the activities of one kind out of the variants and keeps their order. The result holds
// copies, so it does not depend on the content living on.
template <class Content>
std::vector<Content> all(const ExerciseContent& content)
{
    std::vector<Content> found;
    for (const auto& activity : content.activities) {
        if (const auto* one = std::get_if<Content>(&activity))
            found.push_back(*one);
    }
    return found;
}

const QString Gap = "<fill><item id='a'/></fill>";
const QString Choice = "<qcm><group id='g'><item id='b'/></group></qcm>";

} // namespace

TEST(ExeParser, takesEachValueFromTheNearestLevelThatGivesIt)
{
    // Values are sought from the item outwards: item, group, activity, then the defaults of the
    // book. The pieces are chosen so that a value is missing, empty or senseless at one level and
    // given at another.
    const auto content = parse(R"(<e>
        <qcm fontSize="24" fontColor="0x0000FF"><correctable/>
            <group id="g" multiple="true" x="7"><solution>2|3</solution><proposed>true</proposed>
                <item id="1" fontSize="senseless" x="9"/><item id="2" fontColor="#FF0000"/></group></qcm>
        <fill><maxChars>12.7</maxChars><fillFreeText>kind</fillFreeText>
            <item id="a"><charsEquivalences>a,b</charsEquivalences><fillFreeText/></item>
            <item id="b"><text>un</text><solution>x|y</solution>
                <field x="1" y="2" width="30" height="20" explicitLines="2"/></item></fill></e>)",
        R"(<d><qcm align="left" fontSize="9"><correctable>yes</correctable></qcm>
            <fill><caseSensitive>false</caseSensitive></fill><dropdown><correctable>false</correctable></dropdown></d>)");
    ASSERT_TRUE(content);

    // Taken by value, as the vector from all() is gone at the end of the statement.
    const auto group = all<QcmContent>(*content).at(0).items.at(0);
    ASSERT_EQ(group.fields.size(), 2u);
    // The tie holds references, so both names stand for the fields inside group.
    const auto& [first, second] = std::tie(group.fields[0], group.fields[1]);
    // "senseless" is no number and is passed over, so the 24 of the activity counts, before the 9
    // of the defaults. A colour is treated differently: an unreadable one gives black and not the
    // blue of the activity.
    EXPECT_EQ(first.styleOptions.fontSize, 24);
    EXPECT_EQ(first.styleOptions.align, "left");
    EXPECT_EQ(first.styleOptions.fontColor, 0x0000FFu);
    EXPECT_EQ(second.styleOptions.fontColor, 0u); // no number: black
    EXPECT_EQ(first.styleOptions.x, 9);
    EXPECT_EQ(second.styleOptions.x, 7);
    // A size that is given nowhere is NaN. Compare it with std::isnan, since NaN equals nothing,
    // not even itself.
    EXPECT_TRUE(std::isnan(second.styleOptions.width));
    // The empty element in the activity already counts as given and hides the "yes" of the
    // defaults.
    EXPECT_FALSE(first.options.correctable);
    EXPECT_TRUE(first.options.proposed);
    // The group's "2|3" lists the ids of the right items: item 1 is not among them, item 2 is, and
    // 3 matches nothing here.
    EXPECT_FALSE(first.solution);
    EXPECT_TRUE(second.solution);

    const auto gaps = all<FillContent>(*content).at(0).items;
    // A list on the item replaces the inherited one instead of adding to it: one pair for "a",
    // while "b" keeps the five built in.
    EXPECT_EQ(gaps.at(0).options.charsEquivalences.size(), 1u);
    // An empty element overrides as well, so "a" loses the "kind" that "b" inherits.
    EXPECT_EQ(gaps.at(0).options.freeAnswerText, "");
    EXPECT_EQ(gaps.at(1).options.charsEquivalences.size(), 5u);
    EXPECT_EQ(gaps.at(1).options.freeAnswerText, "kind");
    // 12.7 is cut to a whole number, not rounded to 13.
    EXPECT_EQ(gaps.at(1).options.maxChars, 12);
    EXPECT_FALSE(gaps.at(1).options.caseSensitive);
    EXPECT_EQ(gaps.at(1).solution, QStringList({ "x", "y" }));
    EXPECT_EQ(gaps.at(1).fields.at(0).box, QRectF(1, 2, 30, 20));
    EXPECT_EQ(gaps.at(1).fields.at(0).lines, 2);
}

TEST(ExeParser, readsActivitiesKindByKindAndTheLinkedOnesLast)
{
    // The choice is written first but comes last in the result, behind the gaps. Among these, "l"
    // from the link element moves behind "c", which is written after it.
    const auto content = parse("<e>" + Choice + Gap
        + "<exe_link><fill><item id='l'/><links><link>l|m</link></links></fill></exe_link>"
          "<fill><item id='c'/><links><link>c|d</link><link/></links></fill></e>");
    ASSERT_TRUE(content);

    QStringList read;
    // The number counts the linked sets. Of the two links of "c" the empty one is dropped, which
    // leaves 1; the links of "l" add no set, as the activity itself is marked as linked.
    for (const auto& fill : all<FillContent>(*content))
        read << fill.items.at(0).id + (fill.linked ? " linked" : "")
                + QString::number(fill.linkedItems.size());
    EXPECT_EQ(read, QStringList({ "a0", "c1", "l linked0" }));
    EXPECT_TRUE(std::holds_alternative<QcmContent>(content->activities.back()));
}

TEST(ExeParser, showsNothingOfWhatItCannotRead)
{
    // An empty tipo element does no harm, but one with an unknown kind makes the whole exercise
    // unreadable, even deep inside and next to a good gap. The name of the root does not matter.
    const std::pair<QString, bool> cases[] = {
        { Gap, true },
        { "<tipo/>" + Gap, true },
        { "<other><tipo>unknown</tipo></other>" + Gap, false },
    };
    for (const auto& [inside, isReadable] : cases)
        EXPECT_EQ(parse("<any>" + inside + "</any>").has_value(), isReadable) << qPrintable(inside);
}

TEST(ExeParser, keepsFilesInsideTheExercise)
{
    // What counts is where a path ends up. "img/../a.png" stays in the folder and is kept as
    // written, whereas "../a.png" leaves it and gives an empty address. Percent signs are decoded
    // before this test, so "%2e%2e" is a step up too.
    const std::pair<QString, QString> cases[] = {
        { "coupe 1.png", "file:///book/ex/coupe 1.png" },
        { "img/../a.png", "file:///book/ex/img/../a.png" },
        { "../a.png", "" },
        { "%2e%2e/a.png", "" },
        { "img/../../../a.png", "" },
        { "", "" },
    };
    for (const auto& [name, address] : cases)
        EXPECT_EQ(parse("<e><background_image src='" + name + "'/></e>")->background->source, address)
            << qPrintable(name);
}

TEST(ExeParser, readsPopupsAndMedia)
{
    const auto content = parse(R"(<e><popup solution="true"><button/></popup><popup><image src="a"/></popup>
        <popup solution="true"><image src="b"/><image src="c"/><button/></popup>
        <popup><button x="3" alpha=""><text>Voir</text></button><image src="d"/><image src="e"/></popup>
        <audio src="a.mp3" resource_ref="son" x="4"/><audio src="b.mp3"/><video src="f.mp4"/></e>)");
    // The two popups marked as solution are left out, whatever they contain. The others stay in
    // order: one with an image and no button, one with a button and two images.
    ASSERT_EQ(content->popups.size(), 2u);
    EXPECT_FALSE(content->popups[0].button);
    EXPECT_EQ(content->popups[0].images.size(), 1u);
    EXPECT_EQ(content->popups[1].button->text, "Voir");
    // An empty alpha means opaque, not 0, which would hide the button.
    EXPECT_EQ(content->popups[1].button->alpha, 1);
    EXPECT_EQ(content->popups[1].images.size(), 2u);
    // The first of the two audio elements is taken. Its resource_ref stands in for the file, so no
    // source appears beside it.
    EXPECT_TRUE(
        content->audio.isDeepEqual(runtime::Value::object({ { "resource_ref", "son" }, { "x", 4 } })));
    EXPECT_EQ(content->video["source"].toText(), "file:///book/ex/f.mp4");
}

TEST(ExerciseDefaults, letsTheNarrowerSettingWin)
{
    struct Case {
        QString defaults, exercise;
        int teacher, student;
    };
    // The first row gives the built-in values, 0 for teachers and 3 for students. An empty element
    // changes nothing and 2.9 is cut to 2, but "x" for the teacher gives 0 and not the general 2.
    // The filter that names both roles reaches the student alone; the one with "*" would reach
    // both, had the exercise not set its own 1.
    const Case cases[] = {
        { "", "", 0, 3 },
        { "<student><attempts>5</attempts></student><attempts>2</attempts>", "", 2, 2 },
        { "", "<attempts>1</attempts><student><attempts>4</attempts></student>", 1, 4 },
        { "<attempts>2</attempts>", "<attempts/>", 2, 2 },
        { "", "<attempts>2.9</attempts><teacher><attempts>x</attempts></teacher>", 0, 2 },
        { "<filter type='*' params='*' role='teacher,student'><attempts>7</attempts></filter>", "", 0, 7 },
        { "<filter type='*' params='*' role='*'><attempts>7</attempts></filter>", "<attempts>1</attempts>", 1,
            1 },
    };
    for (const auto& [defaults, exercise, teacher, student] : cases) {
        const auto content = parse("<e>" + Gap + exercise + "</e>", "<d>" + defaults + "</d>");
        EXPECT_EQ(content->settings.teacher.attempts, teacher) << qPrintable(defaults + exercise);
        EXPECT_EQ(content->settings.student.attempts, student) << qPrintable(defaults + exercise);
    }
}

TEST(ExerciseDefaults, filtersByKindsItemsAndStyle)
{
    const auto ProposedGap = QString("<fill><item id='p'><proposed>true</proposed></item></fill>");
    struct Case {
        QString filter, exercise;
        bool applies;
    };
    // In type, "&" asks for both kinds and "," for one of them. A filter without params does not
    // apply, one without type can. "all_" must hold for the whole exercise, "ext_" for one item,
    // and of several conditions one is enough: a single gap cannot be both correctable and not.
    // Activities that are switched off or have no items do not count.
    const Case cases[] = {
        { "type='fill&amp;qcm' params='*'", Gap + Choice, true },
        { "type='fill&amp;qcm' params='*'", Gap, false },
        { "type='fill,qcm' params='*'", Gap, true },
        { "type='qcm' params='*'", Gap, false },
        { "type='*'", Gap, false },
        { "params='all_proposed:false'", Gap + Choice, true },
        { "params='all_proposed:false'", Gap + ProposedGap, false },
        { "params='ext_proposed:true'", Gap + ProposedGap, true },
        { "params='all_correctable:false ext_correctable:true'", Gap, true },
        { "type='*' params='*' style='un b'", Gap, true },
        { "type='*' params='*' style='c'", Gap, false }, // only the first comma parts two styles
        { "type='*' params='*'", "<fill exe_link_enabled='false'><item/></fill>", false },
        { "params='all_proposed:false'", "<fill/>", false },
    };
    for (const auto& [filter, exercise, applies] : cases) {
        const auto content = parse("<e style='a,b'>" + exercise + "</e>",
            "<d><filter role='*' " + filter + "><attempts>9</attempts></filter></d>");
        // 9 differs from the student's built-in 3, so it shows whether the filter took effect.
        EXPECT_EQ(content->settings.student.attempts == 9, applies) << qPrintable(filter + exercise);
    }
}
