/*
 * Checks how pictures are laid out, edited, removed and restored on the comparator's board, and
 * how the small panel collects them. A test hands a list of entries to compare, the comparator
 * asks for each picture by its id, and the fixture answers from a map. The windows that result are
 * found by walking the tree of views, and their boxes are compared in whole pixels. The panel is
 * tested on its own, with a plate that can be dragged onto it.
 */
#include "engine/events/BookApplicationEvent.h"
#include "engine/events/BookNavigationEvent.h"
#include "engine/viewer/comparator/ComparatorPanel.h"
#include "engine/viewer/comparator/Comparatore.h"
#include "runtime/components/Plate.h"
#include "runtime/events/Background.h"
#include "runtime/views/Stage.h"

#include <QTest>

#include <gtest/gtest.h>

using namespace runtime;
using namespace engine;

namespace {

// A comparator whose board is shown in its own size, and a host that knows some pictures by their ids.
class ComparatorTest : public testing::Test {
protected:
    ComparatorTest()
    {
        comparator->fillParent();
        comparator->listen(
            BookApplicationEvent::COMPARATOR_ITEM_DATA_REQUEST, stage.get(), [this](Event& event) {
                // Answers within the request, before dispatch returns. An id without an entry gets
                // a default Value, since the map's operator makes one.
                const auto id = event.info()["resource_id"].toInt();
                event.info()["callback"].call({ answers[id] });
            });
        comparator->listen(
            BookNavigationEvent::REMOVE_RESOURCE_FROM_COMPARATOR, stage.get(), [this] { removed++; });
        answers[1] = Value::object({ { "displayAreaSource", picture(398, 298) } });
        answers[2] = Value::object({ { "displayAreaSource", picture(198, 398) } });
        answers[3] = Value::object({ { "displayAreaSource", picture(98, 98) } });
        answers[4] = "/no/such/picture.png";
        answers[5] = nullptr;
    }
    // Runs before the members go, so no background work is left when the stage and the comparator
    // are destroyed.
    ~ComparatorTest() override { workers().waitForDone(); }

