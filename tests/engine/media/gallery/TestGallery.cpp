/*
 * Shows PNG files of plain colours in a GalleryPlayer and checks what is on the stage while the
 * pictures are turned. give() writes the files into a temporary folder, hands over their addresses
 * and waits until the first is drawn; turn() then clicks the next button. The colour in the middle
 * of the stage tells which picture is seen.
 */
#include "engine/media/gallery/GalleryPlayer.h"
#include "runtime/system/FileAddress.h"
#include "runtime/views/Stage.h"

#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

using namespace runtime;
using engine::GalleryPlayer;

namespace {

class Gallery : public testing::Test {
protected:
    Gallery()
    {
        player->fillParent();
        stage->update();
    }

    // Pictures of that size, each with its own colour.
    void give(int count, QSize size = { 1200, 900 })
    {
        std::vector<GalleryPlayer::Picture> pictures;
        for (int index = 0; index < count; ++index) {
            const auto file = folder.filePath(QString("%1.png").arg(index));
            QImage image(size, QImage::Format_RGB32);
            image.fill(colorOf(index));
            image.save(file);
            // Odd pictures have a caption and even ones have none; the caption test counts on
            // this.
            pictures.push_back(
                { fileAddress(file), index % 2 ? QString("legend %1").arg(index) : QString() });
        }
        player->setData(pictures);
        stage->update();
        ASSERT_TRUE(QTest::qWaitFor([&] { return isDrawn(); }));
        stage->update();
    }
    // Hues step by 40 degrees and start again at index 9. toRgb() is needed because QColor
    // compares the colour model too, and a pixel comes back as RGB.
    static QColor colorOf(int index) { return QColor::fromHsv(index * 40 % 360, 255, 255).toRgb(); }
    bool isDrawn() { return player->loader->shown()->isDrawn(); }
    QColor seen() { return stage->snapshot().pixelColor(500, 350); }
    void turn()
    {
        stage->click(*player->nextButton);
        stage->update();
    }

    QTemporaryDir folder;
    std::shared_ptr<Stage> stage = Stage::create({ 1000, 700 });
    std::shared_ptr<GalleryPlayer> player = stage->content().make<GalleryPlayer>();
};

} // namespace

TEST_F(Gallery, ShowsTheNextPictureAtOnceAndKeepsThreeAtMost)
{
    give(6);
    for (int index = 1; index < 6; ++index) {
        const auto& pictures = player->loader->children();
        // A view without a source has nothing to draw, as beyond either end of the row. Once the
        // others are drawn the next picture is ready, so the turn below is checked without a wait.
        const auto areReady = [&] {
            return std::all_of(pictures.begin(), pictures.end(), [&](const auto& picture) {
                const auto& view = dynamic_cast<PictureView&>(*picture);
                return view.isDrawn() || view.source().isNothing();
            });
        };
        ASSERT_TRUE(QTest::qWaitFor(areReady));
        turn();
        EXPECT_TRUE(isDrawn()) << index;
        EXPECT_EQ(seen(), colorOf(index));
        EXPECT_EQ(pictures.size(), 3u);
    }
    EXPECT_EQ(player->navigatorLabel->text(), "6 / 6");
    EXPECT_FALSE(player->nextButton->isEnabled());
}

TEST_F(Gallery, HidesWhatOnePictureDoesNotNeed)
{
    give(1);
    EXPECT_FALSE(player->nextButton->isVisible());
    EXPECT_FALSE(player->navigatorLabel->isVisible());
    EXPECT_FALSE(player->captionButton->isVisible());
}

TEST_F(Gallery, ShowsCaptionsWhileTheirToggleIsOn)
{
    give(4);
    EXPECT_FALSE(player->captionGroup->isVisible());
    turn();
    EXPECT_TRUE(player->captionGroup->isVisible());
    EXPECT_EQ(player->captionLabel->text(), "legend 1");
    stage->click(*player->captionButton);
    EXPECT_FALSE(player->captionGroup->isVisible());
    turn();
    turn();
    EXPECT_FALSE(player->captionGroup->isVisible());
    // The label follows the pictures even while its group is hidden.
    EXPECT_EQ(player->captionLabel->text(), "legend 3");
}

TEST_F(Gallery, SaysWhichPictureIsMissing)
{
    give(1);
    const auto there = fileAddress(folder.filePath("0.png"));
    // A blank caption counts as none, an empty address counts as missing, and the same bad address
    // has to be reported at each place where it stands.
    player->setData({ { "file:///missing.png", " " }, { there, "" }, { "file:///missing.png", "" },
        { "", "" }, { there, "" } });
    for (const bool isMissing : { true, false, true, true, false }) {
        EXPECT_TRUE(QTest::qWaitFor([&] {
            stage->update();
            return isMissing ? player->missingLabel->isVisible() : isDrawn();
        }));
        EXPECT_EQ(player->missingLabel->isVisible(), isMissing);
        EXPECT_FALSE(player->captionGroup->isVisible());
        turn();
    }
}

TEST_F(Gallery, FitsPicturesOrShowsTheirMiddleInTheirOwnSize)
{
    struct Case {
        QSize picture;
        QSizeF window;
        QPointF place;
    };
    for (const auto& [size, window, place] :
        { Case{ { 1200, 900 }, { 860, 696 }, { 170, 102 } }, Case{ { 100, 50 }, { 100, 50 }, {} } }) {
        give(1, size);
        // The click in the case before left the button the other way, so the fitted state is set
        // anew.
        player->resizeButton->setSelected(true);
        player->resize();
        stage->update();
        EXPECT_EQ(player->scroller->size(), QSizeF(860, 696));
        stage->click(*player->resizeButton);
        stage->update();
        EXPECT_EQ(player->scroller->size(), window);
        // The middle of 1200 by 900 in a window of 860 by 696 starts at (1200 - 860) / 2 = 170 and
        // (900 - 696) / 2 = 102. The small picture gets a window of its own size and starts at 0.
        EXPECT_TRUE(QTest::qWaitFor([&, place = place] { return player->scroller->position() == place; }));
    }
}

TEST_F(Gallery, KeepsNothingOfPicturesThatGo)
{
    give(4);
    // The second picture has a caption, so there is a caption group to hide.
    turn();
    player->setData({ { "later.png", "legend" }, { "last.png", "" } });
    player->dispose(); // before they were shown
    stage->update();
    for (const View* part : std::initializer_list<const View*>{ player->nextButton.get(),
             player->navigatorLabel.get(), player->captionButton.get(), player->captionGroup.get() })
        EXPECT_FALSE(part->isVisible());
}
