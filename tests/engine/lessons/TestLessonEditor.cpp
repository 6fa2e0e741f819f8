/*
 * Drives the lesson editor over the sample book: slides are added, filled, moved, played, exported
 * and deleted by pressing its buttons. The fixture also reads and writes slides through the
 * engine's requests, past the editor, so a test can compare what is stored with what is shown or
 * prepare documents the editor wouldn't make. A slide is stored when it is left and read when it
 * is opened, so many tests go to another slide and back. A switch makes storing fail, to see that
 * open work survives it.
 */
#include "LessonTest.h"

#include "engine/events/Answerable.h"
#include "engine/requests/LessonGetSlideDataRequest.h"
#include "engine/requests/LessonSetSlideDataRequest.h"
#include "runtime/system/FileDialog.h"

namespace engine::lessons {
namespace {

using namespace runtime;

class Lesson : public LessonTest {
protected:
    // What is stored of a slide now.
    Value stored(const QString& id)
    {
        // The answer holds the slide's document as "xmlData" and what was drawn while playing as
        // "playAnnotationData".
        return run<LessonGetSlideDataRequest>(Value::object({ { "slideId", id } }));
    }
    // Needs a slide with a readable document; for a deleted one "xmlData" has no node to write.
    QString storedText(const QString& id) { return stored(id)["xmlData"].toXml()->write(); }
    // Writes past the editor. A slide that is open doesn't notice, so leave it first and press it
    // again to load the new document. Its title becomes "A".
    void store(const QString& id, const char* document)
    {
        run<LessonSetSlideDataRequest>(
            Value::object({ { "slideId", id }, { "title", "A" }, { "definitionXml", document } }));
    }
    // Counts all links to the slide, of whatever type.
    int drawingsOn(const QString& id)
    {
        auto asker = engine().make<tests::Asker>();
        return int(asker->ask("GET_LINKS", Value::object({ { "target", id } })).size());
    }
    // Catches both requests that store something on their way down, before the engine can answer
    // them. The listeners stay until the stage goes; clearing isFull merely lets the requests
    // through again.
    void fillDisk() // until isFull is taken back, nothing is stored
    {
        isFull = true;
        for (const auto& question :
            { BookApplicationEvent::ADD_RESOURCE, BookApplicationEvent::UPDATE_RESOURCE })
            engine().listen(question, stage.get(),
                [this](Event& question) {
                    if (!isFull)
                        return;
                    // The request is stopped first, so nothing is really stored, and then answered
                    // with null. The asker has to take that for a failure.
                    question.stopImmediatePropagation();
                    Answerable::askerOf(question).take(question.info(), nullptr);
                },
                { .capture = true });
    }
    void drawLine(QPointF from, QPointF to) // with the pencil of the player
    {
        // The button opens and closes the bar, so pressing it while the pencil is in sight would
        // put the pencil away.
        if (!lesson().find("pencilBtn"))
            press("previewDrawingToolsTb");
        press("pencilBtn");
        drag(from, to);
    }

