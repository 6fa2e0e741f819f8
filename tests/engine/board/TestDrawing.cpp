/*
 * Checks strokes and shapes on the board by what is written and what is seen: tools, marker
 * blending, percent coordinates, moving, erasing, the edge of the board and damaged input. A test
 * chooses a tool or loads elements, drags on the stage and then reads the XML or a pixel. The
 * expected numbers follow from the stage of 800 by 400 and from drag(), which visits the last
 * point twice.
 */
#include "BoardTest.h"

#include <QWidget>

using namespace runtime;

namespace engine {
namespace {

constexpr QRgb Red = 0xFF0000, Yellow = 0xFFFF00;

QString element(const QString& type, const QString& data, const QString& rest)
{
    return QString("<draw_data><type>%1</type><data>%2</data><pos_x>0</pos_x><pos_y>0</pos_y>%3</draw_data>")
        .arg(type, data, rest);
}

} // namespace

TEST_F(BoardTest, WritesWhatIsDrawn)
{
    const struct {
        ToolProperties tool;
        // Freehand strokes hold the last point twice, from the last move and from the release,
        // while a line keeps just its two ends. A square is stored as corner and size, here 100 by
        // 20. The line asks for an alpha of 0.5 and is still written with 1.
        QString data;
        QString rest;
    } cases[] = {
        { { .type = "pencil", .colorType = Red, .lineSize = 3 }, "100 100|200 120|200 120",
            "<color_type>16711680</color_type><line_size>3</line_size><alpha_type>1</alpha_type>" },
        { { .type = "marker", .colorType = Yellow, .alphaType = 0.5, .lineSize = 20 },
            "100 100|200 120|200 120",
            "<color_type>16776960</color_type><line_size>20</line_size><alpha_type>0.5</alpha_type>" },
        { { .type = "line", .alphaType = 0.5, .lineSize = 2, .lineType = "single" }, "100 100|200 120",
            "<color_type>0</color_type><line_size>2</line_size><alpha_type>1</alpha_type>"
            "<line_type>single</line_type>" },
        { { .type = "square", .colorType = Red, .alphaType = 0 }, "100 100|100 20",
            "<color_type>16711680</color_type>" },
    };
    for (const auto& [tool, data, rest] : cases) {
        load({});
        tool.type == "square" ? board->toolShape(tool) : board->toolDraw(tool);
        drag({ { 100, 100 }, { 200, 120 } });
        EXPECT_EQ(
            written(), ("<annotations>" + element(tool.type, data, rest) + "</annotations>").toStdString());
    }
    // One for each of the four drags; load() adds none.
    EXPECT_EQ(updates, 4);
}

TEST_F(BoardTest, KeepsShapesLargeEnoughToBeFound)
{
    board->toolShape({ .type = "square" });
    // The drag covers -5 by 3. Both are raised to 10 with their signs kept, so the square spans x
    // 90 to 100 and y 100 to 110; the two pixels lie in and beside it.
    drag({ { 100, 100 }, { 95, 103 } });
    EXPECT_TRUE(wrote("<data>100 100|-10 10</data>"));
    EXPECT_EQ(colorAt(91, 109), QColor(Qt::black));
    EXPECT_EQ(colorAt(105, 105), QColor(Qt::white));
}

// Where a marker crosses its own stroke it is no darker; where it crosses letters they stay black.
TEST_F(BoardTest, AMarkerTintsEvenly)
{
    // Goes between the paper and the board, as a black bar 20 high that stands for letters.
    stage->content().insert(1, std::make_shared<Plate>(theme::rgb(0)));
    stage->content().children()[1]->resizeTo(800, 20);
    board->toolDraw({ .type = "marker", .colorType = Yellow, .alphaType = 0.5, .lineSize = 30 });
    stage->press({ 100, 100 });
    for (const QPointF point : { QPointF(200, 100), QPointF(100, 100), QPointF(100, 10) })
        stage->move(point);
    // Yellow at half strength over white takes half of the blue: 255 becomes about 127. A second
    // layer would give about 64, and plain blending on black would give a dark yellow.
    const QColor tinted(255, 255, 127);
    const auto check = [&] {
        EXPECT_NEAR(colorAt(150, 100).blue(), tinted.blue(), 2);
        EXPECT_NEAR(colorAt(100, 100).blue(), tinted.blue(), 2);
        EXPECT_EQ(colorAt(100, 10), QColor(Qt::black));
    };
    // Once under the hand and once finished, as both must look the same.
    check();
    stage->release({ 100, 10 });
    check();
}

// Workers draw the stroke that the hand has finished. Meanwhile it neither vanishes nor is it there twice.
TEST_F(BoardTest, AFinishedStrokeNeverFlickers)
{
    stage->openWindow("Test");
    ASSERT_TRUE(QTest::qWaitForWindowExposed(stage->window()));
    const auto isTinted = [this](int y) {
        return std::abs(stage->window()->grab().toImage().pixelColor(200, y).blue() - 127) <= 3;
    };
    const auto staysTinted = [&](int y) {
        // Watches for at least 160 ms. A missing stroke shows 255 in blue and a doubled one about
        // 64, both outside the tolerance of 3.
        for (int frame = 0; frame < 20; ++frame) {
            QTest::qWait(8);
            if (!isTinted(y))
                return testing::AssertionFailure() << "not in frame " << frame;
        }
        return testing::AssertionSuccess();
    };
    board->toolDraw({ .type = "marker", .colorType = Yellow, .alphaType = 0.5, .lineSize = 30 });
    // Without a pause in between, so that a stroke may still be in work when the next one ends.
    for (const double y : { 100, 200, 300 })
        drag({ { 100, y }, { 300, y } });
    EXPECT_TRUE(staysTinted(100));
    EXPECT_TRUE(staysTinted(300));

    board->toolsDisable();
    // Takes hold of the third stroke and moves it down by 40. Being 30 thick, it leaves y 300 and
    // covers y 340.
    stage->press({ 150, 300 });
    stage->move({ 150, 340 });
    EXPECT_TRUE(QTest::qWaitFor([&] { return isTinted(340); })); // drawn without it where it was
    EXPECT_TRUE(staysTinted(340));
    stage->release({ 150, 340 });
    EXPECT_TRUE(staysTinted(340));
    EXPECT_TRUE(staysTinted(200));
}

TEST_F(BoardTest, KeepsPlacesInPercent)
{
    board->setUsePercent(true);
    board->setTargetPercentW(200);
    stage->update();
    board->toolDraw({ .type = "line" });
    // The width counts as 200, the height as 100: 200 / 800 * 200 = 50 and 100 / 400 * 100 = 25.
    drag({ { 200, 100 }, { 400, 200 } });
    EXPECT_TRUE(wrote("<data>50 25|100 50</data>"));

    stage->setStageSize({ 400, 200 }); // the same place on a smaller screen
    stage->update();
    // The line now runs from 100, 50 to 200, 100, with this point in its middle.
    EXPECT_EQ(colorAt(150, 75), QColor(Qt::black));
    EXPECT_TRUE(wrote("<data>50 25|100 50</data>"));
}

TEST_F(BoardTest, GivesBackWhatNobodyTouchedAsItWas)
{
    board->setUsePercent(true);
    const QString document = "<root usePercent=\"true\">\n  <annotations><draw_data><type>pencil</type>"
                             "<data>12.34567 0.1|33.333333333333336 50</data></draw_data>\n"
                             "<draw_data><type>later</type></draw_data></annotations></root>";
    // Sizes at which the percent don't come out as round pixels. Coordinates converted there and
    // back could lose digits, yet the document must return letter by letter, with its blanks and
    // the unknown type.
    for (const double width : { 333, 777, 1024 }) {
        stage->setStageSize({ width, 411 });
        board->setAnnotationsData(XmlNode::parse(document));
        stage->update();
        EXPECT_EQ(board->annotationsData().toXML()->write(), document);
    }
    board->toolDraw({ .type = "line" });
    drag({ { 10, 10 }, { 40, 40 } });
    EXPECT_TRUE(wrote("<data>12.34567 0.1|33.333333333333336 50</data>"));
}

// Once something else has changed, a stroke says all that it could say; what it lacked is empty.
TEST_F(BoardTest, WritesWhatAStrokeLackedAsEmpty)
{
    load(element("pencil", "1 2|3 4", "<color_type>255</color_type>"));
    board->toolShape({ .type = "square" });
    drag({ { 100, 100 }, { 200, 200 } });
    EXPECT_TRUE(wrote("<color_type>255</color_type><line_size/><alpha_type/><line_type/></draw_data>"));
}

TEST_F(BoardTest, MovesAndErases)
{
    const auto black = QString("<color_type>0</color_type><alpha_type>1</alpha_type>");
    load(element("square", "100 100|50 50", black) + element("square", "200 100|50 50", black)
        + element("square", "300 100|50 50", black));
    board->toolsDisable();
    // Moving by 10 and 100 changes pos_x and pos_y and leaves the data alone. The square is then
    // at 110, 200.
    drag({ { 120, 120 }, { 130, 220 } });
    EXPECT_TRUE(wrote("<data>100 100|50 50</data><pos_x>10</pos_x><pos_y>100</pos_y>"));
    EXPECT_EQ(colorAt(120, 120), QColor(Qt::white));
    EXPECT_EQ(colorAt(120, 220), QColor(Qt::black));

    board->toolEraser();
    stage->click({ 220, 120 });
    stage->click({ 400, 300 }); // nothing is there
    EXPECT_EQ(board->annotationsData().drawDataArray.size(), 2);
    EXPECT_TRUE(wrote("300 100|50 50"));
    board->toolTrash();
    EXPECT_EQ(written(), "<annotations/>");
}

// A quick second tap counts as a double tap, too, which frames a shape.
TEST_F(BoardTest, QuickTapsEraseOneThingAfterTheOther)
{
    const auto black = QString("<color_type>0</color_type><alpha_type>1</alpha_type>");
    load(element("square", "100 100|50 50", black) + element("square", "100 100|50 50", black)
        + element("square", "100 100|50 50", black));
    board->toolEraser();
    // Three squares lie on the same spot; a click may take just one of them.
    for (const std::size_t left : { 2, 1, 0 }) {
        stage->click({ 120, 120 });
        EXPECT_EQ(board->annotationsData().drawDataArray.size(), left);
        EXPECT_FALSE(board->resizerTool->isVisible());
    }
}

TEST_F(BoardTest, TheHandMayRunOverTheEdge)
{
    board->resizeTo(600, 300);
    board->toolDraw({ .type = "line" });
    drag({ { 100, 100 }, { 700, 350 } });
    EXPECT_TRUE(wrote("<data>100 100|700 350</data>")) << "as on pages, of which a part is seen";

    load({});
    board->setEndsAtEdge(true);
    board->toolDraw({ .type = "pencil" });
    drag({ { 100, 100 }, { 100, 350 }, { 700, 350 } });
    // Past the lower edge the stroke stops at 100, 300, and the way along the outside is dropped.
    EXPECT_TRUE(wrote("<data>100 100|100 300</data>")) << "and draws no line along the edge";
    drag({ { 100, 100 }, { 100, 350 }, { 700, 350 }, { 500, 200 } });
    // As the hand comes back, the outside points are kept after all, moved to the edge: 700, 350
    // turns into 600, 300.
    EXPECT_TRUE(wrote("<data>100 100|100 300|100 300|600 300|500 200|500 200</data>"));
    board->toolShape({ .type = "square" });
    drag({ { 595, 200 }, { 700, 250 } });
    // Just 5 remain up to the edge at 600, and the least width is 10, so the square starts at 590.
    EXPECT_TRUE(wrote("<data>590 200|10 50</data>"));

    load(element("round", "100 100|50 50", "<color_type>0</color_type><alpha_type>1</alpha_type>"));
    board->toolsDisable();
    drag({ { 110, 125 }, { 590, 125 } });
    // 100 + 450 + 50 = 600: the circle stops at the edge instead of moving by the full 480.
    EXPECT_TRUE(wrote("<pos_x>450</pos_x>"));
    stage->click({ 575, 125 });
    stage->click({ 575, 125 });
    stage->update();
    drag({ { 600, 150 }, { 700, 200 } });
    // Pulled at its corner from 600, 150, it has no room to the right and grows by 50 downwards.
    // handlesRect() speaks in the shape's own coordinates, without the 450 it was moved by.
    EXPECT_TRUE(wrote("<data>100 100|50 100</data>"));
    EXPECT_EQ(board->resizerTool->handlesRect(), QRectF(100, 100, 50, 100));
}

TEST_F(BoardTest, AnUnknownToolDrawsNothing)
{
    int presses = 0; // on the page beneath
    stage->content().children().front()->listen(pointer::Press, board.get(), [&] { ++presses; });
    board->toolDraw({ .type = "square" });
    drag({ { 100, 100 }, { 200, 200 } });
    EXPECT_EQ(written(), "<annotations/>");
    // The board keeps the press even though toolDraw() draws no square.
    EXPECT_EQ(presses, 0);
}

TEST_F(BoardTest, WhatIsCutShortWasNeverDrawn)
{
    board->toolDraw({ .type = "pencil" });
    stage->press({ 100, 100 });
    stage->move({ 200, 100 });
    // Leaving the tool before the release drops the stroke, so no update is sent either.
    board->toolsDisable();
    stage->release({ 200, 100 });
    EXPECT_EQ(written(), "<annotations/>");
    EXPECT_EQ(updates, 0);
    EXPECT_EQ(colorAt(150, 100), QColor(Qt::white));
}

TEST_F(BoardTest, ADamagedElementCostsOnlyItself)
{
    const auto rest = QString("<color_type>0</color_type><line_size>9</line_size><alpha_type>1</alpha_type>");
    // 1e400 is beyond the range of a double, and the square has no size. Just the last pencil is
    // left, and the broken ones aren't written back either.
    load(element("pencil", "NaN 5|10 10", rest) + element("line", "1e400 5|10 10", rest)
        + element("square", "5", rest) + element("pencil", "100 100|200 100", rest));
    EXPECT_EQ(board->annotationsData().drawDataArray.size(), 1);
    EXPECT_EQ(colorAt(150, 100), QColor(Qt::black));
    board->toolEraser();
    stage->click({ 150, 100 });
    EXPECT_EQ(written(), "<annotations/>");

    load(element("pencil", "\n  100 100|\n  200\n100\n", rest)); // as other programs break long lines
    EXPECT_EQ(colorAt(150, 100), QColor(Qt::black));
}

} // namespace engine
