/*
 * Tests how a PictureSurface shows pictures whose drawing takes time, and how it mixes them with
 * what lies beneath. Sheet is a picture of one colour that can be slow and can claim any number of
 * bytes. The fixture's show() sets a picture and waits for its Drawn event, and shown() reads the
 * middle pixel of a real window. Drawing may run on worker threads, so sheets count their drawings
 * atomically and the fixture waits for the workers before its members go.
 */
#include "runtime/pictures/PictureSurface.h"

#include "runtime/events/Background.h"
#include "runtime/pictures/PictureView.h"
#include "runtime/pictures/Samples.h"
#include "runtime/views/Stage.h"

#include <QTest>
#include <QWidget>

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

using namespace runtime;

namespace {

using std::chrono::milliseconds;

// One colour all over, which may take its time.
class Sheet : public Picture {
public:
    explicit Sheet(QColor color, milliseconds time = {}, qsizetype bytes = 0)
        : _color(color)
        , _time(time)
        , _bytes(bytes)
    {
    }
    QSizeF size() const override { return { 400, 300 }; }
    // Merely a claim: the sheet holds no pixels, so a test can speak of 100 MB without using them.
    qsizetype bytes() const override { return _bytes; }
    void draw(QPainter& painter) const override
    {
        // Counted before the sleep, so a drawing that is still under way is included.
        ++drawings;
        std::this_thread::sleep_for(_time);
        painter.fillRect(QRectF({}, size()), _color);
    }
    // Mutable because draw() is const, atomic because a test reads it while a worker may be
    // drawing.
    mutable std::atomic<int> drawings = 0;

private:
    QColor _color;
    milliseconds _time;
    qsizetype _bytes;
};

class PictureSurfaceTest : public testing::Test {
protected:
    PictureSurfaceTest()
    {
        stage->openWindow("Test");
        EXPECT_TRUE(QTest::qWaitForWindowExposed(stage->window()));
    }
    // No worker may still be drawing when the stage and the surface are destroyed.
    ~PictureSurfaceTest() override { workers().waitForDone(); }

    QColor shown() { return stage->window()->grab().toImage().pixelColor(200, 150); }
    // Returns false if no Drawn event comes before the wait runs out. The listener is added before
    // the picture is set, so that the event cannot be missed.
    bool show(const Picture::Ptr& picture)
    {
        bool isDrawn = false;
        surface->listen(picture::Drawn, &stage->content(), [&] { isDrawn = true; });
        surface->setPicture(picture);
        const bool isInTime = QTest::qWaitFor([&] { return isDrawn; });
        // The listener writes to a local variable, so it has to go before this method returns.
        surface->unlistenAll(&stage->content());
        return isInTime;
    }

    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
    // Has to stand after the stage, since members are initialized in the order of their
    // declaration.
    std::shared_ptr<PictureSurface> surface = stage->content().make<PictureSurface>();
};

} // namespace

TEST_F(PictureSurfaceTest, keepsThePictureUntilTheNextOneIsDrawn)
{
    for (const double zoom : { 1.0, 4.0 }) {
        stage->content().setScale(zoom);
        ASSERT_TRUE(show(std::make_shared<Sheet>(Qt::red)));
        // The 50 ms leave time to see a gap, if there were one between the two pictures.
        surface->setPicture(std::make_shared<Sheet>(Qt::blue, milliseconds(50)));
        QColor color;
        // Stops at the first colour that is not red. If the old picture vanished early, that would
        // be the ground, and the check for blue would fail.
        ASSERT_TRUE(QTest::qWaitFor([&] { return (color = shown()) != Qt::red; }));
        EXPECT_EQ(color, Qt::blue) << zoom;
    }
    surface->setPicture(nullptr);
    EXPECT_NE(shown(), Qt::blue);
}

TEST_F(PictureSurfaceTest, showsWhatChangesFasterThanItIsDrawn)
{
    ASSERT_TRUE(show(std::make_shared<Sheet>(Qt::red)));
    const bool isSeen = QTest::qWaitFor([&] {
        // Each look sets yet another picture that needs 30 ms. If a new one threw away the drawing
        // under way, blue might never be seen.
        surface->setPicture(std::make_shared<Sheet>(Qt::blue, milliseconds(30)));
        return shown() == Qt::blue;
    });
    EXPECT_TRUE(isSeen);
}

TEST_F(PictureSurfaceTest, aSlowFrameBetweenTwoMovesIsNoRest)
{
    // Holds up each frame of the window for 200 ms, much longer than the pause between two moves.
    class SlowView : public View {
        void draw(QPainter&) override { std::this_thread::sleep_for(milliseconds(200)); }
    };
    const auto sheet = std::make_shared<Sheet>(Qt::red);
    ASSERT_TRUE(show(sheet));
    const auto slow = stage->content().make<SlowView>();
    slow->resizeTo(400, 300);
    for (int step = 1; step <= 5; ++step) {
        stage->content().setScale(1 + step * 0.1);
        QTest::qWait(20); // until the next finger's move
    }
    // Still just the drawing that show() waited for. Time lost in a slow frame must not be taken
    // for the fingers resting.
    EXPECT_EQ(sheet->drawings, 1);
    slow->removeFromParent();
    // Once the slow view is gone, the last scale of 1.5 is at rest and gets its one new drawing.
    EXPECT_TRUE(QTest::qWaitFor([&] { return sheet->drawings == 2; }));
}

