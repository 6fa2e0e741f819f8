/*
 * Checks the crop window without an engine or a book: how it arranges a page, switches between two
 * versions of it and shows the work of pupils. Pages are drawn in the background, so the tests
 * update the stage until the window has user data, which is its sign that the page is there.
 * Questions for a pupil's work are caught at the stage and kept with their callbacks, which lets a
 * test answer them late or out of order.
 */
#include "engine/players/crop/CropView.h"
#include "runtime/events/Background.h"
#include "runtime/views/Stage.h"

#include <QTest>

#include <gtest/gtest.h>

using namespace runtime;
using namespace engine;

namespace {

// The window by itself, with a crop of a page of 400 by 300.
class CropViewTest : public testing::Test {
protected:
    CropViewTest()
    {
        window->fillParent();
        stage->listen(BookApplicationEvent::VC_USER_DATA_REQUEST, stage.get(),
            [this](Event& event) { questions.push_back(event.info()); });
        stage->update();
    }
    // This runs before the members are destroyed, so no background work is left that could still
    // need the window or the stage.
    ~CropViewTest() override { workers().waitForDone(); }

    static QByteArray page(const char* color)
    {
        return QString(R"(<svg xmlns="http://www.w3.org/2000/svg" width="400" height="300">
            <rect width="400" height="300" fill="%1"/></svg>)")
            .arg(color)
            .toUtf8();
    }
    static Value crop(std::initializer_list<Value::Entry> more = {})
    {
        auto data
            = Value::object({ { "displayAreaSource", page("#00f") }, { "displayAreaPercentWidth", 0.5 } });
        // The further entries are set last, so one with the key of a default replaces it.
        for (const auto& [key, value] : more)
            data.set(key, value);
        return data;
    }
    bool isArranged()
    {
        // The stage is updated in each round, so that a page finished in the meantime is laid out
        // before the user data are read.
        return QTest::qWaitFor([&] {
            stage->update();
            return window->userData().isObject();
        });
    }
    void show(const Value& data, const Value& arrangement = nullptr)
    {
        window->setData(data);
        window->setUserData(arrangement);
        ASSERT_TRUE(isArranged());
    }
    double made(const char* key) const { return window->userData()[key].toNumber(); }
    // A page has one colour all over, so a single pixel inside it tells which version is shown.
    QColor middle() { return window->areaDisplay->mainContainer->snapshot(0.1).pixelColor(5, 5); }
    static Value arrangement(double scaling)
    {
        return Value::object(
            { { "displayAreaScaling", scaling }, { "containerPosX", 30 }, { "containerPosY", 40 },
                { "topClip", 0 }, { "bottomClip", 0 }, { "leftClip", 50 }, { "rightClip", 0 } });
    }

    // Has to stay above the window, which is made from it: members are initialized in the order of
    // their declaration.
    std::shared_ptr<Stage> stage = Stage::create({ 1024, 768 });
    std::shared_ptr<CropView> window = stage->content().make<CropView>();
    std::vector<Value> questions;
};

} // namespace

TEST_F(CropViewTest, fitsACropUnlessItWasArranged)
{
    window->setData(crop());
    stage->update();
    EXPECT_TRUE(window->userData().isNull()) << "there is nothing to keep before its page is there";
    ASSERT_TRUE(isArranged());
    const auto frame = window->areaDisplay->parent()->size();
    const auto box = window->areaDisplay->mainContainer->size();
    EXPECT_NEAR(box.height(), frame.height(), 0.01);
    // The crop is as high as its frame and centred across it. In a frame 900 wide, a crop 700 wide
    // would start at 100.
    EXPECT_NEAR(made("containerPosX"), (frame.width() - box.width()) / 2, 0.5);
    const auto fitted = window->userData();

    show(crop(), arrangement(2));
    EXPECT_TRUE(window->userData().isDeepEqual(arrangement(2)));
    // Clearing gives up the scaling of 2 and leads back to the very arrangement that was fitted at
    // first.
    window->areaDisplay->dispatch(ResizableDisplayArea::Clear);
    ASSERT_TRUE(isArranged());
    EXPECT_TRUE(window->userData().isDeepEqual(fitted));
}

