/*
 * Checks what is kept of the arrangement and annotations that a user makes in a crop window. They
 * have to be there when the window is opened again, be stored some seconds after a change and stay
 * apart for each annotation set. Work shown for a pupil must not get into the user's own. The
 * tests change the area as a gesture would and then close, reopen or change the set through the
 * mediator.
 */
#include "engine/players/WindowTest.h"
#include "engine/players/crop/CropMediator.h"

namespace engine {
namespace {

// What a user makes of a crop of the sample book.
class CropWorkTest : public WindowTest<CropFactory> {
protected:
    void openCrop(const Value& usersList = {})
    {
        auto play = Value::object({ { "resource_id", idOf("zoom-fond") } });
        // The key is left out unless there is a list, since even a list without students makes the
        // work somebody else's.
        if (usersList.isObject())
            play.set("usersList", usersList);
        open(play);
    }
    CropView& crop() { return window<CropView>(); }
    void close() { crop().dispatch(notice::OnClickCloseButton); }

    bool isArranged()
    {
        return QTest::qWaitFor([&] { return crop().userData().isObject(); });
    }
    // As fingers do.
    void arrange(double scaling)
    {
        // The page has to be fitted first, because the change below starts from the data of the
        // area and replaces just the scaling.
        ASSERT_TRUE(isArranged());
        auto area = crop().areaDisplay->data();
        area.set("displayAreaScaling", scaling);
        crop().areaDisplay->setData(area);
        crop().areaDisplay->dispatch(ResizableDisplayArea::DataChange, true);
    }
    qsizetype storedAfterThreeSeconds()
    {
        auto& clock = runtime::FrameClock::instance();
        // The clock is held and moved on by four seconds at once, so the delay passes without real
        // waiting.
        clock.hold();
        clock.step(std::chrono::seconds(4));
        clock.release();
        const auto links
            = Value::object({ { "target", idOf("zoom-fond") }, { "resource_type", "settings" } });
        return engine().make<tests::Asker>()->ask("GET_LINKS", links).size();
    }
    double scaling() { return crop().userData()["displayAreaScaling"].toNumber(); }

    // As the keeper of the sets does.
    void setSets(int selected, bool preventSaving = false)
    {
        factory.mediator()->setAnnotationsList(Value::object(
            { { "data", Value::list() }, { "selectedId", selected }, { "preventSaving", preventSaving } }));
    }
};

} // namespace

TEST_F(CropWorkTest, isFoundAgainAsItWasLeft)
{
    openCrop();
    close(); // before its page is there: nothing was arranged
    openCrop();
    EXPECT_FALSE(crop().userData().isObject());
    ASSERT_TRUE(isArranged());
    EXPECT_NE(scaling(), 1) << "fitted";

    arrange(0.7);
    crop().setAnnotationsData("<data><annotations><note text=\"lave\"/></annotations></data>");
    close();
    openCrop();
    EXPECT_EQ(scaling(), 0.7);
    EXPECT_TRUE(crop().annotationsData().toXml()->write().contains("lave"));
}

TEST_F(CropWorkTest, isStoredSomeSecondsAfterAChange)
{
    openCrop();
    ASSERT_TRUE(isArranged());
    // Fitting the page gives the window user data, but that does not count as a change to be
    // stored.
    EXPECT_EQ(storedAfterThreeSeconds(), 0) << "nobody has changed anything yet";
    arrange(0.7);
    EXPECT_EQ(storedAfterThreeSeconds(), 1);
}

TEST_F(CropWorkTest, belongsToItsAnnotationSet)
{
    openCrop();
    setSets(0);
    arrange(0.7);
    setSets(4);
    ASSERT_TRUE(isArranged());
    EXPECT_NE(scaling(), 0.7);
    arrange(0.3);
    // The same set stays selected, so its arrangement of 0.3 has to survive the new list.
    setSets(4, true); // another one was removed
    EXPECT_EQ(scaling(), 0.3);
    setSets(0, true); // this one was removed
    EXPECT_EQ(scaling(), 0.7);
    // Set 4 still has its 0.3, although the two lists before came with preventSaving.
    setSets(4);
    EXPECT_EQ(scaling(), 0.3);
}

TEST_F(CropWorkTest, ofAPupilIsNeverStored)
{
    openCrop();
    arrange(0.7);
    close();
    openCrop(Value::object({ { "students", Value::list() } }));
    ASSERT_TRUE(isArranged());
    EXPECT_NE(scaling(), 0.7) << "the teacher's own";
    arrange(0.2);
    // Changing the set and closing are both moments at which work could be kept. Neither may carry
    // the pupil's 0.2 over to the user's own crop.
    setSets(3);
    close();
    openCrop();
    EXPECT_NE(scaling(), 0.2);
}

} // namespace engine
