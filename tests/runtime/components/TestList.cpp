/*
 * Drives a list of rows and a scroll bar on a stage of 400 by 600 units and checks positions,
 * selection and events. Tests give the list items, call stage->update() to have rows built and
 * placed, then send presses, wheel turns or scrolls and read the outcome from row boxes, the
 * scroller and recorded events. The fixture holds the shared frame clock, so gliding and repeated
 * steps advance as a test steps it. The scroll bar tests build on the same fixture and add a bar
 * bound to the list's scroller.
 */
#include "runtime/components/Button.h"
#include "runtime/components/List.h"
#include "runtime/components/ScrollBar.h"
#include "runtime/components/Skin.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace runtime;

namespace {

struct Book {
    QString title;
    double height = 50;
};

class BookRow : public ListRow {
public:
    std::shared_ptr<Label> title = make<Label>();
    std::shared_ptr<Button> button = make<Button>("Lire");

    // The button begins at x = 150, so a point 5 units into it lies at x = 155 of the row, clear
    // of the row's left edge.
    BookRow() { button->moveTo(150, 0); }
    void setItem(const Book& book)
    {
        // Rows are used again for other items, so whatever depends on the item has to be set here
        // and not in the constructor.
        title->setText(book.title);
        // The height comes from the item, which lets one list mix rows of 50 and 120 units.
        wish({ .height = book.height });
    }
};

// Titles count from 0, so the title tells which index a row was filled for: books(3) gives "Livre
// 0" to "Livre 2", each 50 high.
std::vector<Book> books(int count)
{
    std::vector<Book> books;
    for (int number = 0; number < count; ++number)
        books.push_back({ QString("Livre %1").arg(number) });
    return books;
}

class ListTest : public testing::Test {
protected:
    ListTest()
    {
        // The list is lower than the stage: 500 units show ten rows of 50, and the numbers in the
        // tests rest on this.
        list->resizeTo(300, 500);
        clock.hold();
    }
    // The clock is shared by the whole process, so a hold that was not released would reach into
    // the tests that follow.
    ~ListTest() override { clock.release(); }
    // Use it for rows that are built: rowAt() gives null for one far out of sight, and that would
    // be dereferenced here. The cast throws if the row is of another class.
    BookRow& row(int index) { return dynamic_cast<BookRow&>(*list->rowAt(index)); }
    // By real moves, in a straight line.
    void drag(QPointF from, QPointF by, bool letGo = true)
    {
        // Ten equal moves with a clock step before each give the finger a speed: by = (0, -200)
        // moves 20 units a step. The tenth move already reaches the end, so the release adds no
        // distance. With letGo false the press stays open and the caller has to release it.
        stage->press(from);
        for (int step = 1; step <= 10; ++step) {
            clock.step();
            stage->move(from + by * step / 10);
        }
        if (letGo)
            stage->release(from + by);
    }

    FrameClock& clock = FrameClock::instance();
    // Must stay declared before the list, which is made in this stage's content while the members
    // are initialised.
    std::shared_ptr<Stage> stage = Stage::create({ 400, 600 });
    std::shared_ptr<List> list = stage->content().make<List>();
};

} // namespace

TEST_F(ListTest, buildsOnlyTheRowsInSightAndFillsThemAnew)
{
    list->setItems<BookRow>(books(100));
    stage->update();
    // Ten rows of 50 fill the 500 units; up to three more may be built. The same count is then
    // expected for 10000 items, so the cost depends on what is in sight and not on the number of
    // items.
    const auto inUse = list->builtCount();
    EXPECT_LE(inUse, 13);
    list->setItems<BookRow>(books(10000));
    stage->update();
    EXPECT_EQ(list->builtCount(), inUse);

    // 5000 rows of 50 lie above this position, so row 5000 has its top exactly at 0.
    list->scroller().scrollTo({ 0, 5000 * 50 });
    stage->update();
    EXPECT_EQ(row(5000).title->text(), "Livre 5000");
    EXPECT_EQ(row(5000).stageBox().top(), 0);
    EXPECT_EQ(list->rowAt(4000), nullptr);
    // Far beyond the end: the position is limited to 10000 * 50 - 500 = 499500, where the last row
    // ends at the list's lower edge.
    list->scroller().scrollTo({ 0, 1e9 });
    stage->update();
    EXPECT_EQ(row(9999).stageBox().bottom(), 500);
}

