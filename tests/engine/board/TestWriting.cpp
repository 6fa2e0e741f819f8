/*
 * Checks the notes, texts and spots of the board, and how fingers, editor and tools get along.
 * WritingTest adds helpers that place a note, write a text through the popup editor or frame a
 * shape; the tests then use the stage as a hand would and read the records, the views or the XML.
 * Calls of stage->update() come between a change and the look at its result. Where time matters,
 * the shared FrameClock is held, stepped by hand and released at the end.
 */
#include "BoardTest.h"

#include "engine/board/editor/DravelleExtendedRichTextEditor.h"
#include "runtime/events/FrameClock.h"
#include "runtime/views/StageScene.h"

#include <QGraphicsSceneMouseEvent>
#include <QInputMethodEvent>
#include <QStyleHints>

using namespace runtime;

namespace engine {
namespace {

using Note = AnnotationsBoardPostIt;
using Editor = DravelleExtendedRichTextEditor;

// Adds notes, texts and the editor to BoardTest. The look-ups go through the live view tree, so a
// view must exist before it is asked for, and should be looked up anew once the board has read
// another document.
class WritingTest : public BoardTest {
protected:
    WritingTest()
    {
        board->listen(AnnotationsBoard::TEXT_EDITING_ENABLED, board.get(), [this] { ++openings; });
    }

    Note& placeNote(QPointF point, QRgb color = 0)
    {
        board->toolPostIt({ .colorType = color });
        stage->click(point);
        stage->update();
        // The first note, even if this call placed a second one; a test with several asks record()
        // by index.
        return note();
    }
    Note& note(std::size_t index = 0) { return dynamic_cast<Note&>(*board->postItArea->children()[index]); }
    NoteRecord record(std::size_t index = 0) { return board->annotationsData().postItDataArray.at(index); }

    // Null when no editor is open, which the tests use to see that it has closed. The editor lives
    // in a popup of the overlay and not in the board.
    Editor* editor()
    {
        for (const auto& popup : stage->overlay().children()) {
            if (auto* found = findEditor(*popup))
                return found;
        }
        return nullptr;
    }
    void write(const QString& text, QPointF place)
    {
        board->toolText({});
        stage->click(place);
        stage->update();
        // Set directly and not typed, so the keyboard plays no part; the tests that care about it
        // use stage->type().
        editor()->setText(text);
        editor()->finish();
        stage->update();
    }
    BoardText& text(std::size_t index = 0)
    {
        return dynamic_cast<BoardText&>(*board->textArea->children()[index]);
    }
    QPointF on(const BoardText& text) { return text.toStage({ 10, 10 }); } // its first letter
    void doubleClick(const BoardText& text)
    {
        stage->click(on(text));
        stage->click(on(text));
        stage->update();
    }

    // One from 100 to 200 both ways, which can then be resized.
    void frameShape()
    {
        board->toolShape({ .type = "round" });
        drag({ { 100, 100 }, { 200, 200 } });
        board->toolsDisable();
        stage->click({ 150, 150 });
        stage->click({ 150, 150 });
        stage->update();
        // On failure this leaves just frameShape(), not the test that called it.
        ASSERT_TRUE(board->resizerTool->isVisible());
    }

