#include "engine/board/tools/ToolsBar.h"
#include "engine/board/tools/TrashAlert.h"
#include "engine/events/BookNavigationEvent.h"
#include "runtime/components/Skin.h"
#include "runtime/popups/Callout.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace runtime;

namespace {

// Notes what it is told.
class ToldBoard : public AnnotationsBoard {
public:
    void disableAll() override { told << "inert"; }
    void toolsDisable() override { told << "pointer"; }
    void toolDraw(const ToolProperties& with) override
    {
        told << QString("draw %1 %2 %3 %4 %5")
                    .arg(with.type, color(with), numberText(with.alphaType), numberText(with.lineSize),
                        with.lineType);
    }
    void toolShape(const ToolProperties& with) override
    {
        told << QString("shape %1 %2 %3").arg(with.type, color(with), numberText(with.alphaType));
    }
    void toolSpot(const ToolProperties& with) override { told << "spot " + with.type; }
    void toolPostIt(const ToolProperties& with) override
    {
        told << QString("note %1 %2").arg(color(with), numberText(with.fontSize));
    }
    void toolText(const ToolProperties&) override { told << "text"; }
    void toolEraser() override { told << "erase"; }
    void toolTrash() override { told << "trash"; }

    QStringList told;

private:
    static QString color(const ToolProperties& with) { return QString::number(with.colorType, 16); }
};

class HostSkin : public Skin {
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
        host->fillParent();
        host->setSkin(std::make_shared<HostSkin>());
        bar().setToolComponent(board);
        stage->update();
    }
    ToolsBar& bar() { return *host->bar; }
    QStringList tap(View& view)
    {
        board->told.clear();
        stage->click(view);
        stage->update();
        return board->told;
    }
    void closePanel() { stage->click(QPointF(5, 5)); }
    TrashAlert* question() { return dynamic_cast<TrashAlert*>(host->skin()->children().back().get()); }

    std::shared_ptr<Stage> stage = Stage::create({ 1024, 768 });
    std::shared_ptr<Host> host = stage->content().make<Host>();
    std::shared_ptr<ToldBoard> board = stage->content().make<ToldBoard>();
};

} // namespace

TEST_F(ToolsBarTest, everyToolTellsTheBoardWhatItsPanelSays)
{
    const struct {
        Button* button;
        QStringList told; // after the pointer
    } tools[] = {
        { bar().pointerBtn.get(), {} },
        { bar().pencilBtn.get(), { "draw pencil 0 1 2 none" } },
        { bar().markerBtn.get(), { "draw marker ffe600 0.5 12 none" } },
        { bar().lineBtn.get(), { "draw line 0 1 2 none" } },
        { bar().squareShapeBtn.get(), { "shape square 0 0.25" } },
        { bar().roundShapeBtn.get(), { "shape round 0 0.25" } },
        { bar().squareShapeMaskBtn.get(), { "spot square" } },
        { bar().roundShapeMaskBtn.get(), { "spot round" } },
        { bar().textBtn.get(), { "text" } },
        { bar().postitBtn.get(), { "note fff59d 12" } },
        { bar().eraseBtn.get(), { "erase" } },
    };
    const Button* before = nullptr;
    for (const auto& [button, told] : tools) {
        ASSERT_TRUE(button);
        EXPECT_EQ(tap(*button), QStringList("pointer") + told) << button->name().toStdString();
        EXPECT_EQ(button->state(), ButtonState::OverAndSelected);
        EXPECT_TRUE(!before || before->state() == ButtonState::Up);
        EXPECT_EQ(board->pointerPicture().has_value(), !told.isEmpty());
        closePanel();
        before = button;
    }
}

TEST_F(ToolsBarTest, aChoiceInThePanelHoldsForTheNextStroke)
{
    tap(*bar().lineBtn);
    auto& panel = *bar().lineBtn->propertiesPanel();
    ASSERT_TRUE(panel.stage()) << "opens with the tool";
    EXPECT_EQ(tap(*panel.arrowsBar->children()[2]), QStringList({ "pointer", "draw line 0 1 2 double" }));
    EXPECT_EQ(
        tap(*panel.colorsBar->children()[1]), QStringList({ "pointer", "draw line 1e5aa8 1 2 double" }));
    EXPECT_EQ(tap(*panel.colorsBar->children()[1]), QStringList()) << "one colour is always chosen";
    EXPECT_FALSE(panel.alphasBar->isVisible()) << "lines are opaque";
}

