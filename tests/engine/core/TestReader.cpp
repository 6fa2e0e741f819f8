/*
 * Drives the reader through simulated clicks, typed text and application messages, and checks what
 * becomes of drawings, notes, bookmarks, links and the index. Drawings are mostly followed by
 * name: draw() puts one named element on the page in view and drawing() reads the first name back,
 * so a single letter tells which drawing is shown. Requests go out through say(), and a turn
 * counts as done when waitForPage() returns. Tests of storage take the book away and call open()
 * again, so that they see what was stored and not what is still in memory.
 */
#include "EngineTest.h"

#include "engine/viewer/page/ZoomEditButton.h"
#include "reader/Asker.h"
#include "runtime/movies/MovieWriter.h"
#include "runtime/system/Files.h"
#include "support/FullDisk.h"

namespace engine {
namespace {

using runtime::Value;
using Tell = BookApplicationEvent;

constexpr auto Next = "NEXT_PAGE_REQUEST";
constexpr auto Previous = "PREV_PAGE_REQUEST";

// A pupil reads, and draws on the pages.
class Reading : public EngineTest {
protected:
    // The stroke is nothing but an element name, such as <a/>. It replaces the page's whole
    // annotation data, so a second draw() doesn't add to the first.
    void draw(const char* stroke)
    {
        page().setAnnotationsData(QString("<root><annotations><%1/></annotations></root>").arg(stroke));
        stage->update();
    }
    // Only the first stroke counts, and a page without strokes gives an empty string.
    std::string drawing()
    {
        stage->update();
        const auto strokes = page().annotationsData().toXml()->child(u"annotations")->elements();
        return strokes.empty() ? "" : strokes.front()->name().toStdString();
    }
    // Some tests go on using the returned reference after the tablet was turned, so they rely on
    // the page keeping the same board.
    AnnotationsBoard& freeBoard()
    {
        stage->click({ 900, 300 }); // beside the index, with which a new book opens
        stage->update();
        return *page().annotationsBoard();
    }
    void turnTo(const char* where, int order)
    {
        say(where);
        waitForPage(order);
    }
    // The assertion ends only this helper, not the test that calls it: a page that doesn't get
    // ready is reported, and the test goes on.
    void turnTablet(QSizeF window)
    {
        stage->setStageSize(window);
        stage->update();
        ASSERT_TRUE(QTest::qWaitFor([&] { return page().isReady(); }));
        stage->update();
    }
    // The next page has come, its drawing still waits for the board.
    void leaveAsItTurns()
    {
        // The priority of -1 lets listeners of higher priority handle the new page first. leave()
        // is put off with callLater, so that the book isn't taken down in the middle of the
        // dispatch that calls this listener.
        the<BookViewerMediator>(engine()).listen(BookNavigationEvent::PAGE_LOADED, stage.get(),
            [this] { stage->callLater([this] { leave(); }); }, { .priority = -1 });
        say(Next);
        ASSERT_TRUE(QTest::qWaitFor([this] { return !host; }));
    }
    // In place of the shipped page settings.
    void showPagesOneByOne()
    {
        // data/resources is a link to the shipped folder. Its target must be read before the link
        // is removed; a real folder with one link for each entry then takes its place, so that a
        // single file can differ.
        const auto shipped = QFile::symLinkTarget(path("data/resources"));
        QFile::remove(path("data/resources"));
        QDir().mkpath(path("data/resources"));
        for (const auto& name : QDir(shipped).entryList(QDir::AllEntries | QDir::NoDotAndDotDot))
            QFile::link(shipped + '/' + name, path("data/resources/" + name));
        // At this point the name is still a link into the shipped folder. Without removing it, the
        // write below would go through it and change the shipped file.
        QFile::remove(path("data/resources/page_single.xml"));
        runtime::writeFile(path("data/resources/page_single.xml"),
            "<settings><page_display>double</page_display></settings>");
    }
    static Value set(int id) { return Value::object({ { "id", id }, { "name", "Révisions" } }); }
};

// With pages that have something on them, and take a moment to come.
class ReadingSlowly : public Reading {
protected:
    ReadingSlowly()
    {
        // The same sheet with one green square serves for p0001.swf to p0004.swf. The pattern has
        // room for one digit, so it would hold for up to nine pages.
        runtime::movies::MovieWriter sheet(595, 842);
        QPainterPath picture;
        picture.addRect(100, 100, 300, 300);
        sheet.fill(picture, Qt::darkGreen);
        for (int page = 1; page <= 4; ++page)
            runtime::writeFile(path(QString("book/pages/p000%1.swf").arg(page)), sheet.write());
    }
};

// Three ways of going are tried: turning back, leaving while a page comes in, and losing the views
// without a word to the host. After each, a must still be on page 1 and the latest stroke on page
// 2.
TEST_F(Reading, KeepsTheDrawingsOfEachPage)
{
    draw("a");
    turnTo(Next, 2);
    EXPECT_EQ(drawing(), "");
    draw("b");
    turnTo(Previous, 1);
    EXPECT_EQ(drawing(), "a");
    // Page 2 is already the current one here, but its b isn't on the board yet. Storing the
    // board's content as page 2 at this moment would lose b, which is read again below.
    leaveAsItTurns();

    open();
    EXPECT_EQ(drawing(), "a");
    turnTo(Next, 2);
    EXPECT_EQ(drawing(), "b");
    draw("c");
    stage->content().removeChildren(); // the host isn't asked

    open();
    turnTo(Next, 2);
    EXPECT_EQ(drawing(), "c");
}

// In portrait the pages come singly, so two turns lead from 1 to 3. In landscape 2 and 3 form a
// spread that goes by the number 2: the stroke made on page 3 must appear there, and the next turn
// leads to 4.
TEST_F(Reading, KeepsTheDrawingsOfASpreadWhenTheTabletIsTurned)
{
    leave();
    showPagesOneByOne();
    stage->setStageSize({ 768, 1024 });
    open();
    turnTo(Next, 2);
    turnTo(Next, 3);
    draw("a");
    stage->setStageSize({ 1024, 768 });
    waitForPage(2);
    EXPECT_EQ(drawing(), "a");
    turnTo(Next, 4);
    EXPECT_EQ(drawing(), "");
}

// The application may be ended at any moment.
TEST_F(Reading, StoresWhatIsDrawnAndWrittenSoonAfterwards)
{
    // Taking the views away goes past leave(), so only what the reader had stored by itself can
    // come back with open().
    const auto stored = [this] {
        stage->content().removeChildren(); // nobody asks the reader to save
        open();
        stage->update();
        return page().annotationsData().toXml()->write();
    };
    const auto wait = [] {
        // This must be longer than the delay after which the reader stores by itself. If that
        // delay grows, the wait has to grow with it.
        QTest::qWait(3500);
    };
    auto& board = freeBoard();
    // Takes fractions of the board, so the points hold for any size: 0.2 to 0.4 is a level stroke
    // over a fifth of the width.
    const auto at = [&](double x, double y) {
        return board.toStage({ x * board.width(), y * board.height() });
    };
    board.toolDraw({ .type = "pencil" });
    stage->drag(at(0.2, 0.2), at(0.4, 0.2));
    board.toolPostIt({});
    stage->click(at(0.5, 0.5));
    stage->update();
    // Leaves time for a first save before any text is typed. The words found at the end then show
    // that a later change is saved as well.
    wait();
    const auto note = std::dynamic_pointer_cast<AnnotationsBoardPostIt>(board.postItArea->children().front());
    note->textArea->takeFocus();
    stage->type("à revoir");
    wait();
    const auto document = stored();
    EXPECT_TRUE(document.contains("<type>pencil</type>"));
    EXPECT_TRUE(document.contains("à revoir"));
}

// The editor is still open when the turn begins. Its text must end up on page 1 as text_data and
// must not travel on to page 2.
TEST_F(Reading, KeepsTheTextThatIsWrittenWhileThePageTurns)
{
    auto& board = freeBoard();
    board.toolText({});
    stage->click(board.toStage(board.box().center()));
    stage->update();
    stage->type("Bonjour");
    turnTo(Next, 2);
    EXPECT_EQ(drawing(), "");
    turnTo(Previous, 1);
    EXPECT_EQ(drawing(), "text_data");
}

TEST_F(Reading, GoesOnWritingWhenTheTabletIsTurned)
{
    turnTo(Next, 2);
    auto& board = freeBoard();
    board.toolText({});
    stage->click(board.toStage({ 0.1 * board.width(), 0.5 * board.height() }));
    stage->update();
    // The text is typed in three parts around two rotations. One paragraph with all of them shows
    // that neither the editor nor the place of the caret was lost.
    stage->type("un");
    turnTablet({ 768, 1024 });
    stage->type(" mot");
    turnTablet({ 1024, 768 });
    stage->type("!");
    board.closeTextEditor();
    EXPECT_EQ(board.annotationsData().textDataArray.at(0).text, "<p>un mot!</p>");

    // In portrait only the left part of the board stays in view. A note at 0.1 of the width keeps
    // the focus, while one at 0.7 falls outside and has to give it up.
    for (const double side : { 0.1, 0.7 }) {
        board.toolPostIt({});
        stage->click(board.toStage({ side * board.width(), 0.3 * board.height() }));
        ASSERT_TRUE(QTest::qWaitFor([this] { return stage->focus(); }));
        turnTablet({ 768, 1024 });
        EXPECT_EQ(stage->focus() != nullptr, side < 0.5) << "nobody would see what is written";
        turnTablet({ 1024, 768 });
    }
}

TEST_F(ReadingSlowly, GoesOnWritingInAFrameOfThePageWhenTheTabletIsTurned)
{
    // The book is closed before its files change, and the open() below then reads the new XML.
    close();
    QFile::remove(path("book.zarn"));
    // The resource and the link that places it on p0001 belong together through the id note, which
    // must be the same in both files.
    runtime::writeFile(path("book/XML/res.xml"),
        "<res><item id='note' type='zoom_edit'><resource_file>p0001</resource_file></item></res>");
    runtime::writeFile(path("book/XML/links.xml"),
        "<links><link res_id='note' target_id='p0001' x='10' y='30' w='20' h='20'/></links>");
    open();
    freeBoard();
    // The frame comes some time after the page, so the search is repeated, each time after an
    // update of the stage.
    const auto hasFrame = [this] {
        stage->update();
        return search<ZoomEditButton>(page());
    };
    ASSERT_TRUE(QTest::qWaitFor(hasFrame));
    stage->click(the<ZoomEditButton>(page()));
    stage->type("un");
    turnTablet({ 768, 1024 });
    stage->type(" mot");
    EXPECT_EQ(the<ZoomEditButton>(page()).text(), "un mot");
}

TEST_F(Reading, KeepsADrawingThatNobodyCanRead)
{
    // Not well formed, as draw_data is never closed. The reader can't parse it but has to hand it
    // back unchanged.
    const char* damaged = "<root><annotations><draw_data></root>";
    // The literal is split after \x01 because a hex escape takes in all hex digits that follow:
    // \x01b would be the single character 0x1B. XML 1.0 forbids character 1.
    const char* control = "<root><annotations><post_it_data><text>a\x01"
                          "b</text></post_it_data></annotations></root>";
    // Stores through the controller at the current drawing place, without passing the text through
    // the page in view.
    const auto write = [this](const char* drawing) {
        auto& controller = *reader().controller();
        controller.saveDrawingToolsData(controller.drawingPlace(), drawing);
    };
    write(damaged);
    turnTo(Next, 2);
    turnTo(Previous, 1);
    // The first round shows that the text is loaded as it is. The second shows that turning away
    // from the page didn't put an empty drawing in its place.
    EXPECT_EQ(page().annotationsData(), damaged);
    turnTo(Next, 2);
    turnTo(Previous, 1);
    EXPECT_EQ(page().annotationsData(), damaged);
    // Here the damage is a single character, and the note must be readable again once the book is
    // reopened.
    write(control);
    leaveAsItTurns();
    open();
    EXPECT_EQ(drawing(), "post_it_data");
}

TEST_F(Reading, HasDrawingsForEachAnnotationSet)
{
    draw("a");
    // The id is 0 both times, yet the new sets are later addressed as 1 and 2, while 0 is the one
    // that was there from the start. When a set is added, this id doesn't become its own.
    say(Tell::ADD_ANNOTATION_LIST, set(0));
    EXPECT_EQ(drawing(), "");
    draw("b");
    say(Tell::ADD_ANNOTATION_LIST, set(0));
    draw("c");

    say(Tell::REMOVE_ANNOTATION_LIST, set(1)); // another one: what is in view stays
    EXPECT_EQ(drawing(), "c");
    say(Tell::ANNOTATION_LIST_SELECTION, set(0));
    EXPECT_EQ(drawing(), "a");
    say(Tell::ANNOTATION_LIST_SELECTION, set(2));
    EXPECT_EQ(drawing(), "c");
    // Set 1 went before and set 2 goes now, so only set 0 with its stroke a is left to be shown.
    say(Tell::REMOVE_ANNOTATION_LIST, set(2)); // its drawings go with it
    EXPECT_EQ(drawing(), "a");
}

TEST_F(Reading, KeepsADrawingUntilThereIsRoomForIt)
{
    draw("a");
    {
        // The disk is full only inside this block. Afterwards the wait gives the reader time to
        // store what it has kept in memory until then.
        const FullDisk disk(16);
        turnTo(Next, 2);
        stage->update();
        ASSERT_TRUE(stage->overlay().find("confirmButton"));
        stage->click(*stage->overlay().find("confirmButton"));
        turnTo(Previous, 1);
        EXPECT_EQ(drawing(), "a");
        turnTo(Next, 2);
        EXPECT_FALSE(stage->overlay().find("confirmButton")) << "it is told once";
    }
    QTest::qWait(3500);
    stage->content().removeChildren(); // nobody asks the reader to save
    open();
    EXPECT_EQ(drawing(), "a");
}

TEST_F(Reading, SaysWhatIsLostWhenTheBookIsLeftOnAFullDisk)
{
    draw("a");
    const FullDisk disk(16);
    // The book is gone when the notice is looked for, so the notice has to stand on the overlay
    // and outlive the book's views.
    leave();
    stage->update();
    auto* notice = stage->overlay().find("confirmButton");
    ASSERT_TRUE(notice);
    stage->click(*notice);
    stage->update();
    EXPECT_FALSE(stage->overlay().find("confirmButton")) << "and promises nothing";
}

// The set can't be added while the disk is full, so a is drawn in set 0. By the time retryBtn is
// clicked there is room again, and the new set comes into view empty.
TEST_F(Reading, OffersToAddAnAnnotationSetAgain)
{
    {
        const FullDisk disk(16);
        say(Tell::ADD_ANNOTATION_LIST, set(0));
    }
    stage->update();
    draw("a");
    stage->click(*stage->overlay().find("retryBtn"));
    EXPECT_EQ(drawing(), "") << "the new one";
    say(Tell::ANNOTATION_LIST_SELECTION, set(0));
    EXPECT_EQ(drawing(), "a");
}

// Until the next page is there, the one before can be drawn on, with the drawing that is seen on it.
TEST_F(ReadingSlowly, KeepsAStrokeInItsPlaceWhenTheSetChangesWhileThePageTurns)
{
    say(Tell::ADD_ANNOTATION_LIST, set(0));
    say(Tell::ANNOTATION_LIST_SELECTION, set(0));
    auto& board = freeBoard();
    say(Next);
    // Set 1 is chosen during the turn, but page 1 is still seen with the drawing of set 0. The
    // stroke below therefore belongs to page 1 in set 0, and both page 2 and page 1 of set 1 must
    // stay empty.
    say(Tell::ANNOTATION_LIST_SELECTION, set(1));
    // Were page 2 ready by now, the stroke would land on it and the test would prove nothing.
    ASSERT_FALSE(page().isReady());
    board.toolDraw({ .type = "pencil" });
    stage->press(board.toStage(board.box().center()));
    stage->release(board.toStage(board.box().center()));
    ASSERT_EQ(board.annotationsData().drawDataArray.size(), 1);
    waitForPage(2);
    EXPECT_EQ(drawing(), "");
    turnTo(Previous, 1);
    EXPECT_EQ(drawing(), "");
    say(Tell::ANNOTATION_LIST_SELECTION, set(0));
    EXPECT_EQ(drawing(), "draw_data");
}

TEST_F(Reading, FollowsALinkToAnotherPageAndComesBack)
{
    auto& viewer = the<BookViewerMediator>(engine());
    const auto here = reader().controller()->currentPageId();
    turnTo(Next, 2);
    const auto there = reader().controller()->currentPageId();
    // The two ids are easily mixed up: resource_id is the page to go to, target_id the one that
    // carries the link.
    const auto follow = [&](const Value& from, const Value& to) {
        say("PAGE_BUTTON_CLICKED",
            Value::object(
                { { "resource_type_code", "page" }, { "resource_id", to }, { "target_id", from } }));
    };
    follow(there, here);
    waitForPage(1);
    ASSERT_EQ(viewer.getHistory().size(), 1);
    EXPECT_EQ(viewer.getHistory().at(0)["title"], "2");
    // As in a book whose numbers begin anew.
    say("SEARCH_PAGE_REQUEST", Value::object({ { "page", "1" }, { "id", there } }));
    // The request names page 1 but carries the id of page 2. That page 2 comes shows that the id
    // decides, and the entry made by the link is gone from the history.
    waitForPage(2);
    EXPECT_EQ(viewer.getHistory().size(), 0);
}

TEST_F(Reading, ALinkOpensThePageAtItsBeginningWhereItIsReadInHalves)
{
    const auto there = reader().controller()->currentPageId();
    turnTo(Next, 2);
    stage->setStageSize({ 768, 1024 });
    // In portrait this step only moves to the right half of page 2, so there is no page to wait
    // for. If the half were kept, the link would open page 1 in its right half too.
    say(Next);
    ASSERT_EQ(reader().controller()->currentHalf(), "right");
    say("PLAY_RESOURCE_REQUEST",
        Value::object({ { "resource_type_code", "page" }, { "resource_id", there } }));
    waitForPage(1);
    EXPECT_EQ(reader().controller()->currentHalf(), "left");
}

TEST_F(Reading, BookmarksLeadToTheirPagesAndAreTakenAwayInTheList)
{
    auto& bookmarks = *the<BookViewerView>(engine()).bookmarksPanel;
    const auto& button = *the<BottomBarView>(engine()).favoriteButton;
    say(Tell::ADD_FAVORITE);
    turnTo(Next, 2);
    say(Tell::ADD_FAVORITE);
    stage->update();
    ASSERT_EQ(bookmarks.data().size(), 2);
    EXPECT_TRUE(button.isFavorite());

    // Entries stand in the order in which they were added, so entry 1 is page 2, the page in view,
    // and its button must go out. An entry serves as the whole payload of a request, here and for
    // the jump below.
    say(Tell::REMOVE_FAVORITE, bookmarks.data().at(1));
    stage->update();
    ASSERT_EQ(bookmarks.data().size(), 1);
    EXPECT_FALSE(button.isFavorite());
    say("PLAY_RESOURCE_REQUEST", bookmarks.data().at(0));
    waitForPage(1);
    stage->update();
    EXPECT_TRUE(button.isFavorite());
}

TEST_F(Reading, IndexHasTheSectionsWithTheirPagesAndParts)
{
    auto& index = the<BookIndex>(engine());
    ASSERT_EQ(index.bookStructure().size(), 2);
    EXPECT_EQ(index.bookStructure().at(0)["pages"].size(), 10);
    // The first section has ten pages, so the second begins with 11.
    EXPECT_EQ(index.bookStructure().at(1)["pages"].at(0)["title"], "11");
    EXPECT_TRUE(index.leftParts().isNull());

    // The second chapter is a download of its own.
    auto asker = engine().make<tests::Asker>();
    auto config = asker->ask(Tell::BOOTSTRAP_DATA_REQUEST);
    const auto part = asker->ask(Tell::ADD_RESOURCE,
        Value::object({ { "resource_type_id", 27 }, { "target", config["book_resource_id"] } }));
    asker->ask(Tell::ADD_LINK,
        Value::object(
            { { "resource_id", index.bookStructure().at(1)["resource_id"] }, { "target_id", part } }));
    // The flag has to be set before the config is handed over. Only the section with the link then
    // gets a part_id.
    config.set("hasBookParts", true);
    the<BookViewerMediator>(engine()).setConfigData(config);
    EXPECT_FALSE(index.bookStructure().at(0).has("part_id"));
    EXPECT_EQ(index.bookStructure().at(1)["part_id"], part);
    EXPECT_EQ(index.leftParts().size(), 0); // nothing is missing
}

TEST_F(Reading, BeginsInTheIndexWhereAChapterBeginsWithItsFirstLesson)
{
    const struct {
        const char* contents;
        QStringList begins; // of each section
    } books[] = {
        { "<section><section/><section><section>PAGE</section></section></section>", { "1", "", "1", "1" } },
        { "PAGE", {} },
    };
    for (const auto& [contents, begins] : books) {
        close();
        QFile::remove(path("book.zarn"));
        // CONTENTS must be replaced before PAGE, which is only in the text once the contents are.
        runtime::writeFile(path("book/XML/nav.xml"),
            QByteArray("<nav><info><title>Terre</title></info>CONTENTS</nav>")
                .replace("CONTENTS", contents)
                .replace("PAGE",
                    "<page id=\"p0001\"><info><dx>1</dx></info><vector_file>p0001.swf</vector_file></page>"));
        open();
        const auto& index = the<BookIndex>(engine());
        QStringList found;
        for (const auto& section : index.bookStructure().items())
            found << section["pages"].at(0)["title"].toText();
        EXPECT_EQ(found, begins);
        EXPECT_EQ(index.isVisible(), !begins.isEmpty());
    }
}

TEST_F(Reading, CollectionsOfTheBookOpenAboveItAndItsFavoritesInItsPlace)
{
    auto asker = engine().make<tests::Asker>();
    const auto config = asker->ask(Tell::BOOTSTRAP_DATA_REQUEST);
    asker->ask(Tell::ADD_RESOURCE,
        Value::object({ { "resource_type_id", 20 }, { "title", "Volcans du monde" },
            { "target", config["book_resource_id"] } }));
    the<BookViewerMediator>(engine()).setConfigData(config);
    auto& viewer = the<BookViewerView>(engine());
    viewer.toggleIndex(false);
    viewer.setResourcesOpened(true);
    stage->update();

    auto& bar = *viewer.collectionBar;
    ASSERT_EQ(bar.data().size(), 1);
    stage->click(*bar.list->rowAt(0));
    EXPECT_TRUE(QTest::qWaitFor([&] { return stage->find("collectionList"); }));
    ASSERT_TRUE(engine().find("bottomBar")); // the book is still there, below the collection
    stage->update();
    stage->click(*stage->find("closeBtn")); // the help of the first visit
    // Alerts have a closeButton too, so the search starts from the component that holds the
    // collection's list.
    stage->click(*stage->find("collectionList")->ancestor<runtime::Component>()->find("closeButton"));
    stage->update();
    stage->click(*bar.favoritesBtn);
    EXPECT_TRUE(stage->find("resourcesDatagroup"));
    EXPECT_FALSE(engine().find("bottomBar"));
}

} // namespace
} // namespace engine
