/*
 * Measures how long picture pages keep the interface thread busy, set against the cost of painting
 * one ready image of the same size. Reader opens a page and runs the event loop until the page
 * says that it was drawn; Copier paints one of two filled images and serves as the yardstick. main
 * first compares turning between two pages that were opened before, then opens five new ones and
 * reports the longest block as a multiple of the longest copy.
 */
#include "DensePage.h"
#include "Floor.h"

#include "runtime/pictures/PictureView.h"
#include "runtime/views/Stage.h"

#include <QApplication>
#include <QGraphicsView>
#include <QPainter>

#include <ctime>

using namespace runtime;

namespace {

constexpr QSize Screen(2048, 1536);

// What the calling thread has worked, whoever else keeps the machine busy.
double workedTime()
{
    // Sleeping in the event loop does not count here, nor does the work of other threads.
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// A page that fills the screen, as the reader shows it.
class Reader {
public:
    Reader()
    {
        _stage->openWindow("Reader");
        _page->fillParent();
        _page->listen(picture::Complete, _page.get(), [this] { _stage->update(); });
        _page->listen(picture::Drawn, _page.get(), [this] { _isDrawn = true; });
        QCoreApplication::processEvents();
    }

    // Until it is on the screen. Answers the longest time that the interface thread was busy at a stretch.
    double open(const QByteArray& page)
    {
        // Cleared before the new source is set, so that the page before can't end the wait below.
        _isDrawn = false;
        double longest = 0;
        const auto round = [&](const std::function<void()>& work) {
            const auto start = workedTime();
            work();
            longest = std::max(longest, workedTime() - start);
        };
        round([&] {
            _page->setSource(page);
            _stage->update();
        });
        // Each pass is timed by itself: passes of 4, 30 and 6 milliseconds answer 30, not 40.
        while (!_isDrawn)
            round([] { QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents); });
        // Drawn can arrive with events still in the queue; this round counts them, too.
        round([] { QCoreApplication::processEvents(); });
        return longest;
    }

private:
    std::shared_ptr<Stage> _stage = Stage::create(Screen);
    std::shared_ptr<PictureView> _page = _stage->content().make<PictureView>();
    bool _isDrawn = false;
};

// Shows one ready picture after the other.
class Copier : public QWidget {
public:
    Copier()
    {
        resize(Screen);
        show();
        QCoreApplication::processEvents();
    }
    void showNext()
    {
        _isSecond = !_isSecond;
        update();
        QCoreApplication::processEvents();
    }

protected:
    void paintEvent(QPaintEvent*) override { QPainter(this).drawImage(0, 0, _isSecond ? _second : _first); }

private:
    static QImage filled(Qt::GlobalColor color)
    {
        QImage image(Screen, QImage::Format_RGB32);
        image.fill(color);
        return image;
    }
    QImage _first = filled(Qt::darkGreen), _second = filled(Qt::darkBlue);
    bool _isSecond = false;
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    // A page takes the photographs of its seed and the next one, so seeds 1 and 3 share none.
    const auto left = bench::densePage(1), right = bench::densePage(3);
    Copier copier;
    Reader reader;
    // Both are opened once before the comparison, which is about returning to a page.
    reader.open(left);
    reader.open(right);
    bool isLeft = false;
    floors.compare(
        "turning back to a page just seen", 1.5,
        [&] {
            isLeft = !isLeft;
            reader.open(isLeft ? left : right);
        },
        [&] { copier.showNext(); });

    double longest = 0, copy = 0;
    for (quint32 seed = 10; seed < 15; ++seed) {
        // The page is written before open() starts its clock, so only the showing counts.
        longest = std::max(longest, reader.open(bench::densePage(seed)));
        const auto start = workedTime();
        copier.showNext();
        copy = std::max(copy, workedTime() - start);
    }
    bench::report("a dense page opens: the interface's longest block, in copies", longest / copy, 2);
}
