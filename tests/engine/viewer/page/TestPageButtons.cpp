/*
 * Checks where marks stand on a page, what a press or a move on them asks of the host, and how the
 * text of note boxes is kept. Rows go in through show and come back as marks, whose places are
 * compared with the percentages in the rows. For notes the fixture plays the store: stored holds
 * the one text there is, added counts new resources, and isFull makes updates fail. Saving depends
 * on time, so these tests step the frame clock instead of waiting.
 */
#include "PageFixture.h"

#include "engine/viewer/page/ZoomEditButton.h"
#include "runtime/values/Json.h"

#include <limits>

using namespace runtime;
using engine::PageButton;

namespace {

// The first list becomes the nested details. The second goes into the row itself and may replace a
// default, as user_id 99 does for a mark of the user's own.
Value row(std::initializer_list<Value::Entry> details, std::initializer_list<Value::Entry> more = {})
{
    auto row = Value::object({ { "id", 7 }, { "user_id", 1 }, { "details", Value::object(details) } });
    for (const auto& [key, value] : more)
        row.set(key, value);
    return row;
}

// On a spread of 1000 by 700; signs are 40 by 20.
class PageButtonsTest : public PageTest {
protected:
    // A fatal failure in SetUp keeps the test body from running, so no marks are shown without a
    // page.
    void SetUp() override { ASSERT_TRUE(open(spread())); }