TEST_F(ToolsBarTest, aSecondTapArmsTheToolAgainWithoutItsMark)
{
    tap(*bar().eraseBtn);
    EXPECT_EQ(tap(*bar().eraseBtn), QStringList({ "pointer", "erase" }));
    EXPECT_FALSE(bar().eraseBtn->isSelected());
}

TEST_F(ToolsBarTest, theNoteToolIsSpentWithOneNote)
{
    tap(*bar().postitBtn);
    board->dispatch(AnnotationsEvent(AnnotationsEvent::ANNOTATIONS_UPDATE, nullptr));
    EXPECT_FALSE(bar().postitBtn->isSelected());
    EXPECT_FALSE(board->pointerPicture());

    closePanel();
    tap(*bar().pencilBtn);
    board->dispatch(AnnotationsEvent(AnnotationsEvent::ANNOTATIONS_UPDATE, nullptr));
    EXPECT_TRUE(bar().pencilBtn->isSelected());
}

TEST_F(ToolsBarTest, anOpenEditorPutsTheToolAwayButNotItsMark)
{
    tap(*bar().textBtn);
    board->told.clear();
    board->dispatch(AnnotationsBoard::TEXT_EDITING_ENABLED);
    EXPECT_EQ(board->told, QStringList("pointer"));
    EXPECT_FALSE(board->pointerPicture());
    EXPECT_TRUE(bar().textBtn->isSelected());
}

// As the reader does, which ends its own modes before a tool takes effect.
TEST_F(ToolsBarTest, whoeverEndsTheToolsAtATapLeavesTheNewOne)
{
    bar().listen(BookNavigationEvent::DRAWING_TOOLS_ACTIVATED, &bar(), [this] { bar().disableTools(); });
    tap(*bar().eraseBtn);
    EXPECT_EQ(tap(*bar().textBtn), QStringList({ "pointer", "inert", "pointer", "text" }));
    EXPECT_TRUE(bar().textBtn->isSelected());
    EXPECT_FALSE(bar().eraseBtn->isSelected());
    EXPECT_FALSE(bar().pointerBtn->isSelected());

    bar().disableTools();
    EXPECT_FALSE(bar().textBtn->isSelected());
    EXPECT_TRUE(bar().pointerBtn->isSelected());
}

TEST_F(ToolsBarTest, everythingGoesOnlyAfterTheQuestion)
{
    tap(*bar().eraseBtn);
    EXPECT_EQ(tap(*bar().deleteAll), QStringList());
    ASSERT_TRUE(question());
    EXPECT_EQ(question()->size(), host->size());
    EXPECT_EQ(tap(*bar().eraseBtn), QStringList()) << "it lies over the bar";
    EXPECT_EQ(tap(*question()->find("cancelButton")), QStringList());
    EXPECT_FALSE(question());

    tap(*bar().deleteAll);
    EXPECT_EQ(tap(*question()->find("confirmButton")), QStringList("trash"));
    EXPECT_FALSE(question());
}

TEST_F(ToolsBarTest, theQuestionNamesThePageThatIsOutOfSight)
{
    const auto asked = [&](double width) {
        board->resizeTo(width, 700);
        tap(*bar().deleteAll);
        const auto text = question()->question();
        tap(*question()->find("cancelButton"));
        return text;
    };
    EXPECT_FALSE(asked(1024).contains("page voisine"));
    EXPECT_TRUE(asked(2048).contains("page voisine"));
}

TEST_F(ToolsBarTest, theBarOfAWindowClosesItselfAndKeepsItsTool)
{
    bar().setSkinName("ToolsBarSkinDravelle");
    stage->update();
    EXPECT_FALSE(bar().squareShapeMaskBtn);
    bool isClosed = false;
    bar().listen(ToolsBar::Closed, &bar(), [&] { isClosed = true; });
    tap(*bar().eraseBtn);
    EXPECT_EQ(tap(*bar().find("closeBtn")), QStringList());
    EXPECT_TRUE(isClosed);
    EXPECT_FALSE(bar().isVisible());
}
