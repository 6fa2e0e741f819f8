/*
 * Times the page viewer in a large window: turning pages, the arrival of 100 marks, zooming and
 * moving with two fingers, and the memory after many turns and at a high zoom. Reader hosts the
 * viewer, answers its requests and turns events into flags; its timing methods clear a flag, run
 * the event loop until it is set again and return the seconds. Drawing the same pictures straight
 * with QPainter gives the floor, which is taken off a time, or compared with it through
 * ReadyPicture. The three benches share one Reader and run one after another.
 */
#include "Burden.h"
#include "Floor.h"
#include "runtime/pictures/DensePage.h"

#include "engine/events/BookNavigationEvent.h"
#include "engine/viewer/page/PageViewer.h"
#include "engine/viewer/page/SpreadPicture.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/views/Stage.h"

#include <QAbstractScrollArea>
#include <QApplication>
#include <QElapsedTimer>
#include <QPainter>
#include <QWidget>

using namespace runtime;
using engine::BookNavigationEvent;
using engine::PageViewer;

namespace {

constexpr QSize Screen(2048, 1536);
constexpr int Marks = 100;
constexpr double Frame = 0.016;

// Uses two seeds, this one and the next, so callers go up in twos to have no page in common.
Value spread(quint32 seed)
{
    return Value::object(
        { { "leftPage", bench::densePage(seed) }, { "rightPage", bench::densePage(seed + 1) },
            { "pageDisplay", "double" }, { "userDisplay", "double" } });
}

// A page as the application shows it, with somebody above who answers for signs.
class Reader : public QObject {
public:
    Reader()
    {
        _stage->openWindow("Reader");
        // A scroll area paints in its viewport, so the paint events have to be watched there and
        // not on the window itself.
        qobject_cast<QAbstractScrollArea*>(_stage->window())->viewport()->installEventFilter(this);
        _viewer->resizeTo(Screen);
        // Answers with an asset by the name of "sign"; the listener below then gives the bytes of
        // _sign for whatever file is asked for.
        _stage->listen("LEARNING_TYPE_ASSETS_REQUEST", _stage.get(), [](Event& event) {
            const auto asset = Value::object({ { "use", "black" }, { "filename", "sign" } });
            event.info()["callback"].call({ Value::object({ { "assets", Value::list({ asset }) } }) });
        });
        _stage->listen(BookNavigationEvent::FILE_REQUEST, _stage.get(),
            [this](Event& event) { event.info()["callback"].call({ _sign }); });
        // The marks are handed over as soon as a page has loaded, so each turn brings them anew
        // and waitForSigns() finds them after turnTo().
        _stage->listen(BookNavigationEvent::PAGE_LOADED, _stage.get(), [this] {
            _isLoaded = true;
            _viewer->setPageButtonData(marks());
        });
        const auto onDrawn = [this](const Event& event) { // the marks say so, too, and the page before
            const auto* page = event.targetAs<engine::PageContainer>();
            // Counts only the container that has the viewer's present page. Once set, the flag
            // stays until waitUntilSharp() clears it.
            _isDrawn = _isDrawn || (page && page->data() == _viewer->pageData());
        };
        _stage->listen(picture::Drawn, _stage.get(), onDrawn, { .capture = true });
        QCoreApplication::processEvents();
    }

    Stage& stage() { return *_stage; }
    PageViewer& viewer() { return *_viewer; }

