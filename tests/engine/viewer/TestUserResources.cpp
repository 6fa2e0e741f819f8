/*
 * Checks how users add resources of their own: captures of a page, files, recordings and web
 * links, and how marks are placed and moved on a page. The fixture answers the capture request
 * with a record and logs what is sent to be stored, linked or updated. Several tests follow the
 * same path: a tool is used, the save popup proposes a name, and saving sends a record in infoDB.
 * Tests that need a page call openPage() first, since it fills sheet, from which onPage() works
 * out its points.
 */
#include "ViewerTest.h"

#include "engine/viewer/page/PageButton.h"
#include "runtime/events/Background.h"
#include "runtime/system/FileDialog.h"
#include "runtime/system/Files.h"
#include "runtime/values/Json.h"

#include <QTemporaryDir>
#include <QTest>

using namespace runtime;
using Navigation = engine::BookNavigationEvent;

namespace {

// Chooses a file as soon as it is asked.
struct QuickFileDialog : FileDialog {
    explicit QuickFileDialog(QString file)
        : file(std::move(file))
    {
    }
    // Answers before ask() returns, so no window opens and a test need not wait for a choice.
    void ask(Purpose, const QString&, const Chosen& chosen) override { chosen(file); }
    QString file;
};

// A spread of the book is open, and a core that makes records of captures.
class TestUserResources : public ViewerTest {
protected:
    TestUserResources()
    {
        // Makes 99 the current user; marks with this user_id are the user's own.
        mediator().setConfigData(Value::object({ { "user_id", 99 } }));
        mediator().listen(Navigation::CURRENT_PAGE_ID_REQUEST, stage.get(), [this](Event& event) {
            // Keeps the measures of the capture for the test, then answers with a record that
            // carries the proposed title, as the save popup needs one to go on.
            captured = event.info();
            captured["callback"].call(
                { Value::object({ { "resource_type", "crop" }, { "title", captured["title"] } }) });
        });
        log(mediator(),
            { Navigation::STORE_DB_RESOURCE_REQUEST, Navigation::ADD_LINK_REQUEST,
                Navigation::UPDATE_LINK_REQUEST });
    }
    // The dialog is replaced for the whole program, so one set by a test must not last into the
    // next.
    ~TestUserResources() override { FileDialog::replace(); }

    void openPage(const char* side = "leftPage", const char* pageDisplay = "single")
    {
        const QByteArray page = R"(<svg xmlns="http://www.w3.org/2000/svg" width="1000" height="500"/>)";
        bool isLoaded = false;
        mediator().listen(Navigation::PAGE_LOADED, stage.get(), [&] { isLoaded = true; });
        // The side is the key of the page data, so only one page of the spread is given; the label
        // "12 - 13" comes back in the name of a capture.
        mediator().setPageData(Value::object({ { side, page }, { "pageDisplay", pageDisplay },
            { "userDisplay", "double" }, { "label", "12 - 13" } }));
        // A failed assertion leaves only this helper, not the test that called it; sheet then
        // stays as it was.
        ASSERT_TRUE(QTest::qWaitFor([&] { return isLoaded; }));
        sheet = screen().pageViewer->pageOnStage();
    }
    QPointF onPage(double x, double y) const // in percent
    {
        // For a sheet 800 wide whose left edge is at 100, an x of 25 gives 100 + 25 * 800 / 100 =
        // 300. Values below 0 lie outside the page.
        return sheet.topLeft() + QPointF(x * sheet.width(), y * sheet.height()) / 100;
    }
    void drag(QPointF from, QPointF to)
    {
        stage->drag(from, to);
        stage->update();
    }
    void capture(QPointF from, QPointF to)
    {
        // The bar has to be visible and laid out before its button can be clicked. The click
        // starts the capture mode in which the drag then draws.
        screen().bookToolsBar->setVisible(true);
        stage->update();
        click(*screen().bookToolsBar->captureBtn);
        drag(from, to);
    }
    bool isCapturing() { return screen().bookToolsBar->captureBtn->isSelected(); }
    engine::SaveResourcePopup& popup() { return *screen().saveResourcePopup; }

