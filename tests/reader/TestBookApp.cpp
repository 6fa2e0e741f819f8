/*
 * Opens the reader host under good and bad conditions and checks what it shows, what it tells
 * others and what it leaves behind. The fixture opens nothing in SetUp(), so a test can first
 * remove or damage files in its folder; open() or showShelf() then packs the book, unless a
 * book.zarn already lies there. The base class still closes whatever is open at the end of a test.
 * The last test needs no book and compares the scaling of several devices with a table.
 */
#include "reader/Asker.h"
#include "reader/OpenBook.h"

#include "reader/DeviceScreen.h"

#include <QDirIterator>
#include <QPointer>
#include <QTest>

#include <malloc.h>

using namespace runtime;
using engine::BookApplicationEvent;
using reader::BookApp;

namespace {

class Opening : public tests::OpenBook {
protected:
    void SetUp() override { }

    void write(const QString& file, const QByteArray& content)
    {
        QFile out(path(file));
        EXPECT_TRUE(out.open(QIODevice::WriteOnly) && out.write(content) == content.size());
    }
};

} // namespace

TEST_F(Opening, needsItsPaths)
{
    BookApp host;
    // Gives the message of the exception, or an empty text if none is thrown. The setters are
    // called one after the other, so each call of startReader() stops at the next path that is
    // missing.
    const auto fault = [&host] {
        try {
            host.startReader();
        } catch (const std::invalid_argument& error) {
            return std::string(error.what());
        }
        return std::string();
    };
    EXPECT_EQ(fault(), "zarnFilePath not set");
    host.setZarnFilePath("file:///a.zarn");
    EXPECT_EQ(fault(), "playerFilePath not set");
    host.setPlayerFilePath("file:///a");
    EXPECT_EQ(fault(), "userFilePath not set");
}

TEST_F(Opening, tellsTheClassesWhoReads)
{
    open();
    const auto& classes = *host->screen().vcView();
    EXPECT_EQ(classes.serverUrl(), BookApp::defaultVirtualClassesUrl());
    EXPECT_EQ(classes.sessionData()["user_id"], Value(99));
    EXPECT_EQ(classes.sessionData()["user_code"], Value("ZWxldmU="));
    close();

    // Whoever has the code can enter the classes.
    QDirIterator logs(path("logs"), QDir::Files);
    // Without a log file the loop would check nothing and the test would pass for no reason.
    ASSERT_TRUE(logs.hasNext());
    while (logs.hasNext()) {
        QFile log(logs.next());
        ASSERT_TRUE(log.open(QIODevice::ReadOnly));
        EXPECT_FALSE(log.readAll().contains("ZWxldmU="));
    }
}

TEST_F(Opening, ofABookWithoutNavigationEndsAtAnEmptyShelf)
{
    // Has to happen before showShelf() packs the folder; a later removal wouldn't reach the
    // package.
    QFile::remove(path("book/XML/nav.xml"));
    showShelf();
    stage->update();
    EXPECT_TRUE(host->find("emptyLibrary"));
    EXPECT_FALSE(host->find("cover")); // nor anything else to open
}

TEST_F(Opening, thatFailsSaysWhyAndLeadsBack)
{
    // A file of this name also keeps showShelf() from packing the good book over it.
    write("book.zarn", "no package");
    showShelf();
    EXPECT_TRUE(host->find("errorText"));
    bool isLeft = false;
    host->listen(BookApp::EXIT_READER, host.get(), [&] { isLeft = true; });
    stage->update();
    stage->click(*host->find("backToLibraryBtn"));
    EXPECT_TRUE(isLeft);
}

TEST_F(Opening, saysWhatIsLostAndGoesOn)
{
    // An array that never ends, and below it a database that is none. The reader reports the loss,
    // and once that is confirmed the book still opens.
    write("res.json", "[");
    write("db", "damaged");
    showShelf();
    stage->update();
    stage->click(*stage->find("confirmButton"));
    tests::openFromShelf(*host);
}

TEST_F(Opening, givesWayToAnotherBook)
{
    tests::writeBook(path("long"), {});
    tests::packFolder(path("long"), "long");
    // The first book is taken away at different moments of its loading, from at once to after 200
    // ms.
    for (const int time : { 0, 10, 50, 100, 200 }) {
        // The returned host isn't kept, so here only the stage holds it when its children are
        // removed, without a stopReader().
        tests::startReader(*stage, path(""), "long.zarn");
        QTest::qWait(time);
        stage->content().removeChildren();

        open();
        const auto pages = engine().make<tests::Asker>()->ask(
            BookApplicationEvent::GET_RESOURCES, Value::object({ { "resource_type_id", 14 } }));
        // 12 is the page count of the fixture's book. Rows from the abandoned one would show up as
        // a different number.
        EXPECT_EQ(pages.size(), 12) << time;
        close();
    }
}

