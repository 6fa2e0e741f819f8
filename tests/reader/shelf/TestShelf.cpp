/*
 * Tests the library shelf: which book it offers, what a click on the cover asks for, which extra
 * pages can be opened and how the shelf fits its room. The fixture packs and imports a small book
 * into a temporary folder, and puts a BooksLibrary on a stage. A test may then change the database
 * or the package, and only afterwards creates a LibraryController and gives it the view through
 * show(). The fixture itself answers the requests for files and notes them in questions, so tests
 * can tell whether a cover was asked for.
 */
#include "books/Database.h"
#include "books/ZarnMng.h"
#include "engine/events/BookApplicationEvent.h"
#include "reader/shelf/BookImporterEvent.h"
#include "reader/shelf/LibraryController.h"
#include "runtime/movies/MovieWriter.h"
#include "runtime/system/Files.h"
#include "runtime/views/Stage.h"
#include "runtime/web/WebPage.h"

#include "MadeBook.h"

#include <QBuffer>
#include <QPointer>
#include <QStyleHints>
#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

using namespace runtime;
using reader::BooksLibrary;
using reader::LibraryController;

namespace {

QByteArray page(const QString& title)
{
    movies::MovieWriter page(800, 500);
    page.text({ 60, 90 }, title, theme::font(40), Qt::black);
    return page.write();
}

QByteArray cover()
{
    QImage image(300, 400, QImage::Format_RGB32);
    image.fill(Qt::darkGreen);
    QByteArray bytes;
    QBuffer buffer(&bytes);
    image.save(&buffer, "PNG");
    return bytes;
}

// A shelf on a stage, over an imported package with a cover and one of the three pages.
class Shelf : public testing::Test {
protected:
    void SetUp() override
    {
        tests::useFolders(folder.path());
        // The credits have to be written between writeBook and packFolder, or the package would
        // lack them. The pages for authors and partners are left out, which
        // showsThePagesThatThePackageHolds relies on.
        tests::writeBook(path("book"), { .pages = 2, .items = 2, .links = 2 });
        writeFile(path("book/ressources/credits.swf"), page("Crédits"));
        ASSERT_EQ(tests::openBook(tests::packFolder(path("book"), "book")), "complete");

        view->fillParent();
        // The answer is given while the event is still being handled, so a test can count the
        // questions right after show().
        view->listen(engine::BookApplicationEvent::FILE_REQUEST, view.get(), [this](Event& question) {
            questions << question.info()["path"].toText();
            question.info()["callback"].call({ cover() });
        });
    }
    void TearDown() override { books::ZarnMng::dispose(); }

    void change(const QString& sql)
    {
        books::Database database;
        ASSERT_TRUE(database.open(path("db")));
        // A failed statement counts as 0 rows, and so does one that meets no row. A test therefore
        // can't go on unnoticed with a database that it meant to change.
        ASSERT_GT(database.execute(sql).value_or(0), 0) << database.errorText().toStdString();
    }
    void show(LibraryController& controller)
    {
        controller.setView(view);
        stage->update();
    }
    bool isShown(const char* part) { return view->find(part); }
    QString path(const QString& name) const { return folder.filePath(name); }

    QTemporaryDir folder;
    std::shared_ptr<Stage> stage = Stage::create({ 1024, 768 });
    std::shared_ptr<BooksLibrary> view = stage->content().make<BooksLibrary>();
    QStringList questions;
};

} // namespace

TEST_F(Shelf, holdsTheFirstBookOfTheDatabase)
{
    // The new row has the resource type of the book that is already there, so the database now
    // holds two. The list must still have one entry, with the title of the first.
    change("INSERT INTO resources (id, title, resource_type_id) VALUES (900, 'Un autre livre', 12)");
    LibraryController controller;
    ASSERT_EQ(controller.booksList().size(), 1);
    const auto book = controller.booksList().at(0)["book"];
    EXPECT_EQ(book.keys(), QStringList({ "title", "id", "authors", "title_long", "cover" }));
    EXPECT_EQ(book["title_long"], Value("Un très grand livre"));
    EXPECT_TRUE(book["cover"].toText().startsWith("zarn:/"));

    show(controller);
    EXPECT_EQ(view->title(), "Un très grand livre");
    EXPECT_EQ(view->authors(), "A. Martin");
    EXPECT_FALSE(isShown("emptyLibrary"));
}

TEST_F(Shelf, opensABookWhoseDescriptionIsDamaged)
{
    // A lone brace can't be parsed, so authors and long title are lost, and without assets there
    // is no cover. Title and id remain, no file is asked for, and the click must still select the
    // book.
    change("UPDATE resources SET content = '{' WHERE resource_type_id = 12");
    change("DELETE FROM assets");
    LibraryController controller;
    show(controller);
    EXPECT_EQ(controller.booksList().at(0)["book"].keys(), QStringList({ "title", "id" }));
    EXPECT_TRUE(questions.isEmpty());
    stage->click(*view->cover);
    EXPECT_TRUE(controller.selectedBook().isObject());
}

TEST_F(Shelf, saysThatItIsEmpty)
{
    change("DELETE FROM resources");
    LibraryController controller;
    show(controller);
    EXPECT_TRUE(isShown("emptyLibrary"));
    EXPECT_TRUE(questions.isEmpty());
}

