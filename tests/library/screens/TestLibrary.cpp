/*
 * Checks the library screen by its controls: what a book offers in grid and list, how transfers,
 * updates and removals end, and how covers, scrolling and window sizes behave. A test signs
 * somebody in, sets the state of books through product() and putOnDevice() or that of the service
 * through its products and faults, then presses and compares. product(index) and row(index) are
 * taken to be the same book. Unless a test sets its own, there are two books, of 300'000 and
 * 400'000 bytes.
 */
#include "library/ErrorMessage.h"
#include "library/ProductProxy.h"
#include "library/screens/ListItemRenderer.h"
#include "library/screens/ScreenTest.h"

using namespace library;

namespace {

class LibraryScreenTest : public ScreenTest {
protected:
    // Gives the very object the application works with, so a test can change its state as well as
    // read it.
    static ProductVo& product(int index)
    {
        return *facade().retrieveProxy<ProductProxy>()->products()->list[std::size_t(index)];
    }
    // Only writes the file, and tells no view. Tests that look at the controls afterwards switch
    // or rebuild the view first.
    void putOnDevice(int index, qsizetype size)
    {
        QDir().mkpath(QFileInfo(product(index).packageFile()).path());
        write(product(index).packageFile(), package(size));
    }
    // Loads the book with the row's own button.
    void load(int index, const QString& button = "btnDL")
    {
        press(index, button);
        // The application is disabled for as long as a transfer runs, so this shows that one has
        // begun and the wait below that it has ended. It doesn't show success: a failed transfer
        // enables the application again too.
        ASSERT_FALSE(application->isEnabled());
        ASSERT_TRUE(waitFor([this] { return application->isEnabled(); }));
    }
    void hold(const runtime::View& view, std::chrono::milliseconds time)
    {
        stage->update();
        // Taken before the press, so the finger is lifted where it was put down, whatever the view
        // does meanwhile.
        const auto point = view.toStage(view.box().center());
        stage->press(point);
        // The time passes on the frame clock only; nothing really waits.
        runtime::FrameClock::instance().step(time);
        stage->release(point);
    }
    // In place of the reader, which would open.
    Bodies hearReading()
    {
        facade().removeMediator("Kova2BibliothequeMediator");
        // The list goes on filling as notifications arrive, so it can be checked again after each
        // press.
        return hear(NotificationList::READ_PRODUCT);
    }
    void showAsList() { press("listBtn"); }
    void showAsGrid() { press("gridBtn"); }

