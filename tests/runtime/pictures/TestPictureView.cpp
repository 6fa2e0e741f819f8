/*
 * Tests the view that loads a picture from bytes, a file or an http address and keeps it sharp
 * while it is moved and zoomed. The fixture puts one view into a window of 400 by 300 and notes
 * the names of its Complete, Error and Drawn events in a list. Loading ends after setSource() has
 * returned, so tests wait for a name to appear in that list and clear it before they wait for the
 * same name again. Sharpness is judged by drawing the picture afresh with the view's transform and
 * comparing that with the window.
 */
#include "runtime/pictures/PictureView.h"

#include "runtime/events/Background.h"
#include "runtime/pictures/Samples.h"
#include "runtime/system/FileAddress.h"
#include "runtime/views/Stage.h"

#include <QTcpServer>
#include <QTcpSocket>
#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>
#include <malloc.h>

using namespace runtime;

namespace {

// Text-like detail, so that a stretched drawing differs from a sharp one everywhere.
QByteArray densePage()
{
    // Makes 80 bars in each of 30 rows, 2400 in all, each 2 wide with a gap of 3 to the next.
    QByteArray bars;
    for (int y = 0; y < 300; y += 10) {
        for (int x = 0; x < 400; x += 5) {
            const auto at = QByteArray::number(x) + "\" y=\"" + QByteArray::number(y);
            bars += "<rect x=\"" + at + "\" width=\"2\" height=\"7\" fill=\"#036\"/>";
        }
    }
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"400\" height=\"300\">" + bars + "</svg>";
}

class PictureViewTest : public testing::Test {
protected:
    PictureViewTest()
    {
        stage->openWindow("Test");
        EXPECT_TRUE(QTest::qWaitForWindowExposed(stage->window()));
        view = stage->content().make<PictureView>();
        for (const auto type : { picture::Complete, picture::Error, picture::Drawn })
            view->listen(type, view.get(), [this](Event& event) { events << event.type().text(); });
    }
    // Lets the workers finish before the view and the list of events are destroyed.
    ~PictureViewTest() override { workers().waitForDone(); }

    bool waitFor(const EventType& type)
    {
        // An event noted earlier counts too, so clear the list first when a new one is meant.
        // Gives false when the time runs out.
        return QTest::qWaitFor([&] { return events.contains(type.text()); });
    }
    // Waits for the drawing, not just for the loading, so the window can be compared afterwards. A
    // source that fails gives false.
    bool load(const Value& source)
    {
        events.clear();
        view->setSource(source);
        return waitFor(picture::Drawn);
    }

    // Whether the window looks like a drawing made straight for it. Where edges cross, colours that were
    // mixed in two steps differ a little.
    bool isSharp() { return difference() <= 5; }
    // Gives the greatest deviation in red or blue found at any pixel, not an average, so that one
    // blurred edge is enough to be noticed.
    int difference()
    {
        QImage expected(stage->size().toSize(), QImage::Format_RGB32);
        // The picture may not cover the whole window, so the rest has to match the window's own
        // ground.
        expected.fill(stage->window()->palette().base().color());
        {
            QPainter painter(&expected);
            painter.setRenderHint(QPainter::Antialiasing);
            // Puts the expected drawing where the view stands at this moment, with each move,
            // scale and turn of what holds it.
            painter.setTransform(view->stageTransform());
            view->picture()->draw(painter);
        }
        const auto shown = stage->window()->grab().toImage();
        int most = 0;
        for (int y = 0; y < expected.height(); ++y) {
            for (int x = 0; x < expected.width(); ++x) {
                const QColor a = expected.pixelColor(x, y), b = shown.pixelColor(x, y);
                most = std::max({ most, std::abs(a.red() - b.red()), std::abs(a.blue() - b.blue()) });
            }
        }
        return most;
    }

    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
    std::shared_ptr<PictureView> view;
    QStringList events;
};

} // namespace

TEST_F(PictureViewTest, loadsFromBytesAndFromEveryKindOfAddress)
{
    const QTemporaryDir folder;
    const auto file = folder.filePath("carte n° 1 #50%.jpg"); // its name says nothing, and hides nothing
    // Written as PNG under a name that ends in .jpg: the content has to decide.
    ASSERT_TRUE(samples::image().save(file, "png"));

    QTcpServer server;
    ASSERT_TRUE(server.listen(QHostAddress::LocalHost));
    QObject::connect(&server, &QTcpServer::newConnection, &server, [&] {
        auto* client = server.nextPendingConnection();
        const auto png = samples::png();
        client->write(
            "HTTP/1.0 200 OK\r\nContent-Length: " + QByteArray::number(png.size()) + "\r\n\r\n" + png);
        // Closes only after the bytes written above have been sent.
        client->disconnectFromHost();
    });

    const Value sources[] = { samples::png(), file, fileAddress(file),
        QString("http://localhost:%1/1").arg(server.serverPort()) };
    for (const auto& source : sources) {
        view->setSource(source);
        // The result has to come later through the event loop, even for bytes that are at hand
        // already.
        EXPECT_TRUE(events.empty()) << "reported inside the call";
        EXPECT_TRUE(waitFor(picture::Complete)) << source.toText().toStdString();
        EXPECT_EQ(view->picture()->size(), QSizeF(40, 20));
        events.clear();
    }
}