TEST_F(Shelf, asksOnceForTheBookThatIsClicked)
{
    LibraryController controller;
    int requests = 0, strays = 0;
    controller.listen(LibraryController::OPEN_BOOK_REQUEST, view.get(), [&] { ++requests; });
    stage->listen(LibraryController::OPEN_BOOK_REQUEST, view.get(), [&] { ++strays; });
    show(controller);
    // The same view is given a second time on purpose. If that added another listener, one click
    // would make two requests, and a cover loaded anew would make a second question.
    show(controller);
    stage->click(*view->cover);
    EXPECT_EQ(requests, 1);
    // The request is heard at the controller only and must not reach the stage.
    EXPECT_EQ(strays, 0);
    EXPECT_EQ(controller.selectedBook(), controller.booksList().at(0));
    EXPECT_EQ(questions.size(), 1) << "the cover stays as it is";

    // After this the view still stands on the stage, but a click on it must no longer reach the
    // controller, so the count stays at 1.
    controller.dispose();
    stage->click(*view->cover);
    EXPECT_EQ(requests, 1);
}

TEST_F(Shelf, opensTheBookAlsoWhenItsPictureComesUnderTheFinger)
{
    LibraryController controller;
    int requests = 0;
    controller.listen(LibraryController::OPEN_BOOK_REQUEST, view.get(), [&] { ++requests; });
    show(controller);
    bool isDrawn = false;
    view->cover->find("image")->listen(picture::Drawn, view.get(), [&] { isDrawn = true; });
    const auto place = view->cover->stageBox().center();
    // Press and release meet different things at the same place: the picture is drawn only in
    // between. The wait makes sure of this order, and the two must still count as one click on the
    // cover.
    stage->press(place);
    ASSERT_TRUE(QTest::qWaitFor([&] { return isDrawn; }));
    stage->update();
    stage->release(place);
    EXPECT_EQ(requests, 1);
}

TEST_F(Shelf, showsThePagesThatThePackageHolds)
{
    LibraryController controller;
    show(controller);
    EXPECT_FALSE(isShown("authorsBtn"));
    EXPECT_FALSE(isShown("partnersBtn"));
    EXPECT_FALSE(view->authorsBtn->wish().inLayout);

    stage->click(*view->creditsBtn);
    stage->update();
    // The second tap must not open a second page, for a single click on the loader has to leave
    // none behind.
    stage->click(*view->creditsBtn); // children tap twice
    auto* loader = view->find("loader");
    ASSERT_TRUE(loader);
    EXPECT_TRUE(QTest::qWaitFor([&] { return static_cast<PictureView*>(loader)->picture() != nullptr; }));
    // Waits until the next click can't be taken for part of a double click with the taps before.
    QTest::qWait(QGuiApplication::styleHints()->mouseDoubleClickInterval());
    stage->click(*loader);
    EXPECT_FALSE(view->find("loader"));
    EXPECT_FALSE(controller.selectedBook().isObject()) << "the page lies over the cover";
}

TEST_F(Shelf, leavesTheClicksToAPageThatLives)
{
    struct Living : WebPage {
        void load(const QUrl&) override { }
    };
    // Being static, it can be used by the maker below without a capture. The QPointer becomes null
    // when the page is deleted, which is how the test sees that the page was closed.
    static QPointer<WebPage> living;
    WebPage::replace([](const WebPage::Accepts&) -> WebPage* { return living = new Living; });
    movies::MovieWriter movie(800, 500);
    movie.endFrame(2);
    // The same folder is packed and opened again, so this movie takes the place of the credits
    // from SetUp.
    writeFile(path("book/ressources/credits.swf"), movie.write());
    ASSERT_EQ(tests::openBook(tests::packFolder(path("book"), "book")), "complete");

    LibraryController controller;
    stage->openWindow("Test");
    show(controller);
    stage->click(*view->creditsBtn);
    ASSERT_TRUE(QTest::qWaitFor([&] { return living && living->isVisible(); }));
    stage->update();
    const auto* sign = view->find("closePageBtn");
    ASSERT_TRUE(sign);
    EXPECT_FALSE(living->geometry().intersects(sign->stageBox().toRect())) << "it would lie above the sign";
    // This place is 200 to the left of the sign. A click there belongs to the page and must leave
    // it open; only the sign closes it.
    stage->click(sign->stageBox().center() - QPointF(200, 0));
    EXPECT_TRUE(living);
    stage->click(*sign);
    EXPECT_FALSE(living);
    // Takes back the maker, which would otherwise stay for the tests that follow.
    WebPage::replace(nullptr);
}

TEST_F(Shelf, fitsIntoItsRoomAndNeverGrows)
{
    LibraryController controller;
    show(controller);
    // Measured against 920 by 690, the sizes are half as wide, twice as large both ways, and half
    // as high. The smaller ratio decides: 0.5 from 0.5 and 1, then 2 cut to 1, then 0.5 from 2 and
    // 0.5.
    const std::pair<QSizeF, double> cases[]
        = { { { 460, 690 }, 0.5 }, { { 1840, 1380 }, 1 }, { { 1840, 345 }, 0.5 } };
    for (const auto& [size, scale] : cases) {
        stage->setStageSize(size);
        stage->update();
        EXPECT_EQ(view->find("mainGroup")->scaleX(), scale);
    }
}
