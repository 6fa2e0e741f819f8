/*
 * Drives a chapter picker on a stage by clicks, and holds the code on a documentation page against
 * the sources in this folder. The first test opens the list, picks a row and finds it closed
 * again, with an update of the stage between each click and what it expects. The second reads page
 * and sources as plain text and looks for the blocks of one in the other.
 */
#include "ChapterPicker.h"
#include "ChapterPickerSkin.h"

#include "runtime/components/StyleSheet.h"
#include "runtime/views/Stage.h"

#include <QDir>
#include <QFile>
#include <QRegularExpression>

#include <gtest/gtest.h>

using namespace runtime;

namespace {

// A file that can't be opened gives an empty text. For the page this shows in the count of blocks,
// which then stays at 0.
QString read(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
}

std::shared_ptr<ChapterPicker> addPicker(View& screen)
{
    once([] {
        skins::add<ChapterPickerSkin>("ChapterPickerSkin");
        StyleSheet::shared().addDefaults({ { "ChapterPicker", "ChapterPickerSkin" } });
    });

    auto picker = screen.make<ChapterPicker>();
    picker->setChapters({ { "Les volcans", 12 }, { "Les séismes", 28 }, { "Les océans", 44 } });
    return picker;
}

} // namespace

TEST(ChapterPickerTest, offersTheChaptersAndTakesTheChosenOne)
{
    auto stage = Stage::create({ 400, 300 });
    auto picker = addPicker(stage->content());
    int chosen = -1;
    stage->content().listen(
        ChapterPicker::Chosen, stage.get(), [&](Event& event) { chosen = event.info().toInt(); });
    stage->update();
    EXPECT_EQ(picker->menuButton->label(), "Les volcans");

    stage->click(*picker->menuButton);
    stage->update();
    EXPECT_EQ(picker->skin()->state(), "open");
    const auto folder = qEnvironmentVariable("EXAMPLE_PICTURES"); // to look at it
    if (!folder.isEmpty())
        stage->snapshot(2, Qt::white).save(folder + "/example.png");

    stage->click({ 40, 150 }); // the third row
    stage->update();
    // Rows count from 0: the third chapter reports 2 and brings its own page, 44.
    EXPECT_EQ(chosen, 2);
    EXPECT_EQ(picker->menuButton->label(), "Les océans");
    EXPECT_EQ(picker->pageLabel->text(), "page 44");
    EXPECT_EQ(picker->skin()->state(), "closed");
}

// Newcomers copy from that page: what it shows must be what was compiled here.
TEST(ChapterPickerTest, isWhatThePageOnScreensShows)
{
    QString page, sources;
    // The first cut drops what comes before the heading, the second what begins with the next
    // heading of that level.
    for (const auto* example : { "A component", "A page with things on it" })
        page += read(SCREENS_PAGE).section(QString("\n## %1\n").arg(example), 1).section("\n## ", 0, 0);
    for (const auto& file : QDir(EXAMPLE_FOLDER).entryInfoList({ "*.h", "*.cpp" }))
        sources += read(file.filePath());

    int blocks = 0;
    static const QRegularExpression block("```cpp\n(.*?)```", QRegularExpression::DotMatchesEverythingOption);
    for (auto found = block.globalMatch(page); found.hasNext(); ++blocks) {
        const auto code = found.next().captured(1);
        // Spaces and line breaks count too, so a block has to be copied as it stands.
        EXPECT_TRUE(sources.contains(code)) << code.toStdString();
    }
    EXPECT_GE(blocks, 7);
}