TEST_F(Opening, leavesNothingBehind)
{
    QTemporaryDir temporary;
    // Temporary files of the reader go into a folder of their own from here on, so that anything
    // left over can be seen at the end. The fixture's folder was made earlier and isn't affected.
    qputenv("TMPDIR", QFile::encodeName(temporary.path()));
    const auto read = [this] {
        open();
        const auto asker = engine().make<tests::Asker>();
        const auto copy = asker->ask(BookApplicationEvent::FILE_REQUEST,
            Value::object({ { "path", "zarn:/ressources/r1/file.xml" }, { "extract", true } }));
        EXPECT_TRUE(QFile::exists(localFile(copy.toText())));
        // The asker is still held when this is checked, so neither it nor anything else may keep
        // the closed host alive.
        const std::weak_ptr<View> closed = host;
        close();
        EXPECT_TRUE(closed.expired());
    };
    read();
    // Measured only after the first reading, which also creates what stays for good, such as
    // static data. The nine readings that follow may add less than 300,000 bytes together, about
    // 33,000 each.
    const auto heap = mallinfo2().uordblks;
    for (int opening = 2; opening <= 10; ++opening)
        read();
    EXPECT_LT(mallinfo2().uordblks, heap + 300'000);
    EXPECT_TRUE(QDir(temporary.path()).isEmpty());
    // The environment belongs to the whole process, so later tests would otherwise inherit a
    // folder that is gone.
    qunsetenv("TMPDIR");
}

TEST_F(Opening, putsToolsAboveTheBook)
{
    open();
    // Sends the event and tells whether the calculator is on the stage afterwards. For events of
    // other tools the result is ignored.
    const auto tool = [this](const char* event) {
        engine().dispatchBubbling(event);
        stage->update();
        return host->find("btnClose") != nullptr; // of the calculator
    };
    // Closing must not bring up a calculator that wasn't there.
    EXPECT_FALSE(tool("CLOSE_CALCULATOR"));
    EXPECT_TRUE(tool("TOGGLE_CALCULATOR"));
    // It is already open from the toggle before, and a second request to open it must not close
    // it.
    EXPECT_TRUE(tool("OPEN_CALCULATOR"));

    tool("SHOW_LOADING_PROGRESS");
    const auto* calculator = host->find("btnClose");
    // Asks for the uppermost view at the middle of the calculator's button. If that is neither the
    // button nor a part of it, something lies above.
    const auto* top = stage->viewAt(calculator->stageBox().center());
    EXPECT_FALSE(calculator->contains(top)); // the loading view covers it
    tool("HIDE_LOADING_PROGRESS");
    EXPECT_FALSE(tool("TOGGLE_CALCULATOR"));

    tool("VIRTUAL_CLASSES_REQUEST"); // without a network
    ASSERT_TRUE(QTest::qWaitFor([this] { return stage->find("closeButton"); }));
    stage->click(*stage->find("closeButton"));
    EXPECT_FALSE(stage->find("closeButton"));
}

TEST_F(Opening, keepsWebPagesBeneathDialogsAndWithinTheBook)
{
    struct Page : WebPage {
        void load(const QUrl&) override { }
    };
    // Static, because the function given to replace() captures nothing. The QPointer turns null
    // when the page is deleted, which the end of the test relies on.
    static QPointer<WebPage> page;
    WebPage::replace([](const WebPage::Accepts&) -> WebPage* { return page = new Page; });
    stage->openWindow("Test");
    open();
    engine().make<tests::Asker>()->ask(
        "OPEN_WEB_VIEW", Value::object({ { "source", "https://example.org" } }));
    const auto showsPageAfter = [this](const char* button) {
        stage->update();
        stage->click(*stage->find(button));
        return page->isVisible();
    };
    // The page shows at first, goes away while the dialog of the back key is open, and returns
    // when that is cancelled.
    EXPECT_TRUE(page->isVisible());
    stage->back();
    EXPECT_FALSE(page->isVisible());
    EXPECT_TRUE(showsPageAfter("cancelButton"));

    engine().dispatchBubbling("VIRTUAL_CLASSES_REQUEST"); // without a network
    EXPECT_TRUE(QTest::qWaitFor([] { return !page->isVisible(); }));
    EXPECT_TRUE(showsPageAfter("confirmButton"));

    engine().dispatchBubbling("CLOSE_READER_CLICK");
    // Leaving the book deletes the page, although the test still holds the host.
    EXPECT_FALSE(page);
    // The replacement holds for the whole process and would otherwise reach the tests that follow.
    WebPage::replace(nullptr);
}

TEST(DeviceScreen, followsTheTablet)
{
    // The padding is 20 for each step of the scale, so 40 at scale 2, and only before iOS 8. On
    // Android the densities 199, 280 and 281 give the factors 1, 1.5 and 2, so 280 still belongs
    // to the middle step. The Linux device keeps factor 1 in spite of its density of 300.
    const struct {
        PlatformInfo device;
        double groupScale, curScaleFactor, paddingTop;
    } cases[] = {
        { { System::Linux, "Debian", { 2048, 1536 }, 300 }, 1, 1, 0 },
        { { System::Ios, "iPhone OS 7.1", { 2048, 1536 } }, 2, 2, 40 },
        { { System::Ios, "iPhone OS 7.1", { 768, 1024 } }, 1, 1, 20 },
        { { System::Ios, "iPhone OS 8.0", { 1536, 2048 } }, 2, 2, 0 },
        { { System::Android, "Android 4", { 1280, 800 }, 199 }, 1, 1, 0 },
        { { System::Android, "Android 4", { 1280, 800 }, 280 }, 1, 1.5, 0 },
        { { System::Android, "Android 4", { 2048, 800 }, 281 }, 1, 2, 0 },
    };
    for (const auto& [device, groupScale, curScaleFactor, paddingTop] : cases) {
        const auto screen = reader::DeviceScreen::of(device);
        EXPECT_EQ(screen.groupScale, groupScale) << device.systemName.toStdString();
        EXPECT_EQ(screen.curScaleFactor, curScaleFactor) << device.density;
        EXPECT_EQ(screen.paddingTop, paddingTop) << device.systemName.toStdString();
    }
}