TEST_F(PictureViewTest, tellsWhatFails)
{
    // /dev/zero has no end, so reading must give up by itself; "/" is a folder; the last source
    // starts like a PNG and then breaks off.
    const Value sources[] = { "/no/such/file.png", "/dev/zero", "/", "http://localhost:1/", "no picture",
        QByteArray(), QByteArray("\x89PNG\r\n\x1a\n and no more") };
    for (const auto& source : sources) {
        events.clear();
        view->setSource(source);
        EXPECT_TRUE(waitFor(picture::Error)) << source.toText().toStdString();
        EXPECT_FALSE(view->picture());
    }
}

TEST_F(PictureViewTest, showsOnlyTheSourceThatCameLast)
{
    view->setSource(densePage());
    // No events are handled between these three calls. The first two sources must stay silent,
    // even the missing file, which would otherwise report an error.
    view->setSource("/no/such/file");
    view->setSource(samples::png());
    ASSERT_TRUE(waitFor(picture::Drawn));
    EXPECT_EQ(events, QStringList({ "complete", "drawn" }));
    EXPECT_EQ(view->picture()->size(), QSizeF(40, 20));

    view->setSource(densePage());
    view->setSource({});
    // Lets the dropped load finish, and the wait after it gives a late report the chance to
    // arrive. The list must stay as it was.
    workers().waitForDone();
    QTest::qWait(50);
    EXPECT_EQ(events, QStringList({ "complete", "drawn" }));
    EXPECT_FALSE(view->picture());
}

TEST_F(PictureViewTest, showsAtOnceWhatItHasJustSeen)
{
    const QTemporaryDir folder;
    const auto file = folder.filePath("cover.png");
    ASSERT_TRUE(samples::image().save(file));
    ASSERT_TRUE(load(file));

    view->setSource({});
    view->setSource(file);
    // Looked at with no wait after the call: a file seen a moment ago has its picture back at
    // once.
    EXPECT_TRUE(view->picture());
    EXPECT_TRUE(waitFor(picture::Complete));

    ASSERT_TRUE(samples::image().scaled(80, 80).save(file)); // another picture by the same name
    ASSERT_TRUE(load(file));
    // The path alone must not decide what is shown again, or this would still be the 40 by 20
    // picture.
    EXPECT_EQ(view->picture()->size(), QSizeF(80, 80));
}

TEST_F(PictureViewTest, readsAPhotographAgainThatIsShownLarger)
{
    const auto photo = samples::encoded(samples::image().scaled(800, 400), "png");
    view->setMostPixels(80 * 40);
    ASSERT_TRUE(load(photo));
    EXPECT_EQ(view->picture()->bytes(), 80 * 40 * 4);

    // Made from the same bytes but without a limit, it must get the full 800 * 400 pixels and not
    // share the small picture.
    auto other = stage->content().make<PictureView>(photo); // knows nothing of the small one
    EXPECT_TRUE(QTest::qWaitFor([&] { return other->picture() != nullptr; }));
    EXPECT_EQ(other->picture()->bytes(), 800 * 400 * 4);

    events.clear();
    // A lower limit changes nothing, since the 3200 pixels at hand are more than the 800 asked
    // for.
    view->setMostPixels(40 * 20);
    EXPECT_EQ(view->picture()->bytes(), 80 * 40 * 4) << "it has them already";
    view->setMostPixels(160 * 80);
    // The small picture stays in place until the larger one has been read, so the view does not go
    // blank.
    EXPECT_TRUE(view->picture()) << "nothing is seen meanwhile";
    ASSERT_TRUE(waitFor(picture::Complete));
    EXPECT_EQ(view->picture()->bytes(), 160 * 80 * 4);
}