TEST_F(ListTest, aShortListHasAllItsRowsAndItsNaturalSize)
{
    // Takes back the fixed height of 500, so that the list grows to 12 * 50 = 600 and has no row
    // out of sight.
    list->wish({ .height = Unset });
    list->setItems<BookRow>(books(12));
    stage->update();
    EXPECT_EQ(list->builtCount(), 12);
    EXPECT_EQ(list->height(), 600);
}

TEST_F(ListTest, rowsOfTheirOwnHeightsKeepWhatIsSeenInPlace)
{
    auto items = books(200);
    // Indexes 0, 3, 6 and so on are 120 high and the others 50, so the place of a row can't be had
    // by multiplying its index.
    for (std::size_t index = 0; index < items.size(); index += 3)
        items[index].height = 120;
    list->setItems<BookRow>(items);
    stage->update();
    list->scroller().scrollTo({ 0, 6000 });
    stage->update();
    // Takes a row about halfway down the built ones. The 20 steps of 5 move it by just 100 units,
    // so it stays built throughout and row(middle) can be read.
    const auto seen = list->builtCount() / 2;
    int middle = 0;
    while (!list->rowAt(middle))
        ++middle;
    middle += seen;
    // Scrolling up brings rows that are higher than thought; what is seen moves by what was scrolled.
    for (int step = 0; step < 20; ++step) {
        const auto before = row(middle).stageBox().top();
        list->scroller().scrollBy({ 0, -5 });
        stage->update();
        // Asserts, since each step measures from where the one before has left the row.
        ASSERT_NEAR(row(middle).stageBox().top(), before + 5, 1) << step;
    }
}

TEST_F(ListTest, newItemsKeepTheScrollPosition)
{
    list->setItems<BookRow>(books(30));
    stage->update();
    // Both 30 and 31 rows reach further than 400 + 500, so 400 remains a valid position. Two rows
    // are 100 high and fit, which leaves 0 as the one possible position.
    list->scroller().scrollTo({ 0, 400 });
    list->setItems<BookRow>(books(31));
    stage->update();
    EXPECT_EQ(list->scroller().position().y(), 400);
    list->setItems<BookRow>(books(2));
    stage->update();
    EXPECT_EQ(list->scroller().position().y(), 0);
}

TEST_F(ListTest, aPressSelectsTheRowBeforeTheClickOfAButtonInIt)
{
    list->setItems<BookRow>(books(5));
    stage->update();
    QStringList heard;
    list->listen(
        list::Change, list.get(), [&](Event& event) { heard << "to " + event.info()["to"].toText(); });
    // Notes the selection at the time of the click: "click at 2" proves that the press had already
    // selected the row.
    row(2).button->listen(
        pointer::Click, list.get(), [&] { heard << QString("click at %1").arg(list->selectedIndex()); });
    stage->press(row(2).button->toStage({ 5, 5 }));
    EXPECT_EQ(list->selectedIndex(), 2);
    EXPECT_TRUE(row(2).isSelected());
    stage->release(row(2).button->toStage({ 5, 5 }));
    EXPECT_EQ(heard, QStringList({ "to 2", "click at 2" }));

    // A prevented change leaves the selection as it was, so the tap on row 4 changes neither the
    // index nor the look of that row.
    list->listen(list::Change, list.get(), [](Event& event) { event.preventDefault(); });
    stage->click(row(4));
    EXPECT_EQ(list->selectedIndex(), 2);
    EXPECT_FALSE(row(4).isSelected());
}

TEST_F(ListTest, tapsChooseSeveralRowsAndTakeThemBack)
{
    list->setItems<BookRow>(books(30));
    list->setChoice(list::Choice::Several);
    stage->update();
    // The second tap on row 1 takes it out again, which leaves 4 and 7.
    for (const auto index : { 4, 1, 7, 1 })
        stage->click(row(index));
    EXPECT_EQ(list->selection(), std::vector({ 4, 7 }));
    EXPECT_TRUE(row(4).isSelected() && row(7).isSelected() && !row(1).isSelected());
    drag(row(7).stageBox().center(), { 0, -200 }); // scrolls
    EXPECT_EQ(list->selection(), std::vector({ 4, 7 }));

    // Here the tap on row 8 would add it, but for the prevented change.
    list->listen(list::Change, list.get(), [](Event& event) { event.preventDefault(); });
    stage->update();
    clock.step(FrameClock::Milliseconds(5000)); // what glides takes no taps
    stage->click(row(8));
    EXPECT_EQ(list->selection(), std::vector({ 4, 7 }));
}

