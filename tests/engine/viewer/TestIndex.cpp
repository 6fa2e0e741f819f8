/*
 * Checks the index of a book: which page a section opens, how the index closes, what a reused row
 * shows, and the controls of sections that are downloaded separately. Sections are written as
 * short structs, turned into values by row() and shown by give(), which also opens the index.
 * Requests for pictures are noted in asked and answered with null. The last test needs no stage
 * and checks only the text for the progress of a download.
 */
#include "ViewerTest.h"

#include "engine/viewer/index/IndexRow.h"

#include <QtTest>

using namespace runtime;
using Navigation = engine::BookNavigationEvent;

namespace {

struct Section {
    QString skin;
    QString title;
    QString page = {}; // none: nothing to open
    bool hasPicture = false;
    // Null and empty differ here: a null label leaves the key out of the content, while "" writes
    // an empty one.
    QString label = {}; // of units; none: the content doesn't say one
};

Value row(const Section& section)
{
    // The content is itself JSON in a string. Skin and label are put in as they are, so they must
    // not contain quotes or backslashes.
    auto content = QString(R"({"skin":"%1")").arg(section.skin);
    if (!section.label.isNull())
        content += QString(R"(,"label":"%1")").arg(section.label);
    auto row = Value::object({ { "title", section.title }, { "content", content + '}' } });
    if (!section.page.isEmpty())
        row.set("pages", Value::list({ Value::object({ { "title", section.page }, { "resource_id", 7 } }) }));
    // The picture is named after the title, so asked shows which section a request came from.
    if (section.hasPicture)
        row.set("asset", Value::list({ Value::object({ { "filename", section.title + ".png" } }) }));
    return row;
}

class Index : public ViewerTest {
protected:
    Index()
    {
        log(mediator(), { Navigation::SEARCH_PAGE_REQUEST });
        stage->listen(Navigation::FILE_REQUEST, stage.get(), [this](Event& request) {
            asked << request.info()["asset"]["filename"].toText();
            request.info()["callback"].call({ nullptr });
        });
    }

    engine::BookIndex& index() { return *screen().bookIndex; }
    View& rowAt(int at) { return *index().list->rowAt(at); }
    QString titleOf(int at) { return dynamic_cast<RichLabel&>(*rowAt(at).find("lbl")).text().text(); }

    void give(const std::vector<Section>& sections)
    {
        auto rows = Value::list();
        for (const auto& section : sections)
            rows.append(row(section));
        index().setBookStructure(rows);
        screen().toggleIndex(true);
        stage->update();
    }

    QStringList asked; // pictures
};

} // namespace

TEST_F(Index, opensTheFirstPageOfASectionAndCloses)
{
    give({ { "volume", "Partie 1" }, { "unit1", "Les volcans", "4 - 5" }, { "text_index", "Lexique", "40" },
        { "text_index", "Index", "42" } });
    click(rowAt(0)); // has no page
    EXPECT_TRUE(index().isVisible());
    EXPECT_EQ(heard, QStringList());

    click(rowAt(1));
    EXPECT_FALSE(index().isVisible());
    EXPECT_FALSE(bar().indexBtn->isSelected());
    EXPECT_EQ(lastInfo["page"], "4 - 5");
    EXPECT_EQ(lastInfo["id"], 7);

    // The first index of words has the button; another one is a section as any other.
    EXPECT_EQ(index().list->count(), 3);
    EXPECT_EQ(titleOf(2), "Index");
    screen().toggleIndex(true);
    click(*index().textIndexButton);
    EXPECT_FALSE(index().isVisible());
    EXPECT_EQ(lastInfo["page"], "40");

    give({ { "unit1", "Les volcans", "4 - 5" } });
    // The new structure has no index of words, so the button of the earlier one must not stay.
    EXPECT_FALSE(index().textIndexButton->isVisible());
}

TEST_F(Index, anyPressBesideItClosesItAndDoesNothingElse)
{
    give({ { "unit1", "Les volcans", "4 - 5" } });
    for (View* beside : { static_cast<View*>(screen().nextPage.get()), static_cast<View*>(&bar()),
             static_cast<View*>(screen().topBar.get()) }) {
        // Opened anew in each round, because the press before has closed it.
        screen().toggleIndex(true);
        stage->update();
        click(*beside);
        EXPECT_FALSE(index().isVisible());
    }
    // The next-page button was among those pressed, yet no page was asked for: the press is used
    // up by closing the index.
    EXPECT_EQ(heard, QStringList());
}