    // Seconds from the tap to the painted page.
    double turnTo(const Value& record)
    {
        QElapsedTimer clock;
        clock.start();
        // Cleared before the page is set, so that a load that ends within setPageData still
        // counts.
        _isLoaded = false;
        _viewer->setPageData(record);
        waitFor(_isLoaded);
        waitForPaint();
        return double(clock.nsecsElapsed()) / 1e9;
    }
    double waitForSigns()
    {
        QElapsedTimer clock;
        clock.start();
        // A mark counts as shown when its first child has a width. The clock starts with the call,
        // so after turnTo() it tells how long the signs come behind the painted page.
        const auto& marks = _viewer->find("marks")->children();
        const auto isShown = [](const auto& mark) {
            return mark->children().front()->width() > 0;
        };
        while (!std::all_of(marks.begin(), marks.end(), isShown))
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        waitForPaint();
        return double(clock.nsecsElapsed()) / 1e9;
    }
    double waitUntilSharp()
    {
        QElapsedTimer clock;
        clock.start();
        // Cleared at the call, so a drawing that was finished before doesn't count. The caller
        // must have changed the zoom just before, or there may be nothing to wait for.
        _isDrawn = false;
        waitFor(_isDrawn);
        waitForPaint();
        return double(clock.nsecsElapsed()) / 1e9;
    }

private:
    bool eventFilter(QObject*, QEvent* event) override
    {
        _isPainted = _isPainted || event->type() == QEvent::Paint;
        // False lets the event go on to the viewport, which still has to paint.
        return false;
    }
    // The flag is taken by reference because the handlers that run inside processEvents set it; a
    // copy would stay false. The loop sleeps between events instead of spinning.
    static void waitFor(const bool& flag)
    {
        while (!flag)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    }
    void waitForPaint()
    {
        // Cleared before the redraw, so only a paint from here on ends the wait.
        _isPainted = false;
        _stage->redraw();
        waitFor(_isPainted);
    }
    static Value marks()
    {
        auto rows = Value::list();
        for (int i = 0; i < Marks; ++i) {
            // A grid of ten by ten, from 3 to 84 in both directions: mark 47 lies at x = 7 * 9 + 3
            // = 66 and y = 4 * 9 + 3 = 39. Even numbers go to the right page.
            const auto details = Value::object({ { "x", i % 10 * 9 + 3 }, { "y", i / 10 * 9 + 3 } });
            rows.append(Value::object({ { "details", details }, { "user_id", 1 }, { "right", i % 2 == 0 } }));
        }
        return rows;
    }

    QByteArray _sign = [] {
        movies::MovieWriter sign(48, 48);
        QPainterPath circle;
        circle.addEllipse(4, 4, 40, 40);
        sign.fill(circle, Qt::black);
        return sign.write();
    }();
    std::shared_ptr<Stage> _stage = Stage::create(Screen);
    std::shared_ptr<PageViewer> _viewer = _stage->content().make<PageViewer>();
    bool _isLoaded = false;
    bool _isDrawn = false;
    bool _isPainted = false;
};

Picture::Ptr read(const Value& record)
{
    return engine::SpreadPicture::of(
        Picture::read(record["leftPage"].toBytes()), Picture::read(record["rightPage"].toBytes()), 2);
}

// The image comes by value, so painting separates it from the caller's, which stays white. At zoom
// 1 the picture just fits and is centred: 1024 by 1536 on 2048 by 1536 has a scale of min(2, 1) =
// 1 and begins at x = 512. At zoom 3 it begins at -512, and what lies outside is cut off.
QImage drawn(const Picture& picture, double zoom, QImage place)
{
    QPainter painter(&place);
    painter.setRenderHints(
        QPainter::Antialiasing | QPainter::TextAntialiasing | QPainter::SmoothPixmapTransform);
    const auto size = picture.size();
    const auto scale = zoom * std::min(place.width() / size.width(), place.height() / size.height());
    painter.translate(
        (place.width() - size.width() * scale) / 2, (place.height() - size.height() * scale) / 2);
    painter.scale(scale, scale);
    picture.draw(painter);
    return place;
}

double secondsOf(const std::function<void()>& work)
{
    QElapsedTimer clock;
    clock.start();
    work();
    return double(clock.nsecsElapsed()) / 1e9;
}

// The ready picture of a page, in the place where the reader shows it.
class ReadyPicture : public QWidget {
public:
    ReadyPicture(const PageViewer& viewer, const Picture& picture)
        : _viewer(viewer)
        , _picture(drawn(picture, 1, QImage(Screen, QImage::Format_RGB32)))
    {
        resize(Screen);
        show();
        QCoreApplication::processEvents();
    }

protected:
    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        // Follows the viewer's zoom at every paint, so both sides of the comparison show the page
        // at the same scale. The viewer is kept by reference and must outlive this window.
        painter.scale(_viewer.zoomMultipier(), _viewer.zoomMultipier());
        painter.drawImage(0, 0, _picture);
    }

private:
    const PageViewer& _viewer;
    QImage _picture;
};