TEST_F(ListTest, anOptionalChoiceIsOneRowOrNone)
{
    list->setItems<BookRow>(books(5));
    list->setChoice(list::Choice::Optional);
    stage->update();
    stage->click(row(2));
    // Another row replaces the chosen one; a second tap on the same row leaves none, which is told
    // as -1.
    stage->click(row(3));
    EXPECT_EQ(list->selection(), std::vector({ 3 }));
    stage->click(row(3));
    EXPECT_EQ(list->selectedIndex(), -1);
}

TEST_F(ListTest, aFingerThatPansSelectsAndClicksNothing)
{
    list->setItems<BookRow>(books(30));
    stage->update();
    int clicks = 0, changes = 0;
    row(6).button->listen(pointer::Click, list.get(), [&] { ++clicks; });
    list->listen(list::Change, list.get(), [&] { ++changes; });

    // The finger starts on a button within a row, the case in which both a click and a selection
    // could follow by mistake.
    const auto start = row(6).button->toStage({ 5, 5 });
    drag(start, { 0, -200 }, false);
    const auto panned = list->scroller().position().y();
    // The pan may differ a little from the 200 units that the finger moved. The finger is still
    // down, so nothing glides yet.
    EXPECT_NEAR(panned, 200, 25);
    EXPECT_EQ(list->selectedIndex(), -1);

    stage->release(start + QPointF(0, -200));
    clock.step(FrameClock::Milliseconds(200));
    EXPECT_GT(list->scroller().position().y(), panned + 50); // it glides on
    stage->click({ 160, 100 }); // and a touch stops it
    const auto stopped = list->scroller().position().y();
    clock.step(FrameClock::Milliseconds(500));
    EXPECT_EQ(list->scroller().position().y(), stopped);
    // Covers the pan as well as the touch that stopped the glide, though that one landed on the
    // column of buttons.
    EXPECT_EQ(clicks + changes, 0);
}

TEST_F(ListTest, aGridStandsInColumns)
{
    list->setForm({ .across = 4, .height = 100, .gap = 4 });
    list->setItems<BookRow>(books(100));
    stage->update();
    // Three gaps of 4 leave 288 of the 300 units, so a column is 72 wide. Item 5 is the second in
    // the second row: x = 72 + 4, y = 100 + 4.
    EXPECT_EQ(list->rowAt(5)->stageBox(), QRectF(76, 104, 72, 100));
    // With across = 0 the width decides: three columns of 90 fit into 300 and are widened to 100.
    // Item 4 is then in the middle of the second row.
    list->setForm({ .across = 0, .width = 90, .height = 100, .gap = 0 });
    stage->update();
    EXPECT_EQ(list->rowAt(4)->stageBox(), QRectF(100, 100, 100, 100));

    list->setForm({ .scrolls = Qt::Horizontal, .width = 80 });
    stage->update();
    // Scrolling sideways, the items stand in one row and take the list's full height: item 2
    // begins at 2 * 80.
    EXPECT_EQ(list->rowAt(2)->stageBox(), QRectF(160, 0, 80, 500));
}

TEST_F(ListTest, theWheelScrollsWhatLiesAroundOnlyAtTheEnd)
{
    list->setItems<BookRow>(books(12));
    stage->update();
    int passed = 0;
    stage->content().listen(pointer::Wheel, list.get(), [&] { ++passed; });
    stage->wheel({ 10, 10 }, { 0, 1000 });
    // 12 rows are 600 high, so 100 units are left to scroll. The first turn asks for more but
    // still moves the list, and so isn't passed on; the second finds it at its end.
    EXPECT_EQ(list->scroller().position().y(), 100);
    EXPECT_EQ(passed, 0);
    stage->wheel({ 10, 10 }, { 0, 10 });
    EXPECT_EQ(passed, 1);
}

TEST_F(ListTest, aThinBarSaysAtFirstThatThereIsMore)
{
    using namespace std::chrono_literals;
    // Finds the bar by its kind, as a visible plate among the scroller's direct children, and
    // gives null if there is none.
    auto shown = [this]() -> const View* {
        for (const auto& view : list->scroller().children()) {
            if (dynamic_cast<Plate*>(view.get()) && view->isVisible())
                return view.get();
        }
        return nullptr;
    };
    list->setItems<BookRow>(books(5));
    stage->update();
    EXPECT_FALSE(shown());
    list->setItems<BookRow>(books(100));
    stage->update();
    clock.step(1500ms);
    ASSERT_TRUE(shown());
    list->resizeTo(380, 500);
    stage->update();
    EXPECT_NEAR(shown()->stageBox().right(), 380, 3); // it stays at the edge
    clock.step(1000ms);
    EXPECT_FALSE(shown());
}

