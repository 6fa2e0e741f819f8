#include "runtime/movies/MovieWriter.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/Files.h"
#include "runtime/views/Stage.h"
#include "runtime/web/MovieView.h"

#include "EngineTest.h"

#include <QCoreApplication>
#include <QTemporaryDir>

#include <gtest/gtest.h>

using namespace runtime;
using tests::letTheEngineStart;
using tests::waitFor;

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

    // It lies above everything, so it has to go with what it lies in.
    const auto* shown = stage->window()->childAt(50, 50);
    stage->content().setVisible(false);
    EXPECT_NE(stage->window()->childAt(50, 50), shown);
    stage->content().setVisible(true);
    EXPECT_EQ(stage->window()->childAt(50, 50), shown);
}

// A square that is red in the first frame, and green somewhere else from the second one on.
TEST(MovieView, playsWhatLivesInPlaceOfItsStillFirstFrame)
{
    letTheEngineStart();
    runtime::movies::MovieWriter movie(100, 100);
    const auto addSquare = [&](QPoint corner, QColor color) {
        QPainterPath square;
        square.addRect(corner.x(), corner.y(), 40, 40);
        movie.fill(square, color);
    };
    addSquare({ 0, 0 }, Qt::red);
    movie.endFrame(1);
    addSquare({ 60, 60 }, Qt::green);
    movie.endFrame(10000);
    const QTemporaryDir book;
    writeFile(book.filePath("un film.swf"), movie.write());
    // Where the player couldn't be installed, the first frame stays.
    const bool hasPlayer
        = QFile::exists(QCoreApplication::applicationDirPath() + "/movie-player/node_modules");

    auto stage = Stage::create({ 400, 300 });
    stage->openWindow("Test");
    const struct {
        bool isFitted;
        QRect place;
    } cases[] = { { true, { 50, 0, 300, 300 } }, { false, { 150, 100, 100, 100 } } };
    for (const auto& [isFitted, place] : cases) {
        auto view = stage->content().make<MovieView>();
        view->fillParent();
        view->setFitted(isFitted);
        stage->update();
        view->setSource(fileAddress(book.filePath("un film.swf")));

        const auto colorAt = [&](double part) {
            return view->snapshot().pixelColor(
                place.topLeft() + QPoint(place.width(), place.height()) * part);
        };
        const QColor red = Qt::red, green = Qt::green;
        EXPECT_TRUE(waitFor([&] { return colorAt(0.02) == red && colorAt(0.38) == red; }));
        EXPECT_NE(colorAt(0.42), red);
        if (!hasPlayer)
            continue;
        EXPECT_TRUE(waitFor([&] { return colorAt(0.62) == green && colorAt(0.98) == green; }));
        EXPECT_TRUE(waitFor([&] { return colorAt(0.2) != red; }));
        stage->content().removeChildren();
    }
}
