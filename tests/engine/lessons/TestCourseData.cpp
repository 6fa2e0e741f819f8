/*
 * Checks the data behind the lesson editor without any window: the order of a course's slides and
 * the XML of a single slide. Courses are built from a list of positions and read back as a string
 * of ids, so a whole order is compared at once. The slide test reads a document, writes it again
 * and expects the same text.
 */
#include "engine/lessons/CourseData.h"
#include "engine/slides/SlideData.h"

#include <gtest/gtest.h>

namespace engine::lessons {
namespace {

using runtime::XmlNode;

// Ids follow the order in the file, whatever the positions say: the first slide is "a", the second
// "b".
CourseData courseAt(const QStringList& positions) // slides a, b, c, …
{
    QString slides;
    for (int at = 0; at < positions.size(); ++at)
        slides += QString("<slide><position>%1</position><id>%2</id></slide>")
                      .arg(positions[at])
                      .arg(QChar('a' + at));
    return CourseData(XmlNode::parse("<lesson><slides>" + slides + "</slides></lesson>"));
}

// Stops at the first position without a slide, so a gap in the numbering would cut the string
// short and show up as a failure.
std::string order(CourseData& course)
{
    std::string ids;
    for (int position = 1; const auto* slide = course.getSlideDataByPosition(position); ++position)
        ids += slide->id.toStdString();
    return ids;
}

TEST(CourseData, HasAPlaceForEachSlide)
{
    // Positions are put in order and numbered anew from 1. With 3, 1, 2 the slides b, c, a follow
    // each other. Equal ones keep their order in the file. An empty or unreadable position comes
    // after -5, and two such keep their order too: "cab".
    const std::pair<QStringList, std::string> cases[] = {
        { { "1", "2", "3" }, "abc" },
        { { "3", "1", "2" }, "bca" },
        { { "1", "4", "9" }, "abc" }, // gaps
        { { "2", "2", "1" }, "cab" }, // two at one place
        { { "", "x", "-5" }, "cab" },
        { {}, "" },
    };
    for (const auto& [positions, expected] : cases) {
        auto course = courseAt(positions);
        EXPECT_EQ(order(course), expected) << positions.join(' ').toStdString();
    }
}

TEST(CourseData, MovesSlides)
{
    struct Move {
        const char* slide;
        int to;
        std::string order;
    };
    // The target is the position the slide has afterwards: "b" to 5 gives "acdeb". Moving "c" to
    // 3, where it is already, must not mark the course as changed.
    for (const auto& [slide, to, expected] :
        { Move{ "b", 5, "acdeb" }, Move{ "e", 2, "aebcd" }, Move{ "c", 3, "abcde" } }) {
        auto course = courseAt({ "1", "2", "3", "4", "5" });
        course.moveSlideData(slide, to);
        EXPECT_EQ(order(course), expected);
        EXPECT_EQ(course.getFirstSlideData()->id, "a") << "the one that was made first";
        EXPECT_EQ(course.isChanged, expected != "abcde");
    }
    auto course = courseAt({ "1", "2", "3" });
    // The slides behind it move up. With a gap left at 2, order() would give "a".
    course.removeSlideData("b");
    EXPECT_EQ(order(course), "ac");
}

TEST(CourseData, NamesWhatHasNoName)
{
    // A missing title, an empty one and the word "null" all get the default.
    for (const auto* title : { "", "<title/>", "<title>null</title>" })
        EXPECT_EQ(
            CourseData(XmlNode::parse(QString("<lesson>%1</lesson>").arg(title))).title, "Titre du cours");
}

TEST(SlideDocument, IsWrittenAsItWasRead)
{
    // Holds what is easily lost on the way: a fraction, sizes of 0, markup characters and a line
    // break within CDATA, empty texts and an empty media id.
    const QString text
        = "<map_data><id><![CDATA[7]]></id><name><![CDATA[Volcans]]></name><items><item>"
          "<id><![CDATA[1368543096936]]></id><x>199</x><y>45.5</y><width>250</width>"
          "<height>0</height><title><![CDATA[a < b & c]]></title>"
          "<comment><![CDATA[une\ndeux]]></comment>"
          "<media><id>12</id><code><![CDATA[volcan]]></code></media></item>"
          "<item><id><![CDATA[2]]></id><x>0</x><y>0</y><width>0</width><height>0</height>"
          "<title><![CDATA[]]></title><comment><![CDATA[]]></comment><media><id/></media></item>"
          "</items><annotations><draw_data><type>pencil</type></draw_data></annotations>"
          "</map_data>";
    const slides::SlideData slide(XmlNode::parse(text));
    EXPECT_EQ(slide.getXml()->write().toStdString(), text.toStdString());
    EXPECT_EQ(slides::SlideData().getXml()->write().toStdString(),
        "<map_data><id><![CDATA[-1]]></id><name><![CDATA[]]></name><items/></map_data>");
    // An empty element counts as no annotations, so it isn't written again.
    EXPECT_FALSE(slides::SlideData(XmlNode::parse(u"<map_data><annotations/></map_data>")).annotationsXml);
}

} // namespace
} // namespace engine::lessons