class ScrollBarTest : public ListTest {
protected:
    ScrollBarTest()
    {
        // This style is the one with step buttons; a vertical bar without it has none, and the
        // tests below use incrementButton.
        bar->setStyleName("stepped");
        bar->moveTo(320, 0);
        bar->setHeight(500);
        list->setItems<BookRow>(books(100));
        stage->update();
    }
    double position() const { return list->scroller().position().y(); }

    // The base fixture has made the list by the time this is initialised. Its items come later, in
    // the constructor's body.
    std::shared_ptr<ScrollBar> bar = stage->content().make<ScrollBar>(list->scroller().self<Scroller>());
};

TEST_F(ScrollBarTest, itsThumbScrollsAndFollows)
{
    const auto most = list->scroller().mostPosition().y();
    const auto& thumb = *bar->thumb;
    const auto start = thumb.stageBox().center();
    // The thumb can travel the track's length less its own, and this way stands for the full
    // scroll range of 100 * 50 - 500 = 4500. Half the way thus scrolls to 2250.
    const auto way = bar->track->height() - thumb.height();
    EXPECT_GT(way, 400);
    drag(start, { 50, way / 2 }); // a finger needn't stay on the bar
    EXPECT_NEAR(position(), most / 2, 1);
    EXPECT_NEAR(thumb.stageBox().center().y(), start.y() + way / 2, 1);
    // Far beyond the track's end: position and thumb both stop at their limit.
    drag(thumb.stageBox().center(), { 0, 1000 });
    EXPECT_EQ(position(), most);
    EXPECT_NEAR(thumb.stageBox().bottom(), bar->track->stageBox().bottom(), 0.01);

    list->scroller().scrollTo({ 0, 0 });
    stage->update();
    EXPECT_EQ(thumb.stageBox().center(), start);
}

TEST_F(ScrollBarTest, trackAndButtonsGoOnWhileTheyAreHeld)
{
    using namespace std::chrono_literals;
    const auto more = bar->incrementButton->stageBox().center();
    stage->press(more);
    // The press itself makes the first step, before any time has passed. Its size is the measure
    // for the steps that follow while the button is held.
    const auto step = position();
    EXPECT_GT(step, 0);
    clock.step(1000ms);
    EXPECT_GT(position(), 5 * step);
    stage->release(more);
    const auto end = position();
    clock.step(1000ms);
    EXPECT_EQ(position(), end);

    list->scroller().scrollTo({ 0, 0 });
    const auto middle = bar->track->stageBox().center();
    stage->press(middle);
    // A press on the track scrolls by a page, which is the list's height of 500.
    EXPECT_EQ(position(), 500);
    clock.step(5000ms);
    EXPECT_TRUE(bar->thumb->stageBox().contains(middle)); // no further than the finger
    stage->release(middle);
}

TEST_F(ScrollBarTest, restsWhenAllIsInSight)
{
    EXPECT_EQ(bar->skin()->state(), "normal");
    // Three rows take 150 of 500 units, so there is nothing to scroll.
    list->setItems<BookRow>(books(3));
    stage->update();
    EXPECT_EQ(bar->skin()->state(), "inactive");
    EXPECT_FALSE(bar->thumb->isVisible() || bar->incrementButton->isEnabled());
}

TEST_F(ScrollBarTest, isAsWideAsItsLookAndOnlySomeHaveSteps)
{
    auto& page = list->scroller();
    // Several bars may serve one scroller. Without a style name the vertical one has no step
    // buttons and the horizontal one has both.
    const auto down = stage->content().make<ScrollBar>(page.self<Scroller>());
    const auto across = stage->content().make<ScrollBar>(page.self<Scroller>(), Qt::Horizontal);
    stage->update();
    EXPECT_EQ(bar->width(), 12);
    EXPECT_EQ(down->width(), 12);
    EXPECT_EQ(across->height(), 12);
    EXPECT_FALSE(down->decrementButton || down->incrementButton);
    EXPECT_TRUE(across->decrementButton && across->incrementButton);
}
