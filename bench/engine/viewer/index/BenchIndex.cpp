/*
 * Checks that an index of 80 sections opens and scrolls about as fast as one of 20, which serves
 * as the floor, and reports the longest frame while the pictures of the larger one arrive. Each
 * Panel has its own stage and window, builds its sections once and answers file requests with the
 * same photo. open() sets the sections anew each time, so it can be repeated at will.
 */
#include "Floor.h"

#include "engine/events/BookNavigationEvent.h"
#include "engine/viewer/index/BookIndex.h"
#include "runtime/views/Stage.h"

#include <QApplication>
#include <QBuffer>
#include <QElapsedTimer>
#include <QImage>

using namespace runtime;

namespace {

constexpr double ScrollStep = 24;

QByteArray photo()
{
    QImage image(400, 300, QImage::Format_RGB32);
    image.fill(Qt::darkCyan);
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    image.save(&file, "JPG");
    return file.data();
}

// A part with chapters, each with four sections, and so on.
Value sections(int count)
{
    auto rows = Value::list();
    for (int number = 0; number < count; ++number) {
        // The test for 20 comes first, as multiples of 20 are multiples of 5 as well: 0 and 20 are
        // volumes, 5, 10 and 15 are unit1, and the numbers between are rb1.
        const auto* skin = number % 20 == 0 ? "volume" : number % 5 == 0 ? "unit1" : "rb1";
        const auto page = Value::object({ { "title", QString::number(number) } });
        const auto picture = Value::object({ { "filename", QString("%1.jpg").arg(number) } });
        rows.append(Value::object({ { "title", QString("Les <i>volcans</i> %1").arg(number) },
            { "content", QString(R"({"label":"","skin":"%1"})").arg(skin) },
            { "pages", Value::list({ page }) }, { "asset", Value::list({ picture }) } }));
    }
    return rows;
}

class Panel {
public:
    explicit Panel(int count)
        : _sections(sections(count))
    {
        // The photo is encoded once, when the lambda is made; later requests only hand it out.
        _stage->listen(engine::BookNavigationEvent::FILE_REQUEST, _stage.get(),
            [file = photo()](Event& request) { request.info()["callback"].call({ file }); });
        _index->wish({ .left = 0, .top = 0, .bottom = 0 });
        _stage->openWindow("Index");
        QCoreApplication::processEvents();
        open();
    }
    void open()
    {
        // Hidden for one frame first, so that an index that is already open is really opened
        // again. The sections are set before it is shown.
        _index->setVisible(false);
        _stage->showNow();
        _index->setBookStructure(_sections);
        _index->setVisible(true);
        _stage->showNow();
    }
    void scroll()
    {
        auto& scroller = _index->list->scroller();
        const auto next = scroller.position().y() + _step;
        // Turns round before an end: with 100 as the furthest position, 96 would lead to 120, so
        // the next is 72.
        if (next < 0 || next > scroller.mostPosition().y())
            _step = -_step;
        scroller.scrollBy({ 0, _step });
        _stage->showNow();
    }
    // The longest of the frames in which the pictures come, in milliseconds: what it usually is, since other
    // programs hold up a frame as well.
    double longestFrame()
    {
        // Nine rounds of 200 ms, each with its longest pass through the event loop. The median is
        // the fifth after sorting, so a few rounds disturbed from outside don't count. The opening
        // itself lies outside the timed passes.
        std::array<double, 9> longest{};
        for (auto& time : longest) {
            open();
            QElapsedTimer all, frame;
            for (all.start(); all.elapsed() < 200;) {
                frame.start();
                QCoreApplication::processEvents();
                time = std::max(time, double(frame.nsecsElapsed()) / 1e6);
            }
        }
        std::sort(longest.begin(), longest.end());
        return longest[longest.size() / 2];
    }

private:
    Value _sections;
    std::shared_ptr<Stage> _stage = Stage::create({ 1024, 768 });
    // Made from the stage's content, so it must be declared after _stage.
    std::shared_ptr<engine::BookIndex> _index = _stage->content().make<engine::BookIndex>();
    double _step = ScrollStep;
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    Panel few(20), many(80);
    floors.compare(
        "an index of 80 sections against 20: opening it", 1.5, [&] { many.open(); }, [&] { few.open(); });
    floors.compare(
        "  a frame while it scrolls", 1.2, [&] { many.scroll(); }, [&] { few.scroll(); });
    // From milliseconds to frames of 16: 24 ms are 1.5 frames.
    bench::report("  the longest frame while its pictures come, in frames", many.longestFrame() / 16, 1);
}
