/*
 * Shows pages, PDF sheets and a movie in the real engine and judges them by the colours of single
 * pixels in snapshots. The pages are written to temporary folders, which the views are given as
 * theirs, or come from a local HTTP server. As loading takes its time, a test first waits for a
 * colour that proves the content is there, and then checks the rest. In the Links tests each page
 * is one large link, so a tap at Place follows it, and the next colour tells where it led.
 */
#include "runtime/movies/MovieWriter.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/Files.h"
#include "runtime/views/Stage.h"
#include "runtime/web/MovieView.h"
#include "service/HttpServer.h"

#include "EngineTest.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QElapsedTimer>
#include <QPainter>
#include <QPdfWriter>
#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

using namespace runtime;
using tests::waitFor;

// With the real engine: a page of the book runs, and finds nothing outside its folder.
TEST(WebView, showsAPageThatReadsNothingOutsideItsFolder)
{
    const QTemporaryDir book, elsewhere;
    const auto picture = [](const QTemporaryDir& folder) {
        QImage image(10, 10, QImage::Format_RGB32);
        image.fill(Qt::red);
        image.save(folder.filePath("red.png"));
        return fileAddress(folder.filePath("red.png"));
    };
    const auto image = R"(<img src="%1" style="position:fixed;left:%2px;top:0;width:100px;height:100px">)";
    // The script turns the background green, which shows that scripts run. The picture of the book
    // covers x from 0 to 100, the one from elsewhere would cover 200 to 300.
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
    // Red at this point means that the page is laid out and its own picture loaded, so the two
    // checks below can do without waiting.
    EXPECT_TRUE(waitFor([&] { return colorAt({ 50, 50 }) == QColor(Qt::red); }));
    EXPECT_EQ(colorAt({ 50, 200 }), QColor(Qt::green));
    EXPECT_NE(colorAt({ 250, 50 }), QColor(Qt::red));

    // It lies above everything, so it has to go with what it lies in.
    const auto* shown = stage->window()->childAt(50, 50);
    stage->content().setVisible(false);
    EXPECT_NE(stage->window()->childAt(50, 50), shown);
    stage->content().setVisible(true);
    // Compares pointers: the same widget has to come back, not a new one in its place.
    EXPECT_EQ(stage->window()->childAt(50, 50), shown);
}

namespace {

// Pages whose whole area is a link.
class Links : public testing::Test {
protected:
    void SetUp() override
    {
        stage->openWindow("Test");
        view->setFolders({ book.path() });
        view->fillParent();
        stage->update();
    }

    // Takes whole attributes as the link, not just an address. Both texts go in with one arg()
    // call, so a percent sign within the link isn't taken for a placeholder.
    static QByteArray page(const char* color, const char* link)
    {
        return QString(R"(<body style="background:%1"><a %2 style="position:fixed;inset:0"></a>)")
            .arg(color, link)
            .toUtf8();
    }
    QString write(const char* name, const QByteArray& content) const
    {
        writeFile(book.filePath(name), content);
        return fileAddress(book.filePath(name));
    }
    static QByteArray redSheet()
    {
        QBuffer file;
        file.open(QBuffer::WriteOnly);
        QPdfWriter sheet(&file);
        // The painter is a temporary that ends with this statement, and its end completes the PDF;
        // with a named one, data() would be read too early.
        QPainter(&sheet).fillRect(0, 0, sheet.width(), sheet.height(), Qt::red);
        return file.data();
    }

    bool shows(QColor color) const { return view->snapshot().pixelColor(Place) == color; }
    // Taps at once and then again after each second, until the colour shows. It stops there, as
    // the page it reached may be a link itself and a further tap would leave it.
    bool leadsTo(QColor color) const
    {
        QElapsedTimer sinceTap;
        return waitFor([&] {
            if (!sinceTap.isValid() || sinceTap.hasExpired(1000)) { // a new page may not hear the first one
                // Looked up anew for each tap, since the widget at this place may have changed
                // with the page.
                auto* page = stage->window()->childAt(Place);
                QTest::mouseClick(page, Qt::LeftButton, {}, page->mapFrom(stage->window(), Place));
                sinceTap.start();
            }
            return shows(color);
        });
    }

    static constexpr QPoint Place{ 300, 200 };
    // Declared before the view and so removed after it: the files stay as long as a page may read
    // them.
    const QTemporaryDir book;
    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
    std::shared_ptr<WebView> view = stage->content().make<WebView>();
};

} // namespace

TEST_F(Links, openInTheSamePageWhereScriptsOpenNothing)
{
    const auto blue = write("blue.html", page("#00f", R"(href="green.html" target="_blank")"));
    // If open() had its way, the taps would go round between blue and green and not arrive at the
    // sheet, the only thing here that is red.
    write("green.html", page("#0f0", R"(href="sheet.pdf")") + "<script>open('blue.html')</script>");
    write("sheet.pdf", redSheet());
    view->load(blue);
    EXPECT_TRUE(waitFor([&] { return shows(Qt::blue); }));
    EXPECT_TRUE(leadsTo(Qt::green));
    EXPECT_TRUE(leadsTo(Qt::red));
}