    // Which controls a row or tile shows.
    QStringList controls(int index)
    {
        stage->update();
        QStringList shown;
        // The result has the order of these names, and the expected lists must follow it.
        for (const char* name : { "btnDL", "btnUpdate", "btnRemove", "removeBtn", "infoBtn", "progressBar" })
            if (has(index, name))
                shown << name;
        return shown;
    }
};

TEST_F(LibraryScreenTest, EachBookOffersWhatCanBeDoneWithIt)
{
    struct Case {
        const char* name;
        bool isOnDevice, hasUpdate;
        QStringList inGrid, inList;
    };
    const Case cases[] = {
        { "to load", false, false, { "btnDL" }, { "btnDL", "infoBtn" } },
        { "to load, newer than known", false, true, { "btnDL" }, { "btnDL", "btnUpdate", "infoBtn" } },
        { "there", true, false, {}, { "btnRemove", "infoBtn" } },
        { "there, to update", true, true, { "btnUpdate" }, { "btnUpdate", "btnRemove", "infoBtn" } },
    };
    startAs(UserProxy::PROFIL_ELEVE);
    for (const auto& test : cases) {
        // The cases share one product, so each begins without a file.
        product(0).removeDataBinary();
        // This is the announced size, so only the flag below can make the book one to update.
        if (test.isOnDevice)
            putOnDevice(0, 300'000);
        product(0).hasUpdate = test.hasUpdate;
        showAsList();
        EXPECT_EQ(controls(0), test.inList) << test.name;
        showAsGrid(); // both show the real state whenever they come back
        EXPECT_EQ(controls(0), test.inGrid) << test.name;
    }
}

TEST_F(LibraryScreenTest, ABookIsLoadedAndReadable)
{
    startAs(UserProxy::PROFIL_ELEVE);
    load(0);
    EXPECT_EQ(read(product(0).dataBinary()), package(300'000));
    EXPECT_EQ(controls(0), QStringList());
    // Of the two books only the loaded one counts here.
    EXPECT_EQ(facade().retrieveProxy<ProductProxy>()->adminProducts()->list.size(), 1u);

    // From here on this name hides the function read() used above, so file contents have to be
    // compared before it.
    const auto read = hearReading();
    press(1, "image"); // isn't there yet
    EXPECT_TRUE(read->empty());
    press(0, "image");
    ASSERT_EQ(read->size(), 1u);
    EXPECT_EQ(read->front().object<ProductVo>().get(), &product(0));
    // A book ceases to be new once it has been read.
    EXPECT_FALSE(product(0).isNew);
}

TEST_F(LibraryScreenTest, ATransferThatFailsTellsWhyAndTouchesNothing)
{
    startAs(UserProxy::PROFIL_ELEVE);
    putOnDevice(0, 200'000); // another size than announced: an update
    // To the list and back, so that the grid shows the file just written and offers the update.
    showAsList();
    showAsGrid();
    const auto goOnline = [](bool isOnline) {
        facade().sendNotification(NotificationList::NETWORK_CHANGE, isOnline);
    };
    const auto goOffline = [this, goOnline] {
        // The notice alone wouldn't do: as long as the service answers, a book loads in spite of
        // it, as the next test shows. So the service has to refuse as well.
        service.faults().set("/plax.php", { .instead = service::Response::ofStatus(503) });
        goOnline(false);
    };

    // Of 300'000 bytes this is 40 %, of 400'000 it is 30 %: the figures awaited below before the
    // disturbance begins.
    constexpr qint64 Stall = 120'000; // whole percents of both books

    struct Case {
        const char* name;
        // `before` runs ahead of the press, `during` once the transfer has stalled. An empty
        // `during` is skipped.
        std::function<void()> before, during;
        QString message;
    };
    // Being offline and a 404 have messages of their own; a transfer that breaks off, brings a
    // wrong page or falls silent ends with the same one. The minute of silence is stepped on the
    // frame clock, so the test doesn't spend it.
    const Case cases[] = {
        { "offline", goOffline, {}, ErrorMessage::ERRROR_9 },
        { "not to be had",
            [] { product(0).DataBinaryHeader = product(1).DataBinaryHeader = "HTTP/1.1 404 Not Found"; }, {},
            ErrorMessage::ERRROR_10 },
        { "cut line", [this] { service.faults().set("/packages/", { .cutAfter = 100'000 }); }, {},
            ErrorMessage::ERRROR_11 },
        { "sign-in page", [this] { service.faults().set("/packages/", service::Fault::signInPage()); }, {},
            ErrorMessage::ERRROR_11 },
        { "network lost", [this] { service.faults().set("/packages/", { .stallAfter = Stall }); }, goOffline,
            ErrorMessage::ERRROR_11 },
        { "a minute of silence", [this] { service.faults().set("/packages/", { .stallAfter = Stall }); },
            [] { runtime::FrameClock::instance().step(std::chrono::seconds(61)); }, ErrorMessage::ERRROR_11 },
    };
    for (const auto& test : cases) {
        // Each fault meets an update and a first load, since one has an old file to keep and the
        // other must not leave a new one.
        for (const auto& [index, button] : { std::pair(0, "btnUpdate"), std::pair(1, "btnDL") }) {
            // Faults, the offline notice and the 404 headers outlast a pass of the loop. Without
            // this reset the second button would meet what the first one left behind.
            service.faults().clear();
            goOnline(true);
            for (auto* book : { &product(0), &product(1) })
                book->DataBinaryHeader = "HTTP/1.1 200 OK";
            // Has to come after the reset, which would clear its faults again.
            test.before();
            press(index, button);
            if (test.during) {
                // Silence begins once all that came has been written.
                const auto percent = index == 0 ? 40 : 30;
                ASSERT_TRUE(waitFor([&] { return product(index).downloadProgress() == percent; }));
                test.during();
            }
            ASSERT_TRUE(waitFor([this] { return sees("closeBtn"); })) << test.name;
            EXPECT_TRUE(error().contains(test.message)) << test.name;
            EXPECT_FALSE(sees("closeBtn")) << test.name; // told once
            EXPECT_TRUE(application->isEnabled()) << test.name;
            // The same button is offered as before, so the reader can try once more.
            EXPECT_EQ(controls(index), QStringList(button)) << test.name;
        }
        // The old file still has its 200'000 bytes, not a part of the new 300'000, and the second
        // book still has no file.
        EXPECT_EQ(read(product(0).dataBinary()), package(200'000)) << test.name;
        EXPECT_EQ(product(1).dataBinary(), "") << test.name;
    }
}

TEST_F(LibraryScreenTest, ABookIsLoadedThoughTheNetworkWasMissingBefore)
{
    startAs(UserProxy::PROFIL_ELEVE);
    // The application believes it is offline while the service does answer; the press has to lead
    // to a transfer all the same.
    facade().sendNotification(NotificationList::NETWORK_CHANGE, false);
    press(0, "btnDL");
    EXPECT_TRUE(waitFor([] { return product(0).downloaded(); }));
    EXPECT_FALSE(product(1).downloaded());
}

TEST_F(LibraryScreenTest, AnUpdateReplacesTheBookAndIsOfferedNoMore)
{
    startAs(UserProxy::PROFIL_ELEVE);
    // 200'000 bytes against the announced 300'000 make it a book to update.
    putOnDevice(0, 200'000);
    showAsList();
    load(0, "btnUpdate");
    EXPECT_EQ(read(product(0).dataBinary()), package(300'000));
    EXPECT_EQ(controls(0), QStringList({ "btnRemove", "infoBtn" }));
    // A fresh answer of the service must not bring the update button back.
    press("refreshBtn");
    ASSERT_TRUE(waitFor([this] { return !sees("loadingLabel"); }));
    EXPECT_EQ(controls(0), QStringList({ "btnRemove", "infoBtn" }));
    // Who looks after the device finds it, also when its update was what brought it here.
    EXPECT_EQ(facade().retrieveProxy<ProductProxy>()->adminProducts()->list.size(), 1u);
}

TEST_F(LibraryScreenTest, AFingerThatRestsOnACoverShowsItsSigns)
{
    startAs(UserProxy::PROFIL_ELEVE);
    load(0);
    const auto read = hearReading();

    hold(*row(0)->find("image"), std::chrono::milliseconds(1000));
    // After 1000 ms the signs are out, and lifting the finger doesn't count as a press that reads
    // the book.
    EXPECT_EQ(controls(0), QStringList({ "removeBtn", "infoBtn" }));
    EXPECT_TRUE(read->empty());
    hold(*row(1)->find("image"), std::chrono::milliseconds(1000));
    // Only one cover shows its signs at a time: resting on the second takes them from the first.
    EXPECT_EQ(controls(0), QStringList());
    EXPECT_EQ(controls(1), QStringList({ "btnDL", "infoBtn" }));
    press(*row(0)->find("filesizeLbl")); // a release anywhere else in the grid
    EXPECT_EQ(controls(1), QStringList("btnDL"));

    // 900 ms is still a press, so the book is read. The single entry also confirms that neither
    // long rest has read one.
    hold(*row(0)->find("image"), std::chrono::milliseconds(900));
    EXPECT_EQ(read->size(), 1u);
}

TEST_F(LibraryScreenTest, OnlyWhoKnowsThePasswordRemovesABook)
{
    startAs(UserProxy::PROFIL_ELEVE);
    load(0);
    showAsList();
    press(0, "btnRemove");
    press("noBtn");
    // Declining leaves the file alone, and the same button can be pressed again.
    EXPECT_TRUE(product(0).downloaded());

    press(0, "btnRemove");
    press("yesBtn");
    // Another case, a leading blank and two empty fields: the comparison forgives none of them.
    for (const auto& [login, password] :
        { std::pair("login", "Secret"), std::pair(" login", "secret"), std::pair("", "") }) {
        type("removeLoginTI", login);
        type("removePwdTI", password);
        press("validateBtn");
        EXPECT_EQ(label("removeInfoMsg"), "Votre identifiant et (ou) votre mot de passe est incorrect");
        EXPECT_TRUE(product(0).downloaded());
    }
    type("removeLoginTI", "login");
    type("removePwdTI", "secret");
    press("validateBtn");
    EXPECT_FALSE(sees("validateBtn"));
    EXPECT_FALSE(product(0).downloaded());
    EXPECT_EQ(controls(0), QStringList({ "btnDL", "infoBtn" }));
    // Only the file is gone. The book stays in the user's library and can be loaded again.
    EXPECT_EQ(library().list().count(), 2);
}

TEST_F(LibraryScreenTest, ABookThatStaysIsNotShownAsRemoved)
{
    startAs(UserProxy::PROFIL_PROF);
    load(0);
    load(1);
    press("menuBtn");
    press("adminBtn");
    // Both books were loaded above, and so both are listed here.
    ASSERT_TRUE(waitFor([this] { return library().list().count() == 2 && row(0); }));
    showAsList();

    // Who looks after the device isn't asked for a password.
    press(1, "btnRemove");
    press("yesBtn");
    // In this list the row goes together with the file, whereas the pupil's library keeps it.
    EXPECT_EQ(library().list().count(), 1);

    press(0, "btnRemove");
    const auto file = product(0).packageFile();
    QFile::remove(file);
    // A directory that isn't empty now has the path of the file, so deleting a file there fails.
    // It is put in place while the question is open, after the row has offered the removal.
    QDir().mkpath(file + "/in the way");
    press("yesBtn");
    EXPECT_EQ(library().list().count(), 1);
    // A button to load would claim that the book is gone.
    EXPECT_FALSE(has(0, "btnDL"));

    // With the way clear, the same presses remove the last book and the list says that it is
    // empty.
    QDir(file).removeRecursively();
    press(0, "btnRemove");
    press("yesBtn");
    EXPECT_EQ(label("loadingLabel"), "Aucun produit dans la bibliothèque.");
}

TEST_F(LibraryScreenTest, ARowThatServesAnotherBookShowsNothingOfTheOneBefore)
{
    std::vector<service::Product> books;
    // Eighty books with two digits each, so that no number is part of another and the order of the
    // texts is that of the numbers.
    for (int number = 10; number < 90; ++number)
        books.push_back(book(QString::number(number), package(1000)));
    service.setProducts(books);
    startAs(UserProxy::PROFIL_ELEVE);
    for (int index = 0; index < 80; ++index) {
        // New and loaded follow different rhythms, so neighbours differ: 0 is loaded and not new,
        // 1 is new and not loaded, 3 is both, 2 is neither.
        product(index).isNew = index % 2;
        if (index % 3 == 0)
            putOnDevice(index, 1000);
    }
    showAsList();

    // Long jumps down and back to the top, so that rows have to serve books far from those they
    // showed before.
    for (const int first : { 0, 40, 75, 3 }) {
        library().list().reveal(first);
        for (int frame = 0; frame < 3; ++frame)
            nextFrame();
        int seen = 0;
        for (int index = 0; index < 80; ++index) {
            // Most of the eighty books are out of view and have no row.
            if (!row(index))
                continue;
            ++seen;
            EXPECT_TRUE(allTexts(*row(index)).contains(product(index).title)) << index;
            EXPECT_EQ(has(index, "pictoNouveau"), product(index).isNew) << index;
            EXPECT_EQ(has(index, "btnRemove"), index % 3 == 0) << index;
        }
        // Without this the test would pass even if no row had been there to compare.
        EXPECT_GT(seen, 2);
    }
}

TEST_F(LibraryScreenTest, ALongLibraryStaysWhereItIs)
{
    std::vector<service::Product> books;
    for (int number = 10; number < 110; ++number)
        books.push_back(book(QString::number(number), package(1000)));
    service.setProducts(books);
    startAs(UserProxy::PROFIL_ELEVE);
    // The book has to be on the device, or a press on its cover wouldn't read it.
    putOnDevice(60, 1000);
    const auto read = hearReading();
    const auto settle = [] {
        for (int frame = 0; frame < 5; ++frame)
            nextFrame();
    };
    for (const bool isGrid : { true, false }) {
        application->push(IApplication::Screen::Library, isGrid);
        settle();
        library().list().reveal(60);
        settle();
        // Remembered before the refresh, to be compared with the place after the answer.
        const auto place = row(60)->stageBox();
        // Listening starts before the press, so the answer can't be missed.
        const auto answers = hear(NotificationList::LOAD_PRODUCTS_SUCCESS);
        press("refreshBtn");
        ASSERT_TRUE(waitFor([&] { return !answers->empty(); }));
        settle();
        // Stops here if the list has jumped, since a book out of view has no row to ask for its
        // place.
        ASSERT_TRUE(row(60));
        EXPECT_EQ(row(60)->stageBox(), place) << isGrid;

        press(60, "image");
        ASSERT_FALSE(read->empty());
        application->push(IApplication::Screen::Library, isGrid); // as after reading
        settle();
        ASSERT_TRUE(row(60)) << isGrid;
        // A page made anew needn't hit the same place to the pixel; it is enough that the middle
        // of the row lies within the list.
        EXPECT_TRUE(library().list().stageBox().contains(row(60)->stageBox().center())) << isGrid;
    }
}

TEST_F(LibraryScreenTest, TheLibraryIsMadeAnewWhenAPageAboveItGoes)
{
    startAs(UserProxy::PROFIL_ELEVE);
    showAsList();
    const auto loads = hear(NotificationList::LOAD_PRODUCT);
    press("menuBtn");
    // The menu must open within the window, not partly beyond its edge.
    EXPECT_TRUE(stage->box().contains(see("aboutBtn").stageBox()));
    EXPECT_TRUE(stage->box().contains(see("helpBtn").stageBox()));
    press("aboutBtn");
    EXPECT_TRUE(allTexts(*application).contains("login"));
    for (const char* ofTheLibrary : { "gridBtn", "listBtn", "refreshBtn" })
        EXPECT_FALSE(sees(ofTheLibrary)) << ofTheLibrary;
    EXPECT_TRUE(sees("profilBtn"));
    // A library still listening behind the page would answer this with LOAD_PRODUCT.
    facade().sendNotification(NotificationList::REFRESH_PRODUCTS);
    EXPECT_TRUE(loads->empty()); // nobody is left behind the page

    EXPECT_TRUE(stage->back());
    stage->update();
    // Exactly one load: the new library asks once, and no older one asks with it.
    EXPECT_EQ(loads->size(), 1u);
    EXPECT_EQ(library().isGrid(), application->gridMode());
    // The button for the list is there only while the grid is shown.
    EXPECT_EQ(sees("listBtn"), library().isGrid());
    EXPECT_TRUE(sees("refreshBtn"));
    EXPECT_FALSE(stage->back());
}

TEST_F(LibraryScreenTest, TheLibraryThatLeavesEndsItsTransfer)
{
    startAs(UserProxy::PROFIL_ELEVE);
    // The transfer stops at a third of the 300'000 bytes and can't finish by itself, so only the
    // library's leaving can end it.
    service.faults().set("/packages/", { .stallAfter = 100'000 });
    press(0, "btnDL");
    EXPECT_FALSE(application->isEnabled());
    facade().sendNotification(NotificationList::LOGIN_SUCCESS); // of another press on "connect"
    // Checked without a wait: the application has to be usable as soon as the old library is gone.
    EXPECT_TRUE(application->isEnabled());
    EXPECT_FALSE(product(0).isDownloading);
}

TEST_F(LibraryScreenTest, SaysWhatItHasNot)
{
    service.setProducts({});
    storeUser(UserProxy::PROFIL_ELEVE, "U-eleve");
    // startAs() would wait for a first row, and with no products none comes.
    start();
    ASSERT_TRUE(waitFor([this] { return label("loadingLabel") == "Aucun produit dans la bibliothèque."; }));
    facade().sendNotification(NotificationList::LOAD_PRODUCTS_FAILED);
    // error() also closes the popup, and the line below it keeps telling what happened.
    EXPECT_TRUE(error().contains(ErrorMessage::ERRROR_8));
    EXPECT_EQ(label("loadingLabel"), "Les manuels n'ont pas pu être chargés.");

    service.setProducts({ book("1", package(1000)) });
    press("refreshBtn");
    // Read right after the press, before the answer can have arrived.
    EXPECT_EQ(label("loadingLabel"), "Chargement des manuels…");
    EXPECT_TRUE(waitFor([this] { return !sees("loadingLabel"); }));
}

TEST_F(LibraryScreenTest, ShowsTheKnownBooksWhileTheServiceThinks)
{
    startAs(UserProxy::PROFIL_ELEVE);
    service.setProducts({ book("1", package(1000)), book("2", package(1000)), book("3", package(1000)) });
    // The delay leaves time to see the screen before the new answer.
    service.faults().set("/plax.php/", { .delay = std::chrono::milliseconds(200) });
    facade().sendNotification(NotificationList::BACK_TO_LIBRARY);
    stage->update();
    // The two known books are there at once; the third comes with the answer.
    EXPECT_EQ(library().list().count(), 2);
    EXPECT_FALSE(sees("loadingLabel"));
    EXPECT_TRUE(waitFor([this] { return library().list().count() == 3; }));
}

TEST_F(LibraryScreenTest, NewBooksShowOnceTheNetworkIsKnownAtTheStart)
{
    startAs(UserProxy::PROFIL_ELEVE);
    // The two books must have been stored before the restart, since openAgain() expects them
    // without an answer of the service.
    untilStored();
    service.setProducts({ book("1", package(1000)), book("2", package(1000)), book("3", package(1000)) });
    const auto loads = hear(NotificationList::LOAD_PRODUCT);
    const auto changes = hear(NotificationList::NETWORK_CHANGE);
    const auto openAgain = [&] {
        restart();
        // The listeners are kept over the restart, so what they heard before it has to go.
        loads->clear();
        changes->clear();
        open();
        EXPECT_EQ(library().list().count(), 2);
        ASSERT_TRUE(waitFor([&] { return !changes->empty(); }));
    };
    // Fails once, so that the first question of the next start finds no network.
    service.faults().set("/plax.php", { .instead = service::Response::ofStatus(503), .times = 1 });
    openAgain();
    // The network comes only after the start. The one load of the start must remain the only one.
    facade().sendNotification(NotificationList::NETWORK_CHANGE, true);
    EXPECT_EQ(loads->size(), 1u) << "a list that changes under the finger is no help later";

    // The fault has been used up, so this start finds the network and the third book appears.
    openAgain();
    EXPECT_TRUE(waitFor([this] { return library().list().count() == 3; }));
}

TEST_F(LibraryScreenTest, AnAnswerOfTheServiceTakesNoFingerFromItsBook)
{
    startAs(UserProxy::PROFIL_ELEVE);
    load(0);
    const auto read = hearReading();
    const auto answers = hear(NotificationList::LOAD_PRODUCTS_SUCCESS);
    const auto& cover = *row(0)->find("image");
    const auto point = cover.toStage(cover.box().center());
    stage->press(point);
    // The list is asked for again while the finger is down.
    facade().sendNotification(NotificationList::LOAD_PRODUCT);
    ASSERT_TRUE(waitFor([&] { return !answers->empty(); }));
    // Lets the answer reach the rows before the finger is lifted. If the row were replaced here,
    // the release would no longer complete the press.
    stage->update();
    stage->release(point);
    EXPECT_EQ(read->size(), 1u);
}

TEST_F(LibraryScreenTest, ACoverOnItsWayIsNamedByItsTitle)
{
    // Not one byte of a picture arrives, so whatever the covers show is drawn without it.
    service.faults().set("/media/", { .stallAfter = 0 });
    startAs(UserProxy::PROFIL_ELEVE);
    stage->update();
    // Both would look alike if the titles weren't drawn.
    EXPECT_NE(row(0)->find("image")->snapshot(), row(1)->find("image")->snapshot());
}

TEST_F(LibraryScreenTest, ACoverThatIsMissingIsAskedForOnce)
{
    service.setProducts(
        { book("7", package(1000)), book("8", package(1000)) }); // no other test awaits theirs
    startAs(UserProxy::PROFIL_ELEVE);
    const auto cover = [this](int index) {
        return dynamic_cast<CoverView*>(row(index)->find("image"));
    };
    EXPECT_TRUE(waitFor([&] {
        return cover(0)->isLoaded() && cover(1)->isLoaded() && service.requests("/media/").size() >= 2;
    }));
    // Gives a repeated request time to arrive; the count must stay at one for each of the two
    // covers.
    QTest::qWait(50);
    EXPECT_EQ(service.requests("/media/").size(), 2u);
}

TEST_F(LibraryScreenTest, CoversThatDoNotComeHoldUpNoBook)
{
    std::vector<service::Product> books;
    for (int number = 200; number < 210; ++number)
        books.push_back(book(QString::number(number), package(1000)));
    service.setProducts(books);
    // One byte comes and then nothing, so these requests stay open instead of failing at once.
    service.faults().set("/media/", { .instead = service::Response{ .body = "cover" }, .stallAfter = 1 });
    // Shortened so that stalled covers are given up soon. The setting belongs to runtime::http and
    // not to this test, so it is set again at the end.
    runtime::http::setPatience(std::chrono::seconds(1));
    startAs(UserProxy::PROFIL_ELEVE);
    // Of ten covers only four are asked for at a time; the others wait their turn.
    ASSERT_TRUE(waitFor([this] { return service.requests("/media/").size() == 4; }));
    // The book gets through although the four covers are still hanging.
    load(0);
    EXPECT_TRUE(product(0).downloaded());

    service.faults().clear();
    // The other six follow, which makes ten requests: no cover is asked for twice.
    EXPECT_TRUE(waitFor([this] { return service.requests("/media/").size() == 10; }));
    runtime::http::setPatience(std::chrono::seconds(30));
}

TEST_F(LibraryScreenTest, ARowGrowsWithTheWindow)
{
    startAs(UserProxy::PROFIL_ELEVE);
    showAsList();
    // The cover is 150 wide up to a window of 1200 and 300 above it. A sign has 44 / 1024 of the
    // width but at least 44: 1200 gives 51.5625 and 2048 gives 88, while 800 would give 34.375 and
    // is raised to 44.
    const struct {
        double width, cover, sign;
    } cases[] = { { 800, 150, 44 }, { 1200, 150, 51.5625 }, { 1201, 300, 51.60546875 }, { 2048, 300, 88 } };
    for (const auto& [width, cover, sign] : cases) {
        stage->setStageSize({ width, 1000 });
        facade().sendNotification(NotificationList::BACK_TO_LIBRARY); // with new rows
        ASSERT_TRUE(waitFor([this] { return row(0) && row(1); }));
        stage->update();
        EXPECT_DOUBLE_EQ(row(0)->find("image")->stageBox().width(), cover) << width;
        EXPECT_DOUBLE_EQ(row(0)->find("infoBtn")->stageBox().width(), sign) << width;
        // The larger cover must still fit into its row, and the row must not reach into the next.
        EXPECT_TRUE(row(0)->stageBox().contains(row(0)->find("image")->stageBox())) << width;
        EXPECT_LE(row(0)->stageBox().bottom(), row(1)->stageBox().top()) << width;
    }
}

TEST_F(LibraryScreenTest, TheGridFollowsTheDevice)
{
    startAs(UserProxy::PROFIL_ELEVE);
    // Four columns when the window is wider than high, two when it is higher than wide.
    for (const auto& [size, columns] : { std::pair(QSizeF(1000, 800), 4), std::pair(QSizeF(800, 1000), 2) }) {
        stage->setStageSize(size);
        stage->update();
        EXPECT_EQ(see("headerGroup").height(), size.height() / 10);
        EXPECT_DOUBLE_EQ(see("menuBtn").stageBox().width(), 50); // larger than on a small tablet
        // A gap of 2 lies between columns: (1000 - 6) / 4 = 248.5 for four, (800 - 2) / 2 = 399
        // for two. The second tile thus begins at 250.5 or 401.
        const auto width = (size.width() - 2 * (columns - 1)) / columns;
        EXPECT_DOUBLE_EQ(row(0)->width(), width);
        EXPECT_DOUBLE_EQ(row(1)->x(), width + 2);
        // Two rows of tiles and one gap of 2 fill the height of the list.
        EXPECT_DOUBLE_EQ(row(0)->height(), (library().list().height() - 2) / 2);
    }
}

} // namespace