    int openings = 0;

private:
    static Editor* findEditor(View& view)
    {
        if (auto* editor = dynamic_cast<Editor*>(&view))
            return editor;
        for (const auto& child : view.children()) {
            if (auto* found = findEditor(*child))
                return found;
        }
        return nullptr;
    }
};

} // namespace

TEST_F(WritingTest, ANoteAtTheEdgeOfThePageLiesOnIt)
{
    const auto page = board->box();
    // The tap is 20 from the corner, and a note is larger, so it has to be pushed back until the
    // corners meet.
    auto& note = placeNote(page.bottomRight() - QPointF(20, 20));
    EXPECT_EQ(QRectF(QPointF(note.x(), note.y()), note.size()).bottomRight(), page.bottomRight());
}

TEST_F(WritingTest, NothingIsDraggedOffThePage)
{
    write("site", { 100, 100 });
    board->toolsDisable();
    stage->drag(on(text()), { 100, 5000 });
    EXPECT_LT(text().y(), board->height());
}

TEST_F(WritingTest, WhatIsWrittenStaysOnABoardThatEndsAtItsEdge)
{
    board->setEndsAtEdge(true);
    write("Le mot de la fin, au bord", { 700, 395 });
    EXPECT_TRUE(board->box().contains(board->usedArea())) << "two lines, one below the other";

    write("Oui", { 100, 5 });
    stage->click(on(text(1)));
    stage->update();
    const auto handle = board->resizerTool->topLeftHandle->toStage({});
    // Starts at y 5: 3 up fits and gives 2, while the steps after it would leave the board and are
    // refused whole. That's why the text ends at 2 and not at 0.
    drag({ handle, handle - QPointF(0, 3), handle - QPointF(0, 50), handle - QPointF(0, 60) });
    EXPECT_EQ(text(1).y(), 2);
    EXPECT_EQ(board->resizerTool->handlesRect(), boxOf(text(1)));

    auto& note = placeNote({ 500, 150 });
    const auto corner = note.toStage({ note.width() - 5, note.height() - 5 });
    drag({ corner, { 900, 500 } });
    EXPECT_EQ(boxOf(note).bottomRight(), board->box().bottomRight());
}

TEST_F(WritingTest, ANoteIsPlacedAndWritten)
{
    board->setUsePercent(true);
    board->setTargetPercentW(200);
    stage->update();
    placeNote({ 200, 100 }, 0xFFCC00);
    EXPECT_EQ(updates, 1);
    stage->update();
    FrameClock::instance().step(std::chrono::milliseconds(50));
    stage->type("à revoir");
    EXPECT_EQ(record().text, "à revoir");
    // In percent of 800 by 400, with the width counted as 200: 200 gives 50, 100 gives 25, and the
    // note's 250 by 200 gives 62.5 by 50.
    EXPECT_EQ(record().box, QRectF(50, 25, 62.5, 50));
    EXPECT_EQ(record().chromeColor, QString::number(0xFFCC00));
    EXPECT_EQ(record().fontSize, "12");

    stage->click(*note().maxMinBtn);
    stage->update();
    // Closed, the note shrinks to 80 by 80, yet the document has to keep the open size: read back
    // and opened, it is 250 by 200 again.
    EXPECT_TRUE(record().isClosed);
    EXPECT_EQ(note().size(), QSizeF(80, 80));
    EXPECT_EQ(record().text, "à revoir");
    board->setAnnotationsData(board->annotationsData().toXML()); // on another day
    stage->update();
    EXPECT_TRUE(note().maxMinBtn->isSelected());
    stage->click(*note().maxMinBtn);
    stage->update();
    EXPECT_EQ(note().size(), QSizeF(250, 200));
    EXPECT_EQ(note().textArea->text(), "à revoir");

    // The first round is called off, so the note must still be there when the second begins and
    // confirms. An empty note, further down, goes without a question.
    for (const auto* answer : { "cancelButton", "confirmButton" }) { // for something is written on it
        EXPECT_EQ(board->annotationsData().postItDataArray.size(), 1);
        stage->click(*note().dragArea);
        stage->update();
        stage->click(*note().deleteBtn);
        stage->update();
        stage->click(*stage->overlay().find(answer));
        stage->update();
    }
    EXPECT_EQ(written(), "<annotations/>");
    placeNote({ 200, 100 });
    stage->click(*note().deleteBtn);
    EXPECT_EQ(written(), "<annotations/>");
}

TEST_F(WritingTest, TheToolsOfANoteAreAsLargeAsFingersOnASmallPage)
{
    board->resizeTo(2000, 1000);
    // 2000 by 1000 at 0.4 fills the stage exactly. The tools have to grow against the scale to
    // reach theme::Touch, and even in the corner they must lie on the stage, give or take a pixel.
    board->setScale(0.4);
    stage->update();
    auto& note = placeNote({ 790, 5 }); // in the corner of the page
    for (const Button* tool : { &*note.deleteBtn, &*note.saveBtn, static_cast<Button*>(&*note.maxMinBtn) }) {
        const auto box = tool->stageBox();
        EXPECT_NEAR(box.width(), theme::Touch, 0.1);
        EXPECT_TRUE(stage->box().adjusted(-1, -1, 1, 1).contains(box)) << box.x() << ' ' << box.y();
    }
    stage->click(*note.saveBtn);
    stage->update();
    EXPECT_TRUE(note.dragArea->isVisible()); // no longer written
}

TEST_F(WritingTest, TheToolsOfANoteAreNotSeenWithoutIt)
{
    auto& note = placeNote({ 200, 100 });
    board->moveTo(-1000, 0);
    // A change of size while the board is out of sight must not bring the tools back onto the
    // stage.
    note.resizeTo(note.width() + 10, note.height());
    stage->update();
    EXPECT_FALSE(stage->box().intersects(note.maxMinBtn->stageBox()));
}

TEST_F(WritingTest, ANoteBelowAStrokeCanStillBeUsed)
{
    board->toolShape({ .type = "square", .alphaType = 0.5 });
    // Covers the note that is placed next. Its button still takes the click, while the eraser hits
    // the stroke on top first.
    drag({ { 50, 50 }, { 700, 390 } });
    auto& note = placeNote({ 100, 100 });
    stage->click(*note.maxMinBtn);
    EXPECT_FALSE(note.isOpen());
    board->toolEraser();
    stage->click(note);
    EXPECT_TRUE(board->drawArea->records().empty());
}

TEST_F(WritingTest, ATextBelowAMarkersStrokeCanStillBeUsed)
{
    write("Bonjour", { 100, 100 });
    board->toolDraw({ .type = "marker", .alphaType = 0.5, .lineSize = 28 });
    drag({ { 90, 110 }, { 400, 110 } });
    board->toolsDisable();
    const QPointF finger = on(text()) + QPointF(0, 12); // on the stroke, and just below the letters
    drag({ finger, finger + QPointF(0, 100) });
    // The marker is 28 thick and covers y 96 to 124; the finger is at 122, and still it is the
    // text that moves, by 100.
    EXPECT_EQ(text().y(), 200);
    drag({ { 300, 110 }, { 300, 210 } }); // the stroke, beside the letters
    EXPECT_TRUE(wrote("<pos_y>100</pos_y>"));
    // The stroke has moved along by 100 and lies over the text again.
    doubleClick(text());
    ASSERT_TRUE(editor());
    editor()->finish();
    board->toolEraser();
    stage->click(on(text()));
    EXPECT_TRUE(board->drawArea->records().empty());
}

TEST_F(WritingTest, AHeldNoteFollowsTheFinger)
{
    // With the clock held, its time passes just where step() is called. The instance is shared, so
    // it must be released before the test ends.
    auto& clock = FrameClock::instance();
    clock.hold();
    auto& note = placeNote({ 100, 100 });
    note.setTextEditable(false);
    stage->update();
    updates = 0;
    stage->press({ 120, 120 });
    clock.step(std::chrono::milliseconds(120));
    stage->move({ 220, 150 });
    stage->release({ 220, 150 });
    clock.release();
    // The press lasted 120 ms before it moved, which makes it a hold. The note follows by 100 and
    // 30, and reports a single update.
    EXPECT_EQ(QPointF(note.x(), note.y()), QPointF(200, 130));
    EXPECT_EQ(updates, 1);
    stage->update();
    EXPECT_TRUE(note.dragArea->isVisible()); // it was no tap
}

TEST_F(WritingTest, NotesAreKeptAsTheyWereRead)
{
    const QString notes = "<post_it_data><x>12.3456789</x><y>0</y><width>33.3333</width><height>20.1</height>"
                          "<text><![CDATA[un <b> & ]]></text><font_size>13.50</font_size>"
                          "<color_type>0</color_type><closed>false</closed></post_it_data>";
    board->setUsePercent(true);
    stage->update();
    load(notes + notes);
    EXPECT_EQ(written(), ("<annotations>" + notes + notes + "</annotations>").toStdString());
    stage->setStageSize({ 713, 391 });
    stage->update();
    note(0).textArea->setText("");
    note(0).moveTo(0, 0);
    // The first note was changed and the stage resized, but the second still gives back what was
    // read, down to the last digit and "13.50", and not what its pixels would convert to.
    EXPECT_EQ(record(1).box, QRectF(12.3456789, 0, 33.3333, 20.1));
    EXPECT_EQ(record(1).text, "un <b> & ");
    EXPECT_EQ(record(1).fontSize, "13.50");
}

TEST_F(WritingTest, ASecondTapLeavesTheNewTextOpen)
{
    auto& clock = FrameClock::instance();
    // Fixes the interval for the whole application, so that the test doesn't depend on the
    // desktop's setting. With the clock held, the second tap falls within these 400 ms; a second
    // later the same tap closes the empty editor.
    QGuiApplication::styleHints()->setMouseDoubleClickInterval(400);
    clock.hold();
    board->toolText({});
    stage->click({ 5, 395 });
    stage->update();
    stage->click({ 5, 395 });
    ASSERT_TRUE(editor());
    stage->type("Mot");
    EXPECT_EQ(editor()->text(), "Mot");
    editor()->setText("");
    clock.step(std::chrono::seconds(1));
    stage->click({ 5, 395 });
    EXPECT_FALSE(editor());
    clock.release();
}

TEST_F(WritingTest, ASecondTapLeavesTheNewNoteOpen)
{
    auto& clock = FrameClock::instance();
    clock.hold();
    // Sends bare press and release events to the scene and lets 100 ms pass after both, so two
    // taps begin 200 ms apart.
    const auto tap = [&](QPointF point) {
        for (const auto type : { QEvent::GraphicsSceneMousePress, QEvent::GraphicsSceneMouseRelease }) {
            QGraphicsSceneMouseEvent event(type);
            event.setScenePos(point);
            event.setButton(Qt::LeftButton);
            QCoreApplication::sendEvent(&stage->scene(), &event);
        }
        clock.step(std::chrono::milliseconds(100));
    };
    const QPointF points[] = { { 200, 100 }, { 795, 395 } }; // at the edge, its tools come beneath the finger
    for (const auto& point : points) {
        board->toolPostIt({});
        tap(point);
        tap(point);
        stage->type("mot");
        // The loop variable refers into the array, so the difference of addresses is the index: 0,
        // then 1.
        EXPECT_EQ(record(&point - points).text, "mot");
    }
    clock.release();
}

TEST_F(WritingTest, ATextIsWrittenWhereTheUserTapped)
{
    write("Bonjour", { 300, 100 });
    EXPECT_EQ(openings, 1);
    EXPECT_EQ(updates, 1);
    EXPECT_FALSE(editor());
    const auto records = board->annotationsData().textDataArray;
    ASSERT_EQ(records.size(), 1);
    EXPECT_EQ(records[0].box.topLeft(), QPointF(300, 100));
    EXPECT_EQ(records[0].box.width(), 500);
    EXPECT_GT(records[0].box.height(), 10);

    doubleClick(text());
    ASSERT_TRUE(editor());
    EXPECT_EQ(editor()->text(), "Bonjour");
    editor()->setText("Bonsoir");
    board->closeTextEditor(); // as the page does that goes
    // The record holds marked-up text, the editor plain text. closeTextEditor() keeps the change
    // just as finish() does.
    EXPECT_EQ(board->annotationsData().textDataArray[0].text, "<p>Bonsoir</p>");

    doubleClick(text());
    editor()->setText("");
    stage->click({ 5, 395 }); // beside the editor
    // A text that is emptied is removed and leaves no element behind.
    EXPECT_EQ(written(), "<annotations/>");
}

TEST_F(WritingTest, ATextIsMovedSelectedAndResized)
{
    write("Bonjour", { 100, 100 });
    updates = 0;
    // One drag both moves the text, by 50 and 100, and selects it.
    drag({ { 110, 105 }, { 160, 205 } });
    EXPECT_EQ(QPointF(text().x(), text().y()), QPointF(150, 200));
    EXPECT_EQ(updates, 1);
    EXPECT_TRUE(board->resizerTool->isVisible());
    EXPECT_EQ(board->richTextElement().get(), &text());

    const auto& handle = *board->resizerTool->bottomRightHandle;
    const auto right = handle.toStage({});
    drag({ right, right - QPointF(200, 0) });
    EXPECT_EQ(text().width(), 300);
    EXPECT_TRUE(board->resizerTool->isVisible());
    stage->click({ 700, 20 });
    EXPECT_FALSE(board->resizerTool->isVisible());
}

// On-screen keyboards compose every word until a blank follows.
TEST_F(WritingTest, ATextKeepsTheWordThatIsStillComposed)
{
    const auto open = [this] {
        board->toolText({});
        stage->click({ 100, 100 });
        stage->update();
        stage->type("un ");
        // Preedit text without a commit, so "mot" isn't yet part of the editor's document when the
        // editor is left.
        QInputMethodEvent composed("mot", {});
        QCoreApplication::sendEvent(&stage->scene(), &composed);
    };
    const std::function<void()> roads[] = {
        [this] { stage->click(*editor()->find("closeTextEditorButton")); },
        [this] {
            stage->click({ 5, 395 });
        }, // beside it
        [this] { board->closeTextEditor(); }, // the page goes
        [this] { board->toolDraw({ .type = "pencil" }); },
    };
    for (const auto& leave : roads) {
        open();
        leave();
        EXPECT_FALSE(editor());
        ASSERT_EQ(board->annotationsData().textDataArray.size(), 1);
        EXPECT_EQ(board->annotationsData().textDataArray[0].text, "<p>un mot</p>");
        load({});
    }

    open();
    // Deleting and loading another page discard the text, composed word included; it must not turn
    // up in the new document.
    stage->click(*editor()->find("deleteTextEditorButton"));
    EXPECT_EQ(written(), "<annotations/>");
    open();
    load({}); // another page, of which it is no part
    EXPECT_EQ(written(), "<annotations/>");
}

TEST_F(WritingTest, ATextKeepsALinkWhoseAddressIsStillBeingTyped)
{
    board->toolText({});
    stage->click({ 100, 100 });
    stage->update();
    stage->type("site");
    editor()->textArea().selectAll();
    editor()->textArea().dispatch(text::Select);
    stage->click(*editor()->find("linkButton"));
    stage->update();
    stage->click(*editor()->find("linkTextInput"));
    stage->type("a.fr");
    // Closed while the address is still in its input and not confirmed.
    stage->click(*editor()->find("closeTextEditorButton"));
    EXPECT_FALSE(editor());
    EXPECT_TRUE(wrote("a.fr"));
}

TEST_F(WritingTest, ATextMayBeDraggedOntoAnother)
{
    write("Bonjour", { 100, 100 });
    write("Bonsoir", { 100, 200 });
    drag({ { 110, 110 }, { 112, 211 } }); // which lies above it
    // Lies at 201, one below the other text at 200, and still beneath it: the double click opens
    // "Bonsoir". Moving doesn't change the order.
    EXPECT_EQ(text(0).y(), 201);
    stage->click({ 110, 210 });
    stage->click({ 110, 210 });
    stage->update();
    ASSERT_TRUE(editor());
    EXPECT_EQ(editor()->text(), "Bonsoir");
}

TEST_F(WritingTest, ATextStaysLargeEnoughToBeSeen)
{
    write("Bonjour", { 100, 100 });
    stage->click(on(text()));
    stage->update();
    const auto before = text().stageBox();
    const auto pull = [this](const Button& handle, QPointF by) {
        const auto start = handle.toStage({});
        drag({ start, start + by });
        return text().stageBox();
    };
    const auto& frame = *board->resizerTool;
    const auto narrow = pull(*frame.bottomRightHandle, { -900, -300 });
    EXPECT_EQ(narrow.topLeft(), before.topLeft());
    EXPECT_GE(narrow.width(), theme::Touch);
    EXPECT_GE(narrow.height(), 20);
    // The text is at its least size already, so the opposite handle can neither shrink it nor push
    // it along.
    EXPECT_EQ(pull(*frame.topLeftHandle, { 300, 200 }), narrow);

    write("au bord", { 700, 300 });
    EXPECT_EQ(text(1).stageBox().right(), 800) << "where the page ends";
    EXPECT_GE(text(1).width(), 100);
}

TEST_F(WritingTest, OnlyTheWrittenPartOfATextTakesPresses)
{
    write("Oui", { 100, 100 });
    EXPECT_TRUE(board->textArea->contains(stage->viewAt(on(text()))));
    // In the text's box, but to the right of the letters, where a press has to reach what lies
    // below.
    EXPECT_FALSE(board->textArea->contains(stage->viewAt({ 400, 110 })));
}

TEST_F(WritingTest, ABoardMayGoWhileATextIsSelected)
{
    write("Bonjour", { 100, 100 });
    stage->click(on(text()));
    // The click that follows comes while the board is away from the stage. Put back, it must show
    // no frame.
    board->removeFromParent();
    stage->click({ 700, 20 });
    stage->content().add(board);
    EXPECT_FALSE(board->resizerTool->isVisible());
}

// With the window that it lies in, while a finger is still on it.
TEST_F(WritingTest, ABoardMayGoUnderTheHand)
{
    auto& clock = FrameClock::instance();
    clock.hold();
    placeNote({ 100, 100 }).setTextEditable(false);
    stage->update();
    board->toolDraw({ .type = "marker" });
    for (const QPointF point : { QPointF(120, 120), QPointF(500, 300) }) { // on the note, and beside it
        stage->press(point);
        // The fixture still holds the board, so it outlives the removal; time, move and release
        // then arrive without it. Neither may the note have moved nor a stroke been kept.
        board->removeFromParent();
        clock.step(std::chrono::milliseconds(120));
        stage->move(point + QPointF(50, 50));
        stage->release(point + QPointF(50, 50));
        stage->content().add(board);
        stage->update();
    }
    clock.release();
    EXPECT_EQ(QPointF(note().x(), note().y()), QPointF(100, 100));
    EXPECT_TRUE(board->drawArea->records().empty());
}

TEST_F(WritingTest, ATapOnATextPlacesNoOther)
{
    write("Bonjour", { 100, 100 });
    board->toolText({});
    stage->click(on(text()));
    stage->click({ 300, 300 });
    EXPECT_FALSE(editor());
}

TEST_F(WritingTest, ASpotIsDrawnChangedAndErased)
{
    board->toolSpot({ .type = "square" });
    drag({ { 100, 100 }, { 300, 200 } });
    EXPECT_TRUE(wrote("<spot_data><type>square</type><data>100 100|200 100</data></spot_data>"));
    // Inside the spot the paper stays as it was, and outside it is darkened. The dark part is what
    // takes the clicks at 400, 300 below.
    EXPECT_EQ(colorAt(200, 150), QColor(Qt::white));
    EXPECT_LT(colorAt(400, 150).red(), 80);
    drag({ { 10, 10 }, { 50, 50 } }); // it is there already
    EXPECT_TRUE(wrote("100 100|200 100"));

    board->toolsDisable();
    stage->click({ 400, 300 });
    stage->click({ 400, 300 });
    stage->update();
    ASSERT_TRUE(board->resizerTool->isVisible());
    // Pulled by the middle of its right side, the spot grows from 200 to 300 in width and keeps
    // its height.
    drag({ { 300, 150 }, { 400, 150 } });
    EXPECT_TRUE(wrote("100 100|300 100"));

    board->toolEraser();
    stage->click({ 400, 300 });
    EXPECT_EQ(written(), "<annotations/>");
    EXPECT_EQ(colorAt(400, 150), QColor(Qt::white));
}

TEST_F(WritingTest, ASpotTakesPressesOnlyInTheHandThatDrewIt)
{
    int presses = 0; // on the page beneath
    stage->content().children().front()->listen(pointer::Press, board.get(), [&] { ++presses; });
    const auto isOpenBelow = [&] {
        stage->click({ 400, 300 });
        // True if exactly one press reached the paper; the count is set back for the next
        // question.
        return std::exchange(presses, 0) == 1;
    };
    board->toolSpot({ .type = "square" });
    drag({ { 100, 100 }, { 300, 200 } });
    board->disableAll(); // as the reader does before each tool
    EXPECT_TRUE(isOpenBelow());
    board->toolsDisable();
    EXPECT_FALSE(isOpenBelow());
    board->toolDraw({ .type = "pencil" });
    // Once another tool has been in use, the spot lets presses through, and so does one that came
    // from a document. The eraser finds it even then.
    board->toolsDisable();
    EXPECT_TRUE(isOpenBelow());

    board->toolSpot({ .type = "square" });
    drag({ { 100, 100 }, { 300, 200 } });
    board->toolsDisable();
    board->setAnnotationsData(board->annotationsData().toXML()); // another page
    EXPECT_TRUE(isOpenBelow());
    board->toolEraser();
    stage->click({ 400, 300 });
    EXPECT_EQ(written(), "<annotations/>");
}

TEST_F(WritingTest, AShapeIsResized)
{
    frameShape();
    drag({ { 200, 200 }, { 50, 300 } }); // beyond the opposite side
    // Counted from the fixed corner at 100, 100: 50 - 100 = -50. The sign is kept instead of
    // swapping the corners.
    EXPECT_TRUE(wrote("<data>100 100|-50 200</data>"));
    board->toolDraw({ .type = "pencil" });
    EXPECT_FALSE(board->resizerTool->isVisible());
}

// As when the tablet is turned, and the page is read anew.
TEST_F(WritingTest, AnotherDocumentMayComeWhileSomethingIsResized)
{
    frameShape();
    stage->press({ 200, 200 });
    stage->move({ 220, 220 });
    load({});
    // The drag goes on after its shape is gone; these moves must neither bring it back nor touch
    // the new document.
    stage->move({ 240, 240 });
    stage->release({ 240, 240 });
    EXPECT_EQ(written(), "<annotations/>");
}

} // namespace engine