    const View& iconOf(const PageButton& mark)
    {
        const auto& icon = *mark.children().front();
        // The sign has no width until its picture has come, so its place is read after that.
        EXPECT_TRUE(QTest::qWaitFor([&] { return icon.width() > 0; }));
        return icon;
    }
};

TEST_F(PageButtonsTest, MarksStandWhereTheirDetailsSay)
{
    const double none = std::numeric_limits<double>::quiet_NaN();
    // In percent of 1000 by 700, x 10 and y 20 give (100, 140), width 20 and height 10 give 200 by
    // 70. If one of a pair is missing or not a number, both count as 0. The sign, 40 wide, stands
    // left of its area at -40, right of it at 200, or inside at 200 - 40 = 160. A place of its own
    // is measured on the page: 500 - 100 = 400 and 350 - 140 = 210.
    struct {
        Value row;
        QRectF area;
        QPointF icon; // on the mark
    } cases[] = {
        { row({ { "x", 10 }, { "y", 20 } }), { 100, 140, 0, 0 }, { 0, 0 } },
        { row({ { "x", 10 } }), { 0, 0, 0, 0 }, { 0, 0 } },
        { row({ { "x", 10 }, { "y", none }, { "width", 20 }, { "height", 10 } }), { 0, 0, 200, 70 },
            { -40, 0 } },
        { row({ { "x", 10 }, { "y", 20 }, { "width", 20 }, { "height", none } }), { 100, 140, 0, 0 },
            { 0, 0 } },
        { row({ { "x", 10 }, { "y", 20 }, { "width", 20 }, { "height", 10 }, { "icon_align", "right" } }),
            { 100, 140, 200, 70 }, { 200, 0 } },
        { row({ { "x", 10 }, { "y", 20 }, { "width", 20 }, { "height", 10 }, { "icon_inside", true },
              { "icon_align", "right" } }),
            { 100, 140, 200, 70 }, { 160, 0 } },
        { row({ { "x", 10 }, { "y", 20 }, { "x_icon", 50 }, { "y_icon", 50 } }), { 100, 140, 0, 0 },
            { 400, 210 } },
    };
    for (const auto& [row, area, icon] : cases) {
        const auto marks = show({ row });
        ASSERT_EQ(marks.size(), 1U);
        const auto& mark = *marks.front();
        const auto name = json::write(row["details"]).toStdString();
        EXPECT_EQ(QRectF(QPointF(mark.x(), mark.y()), mark.size()), area) << name;
        const auto& sign = iconOf(mark);
        EXPECT_EQ(QPointF(sign.x(), sign.y()), icon) << name;
    }
}

TEST_F(PageButtonsTest, RowsWithoutAPlaceOrAPageAreLeftOut)
{
    // With x alone a row still got a mark at (0, 0) above. A size without x and y isn't enough,
    // nor are details that can't be parsed.
    EXPECT_TRUE(show(
        { row({}), row({ { "width", 5 }, { "height", 5 } }), Value::object({ { "details", "{not json" } }) })
                    .empty());

    ASSERT_TRUE(open(Value::object({ { "leftPage", page(500, 700) }, { "rightPage", nullptr },
        { "pageDisplay", "double" }, { "userDisplay", "double" } })));
    const auto right = [](int user) {
        return row({ { "x", 10 }, { "y", 10 } }, { { "right", true }, { "user_id", user } });
    };
    // The right page is missing, so the mark of user 1 is dropped. User 99 is the one in the
    // config and keeps theirs, at 500 for the left page plus 10 percent of 500.
    const auto marks = show({ right(1), right(99) });
    ASSERT_EQ(marks.size(), 1U);
    EXPECT_TRUE(marks.front()->isUserButton());
    EXPECT_EQ(marks.front()->x(), 550);
}

TEST_F(PageButtonsTest, ATapOpensAndTheDeleteButtonRemovesAlsoOverALink)
{
    Value opened, removed;
    stage->listen("PAGE_BUTTON_CLICKED", stage.get(), [&](Event& event) { opened = event.info(); });
    stage->listen("REMOVE_USER_LINK", stage.get(), [&](Event& event) { removed = event.info(); });
    const auto own = row({ { "x", 50 }, { "y", 50 } }, { { "user_id", 99 } });
    const auto link = row({ { "x", 40 }, { "y", 40 }, { "width", 30 }, { "height", 30 } });
    // The link spans (400, 280) to (700, 490) and so covers the sign at (500, 350). Although own
    // is the first row, its mark comes last in the tree and takes the press.
    const auto& mark = *show({ own, link }).back();
    const auto& icon = iconOf(mark);

    // Low on the left of the sign, away from the delete button on its top right corner.
    stage->click(icon.toStage({ 5, 15 }));
    EXPECT_EQ(opened, own);
    EXPECT_TRUE(removed.isUndefined());
    stage->click(icon.toStage(icon.box().topRight()));
    EXPECT_EQ(removed["id"], Value(7));
}

TEST_F(PageButtonsTest, AMovedMarkAsksForItsPlaceInPercent)
{
    Value asked;
    stage->listen("EDIT_USER_LINK", stage.get(), [&](Event& event) { asked = event.info(); });
    auto& mark = *show({ row({ { "x", 50 }, { "y", 50 } }, { { "user_id", 99 } }) }).front();
    iconOf(mark);
    mark.moveIcon(310, 150); // half the sign's height to the corner
    EXPECT_EQ(asked["id"], Value(7));
    EXPECT_NEAR(asked["details"]["x"].toNumber(), 30, 0.01);
    EXPECT_NEAR(asked["details"]["y"].toNumber(), 20, 0.01);

    viewer->setZoomMultipier(2);
    stage->update();
    mark.moveIcon(310, 150);
    // Zoomed by 2 the sign is 40 high, so the corner lies 20 away instead of 10: (310 - 20, 150 -
    // 20).
    const auto corner = viewer->convertStageCoordsToPercent(290, 130);
    EXPECT_NEAR(asked["details"]["x"].toNumber(), corner.x(), 0.01);
    EXPECT_NEAR(asked["details"]["y"].toNumber(), corner.y(), 0.01);
}

// Keeps notes as the reader host does.
class NoteTest : public PageButtonsTest {
protected:
    void SetUp() override
    {
        PageButtonsTest::SetUp();
        // The stored text is linked as resource 5. Null means there is no link yet, and the note
        // is then added rather than updated.
        answer("GET_LINKS", [this](const Value&) {
            return stored.isNull() ? Value(nullptr)
                                   : Value::list({ Value::object({ { "resource_id", 5 } }) });
        });
        answer("RESOURCE_REQUEST", [this](const Value&) {
            return Value::list({ Value::object({ { "id", 5 }, { "content", stored } }) });
        });
        answer("ADD_RESOURCE", [this](const Value& info) {
            ++added;
            stored = info["content"];
            return Value(5);
        });
        answer("UPDATE_RESOURCE", [this](const Value& info) {
            // Null tells the viewer that nothing was stored, and stored keeps the old text.
            if (isFull)
                return Value(nullptr);
            stored = info["content"];
            return Value(1);
        });
    }
    void passThreeSeconds()
    {
        auto& clock = FrameClock::instance();
        // Held, so that time moves by the step alone; 4 seconds go well past the three.
        clock.hold();
        clock.step(std::chrono::seconds(4));
        clock.release();
    }
    static Value note()
    {
        // On the page this is (100, 70) to (400, 210), which the presses at fixed points rely on.
        return row({ { "x", 10 }, { "y", 10 }, { "width", 30 }, { "height", 20 } },
            { { "resource_type_id", 15 }, { "resource_id", 3 } });
    }
    QString text() const { return json::parse(stored.toText()).value_or(Value())["text"].toText(); }