TEST_F(CropViewTest, keepsTheVersionOfThePagesThatItShows)
{
    show(crop());
    // Without a second version the button may be missing or merely hidden; both will do.
    EXPECT_FALSE(window->toggleSourceButton && window->toggleSourceButton->isVisible());

    show(crop({ { "displayAreaSourceCorrect", page("#f00") } }), arrangement(2));
    window->setShowPrintButton(true); // changes nothing here
    stage->update();
    stage->click(*window->toggleSourceButton);
    EXPECT_TRUE(QTest::qWaitFor([&] { return middle() == Qt::red; }));
    // Changing to the other version leaves the arrangement as it was.
    EXPECT_TRUE(window->userData().isDeepEqual(arrangement(2)));
    window->setUserData(nullptr); // another set, or the first form
    stage->update();
    ASSERT_TRUE(isArranged());
    // Dropping the user data resets the arrangement but not the chosen version, so the page is
    // still red.
    EXPECT_TRUE(QTest::qWaitFor([&] { return middle() == Qt::red; }));
    stage->click(*window->toggleSourceButton);
    EXPECT_TRUE(QTest::qWaitFor([&] { return middle() == Qt::blue; }));
}

TEST_F(CropViewTest, showsNobodysWorkUnderAnothersName)
{
    const auto pupil = [](int id) {
        return Value::object({ { "id", id }, { "first_name", "?" } });
    };
    const auto work = [](double scaling) {
        // The mark in the drawing has the same number as the scaling, so both can be traced to one
        // answer: work(2) gives a scaling of 2 and a mark of 2.
        const auto note = QString("<data><annotations/><mark>%1</mark></data>").arg(scaling);
        return Value::object({ { "annotations", Value::object({ { "value", note } }) },
            { "userData", arrangement(scaling) } });
    };
    const auto drawing = [this] {
        const auto document = window->annotationsData().toXml();
        return document ? document->write() : QString();
    };
    show(crop());
    window->setUsersList(Value::object(
        { { "students", Value::list({ pupil(1), pupil(2), pupil(3) }) }, { "resource_code", "/zoom" } }));
    EXPECT_FALSE(window->annotationsPanel->isEnabled());
    const auto ask = [&](int id) {
        // No callback is given here. It is added on the way to the stage, where the question is
        // kept under the next index: the first ask() gives questions[0].
        window->usersPanel->dispatch(BookApplicationEvent(BookApplicationEvent::VC_USER_DATA_REQUEST,
            Value::object({ { "user_id", id }, { "resource_code", "/zoom" } }), true));
        ASSERT_TRUE(isArranged());
    };

    ask(1);
    ask(2);
    // The second pupil is answered first. The answer for the first pupil, with a scaling of 3,
    // then comes too late and must not replace the 2 on show.
    questions[1]["callback"].call({ work(2) });
    questions[0]["callback"].call({ work(3) }); // late
    ASSERT_TRUE(isArranged());
    EXPECT_EQ(made("displayAreaScaling"), 2);
    EXPECT_TRUE(drawing().contains("<mark>2</mark>")) << qPrintable(drawing());

    ask(3);
    EXPECT_NE(made("displayAreaScaling"), 2) << "cleared at once";
    EXPECT_FALSE(drawing().contains("mark")) << qPrintable(drawing());
    // A pupil without any work: both parts are null, and the page stays fitted.
    questions[2]["callback"].call({ Value::object({ { "annotations", nullptr }, { "userData", nullptr } }) });
    ASSERT_TRUE(isArranged());
    EXPECT_NE(made("displayAreaScaling"), 2);

    ask(1);
    window->dispose();
    questions[3]["callback"].call({ work(2) }); // the window is being closed
    EXPECT_NE(made("displayAreaScaling"), 2);
}