void benchTurning(Reader& reader)
{
    std::vector<double> fresh, seen, prepared, signs;
    // Seven rounds with the seeds 10 to 22. The pages read ahead have 110 to 122, so they can't be
    // among those already seen.
    for (quint32 seed = 10; seed < 24; seed += 2) {
        const auto record = spread(seed), next = spread(seed + 100);
        QImage place(Screen, QImage::Format_ARGB32_Premultiplied);
        place.fill(Qt::white);
        // Reading the bytes is part of this floor, as a fresh page has to be read as well.
        const auto floor = secondsOf([&] { drawn(*read(record), 1, place); });
        // A copy of its own, so that the viewer gets the same content on the way back but not the
        // same value.
        const auto again = record.deepCopy();
        fresh.push_back((reader.turnTo(record) - floor) / Frame);
        signs.push_back(reader.waitForSigns() / Frame);
        // The rest gives the viewer time to read ahead before the clock of turnTo() starts.
        reader.viewer().prepare(next.deepCopy());
        bench::rest(1);
        prepared.push_back(reader.turnTo(next) / Frame);
        bench::rest(0.3);
        seen.push_back(reader.turnTo(again) / Frame);
        bench::rest(0.3);
    }
    bench::report("a page turned to: frames beyond reading and drawing it", bench::median(fresh), 5);
    bench::report("a page read ahead: frames until it is there", bench::median(prepared), 4);
    bench::report("a page just seen: frames until it is there", bench::median(seen), 4);
    bench::report("100 marks: frames after their page", bench::median(signs), 5);
}

void benchZooming(bench::Floors& floors, Reader& reader)
{
    const auto record = spread(200);
    reader.turnTo(record);
    reader.waitForSigns();
    const auto picture = read(record);
    ReadyPicture ready(reader.viewer(), *picture);

    std::vector<double> delays;
    for (int i = 0; i < 5; ++i) {
        // Each pinch starts from the same zoom, on a page that has had time to settle.
        reader.viewer().resetZoom();
        bench::rest(1);
        reader.stage().pinch({ 1024, 768 }, 3);
        const auto delay = reader.waitUntilSharp() - 0.1; // while the fingers might go on
        QImage place(Screen, QImage::Format_ARGB32_Premultiplied);
        place.fill(Qt::white);
        // Drawn at 3, like the pinch, and on an image of the window's size, so only the visible
        // part is painted.
        const auto floor = secondsOf([&] { drawn(*picture, 3, place); });
        delays.push_back((delay - floor) / Frame);
    }
    bench::report("sharp again after a pinch: frames beyond drawing what is seen", bench::median(delays), 3);

    const auto frames = [&](const std::string& name, double factor, QPointF moved) {
        bench::rest(1); // fingers begin on a sharp page
        auto& stage = reader.stage();
        stage.beginPinch({ 1024, 768 });
        bool isBack = false;
        floors.compare(
            name, 1.5,
            [&] {
                // Steps alternate with their opposite: 1.02 then 1 / 1.02, or (8, 5) then (-8,
                // -5). So the page stays about where it was, however many frames are compared, and
                // all of them fall within one pinch.
                isBack = !isBack;
                stage.stepPinch({ 1024, 768 }, isBack ? 1 / factor : factor, isBack ? -moved : moved);
                stage.showNow();
            },
            [&] { ready.repaint(); });
        stage.endPinch();
    };
    frames("a frame while two fingers zoom", 1.02, {});
    frames("a frame while they move the page", 1, { 8, 5 });
}

void benchMemory(Reader& reader)
{
    std::vector<Value> pages;
    for (quint32 seed = 300; seed < 320; ++seed)
        pages.push_back(spread(seed * 2));
    double before = 0;
    // Fifteen passes over twenty spreads. The base is taken at turn 30, when each has been shown
    // once and what the viewer keeps of them has been filled. The copies make each turn bring a
    // value of its own.
    for (std::size_t turn = 0; turn < 300; ++turn) {
        reader.turnTo(pages[turn % pages.size()].deepCopy());
        if (turn == 30)
            before = bench::megabytesInUse();
    }
    bench::report("300 turns: megabytes more than after 30", bench::megabytesInUse() - before, 20);

    // A new base at the normal zoom, after a rest, so that the memory of the turns isn't counted
    // with the zoom.
    reader.viewer().resetZoom();
    bench::rest(1);
    before = bench::megabytesInUse();
    reader.viewer().setZoomMultipier(5);
    bench::rest(2);
    // One picture of the window at four bytes a pixel: 2048 * 1536 * 4 is about 12.6 megabytes.
    // Growth of 37.8 is thus reported as 3.
    const auto picture = 4.0 * Screen.width() * Screen.height() / 1e6;
    bench::report(
        "zoom 5: pictures of the window's size more", (bench::megabytesInUse() - before) / picture, 4);
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);
    PlatformInfo::replace(PlatformInfo{ .hasTouchScreen = true }); // the reader asks once
    Reader reader;
    benchTurning(reader);
    benchZooming(floors, reader);
    benchMemory(reader);
}