    // Read by the listeners through this at each request, so a test can change it at any moment.
    bool isFull = false;
};

TEST_F(Lesson, KeepsWhatWasMade)
{
    newLesson();
    lesson().rename("Les volcans");
    dropResource("volcan-image", at(100, 100));
    click(see("commentTa"));
    stage->type("Regardez\nle ciel");
    addSlide("newMapSlideBtn");
    addSlide();
    lesson().renameSlide("Fin");
    // The third slide is dropped on the first and takes position 1. "Page 1" moves to 2 and the
    // map to 3.
    const auto& third = see("slide3");
    drag(third.stageBox().center(), see("slide1").stageBox().center());
    EXPECT_EQ(lesson().slide()->position, 1);
    press("slide2");
    const auto made = slide().document()->write();
    press("closeButton");

    press("Les volcans"); // its row in the list
    // A lesson opens at the slide made first and not at position 1, where "Fin" now stands.
    EXPECT_EQ(lesson().slide()->title, "Page 1") << "the slide that was made first";
    EXPECT_EQ(lesson().slide()->position, 2);
    auto found = slide().getData();
    EXPECT_EQ(found.items.at(0).comment, "Regardez\nle ciel");
    EXPECT_EQ(found.items.at(0).title, "Un volcan dans la nuit");
    EXPECT_EQ(found.items.at(0).media.code, "volcan-image");
    // The document carries the number of the slide it is stored in.
    EXPECT_EQ(found.id.toInt(), lesson().slide()->id.toInt());
    press("slide1");
    EXPECT_EQ(lesson().slide()->title, "Fin");
}

// Notes and recordings often have none.
TEST_F(Lesson, ATileHasNoTitleWhereItsResourceHasNone)
{
    newLesson();
    const auto added = engine().make<tests::Asker>()->ask("ADD_RESOURCE",
        Value::object({ { "resource_type", "graphic_annotation" }, { "resource_code", "untitled" } }));
    // Makes sure that the resource was added at all, or the drop below would prove nothing.
    ASSERT_TRUE(added.isNumber());
    tests::dropResource(*stage, added, at(100, 100));
    const auto id = lesson().slide()->id;
    addSlide();
    press("slide1");
    EXPECT_EQ(slide().getData().items.at(0).title, "");

    // A click on the tile brings up its fields. An edit that ends where it began must leave the
    // title empty and not put some default in its place.
    stage->click(at(110, 110));
    click(see("titleTf")); // what is typed there, and taken away again
    stage->type("a");
    key(Qt::Key_Backspace);
    press("slide2");
    press("slide1");
    EXPECT_EQ(slide().getData().items.at(0).title, "") << storedText(id).toStdString();
}

// Its number is another one after an update, and in every other book.
TEST_F(Lesson, TilesTellTheirResourceByItsCode)
{
    newLesson();
    const auto id = lesson().slide()->id;
    addSlide();
    // The number belongs to no resource of the book, but the code does. On opening, the tile must
    // get the number that the code has here.
    store(id,
        "<map_data><items><item><media><id>999999</id><code>volcan-image</code></media></item></items></"
        "map_data>");
    press("slide1");
    EXPECT_EQ(slide().getData().items.at(0).media.id, idOf("volcan-image").toText());
}

// Whatever the user leaves a slide for, and while a letter is still in the field.
TEST_F(Lesson, IsStoredOnEveryRoad)
{
    // The name serves twice: for the messages and as the text typed into the slide, so the stored
    // document shows that this very pass wrote it.
    const std::pair<const char*, std::function<void()>> roads[] = {
        { "another slide",
            [this] {
                press("slide2");
            } },
        { "play mode",
            [this] {
                press("previewBtn");
            } },
        { "some seconds",
            [] {
                QTest::qWait(3200);
            } },
        { "the export",
            [this] {
                press("exportPdfBtn");
            } },
        { "its close button",
            [this] {
                press("closeButton");
            } },
        { "a lesson that is opened from a page",
            [this] {
                openEditor(Value::object({ { "resource_id", lesson().getData().id } }));
            } },
        { "the tool asked for again, or the end of the book",
            [this] {
                factory.mediator()->close();
            } },
    };
    for (const auto& [name, leave] : roads) {
        newLesson();
        addSlide();
        press("slide1");
        // Taken before leaving, as some roads close the lesson.
        const auto id = lesson().slide()->id;
        dropResource("volcan-image", at(100, 100));
        click(see("commentTa"));
        stage->type(name);
        // Waiting doesn't take the user out of the field, so nothing is composed on this road and
        // just the typed name is expected. The others must also store "été", which was never
        // confirmed.
        const bool isTypedOn = QString(name) == "some seconds";
        if (!isTypedOn)
            compose("été");
        leave();
        EXPECT_TRUE(storedText(id).contains(name + QString(isTypedOn ? "" : "été"))) << name;
        // Some roads leave the editor open, and the next pass has to start from a closed one.
        factory.mediator()->close();
    }
}

TEST_F(Lesson, KeepsATitleThatIsStillComposedUnlessItHasGone)
{
    const auto compose = [this](const char* title) {
        // The fixture's own compose() is meant below; this local name would hide it without the
        // qualification.
        click(see("courseNameTxt"));
        LessonTest::compose(title);
    };
    newLesson();
    compose("été");
    press("closeButton");
    press("été"); // its row in the list
    compose("hiver");
    // The lesson is deleted while its title is still being composed. The editor must then close
    // instead of storing the title for something that has gone.
    engine().make<tests::Asker>()->ask(
        BookApplicationEvent::REMOVE_RESOURCE, Value::object({ { "id", lesson().getData().id.toInt() } }));
    factory.mediator()->refreshHint(); // as where it was deleted
    stage->update();
    EXPECT_FALSE(editor().isOpen());
}

TEST_F(Lesson, LooksAtASlideWithoutChangingIt)
{
    newLesson();
    const auto id = lesson().slide()->id;
    addSlide();
    // One document breaks off and can't be read; the other can, but its tile lies to the left of
    // the paper. Neither may be written again, or put right, just because someone looked at it.
    for (const auto* document :
        { "<map_data><items>", "<map_data><items><item><x>-40</x></item></items></map_data>" }) {
        press("slide2");
        store(id, document);
        press("slide1");
        EXPECT_EQ(lesson().isSlideReadable(), QString(document).endsWith("</map_data>"));
        press("previewBtn");
        press("playRightBtn");
        press("playLeftBtn");
        press("previewBtn");
        press("slide2");
        const auto content = run<LessonGetSlideDataRequest>(Value::object({ { "slideId", id } }));
        auto asker = engine().make<tests::Asker>();
        // Reads the raw text of the row, since a parsed document could not show that the broken
        // one is unchanged.
        const auto row = asker->ask("RESOURCE_REQUEST", Value::object({ { "resource", id } })).at(0);
        EXPECT_TRUE(row["content"].toText().contains(document)) << row["content"].toText().toStdString();
    }
}

TEST_F(Lesson, AsksBeforeASlideGoesForGood)
{
    newLesson();
    addSlide();
    const auto id = lesson().slide()->id;
    // Gives the slide both a tile and a drawing. The question comes because of its content, and
    // both must have gone in the end.
    dropResource("volcan-image", at(100, 100));
    press("previewBtn");
    drawLine(at(400, 300), at(500, 400));
    press("previewBtn");
    press("deleteBtn");
    answer("cancelButton");
    EXPECT_EQ(lesson().getData().slides.size(), 2u);
    press("deleteBtn");
    answer("confirmButton");
    EXPECT_EQ(lesson().slide()->position, 1);
    press("closeButton");
    // After the lesson is closed neither the slide nor any link to it is left.
    EXPECT_FALSE(stored(id)["xmlData"].toXml());
    EXPECT_EQ(drawingsOn(id), 0);

    // An empty slide goes at the first press, with no question to answer.
    newLesson();
    addSlide();
    press("deleteBtn");
    EXPECT_EQ(lesson().getData().slides.size(), 1u) << "nothing was on it";
}

TEST_F(Lesson, HasOneDrawingForEachSlide)
{
    newLesson();
    addSlide("newMapSlideBtn");
    press("slide1");
    const auto id = lesson().slide()->id;
    press("previewBtn");
    // The slide is left and entered again between the strokes, so its drawing is stored twice. The
    // second time must update the first: one link with two strokes in it, at y = 200 and y = 300.
    for (const int y : { 200, 300 }) {
        drawLine(at(300, y), at(500, y));
        press("playRightBtn");
        press("playLeftBtn");
    }
    EXPECT_EQ(drawingsOn(id), 1);
    EXPECT_EQ(stored(id)["playAnnotationData"].toXml()->elements(u"draw_data").size(), 2u);

    // No tool is chosen here. The stroke must land on the map, whose drawing is another one.
    press("playRightBtn");
    drag(at(300, 200), at(400, 300)); // the pencil is still in hand
    const auto map = lesson().slide()->id;
    press("playLeftBtn");
    EXPECT_EQ(stored(map)["playAnnotationData"].toXml()->elements(u"draw_data").size(), 1u);

    press("deleteAll");
    answer("confirmButton");
    press("closeButton");
    // The drawing remains as a document, but with nothing in it.
    EXPECT_EQ(stored(id)["playAnnotationData"].toXml()->elements().size(), 0u);
}

TEST_F(Lesson, KeepsTextsAndDrawingsOnThePaper)
{
    newLesson();
    store(lesson().slide()->id, "");
    const auto id = lesson().slide()->id;
    addSlide();
    // The tile reaches from (700, 560) to (900, 640), near the lower right corner, where its
    // fields have the least room.
    store(id,
        "<map_data><items><item><id>1</id><x>700</x><y>560</y><width>200</width><height>80</height>"
        "<title>Au pied</title><comment>un\ndeux</comment></item></items></map_data>");
    for (const QSizeF window : { QSizeF(1024, 768), QSizeF(768, 1024) }) {
        stage->setStageSize(window);
        press("slide2");
        press("slide1");
        // One unit more on each side, for rounding.
        const auto paper = slide().stageBox().adjusted(-1, -1, 1, 1);
        EXPECT_TRUE(paper.contains(see("openCommentBtn").stageBox()));
        // A point within the tile, which opens its fields for writing.
        stage->click(at(750, 570));
        EXPECT_TRUE(paper.contains(see("titleTf").stageBox()));
        EXPECT_TRUE(paper.contains(see("commentTa").stageBox()));
        EXPECT_LE(paper.bottom(), see("slide1").stageBox().top());
    }

    stage->setStageSize({ 1024, 768 });
    press("previewBtn");
    drawLine(at(900, 100), at(1000, 200)); // upright, this would lie beside the window
    stage->setStageSize({ 768, 1024 });
    const auto& board = see("playBoard");
    // The stroke ends at x = 1000, so the board must stay that wide in its own units, although the
    // window is now 768. It is scaled down instead, and its box on the stage still fits the paper.
    EXPECT_GE(board.width(), 1000);
    EXPECT_TRUE(slide().stageBox().adjusted(-1, -1, 1, 1).contains(board.stageBox()));
}

// Or each stroke over the bars would make all that lies on the slide smaller, for good.
TEST_F(Lesson, IsAsLargeAsBeforeWhateverIsDrawnOverItsEdge)
{
    newLesson();
    const auto id = lesson().slide()->id;
    addSlide();
    // Stores the document while the other slide is open, then loads it and gives the scale: 1 is
    // full size, less means that the paper was made smaller to show everything.
    const auto open = [&](const char* drawn) {
        press("slide2");
        store(id, (QString("<map_data><annotations>%1</annotations></map_data>").arg(drawn)).toUtf8());
        press("slide1");
        return slide().paperScale();
    };
    EXPECT_EQ(open("<draw_data><type>pencil</type><data>100 100|100 -400</data></draw_data>"), 1);
    // The box reaches to 900 + 500 = 1400, but its short text ends long before that. The width
    // alone must not shrink the paper, nor may the drag below, which starts on the box.
    EXPECT_EQ(open("<text_data><x>900</x><y>100</y><width>500</width><height>30</height><text><![CDATA[<p>Oui"
                   "</p>]]></text></text_data>"),
        1)
        << "nothing is written in the rest of it";
    drag(at(905, 105), at(1500, 105));
    EXPECT_EQ(slide().paperScale(), 1);
    EXPECT_LT(open("<draw_data><type>pencil</type><data>100 100|2000 100</data></draw_data>"), 1)
        << "it was drawn on a larger screen";

    EXPECT_EQ(open(""), 1);
    press("toolsBtn");
    press("lineBtn");
    // One line over each edge: top, bottom, left and right. All four are kept, and none changes
    // the scale.
    for (const auto end : { at(500, -200), at(500, 2000), at(-200, 300), at(2000, 300) })
        drag(at(500, 300), end);
    EXPECT_EQ(slide().getData().annotationsXml->elements(u"draw_data").size(), 4u);
    EXPECT_EQ(slide().paperScale(), 1);
    press("previewBtn");
    drawLine(at(300, 300), at(300, 2000));
    EXPECT_EQ(slide().paperScale(), 1);
}

// With the marker still in hand, a tap on a film would leave a dot on it.
TEST_F(Lesson, PutsItsToolsAwayWithTheirBar)
{
    newLesson();
    dropResource("volcan-image", at(100, 100));
    press("previewBtn");
    // Counts the taps that reach the tile. With a tool still in hand they would draw on the slide
    // instead.
    int openings = 0;
    editor().listen(editors::EditorEvent::SHOW_RESOURCE, stage.get(), [&] { ++openings; });
    // Three ways to lose the bar: its own close button, the button that opened it, and the one
    // that shows the slides.
    for (const auto* road : { "closeBtn", "previewDrawingToolsTb", "showPreviewBtn" }) {
        for (const auto* tool : { "markerBtn", "squareShapeMaskBtn" }) {
            press("previewDrawingToolsTb");
            press(tool);
            drag(at(400, 300), at(500, 400));
            press(road);
            EXPECT_FALSE(lesson().find(tool));
            stage->click(at(110, 110));
            // Reads the count and sets it back to 0, so that each pass is judged by its own tap.
            EXPECT_EQ(std::exchange(openings, 0), 1) << road << ' ' << tool;
        }
        // Puts the strip of slides away if the last road has left it in sight.
        if (lesson().find("slide1"))
            press("showPreviewBtn");
    }
}

TEST_F(Lesson, HasItsControlsWithinReach)
{
    newLesson();
    addSlide();
    dropResource("volcan-image", at(100, 100));
    EXPECT_FALSE(see("resizer").stageBox().intersects(see("titleTf").stageBox()));
    stage->setStageSize({ 600, 1024 });
    stage->update();
    EXPECT_LE(see("exportPdfBtn").stageBox().right(), see("closeButton").stageBox().left());
    const auto name = see("slideNameTxt").stageBox();
    EXPECT_GE(name.width(), theme::Touch);
    // A tap just within half a finger's height below the middle must still hit the field, even
    // where its visible part is lower than that.
    stage->click(name.center() + QPointF(0, theme::Touch / 2 - 1));
    EXPECT_TRUE(see("slideNameTxt").contains(stage->focus()));

    press("previewBtn");
    press("showPreviewBtn");
    stage->click(see("slide1").stageBox().center() + QPointF(0, theme::Touch / 2 - 1));
    stage->update();
    EXPECT_EQ(lesson().slide()->position, 1) << "its thumbnail is lower than a finger";
}

TEST_F(Lesson, IsOpenedWithoutSlides)
{
    newLesson();
    lesson().rename("Vide");
    // Both ids are noted now, as the slide is deleted once the lesson is closed.
    const auto slide = lesson().slide()->id, id = lesson().getData().id;
    press("closeButton");
    engine().make<tests::Asker>()->ask(
        "REMOVE_RESOURCE", Value::object({ { "id", slide }, { "cascade", true } }));
    press("Vide");
    // It is the same lesson as before that opens, not a new one in its place.
    EXPECT_EQ(lesson().getData().id, id);
    EXPECT_EQ(lesson().getData().title, "Vide");
    EXPECT_EQ(lesson().getData().slides.size(), 1u) << "a new one";
}

TEST_F(Lesson, WaitsForItsFirstSlideWhileTheDiskIsFull)
{
    newLesson();
    lesson().rename("Vide");
    const auto slide = lesson().slide()->id;
    press("closeButton");
    engine().make<tests::Asker>()->ask(
        "REMOVE_RESOURCE", Value::object({ { "id", slide }, { "cascade", true } }));
    // Has to come before the lesson is opened: it has no slides left, and the attempt to make one
    // must fail.
    fillDisk();
    press("Vide");
    answer("confirmButton"); // the notice
    EXPECT_FALSE(lesson().find("playLeftBtn"));
    // Without a slide there is nothing to play or to export, so both buttons must do nothing.
    press("previewBtn");
    press("exportPdfBtn");
    EXPECT_FALSE(lesson().isPlayed());
    EXPECT_FALSE(editor().isExporting());
    // Once storing works again a slide can be added as usual, without opening the lesson anew.
    isFull = false;
    addSlide();
    EXPECT_TRUE(lesson().slide());
}

// On all others but the open slide a finger scrolls.
TEST_F(Lesson, HasEverySlideWithinReach)
{
    newLesson();
    // The lesson starts with one slide, so this makes twenty, more than the strip can show at
    // once.
    for (int slide = 2; slide <= 20; ++slide)
        addSlide();
    auto& strip = *see("slide20").ancestor<SlideStrip>();
    const auto middle = strip.stageBox().center();
    ASSERT_TRUE(QTest::qWaitFor([&] { return strip.position().x() > 0; })) << "the new one is in sight";
    const auto first = strip.position().x();
    drag(middle, middle + QPointF(600, 0));
    // A drag to the right moves back through the slides. The check asks for only half of the 600,
    // so it doesn't depend on the exact way.
    EXPECT_LT(strip.position().x(), first - 300);
    EXPECT_EQ(lesson().slide()->position, 20) << "it has only scrolled";

    QTest::qWait(500); // it glides
    // Far beyond the end, so that the strip stops there and the last slide is in sight.
    strip.scrollTo({ 10000, 0 });
    stage->update();
    // Slide 20 is the open one, so the press picks it up instead of scrolling. Held 5 units from
    // the left edge it makes the strip run back by itself, and it is let go only when the start is
    // reached, which makes it the first.
    stage->press(see("slide20").stageBox().center());
    stage->move(middle);
    const auto edge = strip.stageBox().left() + 5;
    stage->move({ edge, middle.y() });
    ASSERT_TRUE(QTest::qWaitFor([&] { return strip.position().x() == 0; }));
    stage->release({ edge, middle.y() });
    stage->update();
    EXPECT_EQ(lesson().slide()->position, 1);
}

// Other programs write none.
TEST_F(Lesson, LeavesTilesWithoutASizeWhereTheyAre)
{
    // A tile with neither width nor height, whose medium isn't in the book.
    const auto tile = [](int x, int y) {
        return QString("<map_data><items><item><id>1</id><x>%1</x><y>%2</y><media><id>999999</id></media>"
                       "</item></items></map_data>")
            .arg(x)
            .arg(y);
    };
    newLesson();
    const auto first = lesson().slide()->id;
    addSlide();
    const auto second = lesson().slide()->id;
    // Closed before the documents are stored, or the editor would write its own over them.
    press("closeButton");
    store(first, tile(300, 200).toUtf8());
    store(second, tile(1500, 200).toUtf8());
    press("Titre du cours");
    EXPECT_EQ(slide().getData().items.at(0).x, 300);
    press("slide2");
    // Even far to the right the tile must keep its position and not be pulled back.
    EXPECT_EQ(slide().getData().items.at(0).x, 1500);
}

TEST_F(Lesson, KeepsItsDrawerAsItIsOnEverySlide)
{
    newLesson();
    press("collapseButton");
    addSlide("newMapSlideBtn");
    // Opened on the first slide, the drawer is open on the new one as well. Closed there, it must
    // also be closed on the first, although that was left with it open.
    EXPECT_TRUE(paper().drawer().isOpen());
    press("collapseButton");
    press("slide1");
    EXPECT_FALSE(paper().drawer().isOpen());
}

TEST_F(Lesson, LeadsToAnotherSlideAndBackWhileTheDiskIsFull)
{
    newLesson();
    addSlide();
    press("slide1");
    dropResource("volcan-image", at(100, 100));
    // From here on nothing can be stored when a slide is left, so what was made must come back
    // from memory.
    fillDisk();
    press("slide2");
    press("slide1");
    EXPECT_EQ(slide().getData().items.size(), 1u);

    press("previewBtn");
    press("playRightBtn");
    drawLine(at(400, 300), at(500, 400));
    press("playLeftBtn");
    press("playRightBtn");
    // Drawn on the second slide, which was left once in between. Compared with empty data:
    // anything still on the board will do.
    EXPECT_FALSE(dynamic_cast<AnnotationsBoard&>(see("playBoard")).annotationsData().isSame({}));
}

// A new slide that isn't there would take the work of an hour with it.
TEST_F(Lesson, KeepsWhatIsOpenWhileTheDiskIsFull)
{
    newLesson();
    dropResource("volcan-image", at(100, 100));
    fillDisk();
    addSlide();
    answer("confirmButton"); // the notice
    // The slide that could not be stored must not stay in the list either.
    EXPECT_EQ(lesson().getData().slides.size(), 1u);
    press("closeButton"); // the engine says what happens
    // Closing is refused as long as the work can't be stored. The second attempt, with room on the
    // disk, closes the editor and stores the tile.
    ASSERT_TRUE(editor().isOpen());
    isFull = false;
    const auto id = lesson().slide()->id;
    press("closeButton");
    EXPECT_FALSE(editor().isOpen());
    EXPECT_TRUE(storedText(id).contains("volcan-image"));
}

class CancelledDialog : public FileDialog {
protected:
    // Never calls back, like a user who closes the dialog without choosing a file.
    void ask(Purpose, const QString&, const Chosen&) override { }
};

TEST_F(Lesson, IsExportedInItsOrder)
{
    newLesson();
    dropResource("volcan-image", at(100, 100));
    addSlide("newMapSlideBtn");
    const auto first = lesson().slide()->id;
    // Moves the map slide to position 1, so that the order by position differs from the order in
    // which the slides were made.
    drag(see("slide2").stageBox().center(), see("slide1").stageBox().center());
    QStringList printed;
    // Notes which slide is asked for, and when, as the export collects them one after the other.
    editor().listen(editors::EditorEvent::REQUEST_DATA, stage.get(), [&](Event& event) {
        if (event.info()["cmd"] == Value(CoursePrj::CMD_SLIDE_DATA))
            printed << event.info()["slideId"].toText();
    });
    FileDialog::replace(std::make_unique<CancelledDialog>());
    press("exportPdfBtn");
    // The lesson can't be closed while the export is under way. After the dialog is cancelled it
    // can again.
    EXPECT_FALSE(window<LessonsView>().closeButton->isEnabled());
    ASSERT_TRUE(QTest::qWaitFor([this] { return editor().find("confirmBtn"); }));
    press("confirmBtn");
    EXPECT_TRUE(window<LessonsView>().closeButton->isEnabled());
    EXPECT_FALSE(stage->find("confirmButton")) << "no complaint about a file that nobody wished";
    EXPECT_TRUE(printed.size() == 2 && printed[0] == first) << "by their positions";
    // The export goes through all slides, but must return to the one that was open and leave it
    // ready for editing.
    EXPECT_TRUE(lesson().slide()->id == first && paper().isEditable());
    // The dialog is shared by the whole program, so the usual one is put back for the tests that
    // follow.
    FileDialog::replace();
}

} // namespace
} // namespace engine::lessons