    static QByteArray picture(int width, int height)
    {
        return QString(R"(<svg xmlns="http://www.w3.org/2000/svg" width="%1" height="%2"/>)")
            .arg(width)
            .arg(height)
            .toUtf8();
    }
    static Value entry(int id)
    {
        return Value::object({ { "resource_id", id }, { "resource_type_id", 26 } });
    }

    void compare(const Value& list, std::size_t expected)
    {
        comparator->setData(list);
        // Pictures arrive later, so this waits until the expected number of windows is seen.
        // ASSERT_TRUE is why the function returns void.
        ASSERT_TRUE(QTest::qWaitFor([&] { return windows().size() == expected; })) << windows().size();
        stage->update();
    }
    std::vector<ResizableDisplayArea*> windows() const // that are seen
    {
        std::vector<ResizableDisplayArea*> found;
        // Goes depth first in the order of the children, so the window on top comes last. An index
        // therefore follows the stacking, not the list that was set.
        collect(*comparator, found);
        return found;
    }
    static void collect(const View& view, std::vector<ResizableDisplayArea*>& found)
    {
        for (const auto& child : view.children()) {
            auto* window = dynamic_cast<ResizableDisplayArea*>(child.get());
            if (window && window->isVisible())
                found.push_back(window);
            collect(*child, found);
        }
    }
    static QRect boxOf(const ResizableDisplayArea& window)
    {
        const auto& box = *window.mainContainer;
        return QRectF(box.x(), box.y(), box.width(), box.height()).toRect();
    }
    void click(const char* button)
    {
        stage->click(*comparator->find(button));
        stage->update();
    }

    std::map<int, Value> answers;
    int removed = 0;
    std::shared_ptr<Stage> stage = Stage::create({ 1024 + 40, 768 + 90 });
    std::shared_ptr<Comparatore> comparator = stage->content().make<Comparatore>();
};

} // namespace

TEST_F(ComparatorTest, laysPicturesOutInCells)
{
    compare(Value::list({ entry(1), entry(2), entry(3) }), 3);
    // Gaps of 20 leave (1024 - 60) / 2 = 482 by (768 - 60) / 2 = 354 for a cell. A picture of 398
    // by 298 counts as 400 by 300, so the height limits it: 354 * 4 / 3 = 472, centred at 20 +
    // (482 - 472) / 2 = 25. The second is 177 wide and starts at 674.5, rounded to 675. The third
    // is a square in the lower row, at 20 + 354 + 20 = 394.
    EXPECT_EQ(boxOf(*windows()[0]), QRect(25, 20, 472, 354)); // four cells of 482 by 354
    EXPECT_EQ(boxOf(*windows()[1]), QRect(675, 20, 177, 354));
    EXPECT_EQ(boxOf(*windows()[2]), QRect(84, 394, 354, 354));

    click("VerticalAlignButtonSkin");
    // Centred on 512 and ending at 748, one gap above the board's edge. QRect counts the last
    // pixel inside, hence 511 and 747.
    EXPECT_EQ(boxOf(*windows()[2]).center().x(), 511);
    EXPECT_EQ(boxOf(*windows()[2]).bottom(), 747);
    click("HorizontalAlignButtonSkin");
    // Three in a row: a width of (1024 - 80) / 3 = 314.67 limits the square. It starts at 20 + 2 *
    // 334.67 = 689.33, with (768 - 314.67) / 2 = 226.67 above it.
    EXPECT_EQ(boxOf(*windows()[2]), QRect(689, 227, 315, 315));

    compare(Value::list({ entry(1), entry(2) }), 2);
    // A cell is now 728 high, so the tall picture is 364 wide, with (482 - 364) / 2 = 59 on its
    // left.
    EXPECT_EQ(boxOf(*windows()[1]), QRect(522 + 59, 20, 364, 728)) << "two stand side by side";
}

TEST_F(ComparatorTest, leavesOutWhatCantBeReadAndKeepsTheRest)
{
    // 4 and 5 give no picture and drop out of the data as well. The others keep their order, so
    // the first window is picture 1.
    compare(Value::list({ entry(4), entry(1), entry(5), entry(2) }), 2);
    EXPECT_EQ(comparator->getData().size(), 2);

    stage->click(*windows()[0]->deleteButton);
    EXPECT_EQ(removed, 1);
    const auto left = comparator->getData();
    ASSERT_EQ(left.size(), 1);
    EXPECT_EQ(left.at(0)["resource_id"].toInt(), 2);
}

TEST_F(ComparatorTest, findsPicturesAgainAsTheyWereLeft)
{
    compare(Value::list({ entry(1), entry(2) }), 2);
    auto& window = *windows()[0];
    stage->click(*window.activateButton);
    stage->update();
    EXPECT_TRUE(window.isInteractive());
    EXPECT_EQ(windows().back(), &window) << "it lies on top";
    const auto grip = window.dragArea->toStage(window.dragArea->box().center());
    stage->drag(grip, grip + QPointF(0, 100));
    const auto place = boxOf(window);

    // The data keep the order of the list, although the first window now lies above the second.
    const auto kept = comparator->getData();
    EXPECT_EQ(kept.at(0)["resource_id"].toInt(), 1);
    compare(kept, 2);
    EXPECT_EQ(boxOf(*windows()[0]), place);

    kept.at(1).remove("displayAreaScaling"); // one is new: all are laid out
    compare(kept, 2);
    EXPECT_NE(boxOf(*windows()[0]), place);
}

TEST_F(ComparatorTest, onePictureIsEditedAtATime)
{
    compare(Value::list({ entry(1), entry(2) }), 2);
    auto &first = *windows()[0], &second = *windows()[1];
    stage->click(*first.activateButton);
    stage->click(*second.activateButton);
    EXPECT_FALSE(first.isInteractive());
    EXPECT_TRUE(second.isInteractive());
    second.dispatchBubbling(pointer::DoubleClick);
    EXPECT_FALSE(second.isInteractive());

    const auto whole = boxOf(first);
    auto data = first.data();
    // Crops and shrinks the picture, so that Clear has something to undo.
    data.set("leftClip", 50);
    data.set("displayAreaScaling", 0.5);
    first.setData(data);
    first.dispatch(ResizableDisplayArea::Clear);
    EXPECT_EQ(boxOf(first).size(), whole.size());
}

TEST_F(ComparatorTest, mayGoWhileItWaits)
{
    Value answer;
    answers.clear();
    // Priority 1 comes before the fixture's listener, which is then stopped from answering at
    // once. The callback is kept to be called later.
    comparator->listen(BookApplicationEvent::COMPARATOR_ITEM_DATA_REQUEST, stage.get(),
        [&](Event& event) {
            answer = event.info()["callback"];
            event.stopImmediatePropagation();
        },
        { .priority = 1 });
    comparator->setData(Value::list({ entry(1) }));
    EXPECT_EQ(comparator->getData().size(), 1) << "it is still on its way";
    // The stage and the fixture both let go of the comparator, so the late answer comes when it is
    // gone and must not reach into it.
    comparator->removeFromParent();
    comparator.reset();
    answer.call({ "/picture.png" });
}

TEST(ComparatorPanel, takesFourPicturesAndCrops)
{
    auto stage = Stage::create({ 400, 300 });
    auto panel = stage->content().make<ComparatorPanel>();
    panel->moveTo(300, 200);
    panel->resizeTo(44, 44);
    auto mark = stage->content().make<Plate>(Qt::red);
    mark->resizeTo(50, 50);
    const auto drop = [&](const Value& id, int type) {
        // Lives for one drop: the listener refers to this call's id and type, and must not be
        // there for the next one.
        const auto listener = std::make_shared<Owner>();
        mark->listen(drag::Start, listener.get(), [&](Event& event) {
            DragData data;
            data.set("resource_id", [=] { return id; });
            data.set("resource_type_id", [=] { return Value(type); });
            static_cast<DragStartEvent&>(event).begin(data, std::make_shared<View>());
        });
        stage->update();
        stage->drag({ 10, 10 }, { 310, 210 });
        return panel->curState();
    };
    // The state is the number of pictures plus one. The number 1 and the text "1" are the same
    // picture, type 2 is refused, and a fifth picture changes nothing.
    EXPECT_EQ(drop(1, 3), 2);
    EXPECT_EQ(drop("1", 3), 2) << "again";
    EXPECT_EQ(drop(2, 2), 2) << "a video";
    EXPECT_EQ(drop(2, 26), 3);
    EXPECT_EQ(drop(3, 3), 4);
    EXPECT_EQ(drop(4, 3), 5);
    EXPECT_EQ(drop(5, 3), 5) << "full";
}
