/*
 * Acts as a finger on the stage and saves pictures of what comes of it. Steps that take a name go
 * through see, which waits until the view can be pressed, and then send events at points of the
 * stage. The tour and the application share a thread, so the application moves on only while
 * runApplication handles its events. A wait that runs out throws StepFailed.
 */
#include "app/Tour.h"

#include "runtime/system/PlatformInfo.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QMouseEvent>
#include <QThread>
#include <QWidget>

using namespace runtime;

namespace app {
namespace {

constexpr Tour::Seconds ForAScreenToRest{ 0.25 };

// Handles events at least once, even for a time of zero. The time is a minimum, as a slow handler
// can exceed it, and the short sleep spares the processor.
void runApplication(Tour::Seconds time)
{
    QElapsedTimer watch;
    watch.start();
    do {
        QCoreApplication::processEvents(QEventLoop::AllEvents, 20);
        QThread::msleep(2);
    } while (watch.elapsed() < time.count() * 1000);
}

} // namespace

Tour::Tour(Stage& stage, const QString& folder)
    : _stage(stage)
    , _folder(folder)
{
    // Also succeeds when the folder exists already.
    if (!_folder.mkpath("."))
        throw StepFailed("the folder for the pictures can't be made");
    // A changed copy replaces the whole record, and the tour doesn't put the old one back.
    auto device = PlatformInfo::current();
    device.hasTouchScreen = true;
    PlatformInfo::replace(device);
}

void Tour::waitFor(const QString& what, const std::function<bool()>& condition, Seconds most)
{
    QElapsedTimer watch;
    watch.start();
    // The condition is tested before the time, so what already holds costs no wait and what comes
    // true in the last pause still counts.
    while (!condition()) {
        if (watch.elapsed() > most.count() * 1000)
            throw StepFailed("waited in vain for " + what.toStdString());
        runApplication(Seconds(0.02));
    }
}

bool Tour::sees(const QString& name)
{
    return _stage.find(name) != nullptr;
}

bool Tour::canPress(const QString& name)
{
    const auto* view = _stage.find(name);
    if (!view)
        return false;
    const auto* top = _stage.viewAt(view->toStage(view->box().center()));
    // What lies at the view's middle may be a part of it, or a parent that answers in its place,
    // such as a button for its label. Anything else covers it.
    return top && (view->contains(top) || top->contains(view));
}

View& Tour::see(const QString& name)
{
    waitFor("\"" + name + "\"", [&] { return canPress(name); });
    // No events run between the successful test and this search, so the view is still there. The
    // reference may go stale once they run again.
    return *_stage.find(name);
}

void Tour::press(const QString& name)
{
    press(see(name));
}

void Tour::press(View& view)
{
    // Fixed before the press, so the release comes at the same point even if the view moves
    // meanwhile.
    const auto point = view.toStage(view.box().center());
    _stage.move(point);
    _stage.press(point);
    runApplication(Seconds(0.05));
    _stage.release(point);
    runApplication(Seconds(0.05));
}

void Tour::pressPage(QPointF point)
{
    auto* window = _stage.window();
    // The event goes straight to this widget, so there must be a window with a child at the point.
    auto* page = window->childAt(point.toPoint());
    for (const auto type : { QEvent::MouseButtonPress, QEvent::MouseButtonRelease }) {
        // Qt expects the buttons held after the event: the left one for a press, none for a
        // release.
        const auto held = type == QEvent::MouseButtonPress ? Qt::LeftButton : Qt::NoButton;
        QMouseEvent event(
            type, page->mapFrom(window, point), window->mapToGlobal(point), Qt::LeftButton, held, {});
        QCoreApplication::sendEvent(page, &event);
        runApplication(Seconds(0.05));
    }
}

void Tour::drag(View& view, QPointF by)
{
    const auto start = view.toStage(view.box().center());
    drag(start, start + by);
}

void Tour::drag(QPointF from, QPointF to)
{
    follow({ from, to });
}

void Tour::dragTo(const QString& name, const QString& target)
{
    // Both views must be in sight before the finger goes down.
    drag(see(name).stageBox().center(), see(target).stageBox().center());
}

void Tour::draw(const QString& name, const std::vector<QPointF>& way)
{
    const auto& view = see(name);
    std::vector<QPointF> points;
    // In a view of 800 by 600, { 0.5, 0.2 } becomes the point 400, 120.
    for (const auto& part : way)
        points.push_back(view.toStage({ part.x() * view.width(), part.y() * view.height() }));
    follow(points);
}

// A finger from point to point of the stage.
void Tour::follow(const std::vector<QPointF>& way)
{
    constexpr int Steps = 12;
    // Needs at least one point. With just one the loop is skipped, and the press and release make
    // a tap.
    _stage.press(way.front());
    for (std::size_t next = 1; next < way.size(); ++next) {
        const auto start = way[next - 1];
        // Each leg takes twelve moves and about 0.2 seconds, so the application sees a finger
        // travel. From 0 to 120 it passes 10, 20 and so on.
        for (int step = 1; step <= Steps; ++step) {
            runApplication(Seconds(0.016));
            _stage.move(start + (way[next] - start) * step / Steps);
        }
    }
    // No events run after this, so a caller that depends on the result must rest first.
    _stage.release(way.back());
}

void Tour::pinch(const QString& name, double factor)
{
    const auto& view = see(name);
    _stage.pinch(view.toStage(view.box().center()), factor);
}

void Tour::type(const QString& name, const QString& text)
{
    // Gives the field the focus, to which the stage then types.
    press(name);
    _stage.type(text);
}

void Tour::back()
{
    if (!_stage.back())
        throw StepFailed("nobody took the back key");
}

void Tour::turn(QSizeF size)
{
    if (_stage.window())
        _stage.window()->resize(size.toSize());
    else
        _stage.setStageSize(size);
    runApplication(ForAScreenToRest); // or the next press goes where a button was
}

void Tour::rest(Seconds time)
{
    runApplication(time);
}

QString Tour::picture(const QString& title)
{
    runApplication(ForAScreenToRest);
    // The window is preferred, since a web page on it isn't among the stage's views.
    return keep(title, _stage.window() ? _stage.window()->grab().toImage() : _stage.snapshot());
}

QString Tour::keep(const QString& title, const QImage& picture)
{
    // Padded to two digits, so the files sort in the order of the tour up to 99: a third picture
    // called note is 03-note.png.
    const auto file = _folder.filePath(QString("%1-%2.png").arg(++_pictures, 2, 10, QChar('0')).arg(title));
    if (!picture.save(file))
        throw StepFailed("the picture can't be written: " + file.toStdString());
    qInfo("%s", qPrintable(file));
    return file;
}

} // namespace app