TEST_F(Index, rowsShowNothingOfTheSectionBefore)
{
    give({ { "unit1", "Les <i>volcans</i>", "4 - 5", true, "Chapitre 1" } });
    ASSERT_TRUE(QTest::qWaitFor([&] { return asked == QStringList("Les <i>volcans</i>.png"); }));
    // Kept to show that the later checks look at the same view, filled again, and not at a new
    // one.
    const auto* before = &rowAt(0);
    EXPECT_EQ(titleOf(0), "Les volcans");
    EXPECT_TRUE(before->pointerPicture());
    EXPECT_TRUE(rowAt(0).find("label_text"));
    EXPECT_FALSE(rowAt(0).find("noImg"));

    // The label is empty but present, so the row shows noImg in place of a picture.
    give({ { "unit1", "", "", false, "" } });
    EXPECT_EQ(&rowAt(0), before);
    EXPECT_EQ(titleOf(0), "");
    EXPECT_FALSE(before->pointerPicture());
    EXPECT_FALSE(rowAt(0).find("label_text"));
    EXPECT_TRUE(rowAt(0).find("noImg"));

    // This time the content is {"skin":"unit1"} with no label key, and noImg must go as well.
    // Still only one picture has been asked for, the one of the first section.
    give({ { "unit1", "Annexes" } });
    EXPECT_FALSE(rowAt(0).find("noImg"));
    EXPECT_EQ(asked.size(), 1);
}

TEST_F(Index, longNamesOfPagesLeaveTheTitleItsRoom)
{
    give({ { "unit1", "Les volcans", "Introduction générale - Les continents et les océans" } });
    const auto& title = *rowAt(0).find("lbl");
    // The long page name must give way: the title is left more width than its text needs.
    EXPECT_GT(title.width(), title.preferredSize().width());
}

// ---- Sections that are downloads of their own

namespace {

// Stands for a running download and only remembers that it was told to stop.
class Download : public engine::PartDownload {
public:
    void cancel() override { isCancelled = true; }
    bool isCancelled = false;
};

} // namespace

TEST_F(Index, offersWhatCanBeDoneWithAPart)
{
    // These requests are logged on the stage's content, not on the mediator as in the constructor.
    log(stage->content(), { Navigation::DOWNLOAD_BOOK_PART_REQUEST, Navigation::DELETE_BOOK_PART_REQUEST });
    auto part = row({ "rb1", "Les volcans" });
    // The section has no page, so the 7 expected as id below can come only from here.
    part.set("part_id", 7);
    part.set("downloaded", false);
    index().setBookStructure(Value::list({ part }));
    screen().toggleIndex(true);
    stage->update();
    EXPECT_FALSE(rowAt(0).find("deleteBtn"));
    click(*rowAt(0).find("btn"));
    EXPECT_EQ(heard, QStringList("DOWNLOAD_BOOK_PART_REQUEST"));
    EXPECT_EQ(lastInfo["id"], 7);

    // Whoever answers gives the section back, with its download.
    const auto download = std::make_shared<Download>();
    part.set("downloader", download);
    // The request carries the control that sent it as caller, and the answer goes back through
    // that same object.
    engine::PartControls& controls = *lastInfo["caller"].to<engine::PartControls>();
    controls.setAnswer("data", part);
    stage->update();
    EXPECT_FALSE(rowAt(0).find("btn"));
    // While a download is attached, this button cancels it and the download button returns,
    // without a delete request.
    click(*rowAt(0).find("deleteBtn"));
    EXPECT_TRUE(download->isCancelled);
    EXPECT_TRUE(rowAt(0).find("btn"));

    // Without the downloaded key and after a cancelled download, the same button now asks for the
    // part to be deleted.
    part.remove("downloaded");
    controls.setAnswer("data", part);
    stage->update();
    click(*rowAt(0).find("deleteBtn"));
    EXPECT_EQ(heard.last(), "DELETE_BOOK_PART_REQUEST");
    EXPECT_TRUE(rowAt(0).find("deleteLabel"));
}

TEST(DownloadProgressTest, saysHowMuchOfWhatIsThere)
{
    // A megabyte is 1048576 bytes, so 5242880 gives 5 MB. Exactly 1000 MB stays in MB, while
    // 1048681000, about 1000.1 MB, turns into GB. Sizes are rounded to one decimal: 52429 bytes,
    // just over 0.05 MB, gives 0.1. Percentages are cut, so 99.9 gives 99, and a total of 0 gives
    // 0% instead of a division by zero.
    const std::tuple<double, double, const char*> cases[] = {
        { 2621440, 5242880, "50% di 5 MB" },
        { 524288000, 1048576000, "50% di 1000 MB" },
        { 0, 1048681000, "0% di 1 GB" },
        { 0, 1610612736, "0% di 1.5 GB" },
        { 0, 52429, "0% di 0.1 MB" },
        { 999, 1000, "99% di 0 MB" },
        { 0, 0, "0% di 0 MB" },
    };
    for (const auto& [loaded, total, text] : cases)
        EXPECT_EQ(engine::DownloadProgress::progressText(loaded, total), text);
}
