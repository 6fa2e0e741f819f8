/*
 * Creates, fills, reads and copies lessons in the sample book, and shows the resources that slides
 * can hold. SetUp() makes one empty lesson; the helpers add slides to it, save them and read them
 * back through the same requests, so a test compares what went in with what comes out. read()
 * turns a whole lesson into one line of text. The last test works without a book: a scripted host
 * answers there, so that the questions themselves can be counted.
 */
#include "SampleBookTest.h"
#include "ScriptedHost.h"

#include "engine/requests/LessonCopyRequest.h"
#include "engine/requests/LessonGetDataRequest.h"
#include "engine/requests/LessonGetResourceDataRequest.h"
#include "engine/requests/LessonGetSlideDataRequest.h"
#include "engine/requests/LessonSetDataRequest.h"
#include "engine/requests/LessonSetSlideDataRequest.h"
#include "engine/requests/MapListRequest.h"
#include "runtime/values/Xml.h"

namespace engine {
namespace {

using runtime::Value;
using runtime::XmlNode;

class Lessons : public SampleBookTest {
protected:
    void SetUp() override
    {
        // The base is set up before the first request runs. A failed assertion in here keeps the
        // test body from running.
        HostTest::SetUp();
        lesson = run<LessonSetDataRequest>(Value::object({ { "cmd", "CMD_CREATE_COURSE" } }))["courseId"];
        ASSERT_TRUE(lesson.isNumber());
    }

    Value addSlide(const char* type)
    {
        // An empty slideId goes with the command to create; the answer repeats the command and
        // holds the new id.
        const auto slide = run<LessonSetSlideDataRequest>(Value::object(
            { { "cmd", "CMD_CREATE_SLIDE" }, { "slideId", "" }, { "type", type }, { "lessonId", lesson } }));
        EXPECT_EQ(slide["cmd"], "CMD_CREATE_SLIDE");
        return slide["slideId"];
    }
    // The document may be a node, XML text, or JSON text that holds the XML under value. Notes
    // left null keep the ones stored before.
    void saveSlide(const Value& id, const char* title, const Value& document, const Value& notes = nullptr)
    {
        EXPECT_EQ(run<LessonSetSlideDataRequest>(Value::object({ { "slideId", id }, { "title", title },
                      { "definitionXml", document }, { "playAnnotationXml", notes } }))["slideId"],
            id);
    }
    Value readSlide(const Value& id)
    {
        return run<LessonGetSlideDataRequest>(
            Value::object({ { "slideId", id }, { "displayMode", "TOOL_VIEW_MODE" } }));
    }

    // Places slides, which is what the editor does when it closes.
    void save(const char* title, std::initializer_list<std::pair<Value, const char*>> slides)
    {
        // Builds course, slides and one slide for each pair, with id and position as text; titles
        // and types are not sent, so they must survive the save.
        const auto document = XmlNode::element("course");
        const auto list = document->append(XmlNode::element("slides"));
        for (const auto& [id, position] : slides) {
            const auto slide = list->append(XmlNode::element("slide"));
            slide->append(XmlNode::element("id", id.toText()));
            slide->append(XmlNode::element("position", position));
        }
        run<LessonSetDataRequest>(
            Value::object({ { "courseId", lesson.toText() }, { "title", title }, { "data", document } }));
    }
    // "title: position type title, ..."
    std::string read(const Value& id)
    {
        const auto data = run<LessonGetDataRequest>(Value::object({ { "id", id } }))["xmlData"].toXml();
        const auto document = XmlNode::parse(data->write()); // as written, so that it must be well formed
        // A lesson that isn't there gives a document that doesn't parse.
        if (!document)
            return "empty";
        EXPECT_EQ(document->childText(u"id"), id.toText());
        QStringList slides;
        for (const auto& slide : document->descendants(u"slide"))
            slides << slide->childText(u"position") + ' ' + slide->childText(u"type") + ' '
                    + slide->childText(u"title");
        return (document->childText(u"title") + ": " + slides.join(", ")).toStdString();
    }