    Value stored = nullptr;
    int added = 0;
    bool isFull = false;
};

TEST_F(NoteTest, WhatIsTypedIsKeptWhateverHappensNext)
{
    stage->click(*show({ note() }).front());
    passThreeSeconds();
    EXPECT_EQ(added, 0) << "nothing was written yet";
    stage->type("Lave");
    passThreeSeconds();
    EXPECT_EQ(text(), "Lave");

    // The next write finds no link and adds a second resource, with the whole text and not just
    // the new letter. Taking the mark away writes at once, without the three seconds.
    stored = nullptr; // removed by somebody
    stage->type("s");
    show({}); // another page
    EXPECT_EQ(text(), "Laves");
    EXPECT_EQ(added, 2);

    // Opened again, it shows its text at once.
    auto* again = dynamic_cast<engine::ZoomEditButton*>(show({ note() }).front());
    EXPECT_EQ(again->text(), "Laves");
    EXPECT_TRUE(again->isOpened());
}

TEST_F(NoteTest, ABoxThatStandsTwiceOnAPageHasOneText)
{
    auto elsewhere = note();
    // note() builds a new row at each call, so the first box keeps its x. The two rows differ in
    // nothing else.
    elsewhere["details"].set("x", 60);
    const auto marks = show({ note(), elsewhere });
    const auto textIn = [&](int box) {
        return dynamic_cast<engine::ZoomEditButton&>(*marks[std::size_t(box)]).text();
    };
    for (const int written : { 0, 1 }) {
        stage->click(*marks[std::size_t(written)]);
        stage->type("ha");
        stage->update();
        EXPECT_EQ(textIn(0), textIn(1));
    }
    // Two boxes were written in, but they share one text, so one resource is added.
    passThreeSeconds();
    EXPECT_EQ(text(), "haha");
    EXPECT_EQ(added, 1);
}

TEST_F(NoteTest, WhatFindsNoRoomIsToldAndStoredOnceThereIsSome)
{
    QStringList told;
    stage->listen(engine::notice::WorkStorage, stage.get(),
        [&](Event& event) { told << event.info()["isStored"].toText(); });
    // Stored as opened, so the box can be written in from the start and the text has a version the
    // store can keep.
    stored = R"({"text":"Lave","opened":true})";
    isFull = true;
    show({ note() });
    stage->click({ 200, 130 }); // into the box
    stage->type("s");
    show({});
    EXPECT_EQ(text(), "Lave");
    // The refused text is still known when the mark is shown again. Where the s landed depends on
    // the press, so the test looks for the letter here and for a length of 5 later.
    EXPECT_TRUE(dynamic_cast<engine::ZoomEditButton*>(show({ note() }).front())->text().contains('s'));
    isFull = false;
    // Nothing is typed in between: the passing of time alone has to bring the next try.
    passThreeSeconds();
    EXPECT_EQ(text().size(), 5);
    EXPECT_EQ(told, QStringList({ "false", "true" }));
}

TEST_F(NoteTest, ItsCloseButtonPutsItAwayUntilTheNextTap)
{
    auto* mark = dynamic_cast<engine::ZoomEditButton*>(show({ note() }).front());
    stage->click(*mark);
    stage->type("Lave");
    stage->click(mark->toStage(mark->box().topRight())); // where the button stands
    stage->update();
    EXPECT_FALSE(mark->isOpened());
    passThreeSeconds();
    // Closing is stored along with the text, so the box would also be closed when read again.
    EXPECT_EQ(stored.toText(), R"({"text":"Lave","opened":false})");
    stage->click(*mark);
    EXPECT_TRUE(mark->isOpened());
    EXPECT_EQ(mark->text(), "Lave");
}

TEST_F(NoteTest, ATapElsewhereOnlyEndsTheWriting)
{
    int opened = 0;
    stage->listen("PAGE_BUTTON_CLICKED", stage.get(), [&] { ++opened; });
    const auto marks = show({ note(), row({ { "x", 60 }, { "y", 60 }, { "width", 10 }, { "height", 10 } }) });
    stage->click(*marks[0]);
    stage->click(*marks[1]);
    EXPECT_EQ(opened, 0);
    stage->click(*marks[1]);
    EXPECT_EQ(opened, 1);
}

TEST_F(NoteTest, WhatLiesOverABoxIsThereAgainAfterTheWriting)
{
    const auto own
        = row({ { "x", 12 }, { "y", 12 }, { "width", 5 }, { "height", 5 } }, { { "user_id", 99 } });
    const auto marks = show({ note(), own });
    const auto* above = marks[1];
    // own covers (120, 84) to (170, 119), inside the box. This press lands at (350, 170), beside
    // it, and starts the writing; the one at (900, 600) ends it.
    stage->click(marks[0]->toStage({ 250, 100 }));
    stage->type("Lave");
    stage->click({ 900, 600 });
    stage->update();
    EXPECT_EQ(stage->viewAt(above->stageBox().center()), above);
}

} // namespace