TEST_F(PictureViewTest, mayGoWhileItLoadsAndWhileItIsDrawn)
{
    view->setSource(densePage());
    view->removeFromParent();
    // Gives up the test's own hold on the view while its source may still be loading.
    view.reset();
    auto other = stage->content().make<PictureView>();
    // The view is let go from inside its own event, just after the update has set its drawing
    // going, so both the event and the drawing have to cope with that.
    other->listen(picture::Complete, other.get(), [&] {
        stage->update(); // it is being drawn now
        other->removeFromParent();
        other.reset();
    });
    other->setSource(densePage());
    EXPECT_TRUE(QTest::qWaitFor([&] { return !other; }));
    workers().waitForDone();
    // Gives whatever the workers have sent back a turn of the event loop, when the views it was
    // meant for are gone.
    QTest::qWait(1);
    EXPECT_TRUE(events.empty());
}

TEST_F(PictureViewTest, isSharpWhereverItComesToRest)
{
    ASSERT_TRUE(load(densePage()));
    EXPECT_TRUE(isSharp());

    // Each place starts from the one before. At zoom 5 the window shows 80 by 60 of the page:
    // first about x 140 to 220 and y 120 to 180, then x 60 to 140 and y 220 to 280. The two do not
    // overlap, so panning needs a wholly new drawing.
    struct {
        const char* name;
        double x, y, scale, rotation;
    } const places[] = {
        { "zoomed, with its drawing whole", -10.5, -20.25, 1.3, 0 },
        { "zoomed to 5", -700.4, -600.3, 5, 0 },
        { "panned at zoom 5", -300, -1100, 5, 0 },
        { "turned", 200, 20, 0.8, 30 },
        { "back", 0, 0, 1, 0 },
    };
    auto& page = stage->content(); // fingers move what holds the view, not the view
    for (const auto& place : places) {
        events.clear();
        page.moveTo(place.x, place.y);
        page.setScale(place.scale);
        page.setRotation(place.rotation);
        QTest::qWait(20);
        // Soon after the move the old drawing is still shown, stretched or shifted. If it were
        // sharp already, the wait below would prove nothing.
        EXPECT_FALSE(isSharp()) << place.name << ": nothing is left to sharpen";
        EXPECT_TRUE(QTest::qWaitFor([&] { return isSharp(); })) << place.name << ' ' << difference();
    }

    // Here the way leads from 1 to 5 and straight back. Unlike in the last row of the table, 20 ms
    // are enough to be sharp again.
    page.setScale(5);
    EXPECT_TRUE(QTest::qWaitFor([&] { return isSharp(); }));
    page.setScale(1);
    QTest::qWait(20);
    EXPECT_TRUE(isSharp()); // it has kept that drawing
}

TEST_F(PictureViewTest, isDrawnWhenItComesIntoSight)
{
    ASSERT_TRUE(load(samples::png()));
    // Far outside the window, which is 400 wide.
    stage->content().moveTo(5000, 0);
    events.clear();
    view->setSource(samples::svg());
    EXPECT_TRUE(waitFor(picture::Complete));
    QTest::qWait(50);
    // Loading goes on out of sight, but no drawing is made for a view that nobody sees.
    EXPECT_FALSE(events.contains(picture::Drawn.text()));
    stage->content().moveTo(0, 0);
    EXPECT_TRUE(waitFor(picture::Drawn));
    EXPECT_TRUE(isSharp());
}

TEST_F(PictureViewTest, holdsOnlyWhatIsSeenAtZoom5)
{
    stage->window()->resize(1000, 750);
    view->resizeTo(1000, 750);
    ASSERT_TRUE(load(densePage()));
    const auto held = [] {
        const auto info = mallinfo2();
        // In glibc the first number counts bytes in use on the heap, the second those in blocks
        // mapped on their own, as large pixel buffers usually are.
        return info.uordblks + info.hblkhd;
    };
    const auto before = held();
    stage->content().setScale(5);
    // The page now measures 5000 by 3750, and this move leaves the window wholly inside it.
    stage->content().moveTo(-1000, -1000);
    events.clear();
    ASSERT_TRUE(waitFor(picture::Drawn));
    const auto screen = 1000 * 750 * 4;
    // One screen takes 3 MB, so less than 6 MB may be added. The whole page at zoom 5 would be 5 *
    // 5 = 25 screens, or 75 MB.
    EXPECT_LT(held(), before + 2 * screen); // the whole would be 25
}

TEST_F(PictureViewTest, playsAnimations)
{
    view->resizeTo(40, 40);
    const auto color = [&] {
        return stage->window()->grab().toImage().pixelColor(20, 20);
    };
    ASSERT_TRUE(load(samples::gif()));
    EXPECT_EQ(color(), Qt::red);
    // Nothing is called to move the animation on: the view has to show its second frame by itself.
    EXPECT_TRUE(QTest::qWaitFor([&] { return color() == Qt::blue; }));
}
