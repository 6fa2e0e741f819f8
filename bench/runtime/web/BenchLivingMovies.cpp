/*
 * Measures how much later a movie starts to play in a MovieView on a stage than in a bare WebPage.
 * The movie turns from red to green, so a green pixel in the middle proves that it runs and does
 * not just show its first frame. millisecondsUntil() looks for that pixel at intervals while the
 * event loop goes on. main measures both ways in turn, five times, and reports the median of the
 * differences.
 */
#include "Floor.h"

#include "runtime/movies/MovieWriter.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/Files.h"
#include "runtime/views/Stage.h"
#include "runtime/web/MovieView.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QPainterPath>
#include <QTemporaryDir>
#include <QTimer>

using namespace runtime;

namespace {

// Red, and green from the second frame on: that is when it lives.
void writeMovie(const QString& file)
{
    movies::MovieWriter movie(400, 300);
    QPainterPath all;
    all.addRect(0, 0, 400, 300);
    movie.fill(all, QColor(Qt::red));
    movie.endFrame(1);
    movie.fill(all, QColor(Qt::green));
    movie.endFrame(10000);
    writeFile(file, movie.write());
}

double millisecondsUntil(const std::function<bool()>& lives)
{
    QElapsedTimer time;
    time.start();
    QEventLoop loop;
    QTimer look;
    QObject::connect(&look, &QTimer::timeout, &loop, [&] {
        // After 30 seconds the wait ends without the movie. The time is answered all the same, so
        // a movie that never lives counts as 30,000 or a little more.
        if (lives() || time.elapsed() > 30000)
            loop.quit();
    });
    // An answer can be late by about one interval. This holds for both ways of showing, so it
    // mostly cancels out in their difference.
    look.start(50); // looking takes its time, too
    loop.exec();
    return double(time.elapsed());
}

// One pixel is enough: to draw the whole page for each look would slow down what is measured.
bool isGreen(WebPage& page)
{
    const auto middle = page.grab(QRect(page.rect().center(), QSize(1, 1))).toImage();
    return middle.pixelColor(0, 0) == QColor(Qt::green);
}

bool showsGreenPage(const QWidget& window)
{
    // The page sits somewhere below the window, so all its descendants are searched. As long as
    // there is no page yet the answer is false, and the wait goes on.
    const auto widgets = window.findChildren<QWidget*>();
    return std::any_of(widgets.begin(), widgets.end(), [](QWidget* widget) {
        auto* page = dynamic_cast<WebPage*>(widget);
        return page && isGreen(*page);
    });
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    // Deletes the movie when it goes, so it has to outlive every load.
    const QTemporaryDir folder;
    const auto file = folder.filePath("movie.swf");
    writeMovie(file);
    auto stage = Stage::create({ 800, 600 });
    stage->openWindow("Movie");

    const auto inView = [&] {
        auto view = stage->content().make<MovieView>();
        view->fillParent();
        stage->update();
        view->setSource(fileAddress(file));
        const auto time = millisecondsUntil([&] { return showsGreenPage(*stage->window()); });
        // A green page left over from this round would end the next wait at once.
        stage->content().removeChildren();
        return time;
    };
    const auto bare = [&] {
        const auto page = WebPage::createMovie([](const QUrl&) { return true; });
        page->resize(800, 600);
        page->show();
        page->load(QUrl::fromLocalFile(file));
        return millisecondsUntil([&] { return isGreen(*page); });
    };
    bare(); // starts the engine
    std::vector<double> late;
    for (int round = 0; round < 5; ++round)
        late.push_back(inView() - bare());
    bench::report("milliseconds that a movie lives later than in a bare player", bench::median(late), 300);
}