TEST_F(PictureSurfaceTest, pushesNoPageOutOfMemory)
{
    const auto page = stage->content().make<PictureView>();
    page->setSource(samples::svg());
    bool isDrawn = false;
    page->listen(picture::Drawn, page.get(), [&] { isDrawn = true; });
    ASSERT_TRUE(QTest::qWaitFor([&] { return isDrawn; }));
    // Together these claim 300 MB, which must not push out the drawing kept for the page.
    for (int change = 0; change < 3; ++change)
        ASSERT_TRUE(show(std::make_shared<Sheet>(Qt::blue, milliseconds(0), 100'000'000)));

    page->setSource({});
    isDrawn = false;
    page->setSource(samples::svg());
    // A single update, with no waiting for events, has to be enough: the page's earlier drawing is
    // still there to be used.
    stage->update();
    EXPECT_TRUE(isDrawn);
}

// As boards do: what multiplies, and what is added on top.
TEST_F(PictureSurfaceTest, meetsWhatLiesBeneathInItsMode)
{
    ASSERT_TRUE(show(std::make_shared<Sheet>(QColor(200, 100, 50))));
    // The surface before this one stays on the stage beneath it; show() works with whichever the
    // member points to.
    surface = stage->content().make<PictureSurface>();
    surface->setCompositionMode(QPainter::CompositionMode_Multiply);
    ASSERT_TRUE(show(std::make_shared<Sheet>(QColor(255, 255, 0))));
    surface = stage->content().make<PictureSurface>();
    surface->setCompositionMode(QPainter::CompositionMode_Plus);
    ASSERT_TRUE(show(std::make_shared<Sheet>(QColor(0, 0, 30))));
    // Multiplying by (255, 255, 0) keeps 200 and 100 and turns 50 into 0; adding (0, 0, 30) then
    // gives (200, 100, 30).
    EXPECT_EQ(shown(), QColor(200, 100, 30));
    EXPECT_EQ(stage->snapshot().pixelColor(200, 150), QColor(200, 100, 30));
}

// A yellow marker and, beside it, a blue pencil, on a page that is no plain white.
TEST_F(PictureSurfaceTest, multipliesWithWhatItDoesNotCover)
{
    class Board : public Picture {
        QSizeF size() const override { return { 400, 300 }; }
        qsizetype bytes() const override { return 0; }
        // Tells that draw() uses modes that depend on what lies under the picture, not just on its
        // own pixels.
        bool blends() const override { return true; }
        void draw(QPainter& painter) const override
        {
            painter.fillRect(200, 0, 100, 300, Qt::blue);
            painter.setCompositionMode(QPainter::CompositionMode_Multiply);
            // From x = 0 to 200 this meets the page, from 200 to 300 the blue just painted, and
            // beyond 300 the page stays bare.
            painter.fillRect(0, 0, 300, 300, QColor(255, 255, 0));
        }
    };
    // Yellow takes away blue: the ground (200, 100, 50) becomes (200, 100, 0), and the pencil's
    // (0, 0, 255) becomes black.
    const QColor ground(200, 100, 50), marked(200, 100, 0), covered(0, 0, 0);
    ASSERT_TRUE(show(std::make_shared<Sheet>(ground)));
    surface = stage->content().make<PictureSurface>();
    for (const double zoom : { 1.0, 1.5 }) {
        stage->content().setScale(zoom);
        ASSERT_TRUE(show(std::make_shared<Board>())) << zoom;
        for (const auto& picture : { stage->window()->grab().toImage(), stage->snapshot() }) {
            EXPECT_EQ(picture.pixelColor(int(100 * zoom), 150), marked) << zoom;
            EXPECT_EQ(picture.pixelColor(int(250 * zoom), 150), covered) << zoom;
            // At zoom 1.5 the bare strip begins at 300 * 1.5 = 450, outside the window of 400, so
            // it is checked at zoom 1 alone.
            EXPECT_TRUE(zoom > 1 || picture.pixelColor(350, 150) == ground);
        }
    }
    // A page that fades takes its drawings along.
    stage->content().setScale(1);
    stage->content().setAlpha(0.5);
    // Half of (200, 100, 0) and half of white: 100 + 127.5, 50 + 127.5 and 0 + 127.5, rounded up.
    // The drawing is first mixed with the page, then both fade as one.
    EXPECT_EQ(stage->window()->grab().toImage().pixelColor(100, 150), QColor(228, 178, 128));
}
