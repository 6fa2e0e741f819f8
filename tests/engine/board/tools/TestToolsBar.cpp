/*
 * Tests the bar of drawing tools together with a real annotations board, by tapping its buttons
 * and drawing strokes. Host carries the bar as a skin part, and the fixture connects it to the
 * board that lies on the same stage. draw() makes a stroke and turns what the board stored into a
 * short text, so a test can compare the tool in effect with the button that looks selected. The
 * two can differ on purpose, as a tool may stay armed without its mark.
 */
#include "engine/board/tools/ToolsBar.h"
#include "engine/board/tools/TrashAlert.h"
#include "engine/events/BookNavigationEvent.h"
#include "runtime/components/Skin.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace runtime;

namespace {

class HostSkin : public Skin {
    // The part's name has to be the one that Host gives its SkinPart, or host->bar stays empty.
    void build() override { part<ToolsBar>("bar")->wish({ .left = 0, .right = 0, .bottom = 0 }); }
};

class Host : public Component {
public:
    SkinPart<ToolsBar> bar{ *this, "bar" };
};

class ToolsBarTest : public testing::Test {
protected:
    ToolsBarTest()
    {
        board->fillParent();
        host->fillParent();
        // The skin creates the bar, so it must be set before bar() is used on the next line.
        host->setSkin(std::make_shared<HostSkin>());
        bar().setToolComponent(board);
        stage->update();
    }
    ToolsBar& bar() { return *host->bar; }
    void tap(View& view)
    {
        stage->click(view);
        stage->update();
    }
    // What a stroke leaves on the board: its type, colour, opacity, size and arrows; empty: nothing.
    QString draw()
    {
        // The count before the drag tells a new stroke from an older one, which back() would
        // otherwise return when nothing was drawn.
        const auto before = board->annotationsData().drawDataArray.size();
        stage->drag({ 100, 100 }, { 200, 200 });
        stage->update();
        const auto drawn = board->annotationsData().drawDataArray;
        if (drawn.size() == before)
            return {};
        const auto& last = drawn.back();
        const QStringList parts{ last.type, last.colorType, last.alphaType, last.lineSize, last.lineType };
        // simplified() drops the gaps of empty fields, so a shape without some of them reads
        // "square 0 0.25".
        return parts.join(' ').simplified();
    }
    void answer(const char* button)
    {
        auto* found = stage->find(button);
        // The assertion leaves this helper but not the test that called it.
        ASSERT_TRUE(found) << "the question isn't asked";
        tap(*found);
        EXPECT_FALSE(stage->find(button));
    }

    // The order of these members matters: board and host are made from the stage's content, so the
    // stage has to be initialised first.
    std::shared_ptr<Stage> stage = Stage::create({ 1024, 768 });
    std::shared_ptr<AnnotationsBoard> board = stage->content().make<AnnotationsBoard>();
    std::shared_ptr<Host> host = stage->content().make<Host>();
};

} // namespace

TEST_F(ToolsBarTest, everyToolDrawsWithWhatItsPanelSays)
{
    // Colours are decimal numbers: the marker's 16770560 is 0xFFE600. The pointer comes last and
    // must draw nothing, although another tool was active just before.
    const struct {
        ToolToogleButton* button;
        const char* drawn;
    } tools[] = {
        { bar().pencilBtn.get(), "pencil 0 1 2" },
        { bar().markerBtn.get(), "marker 16770560 0.5 12" },
        { bar().lineBtn.get(), "line 0 1 2 none" },
        { bar().squareShapeBtn.get(), "square 0 0.25" },
        { bar().roundShapeBtn.get(), "round 0 0.25" },
        { bar().pointerBtn.get(), "" },
    };
    const ToolToogleButton* before = nullptr;
    for (const auto& [button, drawn] : tools) {
        ASSERT_TRUE(button);
        tap(*button);
        EXPECT_TRUE(button->isSelected());
        // There is no earlier button in the first round. After that, choosing a tool must take the
        // mark from the one before.
        EXPECT_FALSE(before && before->isSelected());
        EXPECT_EQ(draw(), drawn);
        // A picture follows the pointer for each tool in the table except the plain pointer.
        EXPECT_EQ(board->pointerPicture().has_value(), button != bar().pointerBtn.get());
        before = button;
    }
}

TEST_F(ToolsBarTest, aChoiceInThePanelHoldsForTheNextStroke)
{
    tap(*bar().lineBtn);
    auto& panel = *bar().lineBtn->propertiesPanel();
    ASSERT_TRUE(panel.stage()) << "it opens with the tool";
    EXPECT_FALSE(panel.alphasBar->isVisible()) << "lines are opaque";
    tap(*panel.arrowsBar->children()[2]);
    tap(*panel.colorsBar->children()[2]);
    tap(*panel.colorsBar->children()[2]); // one colour is always chosen
    // The third colour is 15007835, or 0xE5005B, and the third arrow choice is "double". Had the
    // second tap cleared the colour, the number would be missing here.
    EXPECT_EQ(draw(), "line 15007835 1 2 double");
    EXPECT_FALSE(panel.stage()) << "it closes when the user draws";
}

