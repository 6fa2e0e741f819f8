#include "runtime/movies/MovieWriter.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/Files.h"
#include "runtime/views/Stage.h"
#include "runtime/web/MovieView.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QEventLoop>
#include <QTemporaryDir>
#include <QTimer>

#include <gtest/gtest.h>

#include <unistd.h>

using namespace runtime;

namespace {

// The engine wants a running event loop; while a test polls events it dawdles for seconds.
bool waitFor(const std::function<bool()>& isThere)
{
    QEventLoop loop;
    QTimer poll;
    QDeadlineTimer limit(30000);
    QObject::connect(&poll, &QTimer::timeout, &loop, [&] {
        if (isThere() || limit.hasExpired())
            loop.quit();
    });
    poll.start(20);
    loop.exec();
    return !limit.hasExpired();
}

void letTheEngineStart()
{
    if (geteuid() == 0)
        qputenv("QTWEBENGINE_DISABLE_SANDBOX", "1"); // it refuses to start as root with it
}

} // namespace

// With the real engine: a page of the book runs, and finds nothing outside its folder.
TEST(WebView, showsAPageThatReadsNothingOutsideItsFolder)
{
    letTheEngineStart();
    const QTemporaryDir book, elsewhere;
    const auto picture = [](const QTemporaryDir& folder) {
        QImage image(10, 10, QImage::Format_RGB32);
        image.fill(Qt::red);
        image.save(folder.filePath("red.png"));
        return fileAddress(folder.filePath("red.png"));
    };
    const auto image = R"(<img src="%1" style="position:fixed;left:%2px;top:0;width:100px;height:100px">)";
    const auto page = R"(<body><script>document.body.style.background = "#0f0"</script>)"
        + QString(image).arg(picture(book)).arg(0) + QString(image).arg(picture(elsewhere)).arg(200);
    writeFile(book.filePath("page.html"), page.toUtf8());

    auto stage = Stage::create({ 400, 300 });
    stage->openWindow("Test");
    auto view = stage->content().make<WebView>();
    view->setFolders({ book.path() });
    view->fillParent();
    stage->update();
    view->load(fileAddress(book.filePath("page.html")));

    const auto colorAt = [&](QPoint point) {
        return view->snapshot().pixelColor(point);
    };
    EXPECT_TRUE(waitFor([&] { return colorAt({ 50, 50 }) == QColor(Qt::red); }));
    EXPECT_EQ(colorAt({ 50, 200 }), QColor(Qt::green));
    EXPECT_NE(colorAt({ 250, 50 }), QColor(Qt::red));
}

TEST(MovieView, playsWhatLivesAboveItsStillFirstFrame)
{
    letTheEngineStart();

    runtime::movies::MovieWriter movie(100, 100);
    QPainterPath all;
    all.addRect(0, 0, 100, 100);
    for (const auto& [color, frames] : { std::pair(Qt::red, 1), { Qt::green, 10000 } }) {
        movie.fill(all, QColor(color));
        movie.endFrame(frames);
    }
    const QTemporaryDir book;
    writeFile(book.filePath("un film.swf"), movie.write());

    auto stage = Stage::create({ 400, 300 });
    stage->openWindow("Test");
    auto view = stage->content().make<MovieView>();
    view->fillParent();
    stage->update();
    view->setSource(fileAddress(book.filePath("un film.swf")));

    const auto shows = [&](QColor color) {
        return view->snapshot().pixelColor(200, 150) == color;
    };
    EXPECT_TRUE(waitFor([&] { return shows(Qt::red); }));
    // Where the player couldn't be installed, the first frame stays.
    const bool hasPlayer
        = QFile::exists(QCoreApplication::applicationDirPath() + "/movie-player/node_modules");
    EXPECT_TRUE(
        waitFor([&] { return view->isLiving() == hasPlayer && shows(hasPlayer ? Qt::green : Qt::red); }));
}