TEST_F(Links, showSheetsThatTheyOfferForTheDisk)
{
    service::HttpServer server([](const service::Request& request) {
        // The line break within the type starts a second header line, which offers the sheet as a
        // file to keep.
        const service::Response sheet{ .type = "application/pdf\r\nContent-Disposition: attachment",
            .body = redSheet() };
        const service::Response start{ .type = "text/html", .body = page("#00f", R"(href="/sheet")") };
        return service::HttpServer::Answer{ request.path == "/sheet" ? sheet : start, {} };
    });
    ASSERT_TRUE(server.start());
    write("sheet.pdf", redSheet());
    const auto site = QString("http://127.0.0.1:%1/").arg(server.port());
    const auto linkToSite = QString("href='%1sheet'").arg(site).toUtf8();
    // Three ways to the sheet: a download attribute on a file's link, a file that links to the
    // server, and a page of the server itself.
    for (const auto& address : { write("page.html", page("#00f", R"(href="sheet.pdf" download)")),
             write("other.html", page("#00f", linkToSite)), site + "page" }) {
        view->load(address);
        // From the second round on the view still shows the red sheet of the round before. Without
        // this wait, leadsTo(Qt::red) could succeed before the new page is there.
        EXPECT_TRUE(waitFor([&] { return shows(Qt::blue); }));
        EXPECT_TRUE(leadsTo(Qt::red));
    }
}

// Whatever name a page or its server gives to a sheet, and whosever file it asks for.
TEST_F(Links, neitherWriteOverOtherFilesNorShowThem)
{
    // Not among the view's folders, so its file stands for one that the pages have no business
    // with.
    const QTemporaryDir home;
    const auto homework = home.filePath("devoirs.odt").toUtf8();
    writeFile(homework, "homework");
    service::HttpServer server([&](const service::Request& request) {
        const service::Response sheet{ .type
            = "application/pdf\r\nContent-Disposition: attachment; filename=\"" + homework + "%00.pdf\"",
            .body = redSheet() };
        // The link opens in a hidden frame, so the sheet has to reach the view although the page
        // itself didn't ask for it.
        const service::Response start{ .type = "text/html",
            .body = page("#00f", R"(href="/sheet" target="frame")") + "<iframe name=frame hidden></iframe>" };
        return service::HttpServer::Answer{ request.path == "/sheet" ? sheet : start, {} };
    });
    ASSERT_TRUE(server.start());
    write("sheet.pdf", redSheet());
    // In the raw string \0 stays two characters, which the page's script turns into a null
    // character. A real one here would end the text that page() gets as const char*.
    const auto named = R"(href="sheet.pdf" onclick="this.download = ')" + homework + R"(\0.pdf'")";
    // The timeout changes the link after the tap has been followed, so the first tap really asks
    // for the homework. If that were shown, the page would be gone and no second tap could lead to
    // red.
    const auto foreign = "download='a.pdf' href='file://" + homework
        + R"(' onclick='setTimeout(() => this.href = "sheet.pdf")')"; // the second tap leads to the sheet
    for (const auto& address :
        { write("page.html", page("#00f", named)), write("other.html", page("#00f", foreign)),
            QString("http://127.0.0.1:%1/").arg(server.port()) }) {
        view->load(address);
        EXPECT_TRUE(waitFor([&] { return shows(Qt::blue); }));
        EXPECT_TRUE(leadsTo(Qt::red)) << address.toStdString();
        // Read again in every round, so that a change is noticed with the address that caused it.
        QFile file(homework);
        EXPECT_TRUE(file.open(QFile::ReadOnly));
        EXPECT_EQ(file.readAll(), "homework");
    }
}

// A square that is red in the first frame, and green somewhere else from the second one on.
TEST(MovieView, playsWhatLivesInPlaceOfItsStillFirstFrame)
{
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
    // The blank in the name has to survive the way into an address and back.
    writeFile(book.filePath("un film.swf"), movie.write());
    // Where the player couldn't be installed, the first frame stays.
    const bool hasPlayer
        = QFile::exists(QCoreApplication::applicationDirPath() + "/movie-player/node_modules");

    auto stage = Stage::create({ 400, 300 });
    stage->openWindow("Test");
    // Places for a movie of 100 by 100 in a view of 400 by 300. Fitted, it grows by the smaller
    // ratio, 3, to 300 by 300, which leaves (400 - 300) / 2 = 50 on the left; otherwise it keeps
    // its size in the middle, at 150, 100.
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

        // Goes along the diagonal of the place: 0.38 is the point 164, 114 when fitted and 188,
        // 138 when not. The red square reaches from 0 to 0.4 and the green one from 0.6 to 1, so
        // the parts used below lie just inside or outside their edges.
        const auto colorAt = [&](double part) {
            return view->snapshot().pixelColor(
                place.topLeft() + QPoint(place.width(), place.height()) * part);
        };
        const QColor red = Qt::red, green = Qt::green;
        EXPECT_TRUE(waitFor([&] { return colorAt(0.02) == red && colorAt(0.38) == red; }));
        // Just beyond the red square, so a movie drawn too large is noticed too.
        EXPECT_NE(colorAt(0.42), red);
        if (!hasPlayer)
            continue;
        EXPECT_TRUE(waitFor([&] { return colorAt(0.62) == green && colorAt(0.98) == green; }));
        // The middle of the red square: the still picture has to be gone, not merely have the
        // player beside it.
        EXPECT_TRUE(waitFor([&] { return colorAt(0.2) != red; }));
        stage->content().removeChildren();
    }
}