TEST_F(ToolsBarTest, aSecondTapArmsTheToolAgainWithoutItsMark)
{
    tap(*bar().pencilBtn);
    draw();
    tap(*bar().pencilBtn);
    // The mark goes with the second tap, but the next stroke is still a pencil's.
    EXPECT_FALSE(bar().pencilBtn->isSelected());
    EXPECT_EQ(draw(), "pencil 0 1 2");
}

TEST_F(ToolsBarTest, theNoteToolIsSpentWithOneNote)
{
    tap(*bar().postitBtn);
    // Sending the board's event by hand stands for a finished note. The same event leaves the
    // eraser selected, as that is used many times over.
    board->dispatch(AnnotationsEvent::ANNOTATIONS_UPDATE);
    EXPECT_FALSE(bar().postitBtn->isSelected());
    EXPECT_FALSE(board->pointerPicture());

    tap(*bar().eraseBtn);
    board->dispatch(AnnotationsEvent::ANNOTATIONS_UPDATE);
    EXPECT_TRUE(bar().eraseBtn->isSelected());
}

TEST_F(ToolsBarTest, anOpenEditorPutsTheToolAwayButNotItsMark)
{
    tap(*bar().textBtn);
    board->dispatch(AnnotationsBoard::TEXT_EDITING_ENABLED);
    // The picture shows whether the tool is in effect, the button's selection only which one was
    // chosen.
    EXPECT_FALSE(board->pointerPicture());
    EXPECT_TRUE(bar().textBtn->isSelected());
}

// As the reader does, which ends its own modes before a tool takes effect.
TEST_F(ToolsBarTest, whoeverEndsTheToolsAtATapLeavesTheNewOne)
{
    // The listener runs in the middle of a tap and ends the tools while the new one is being
    // activated. The new tool must survive that, and the pointer, which disableTools() otherwise
    // selects, must not take its place.
    bar().listen(BookNavigationEvent::DRAWING_TOOLS_ACTIVATED, &bar(), [this] { bar().disableTools(); });
    tap(*bar().eraseBtn);
    tap(*bar().pencilBtn);
    EXPECT_TRUE(bar().pencilBtn->isSelected());
    EXPECT_FALSE(bar().eraseBtn->isSelected());
    EXPECT_FALSE(bar().pointerBtn->isSelected());
    EXPECT_EQ(draw(), "pencil 0 1 2");

    tap(*bar().pointerBtn);
    EXPECT_TRUE(bar().pointerBtn->isSelected());

    tap(*bar().pencilBtn);
    bar().disableTools();
    EXPECT_FALSE(bar().pencilBtn->isSelected());
    EXPECT_TRUE(bar().pointerBtn->isSelected());
    EXPECT_EQ(draw(), "");
}

TEST_F(ToolsBarTest, everythingGoesOnlyAfterTheQuestion)
{
    tap(*bar().pencilBtn);
    draw();
    tap(*bar().deleteAll);
    answer("cancelButton");
    // Cancelling keeps the one stroke, and the next draw() adds a second, so confirming has two to
    // remove.
    EXPECT_EQ(board->annotationsData().drawDataArray.size(), 1u);
    EXPECT_EQ(draw(), "pencil 0 1 2") << "the tool stays";

    tap(*bar().deleteAll);
    answer("confirmButton");
    EXPECT_TRUE(board->annotationsData().drawDataArray.empty());
}

TEST_F(ToolsBarTest, theQuestionSaysThatMoreWillGoThanIsSeen)
{
    const auto asksForHidden = [&](double width) {
        // The board fills its parent since the constructor, so the relative width is unset to let
        // the fixed one count.
        board->wish({ .width = width, .percentWidth = Unset });
        stage->update();
        tap(*bar().deleteAll);
        const auto* question = stage->find("cancelButton")->ancestor<TrashAlert>();
        const bool isSaid = question->text().contains("pas affichée");
        answer("cancelButton");
        return isSaid;
    };
    // Clipping hides what reaches beyond the stage. At 1024 the board just fits, at 2048 half of
    // it is out of sight and the question must say so.
    stage->content().setClipped(true);
    EXPECT_FALSE(asksForHidden(1024));
    EXPECT_TRUE(asksForHidden(2048));
}

TEST_F(ToolsBarTest, theBarOfAWindowClosesItselfAndKeepsItsTool)
{
    bar().setSkinName("ToolsBarSkinDravelle");
    stage->update();
    // This skin has no such button, so the part is empty and the bar has to work without it.
    EXPECT_FALSE(bar().squareShapeMaskBtn);
    bool isClosed = false;
    bar().listen(ToolsBar::Closed, &bar(), [&] { isClosed = true; });
    tap(*bar().pencilBtn);
    draw();
    tap(*bar().find("closeBtn"));
    EXPECT_TRUE(isClosed);
    EXPECT_FALSE(bar().isVisible());
    // Closing hides the bar but leaves its tool in effect on the board.
    EXPECT_EQ(draw(), "pencil 0 1 2");
}