    Value lesson;
};

TEST_F(Lessons, KeepTheirSlidesInOrder)
{
    // A new lesson has no title yet, which reads as the word null.
    EXPECT_EQ(read(lesson), "null: ");
    EXPECT_EQ(read(-1), "empty");
    const auto first = addSlide("TYPE_SIMPLE");
    const auto second = addSlide("TYPE_MAP");
    // Slides are numbered as they are added. The space after each type stands before a title that
    // is still empty.
    EXPECT_EQ(read(lesson), "null: 1 TYPE_SIMPLE , 2 TYPE_MAP ");

    // The title holds a character that opens a tag and the sequence that ends a CDATA section, so
    // it comes back whole only if it is written with care for both.
    saveSlide(first, "a < b ]]> c", "<slide/>");
    // Only the position numbers change places; the slides are still listed in the order in which
    // they were added.
    save("Les mers & les océans", { { first, "2" }, { second, "1" } });
    EXPECT_EQ(read(lesson), "Les mers & les océans: 2 TYPE_SIMPLE a < b ]]> c, 1 TYPE_MAP ");

    // The title null reads back as a default title, and the positions 2 and 0 leave both slides
    // reading as they did after the save before.
    save("null", { { second, "2" }, { first, "0" } });
    EXPECT_EQ(read(lesson), "Titre du cours: 2 TYPE_SIMPLE a < b ]]> c, 1 TYPE_MAP ");
}

TEST_F(Lessons, KeepTheLastDrawingOnASlide)
{
    const auto slide = addSlide("TYPE_SIMPLE");
    // A new slide has a drawing that is empty, but no notes at all.
    EXPECT_TRUE(readSlide(slide)["xmlData"].toXml()->write().isEmpty());
    EXPECT_TRUE(readSlide(slide)["playAnnotationData"].isNull());

    saveSlide(slide, "A", XmlNode::parse(u"<slide>é</slide>"), "<root>1</root>");
    saveSlide(slide, "A", R"({"value": "<slide>é</slide>"})", XmlNode::parse(u"<root>2</root>"));
    // Saved without notes, so those of the second save must still be there.
    saveSlide(slide, "A", XmlNode::parse(u"<slide>é</slide>"));
    const auto read = readSlide(slide);
    EXPECT_EQ(read["displayMode"], "TOOL_VIEW_MODE");
    EXPECT_EQ(read["xmlData"].toXml()->write(), "<slide>é</slide>");
    EXPECT_EQ(read["playAnnotationData"].toXml()->write(), "<root>2</root>");
    // Unclosed XML reads back as no document, which differs from the empty one of a new slide.
    saveSlide(slide, "A", "<slide>é");
    EXPECT_FALSE(readSlide(slide)["xmlData"].toXml()) << "an empty one would take its place";
    EXPECT_FALSE(readSlide(-1)["xmlData"].toXml());
    const auto gone = Value::object({ { "slideId", -1 }, { "title", "A" } });
    EXPECT_TRUE(run<LessonSetSlideDataRequest>(gone).isNull()) << "nothing is stored";
}

TEST_F(Lessons, AreCopiedWithTheirSlides)
{
    const auto copy = [&] {
        return run<LessonCopyRequest>(Value::object({ { "id", lesson } }));
    };
    // A lesson without slides isn't copied.
    EXPECT_TRUE(copy().isNull());

    const auto first = addSlide("TYPE_SIMPLE");
    saveSlide(first, "A", "<slide/>", "<root/>");
    // The slide made here is the second one in the lesson, yet it is placed first.
    save("Cours", { { first, "2" }, { addSlide("TYPE_MAP"), "1" } });
    const auto copied = copy();
    EXPECT_EQ(read(copied["id"]), "Cours-copie: 2 TYPE_SIMPLE A, 1 TYPE_MAP ");
    EXPECT_EQ(column(copied["slides"], "order"), "[2,1]");
    // This is the copy of the first slide: its drawing came along, its notes did not.
    const auto slide = readSlide(copied["slides"].at(0)["id"]);
    EXPECT_EQ(slide["xmlData"].toXml()->write(), "<slide/>");
    EXPECT_TRUE(slide["playAnnotationData"].isNull());

    // Original and copy stand side by side in the list, so copying adds a lesson and leaves the
    // old title alone.
    const auto list = run<MapListRequest>(Value::object({ { "resource_type_id", 9 } }))["listData"];
    EXPECT_EQ(column(list, "title"), R"(["Cours","Cours-copie"])");
}

TEST_F(Lessons, ShowResourcesByPicturesAndIcons)
{
    const auto show = [this](const Value& resource) {
        return run<LessonGetResourceDataRequest>(
            Value::object({ { "nodeId", 4 }, { "resourceId", resource } }));
    };
    const auto image = show(idOf("carte-courants"));
    EXPECT_EQ(image["nodeId"], 4);
    EXPECT_EQ(image["resourceData"]["title"], "Les grands courants de surface");
    // A picture is shown by its own bytes and gets no icon.
    EXPECT_EQ(image["resourceData"]["previewUrl"].type(), Value::Type::Bytes);
    EXPECT_TRUE(image["resourceData"]["iconUrl"].isNull());

    const auto crop = show(idOf("zoom-foyer"))["resourceData"];
    EXPECT_EQ(crop["type"], 26);
    // For a crop the preview is an object, not bytes.
    EXPECT_TRUE(crop["previewUrl"].has("displayAreaSource"));

    const auto film = show(idOf("film-tsunami"))["resourceData"];
    // A film has no preview, so the icon of its type is given instead.
    EXPECT_EQ(film["previewUrl"], "");
    EXPECT_TRUE(film["iconUrl"].toText().endsWith("/Tov_learning_types_video/white.swf"));

    // For a resource that isn't there the key itself is absent, not just null.
    EXPECT_FALSE(show(-1).has("resourceData"));
}

TEST(LessonSteps, AskNothingFurtherAboutWhatIsMissing)
{
    ScriptedHost host;
    // The null goes to lesson 4. The row then answers both slide 5 and resource 6, as the last
    // answer is given again and again.
    host.script("RESOURCE_REQUEST", { "null", R"([{"title": "A", "learning_type_id": 3}])" });
    host.script("GET_LINKS", { "null" });
    // The only asset has the use black, which yields no icon, so iconUrl is null in the result.
    host.script("LEARNING_TYPE_ASSETS_REQUEST", { R"({"assets": [{"use": "black"}]})" });

    host.run<LessonGetDataRequest>(parsed(R"({"id": 4})"));
    host.run<LessonGetSlideDataRequest>(parsed(R"({"slideId": 5})"));
    EXPECT_EQ(host.run<LessonGetResourceDataRequest>(parsed(R"({"resourceId": 6})")),
        R"({"resourceId":6,"resourceData":{"title":"A","previewUrl":"","previewWidth":0,"previewHeight":0,)"
        R"("iconUrl":null}})");
    // Lesson 4 ends after one question. Slide 5 is found, but its missing links end it after the
    // second. Resource 6 goes on to its learning type, the 3 in the row.
    EXPECT_THAT(host.asked,
        testing::ElementsAre(R"(RESOURCE_REQUEST {"resource":4})", R"(RESOURCE_REQUEST {"resource":5})",
            R"(GET_LINKS {"target":5,"user":"current"})", R"(RESOURCE_REQUEST {"resource":6})",
            R"(LEARNING_TYPE_ASSETS_REQUEST {"id":3})"));
}

} // namespace
} // namespace engine