    QRectF sheet;
    Value captured;
};

TEST_F(TestUserResources, CapturesWhatAFingerDrawsAroundInAnyDirection)
{
    openPage();
    // Drawn from the lower right to the upper left. The position must still be the smaller corner,
    // 10 and 20, and the size positive: 60 - 10 and 70 - 20.
    capture(onPage(60, 70), onPage(10, 20));
    ASSERT_TRUE(popup().isVisible());
    EXPECT_TRUE(isCapturing());
    EXPECT_NEAR(captured["x"].toNumber(), 10, 0.01);
    EXPECT_NEAR(captured["y"].toNumber(), 20, 0.01);
    EXPECT_NEAR(captured["width"].toNumber(), 50, 0.01);
    EXPECT_NEAR(captured["height"].toNumber(), 50, 0.01);
    EXPECT_EQ(popup().saveResourceTextInput->text(), "Capture p. 12 - 13");

    // The typed text replaces the proposed name without a click into the field, and the line break
    // at the end saves.
    stage->type("Le cratère\n"); // over the proposed name
    EXPECT_EQ(heard, QStringList("STORE_DB_RESOURCE_REQUEST"));
    EXPECT_EQ(lastInfo["infoDB"]["title"], "Le cratère");
    EXPECT_FALSE(popup().isVisible());
    EXPECT_FALSE(isCapturing());
}

TEST_F(TestUserResources, ASlipOfTheFingerOrAPressBesideThePageCapturesNothing)
{
    capture({ 300, 300 }, { 500, 500 }); // there is no page yet
    EXPECT_FALSE(isCapturing());
    openPage();
    // One of the slips runs through the space above the page, so the page must leave some there.
    ASSERT_GT(sheet.top(), 100);
    // In turn: a tap without movement, a frame 21 wide but only 20 high, a movement wholly above
    // the page, and a second press on the capture button itself. Each has to end the capture mode
    // without opening the popup.
    const std::pair<QPointF, QPointF> slips[] = {
        { onPage(10, 10), onPage(10, 10) },
        { onPage(10, 10), onPage(10, 10) + QPointF(21, 20) },
        { { 10, 60 }, { 500, sheet.top() - 5 } },
        { screen().bookToolsBar->captureBtn->stageBox().center(),
            screen().bookToolsBar->captureBtn->stageBox().center() },
    };
    for (const auto& [from, to] : slips) {
        capture(from, to);
        EXPECT_FALSE(isCapturing()) << from.x() << ' ' << from.y();
        EXPECT_FALSE(popup().isVisible());
    }
    // One unit higher than the slip above and it counts: both sides must be more than 20.
    capture(onPage(10, 10), onPage(10, 10) + QPointF(21, 21));
    EXPECT_TRUE(popup().isVisible());
    click(*popup().cancelBtn);
    EXPECT_FALSE(isCapturing());
    EXPECT_TRUE(heard.isEmpty());
}

TEST_F(TestUserResources, MeasuresOnAPageThatStandsAlone)
{
    // Only the right page of a double display is given. The percentages must refer to that page
    // and not to a spread of two, so 10 stays 10 and 50 stays 50.
    openPage("rightPage", "double");
    capture(onPage(10, 20), onPage(60, 70));
    EXPECT_NEAR(captured["x"].toNumber(), 10, 0.01);
    EXPECT_NEAR(captured["width"].toNumber(), 50, 0.01);
    click(*popup().cancelBtn);
    // From -60 to -10 percent is left of the page, where nothing can be captured.
    capture(onPage(-60, 20), onPage(-10, 70)); // where its neighbour would be
    EXPECT_FALSE(popup().isVisible());
}

TEST_F(TestUserResources, ImportsFilesByTheirKind)
{
    const struct {
        const char* name;
        const char* resourceType;
        const char* learningType;
    } files[] = {
        { "Photo.du volcan.JPG", "img", "img" },
        { "clip.avi", "external", "video" },
        { "notes.pdf", "external", "text" },
        { "song.wav", "external", "audio" },
        { "archive.tar.gz", "external", "external" },
        { "mp3", "external", "external" },
    };
    const QTemporaryDir folder;
    screen().addResourceToolsBar->setVisible(true);
    stage->update();
    for (const auto& file : files) {
        heard.clear();
        const auto path = folder.filePath(file.name);
        // The content of a file is its own name, so the data in the record can be checked against
        // the same text.
        writeFile(path, file.name);
        FileDialog::replace(std::make_unique<QuickFileDialog>(path));
        click(*screen().addResourceToolsBar->fileButton);
        // The popup isn't there yet when the click returns, so it has to be waited for.
        ASSERT_TRUE(QTest::qWaitFor([&] { return popup().isVisible(); })) << file.name;
        EXPECT_EQ(popup().saveResourceTextInput->text(), file.name);
        click(*popup().saveBtn);
        ASSERT_EQ(heard.size(), 1);
        const auto record = lastInfo["infoDB"];
        EXPECT_EQ(record["resource_type"], file.resourceType) << file.name;
        EXPECT_EQ(record["learning_type"], file.learningType) << file.name;
        EXPECT_EQ(record["data"].toBytes(), file.name);
        EXPECT_EQ(record["fileName"], file.name);
    }
}

TEST_F(TestUserResources, ImportsFilesUpToTheirLimit)
{
    const QTemporaryDir folder;
    screen().addResourceToolsBar->setVisible(true);
    stage->update();
    constexpr auto Most = engine::AddResourceToolsBar::MAX_SIZE;
    // The limit itself is still allowed: one byte more is refused, exactly MAX_SIZE is taken.
    for (const auto size : { Most + 1, Most }) {
        QFile film(folder.filePath("film.mp4"));
        ASSERT_TRUE(film.open(QIODevice::WriteOnly) && film.resize(size)); // takes no room on the disk
        FileDialog::replace(std::make_unique<QuickFileDialog>(film.fileName()));
        click(*screen().addResourceToolsBar->fileButton);
        // The popup can't be waited for, because for the larger file it must stay away. So the
        // background work is finished first, and then the events it left for this thread are
        // handled.
        workers().waitForDone();
        QCoreApplication::processEvents();
        EXPECT_EQ(popup().isVisible(), size == Most);
        if (size > Most) {
            ASSERT_TRUE(stage->find("confirmButton")) << "that is said";
            // The message is confirmed so that it isn't in the way when the second file is chosen.
            click(*stage->find("confirmButton"));
        }
    }
}

TEST_F(TestUserResources, KeepsWhatWasRecorded)
{
    auto& bar = *screen().addResourceToolsBar;
    bar.setVisible(true);
    stage->update();
    // Discarding comes first, so the popup that saving opens is still there for the checks after
    // the loop.
    for (const auto* answer : { "discardButton", "saveButton" }) {
        click(*bar.recButton);
        // The recorder is added as the last child beside the bar. Holding it here keeps it alive
        // after its removal, so that its parent can still be examined.
        const auto recorder = bar.parent()->children().back();
        ASSERT_TRUE(dynamic_cast<engine::Recorder2*>(recorder.get()));
        // The finished recording is sent by hand, so the test needs no microphone.
        recorder->dispatch(
            engine::Recorder2Event::MP3_COMPLETE, Value::object({ { "data", QByteArray("a voice") } }));
        stage->update();
        click(*recorder->find(answer));
        EXPECT_FALSE(recorder->parent() || bar.recButton->isSelected());
        EXPECT_EQ(popup().isVisible(), answer == QString("saveButton"));
    }
    EXPECT_EQ(popup().saveResourceTextInput->text(), "Recording.mp3");
    click(*popup().saveBtn);
    EXPECT_EQ(lastInfo["infoDB"]["learning_type"], "karaoke");
    EXPECT_TRUE(lastInfo["infoDB"]["fileName"].toText().endsWith(".mp3"));
}

TEST_F(TestUserResources, TheRecorderGoesWithItsBarWhileItIsEmpty)
{
    auto& tools = *screen().bottomBar->bookToolsBar;
    click(*tools.addResourceBtn);
    auto& record = *screen().addResourceToolsBar->recButton;
    click(record);
    // A weak pointer, since a strong one would keep the recorder alive and expired() could never
    // become true.
    const std::weak_ptr<View> recorder = screen().addResourceToolsBar->parent()->children().back();
    // Changing to the other bar, with nothing recorded yet, must destroy the recorder and release
    // its button.
    click(*tools.bookToolsBtn);
    EXPECT_TRUE(recorder.expired());
    EXPECT_FALSE(record.isSelected());
}

TEST_F(TestUserResources, AsksForWebLinks)
{
    screen().addResourceToolsBar->setVisible(true);
    stage->update();
    auto& asked = *screen().linkResourcePopup;
    const auto write = [&](TextInput& field, const char* text) {
        click(field);
        stage->type(text);
    };
    click(*screen().addResourceToolsBar->linkButton);
    write(*asked.LinkResourceTextInput, "Musée");
    // A title alone isn't enough; saving needs an address too.
    EXPECT_FALSE(asked.saveBtn->isEnabled());
    write(*asked.URLResourceTextInput, "HTTP://www.musee.fr");
    EXPECT_TRUE(asked.checkBtn->isEnabled());
    click(*asked.saveBtn);
    EXPECT_EQ(lastInfo["infoDB"]["title"], "Musée");
    EXPECT_EQ(
        json::parse(lastInfo["infoDB"]["content"].toText()).value()["url"], "http://HTTP://www.musee.fr");

    click(*screen().addResourceToolsBar->linkButton);
    // The popup is the same object as before, so what was typed for the first link must have been
    // cleared. Joining the two texts checks both at once.
    EXPECT_EQ(asked.title() + asked.url(), "");
    EXPECT_FALSE(asked.saveBtn->isEnabled() || asked.checkBtn->isEnabled());
    click(*asked.cancelBtn);
    EXPECT_FALSE(asked.isVisible());
    // Still only the link saved earlier: cancelling stores nothing.
    EXPECT_EQ(heard.size(), 1);
}

TEST_F(TestUserResources, PlacesOnThePageWhatIsDraggedThere)
{
    auto row = screen().make<Plate>(Qt::white);
    row->resizeTo(50, 50);
    row->listen(drag::Start, stage.get(), [](DragStartEvent& event) {
        DragData data;
        // The dragged data gives the id through a function, which is called when a receiver asks
        // for it.
        data.set("resource_id", [] { return 7; });
        event.begin(data, nullptr);
    });
    stage->update();
    drag({ 10, 10 }, { 500, 400 }); // there is no page yet
    openPage();
    // The page is there now, but the drop falls 5 above its edge and must not place a link either.
    drag({ 10, 10 }, { 500, sheet.top() - 5 });
    EXPECT_TRUE(heard.isEmpty());

    // The finger lets go 15 to the right of and below the place that is recorded, so the details
    // give 40 and 50 and not the point of the drop.
    drag({ 10, 10 }, onPage(40, 50) + QPointF(15, 15));
    EXPECT_EQ(heard, QStringList("ADD_LINK_REQUEST"));
    EXPECT_EQ(lastInfo["resource_id"], 7);
    EXPECT_NEAR(lastInfo["details"]["x"].toNumber(), 40, 0.01);
    EXPECT_NEAR(lastInfo["details"]["y"].toNumber(), 50, 0.01);
}

TEST_F(TestUserResources, MovesTheUsersOwnMarksAndNotTheBooks)
{
    // The answer is captured by value, because the listener is called long after this function has
    // returned.
    const auto answers = [this](const char* question, const Value& answer) {
        stage->listen(
            question, stage.get(), [=](Event& event) { event.info()["callback"].call({ answer }); });
    };
    const auto icon = [](const char* use) {
        return Value::object({ { "filename", "icon" }, { "use", use } });
    };
    answers("LEARNING_TYPE_ASSETS_REQUEST",
        Value::object({ { "assets", Value::list({ icon("black"), icon("white") }) } }));
    answers(
        "FILE_REQUEST", QByteArray(R"(<svg xmlns="http://www.w3.org/2000/svg" width="30" height="30"/>)"));
    openPage();
    const auto mark = [](int id, int user, int x) {
        return Value::object({ { "id", id }, { "user_id", user }, { "resource_id", id },
            { "details", Value::object({ { "x", x }, { "y", 50 } }) } });
    };
    // Mark 1 belongs to user 1 and mark 2 to user 99, the current one. They stand at 10 and 20
    // percent, which is how dragFrom() tells them apart.
    mediator().setPageButtonData(Value::list({ mark(1, 1, 10), mark(2, 99, 20) }));
    const auto dragFrom = [&](int x) {
        // The 8 units lead from the mark's corner onto its sign, so that the press takes hold of
        // it.
        drag(onPage(x, 50) + QPointF(8, 8), onPage(60, 70));
        return !heard.isEmpty();
    };
    // The sign is loaded after the mark is made, so the drag is tried again until one sends an
    // event.
    ASSERT_TRUE(QTest::qWaitFor([&] { return dragFrom(20); })); // once its sign has come
    EXPECT_EQ(lastInfo["id"], 2);
    // The wide tolerance leaves room for those 8 units, which are in the start of the drag but not
    // in its end.
    EXPECT_NEAR(lastInfo["details"]["x"].toNumber(), 60, 3);
    heard.clear();
    // The log must be empty before this, as dragFrom() only tells whether something is in it.
    EXPECT_FALSE(dragFrom(10));
}

} // namespace
